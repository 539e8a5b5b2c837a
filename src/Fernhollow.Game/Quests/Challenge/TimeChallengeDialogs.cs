using Fernhollow.Game.Quests.Tutorial;

namespace Fernhollow.Game.Quests.Challenge;

/// <summary>What is said about the time challenge, and by whom. An action runs when the last page is clicked away.</summary>
internal static class TimeChallengeDialogs
{
    private const int FennoId = 1, OrlindaId = 3, BaronId = 6, PipId = 7;

    public static TutorialDialog[] QuestHint(Action then) => [Alone(FennoId, "Quest_2_End_Dialog", then)];

    public static TutorialDialog[] Offer(Action accept) =>
    [
        Baron("TimeChallenge_StartDialog_01"),
        PipToBaron("TimeChallenge_StartDialog_02"),
        Baron("TimeChallenge_StartDialog_03"),
        Alone(PipId, "TimeChallenge_StartDialog_04"),
        Alone(PipId, "TimeChallenge_StartDialog_05", accept),
    ];

    public static TutorialDialog[] FollowUp() => [Alone(OrlindaId, "Orlinda_Quest_Dialog_01"), Alone(OrlindaId, "Orlinda_Quest_Dialog_02")];

    public static TutorialDialog[] Reminder() => [Baron("TimeChallenge_Reminder_01"), PipToBaron("TimeChallenge_Reminder_02")];

    public static TutorialDialog[] TimeOver(Action restart) =>
    [
        Baron("TimeChallenge_TimeOver_01"),
        PipToBaron("TimeChallenge_TimeOver_02"),
        Baron("TimeChallenge_TimeOver_03"),
        Alone(PipId, "TimeChallenge_TimeOver_04", restart),
    ];

    public static TutorialDialog[] Won(Action end) => [Baron("TimeChallenge_Ended_01"), PipToBaron("TimeChallenge_Ended_02", end)];

    private static TutorialDialog Alone(int npc, string key, Action? then = null) =>
        new() { Text = key.Translate(), FirstNpcId = npc, Action = then };

    private static TutorialDialog Baron(string key) => new() { Text = key.Translate(), SecondNpcId = BaronId, FirstNpcIsSpeaking = false };

    private static TutorialDialog PipToBaron(string key, Action? then = null) =>
        new() { Text = key.Translate(), SecondNpcId = BaronId, Action = then };
}
