using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Quests.Tutorial;

/// <summary>A screen that a lesson can hold the player on.</summary>
public interface ILessonScreen
{
    /// <summary>Locks all that the lesson does not need, the way out included.</summary>
    void OnTutorialActive();

    void OnTutorialComplete();
}

/// <summary>A lesson on one screen. It waits for a visit at which the player can do what it asks, since there is no leaving it.</summary>
public abstract class ScreenLesson<TScreen> : BaseTutorialPart where TScreen : Screen, ILessonScreen
{
    protected TScreen Screen { get => field ?? throw new InvalidOperationException("The lesson has not started."); private set; }

    public override void CompletePart()
    {
        base.CompletePart();
        EndDialog();
        Screen.OnTutorialComplete();
    }

    protected sealed override bool CanStart()
    {
        if (GameManager.PopUpModule.GetPopupOfType<TScreen>() is not { ActiveInScene: true, IsClosing: false } screen || !Suits(screen))
        {
            return false;
        }

        Screen = screen;
        return true;
    }

    protected virtual bool Suits(TScreen screen) => true;

    protected abstract void EndDialog();
}

/// <summary>What a lesson's screen does when it goes.</summary>
public static class ScreenLesson
{
    /// <summary>Sends a lesson back to waiting whose screen was dropped in the middle of it, as for an error message.</summary>
    public static void Abandon(TutorialStep step, ILessonScreen screen)
    {
        if (TutorialManager.Instance.TutorialStepRunning == step)
        {
            TutorialManager.Instance.ResetCurrentTutorial();
            screen.OnTutorialComplete();
        }
    }
}
