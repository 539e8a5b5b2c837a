/*
 * Passes questions about the tutorial on to TutorialManager and keeps no state, so each read gives
 * the current answer.
 */
using Fernhollow.Game.Quests.Tutorial;

namespace Fernhollow.Game.Ui.Hud;

/// <summary>What the heads-up display needs to know of the tutorial.</summary>
internal static class Lessons
{
    /// <summary>
    /// Null stands both for a missing manager and for a tutorial that is not running, so callers
    /// need only one check.
    /// </summary>
    public static TutorialStep? Running =>
        TutorialManager.Instance is { TutorialIsRunning: true } manager ? manager.TutorialStepRunning : null;

    public static bool SpeechbubbleActive => TutorialManager.Instance.SpeechbubbleActive();
    public static bool IsStorageComplete => TutorialManager.IsComplete(TutorialStep.Storage);
    public static bool IsStorageRunning => TutorialManager.IsUnderWay(TutorialStep.Storage);
    public static bool IsCustomerComplete => TutorialManager.IsComplete(TutorialStep.Customer);
    public static bool IsQuestComplete => TutorialManager.IsComplete(TutorialStep.Quest);
    public static bool IsQuestRunning => TutorialManager.IsUnderWay(TutorialStep.Quest);
}
