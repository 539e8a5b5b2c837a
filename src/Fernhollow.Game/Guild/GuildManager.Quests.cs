using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Guild.Quests;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Game.Guild;

// The line of the guild's quests, and the dates of its contests.
public sealed partial class GuildManager
{
    /// <summary>The contest that was running when it was last asked for afresh.</summary>
    public DataGuildContests? CurrentGuildContest { get => field ??= GetCurrentGuildContest(); private set; }

    /// <summary>Whether there is a quest, and the guild is large enough for it.</summary>
    public static bool QuestRuns =>
        Guilds.GuildQuestInProgress is { } quest && (GameManager.User.IsInternal || !quest.WaitsForMembers(Guilds.OwnGuild.MemberCount));

    /// <summary>The text that says why none does.</summary>
    public static string WhyNoQuestKey => Guilds.GuildQuestInProgress is null ? "Guild_AllQuestsDone" : "Guild_NoActiveQuest";

    private static List<int> QuestLine => [.. ConfigManager.Config.GuildQuests.Keys.Order()];

    public static DataGuildQuests? GetGuildQuest(int questId) => ConfigManager.Config.GuildQuests.GetValueOrDefault(questId);

    public static DataGuildQuests GetFirstQuest() => ConfigManager.Config.GuildQuests[QuestLine[0]];

    /// <summary>Null after the last quest; an unknown one is followed by the first.</summary>
    public static int? GetNextQuestId(int questId) => QuestLine.Cast<int?>().ElementAtOrDefault(QuestLine.IndexOf(questId) + 1);

    public static int GetPreviousQuestId(int questId) => QuestLine[Math.Max(QuestLine.IndexOf(questId) - 1, 0)];

    public static DataGuildQuestBoosts? GetGuildQuestBoost(int level) =>
        ConfigManager.Config.GuildQuestBoosts.Values.FirstOrDefault(boost => boost.Level == level);

    /// <summary>How much of the running quest is done, from 0 to 1.</summary>
    public static float GetQuestProgress()
    {
        var needed = GetGuildQuest(Guilds.GuildQuestConfigId)?.ProductsAmount.Sum() ?? 0;
        return needed == 0 ? 0 : Math.Clamp((float)(Guilds.GuildQuestInProgress?.Progress.Values.Sum() ?? 0) / needed, 0, 1);
    }

    public static DataGuildContests? GetCurrentGuildContest() => ConfigManager.Config.GetCurrentGuildContest(FernDateTime.UtcNow);

    public static DataGuildContests? GetNextGuildContest() => ConfigManager.Config.GetNextGuildContest(FernDateTime.UtcNow);

    public void RefreshCurrenGuildContest() => CurrentGuildContest = GetCurrentGuildContest();

    /// <summary>Opens the running quest, or says over the button why not.</summary>
    public static void OpenQuestPopup(Node button)
    {
        if (Guilds.GuildQuestInProgress is not { } quest)
        {
            button.Say(WhyNoQuestKey);
        }
        else if (!GameManager.User.IsInternal && quest.ShutsOut(Guilds.GetJoinDate(), Guilds.IsLeader, GetFirstQuest().Id))
        {
            button.Say("Guild_Quest_NewMember");
        }
        else
        {
            GameManager.OpenPopup<UIGuildActiveQuest>();
        }
    }
}
