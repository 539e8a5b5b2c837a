using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Quests.Levels;

/// <summary>Gives each celebration a moment of its own: a new level comes first, and whatever brought it waits.</summary>
public sealed class Celebrations : Manager<Celebrations>
{
    private readonly Queue<Celebration> _waiting = [];
    private bool _isCelebrating;

    /// <summary>Whether something is still to be celebrated that is not in view yet.</summary>
    public static bool AreWaiting => HasInstance && Instance._waiting.Count > 0;

    /// <summary>Waits for a new level's screen to go, for what a screen shows of its own rewards.</summary>
    public static Wait UntilLevelIsRead => Wait.Until(() => !IsLevelShown);

    public static bool IsLevelShown => GameManager.PopUpModule.IsPopupActive<UILevelUp>();

    /// <param name="begin">Opens the celebration. It is told whether others wait behind it.</param>
    /// <param name="isOver">Whether the next one may begin.</param>
    public void Add(Action<bool> begin, Func<bool> isOver)
    {
        _waiting.Enqueue(new Celebration(begin, isOver));
        if (!_isCelebrating)
        {
            _isCelebrating = true;
            StartRoutine(Celebrate());
        }
    }

    private static bool IsInTheWay(IPopup popup) => popup is UILevelUp or Screen { IsClosing: true };

    private IEnumerator<Wait> Celebrate()
    {
        while (_waiting.Count > 0)
        {
            yield return Wait.Until(() => !GameManager.PopUpModule.OpenedPopups.Any(IsInTheWay));
            var (next, hasBegun) = (_waiting.Dequeue(), false);
            Log.Guard(next, celebration =>
            {
                celebration.Begin(_waiting.Count > 0);
                hasBegun = true;
            });

            // One that fails must not hold up the others.
            yield return Wait.Until(() => !hasBegun || next.IsOver());
        }

        _isCelebrating = false;
    }

    private sealed record Celebration(Action<bool> Begin, Func<bool> IsOver);
}
