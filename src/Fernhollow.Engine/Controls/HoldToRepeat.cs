namespace Fernhollow.Engine.Controls;

/// <summary>Makes a step when its control is pressed, and more while that is held, as the arrows beside an amount do.</summary>
public sealed class HoldToRepeat(Action step) : Component, IPointerDownHandler, IPointerUpHandler
{
    /// <summary>Seconds from the first step to the second.</summary>
    public float Delay { get; set; } = 0.4f;

    /// <summary>Seconds between the later steps.</summary>
    public float Interval { get; set; } = 0.08f;

    void IPointerDownHandler.OnPointerDown(PointerEvent pointer) => StartRoutine(Repeat());

    void IPointerUpHandler.OnPointerUp(PointerEvent pointer) => StopAllRoutines();

    private IEnumerator<Wait> Repeat()
    {
        for (var pause = Delay; Enabled && Node.InteractableInScene && Node is not Control { Enabled: false }; pause = Interval)
        {
            step();
            yield return Wait.Seconds(pause);
        }
    }
}
