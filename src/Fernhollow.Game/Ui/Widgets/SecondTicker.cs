namespace Fernhollow.Game.Ui.Widgets;

/// <summary>Calls an action once a second while its node is shown, as a countdown needs.</summary>
public sealed class SecondTicker(Action tick) : Component
{
    protected override void OnEnable() => StartRoutine(Run());

    protected override void OnDisable() => StopAllRoutines();

    private IEnumerator<Wait> Run()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            tick();
        }
    }
}
