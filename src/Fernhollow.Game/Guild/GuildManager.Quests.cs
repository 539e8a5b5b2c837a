using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Game.Guild;

// The line of the guild's quests, and the dates of its contests.
public sealed partial class GuildManager
{
    /// <summary>The contest that was running when it was last asked for afresh.</summary>
    public DataGuildContests? CurrentGuildContest { get => field ??= GetCurrentGuildContest(); private set; }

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

    // TODO(guild quests): OpenQuestPopup, OpenQuestRewardPopup, OnGuildQuestReward, CheckForContestRewards and what follows from it.
}
