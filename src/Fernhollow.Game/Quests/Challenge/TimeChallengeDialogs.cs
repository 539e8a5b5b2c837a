/*
 * Builds the page sequences for each stage of the time challenge, from the first hint to the win.
 * The methods only assemble new arrays in reading order and hold no state; showing them is up to
 * the caller, and what follows a dialog comes in as an action that is attached to its last page.
 */
using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Challenge;

/// <summary>What is said about the time challenge, and by whom. An action runs when the last page is clicked away.</summary>
internal static class TimeChallengeDialogs
{
    public static TutorialDialog[] QuestHint(Action then) => [PageOf(Fenno, "Quest_2_End_Dialog", then)];

    /// <summary>
    /// Accepting hangs on the fifth page alone, so the clock does not start while the player is
    /// still reading the earlier ones.
    /// </summary>
    public static TutorialDialog[] Offer(Action accept) =>
    [
        PageBy(Baron, "TimeChallenge_StartDialog_01"),
        PageTo(Baron, "TimeChallenge_StartDialog_02"),
        PageBy(Baron, "TimeChallenge_StartDialog_03"),
        Page("TimeChallenge_StartDialog_04"),
        Page("TimeChallenge_StartDialog_05", accept),
    ];

    public static TutorialDialog[] FollowUp() => [PageOf(Orlinda, "Orlinda_Quest_Dialog_01"), PageOf(Orlinda, "Orlinda_Quest_Dialog_02")];

    public static TutorialDialog[] Reminder() =>
        [PageBy(Baron, "TimeChallenge_Reminder_01"), PageTo(Baron, "TimeChallenge_Reminder_02")];

    /// <summary>
    /// The restart likewise waits for the last page, so the reading costs no time of the new
    /// period.
    /// </summary>
    public static TutorialDialog[] TimeOver(Action restart) =>
    [
        PageBy(Baron, "TimeChallenge_TimeOver_01"),
        PageTo(Baron, "TimeChallenge_TimeOver_02"),
        PageBy(Baron, "TimeChallenge_TimeOver_03"),
        Page("TimeChallenge_TimeOver_04", restart),
    ];

    public static TutorialDialog[] Won(Action end) =>
        [PageBy(Baron, "TimeChallenge_Ended_01"), PageTo(Baron, "TimeChallenge_Ended_02", end)];
}
