/*
 * Checks the quest tables of the configuration against one another and against the tables they
 * refer to. Check takes NPCs and quest lines first, then normal, daily and special quests. Normal
 * and daily quests share the rules of CheckQuests, while special quests have another row type and
 * so their own method. Rules are chained on a table check, each with a row test and the words to
 * report when it fails.
 */
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Quests;

/// <summary>What game and server take for granted in the tables of the quests and of those who set them.</summary>
internal sealed class QuestDataRules : IDataRules
{
    public void Check(DataCheck check, FernConfigData config)
    {
        Rows(config.NPCs).Has([1, 2, 3, 5, 6, 7]).Names(config.Avatars, npc => npc.AvatarId);
        Rows(config.QuestLines)
            .Names(config.Icons, line => line.Icon)
            .Names(config.Quests, line => line.StartQuestId)
            .Names(config.Quests, line => line.NeededQuest);
        // IsOnItsLine looks up lines and quests by indexer, so the Names rules for QuestLine,
        // StartQuestId and NextQuestId stand before it. Keep them there when you add rules.
        CheckQuests(check, config, Rows(config.Quests).Has([3001, 3002]))
            .Names(config.QuestLines, quest => quest.QuestLine)
            .Names(config.Quests, quest => quest.NextQuestId)
            .Names(config.Quests, quest => quest.NeededQuest)
            .NamesAll(config.PlayerTrophies, quest => quest.RewardTrophies)
            .NamesAll(config.DropTypes, quest => quest.DropTypes)
            .Each(quest => IsOnItsLine(quest, config), "its line does not lead to it, or runs in a circle");
        CheckQuests(check, config, Rows(config.DailyQuests))
            .Each(quest => !config.Quests.ContainsKey(quest.Id), "a quest of a line has the same id");

        // Goes through the enum itself, so a newly added type is checked without a change here, as
        // long as SpecialQuests.Of can answer for it.
        foreach (var type in Enum.GetValues<SpecialQuestType>().Where(type => type != SpecialQuestType.None))
        {
            CheckSpecialQuests(check, config, SpecialQuests.Of(type));
        }
    }

    /// <summary>
    /// The needs and rewards of a row go through Asks and Gives before the rules for its own
    /// columns. Products and amounts are separate lists, so three Products with two ProductsAmount
    /// entries fail the length rule.
    /// </summary>
    private static TableCheck<T> CheckQuests<T>(DataCheck check, FernConfigData config, TableCheck<T> quests)
        where T : DataQuestBase => check.Gives(DataCheck.Asks(quests, quest => quest.Needs()), quest => quest.Rewards(config))
        .Each(
            quest => quest.Products.Length == quest.ProductsAmount.Length
                && quest.RewardProducts.Length == quest.RewardProductsAmount.Length
                && quest.RewardCurrencies.Length == quest.RewardCurrenciesAmount.Length,
            "its lists differ in length")
        .Each(quest => quest.Needs().Count > 0, "it needs nothing, so it can never be solved")
        .Names(config.NPCs, quest => quest.NpcId)
        .Names(config.Levels, quest => quest.MinLevel)
        .Names(config.ReleaseFeatures, quest => quest.ReleaseFeature)
        .Names(config.Currencies, quest => quest.NeededCurrency)
        .NamesAll(config.Products, quest => quest.Products);

    private static void CheckSpecialQuests(DataCheck check, FernConfigData config, SpecialQuests quests)
    {
        // ToDictionary throws on a repeated id, so two rows of one special table cannot share one.
        var rows = quests.Rows(config).ToDictionary(quest => quest.Id);
        if (rows.Count == 0)
        {
            throw new ConfigException(quests.Table, null, $"it has no row, so the {quests.Type} quests cannot start");
        }

        // OpensWith may be known either as a feature unlock or as a donation level, and one of the
        // two is enough.
        if (config.GetDataFeatureUnlock(quests.OpensWith) is null && !config.DonationLevels.ContainsKey(quests.OpensWith))
        {
            throw new ConfigException(
                nameof(config.FeatureUnlock), null, $"nothing opens {quests.OpensWith}, with which the {quests.Type} quests start");
        }

        // The last rule ties a line to one feature: the type recorded for the line must be the
        // type of the table being checked.
        var table = DataCheck.Asks(new TableCheck<DataSpecialQuests>(quests.Table, rows), quest => quest.Conditions());
        check.Gives(table, quest => quest.Rewards())
            .Each(quest => quest.Conditions().Count > 0, "it needs nothing, so it can never be solved")
            .Names(config.NPCs, quest => quest.NPCId)
            .Names(config.QuestLines, quest => quest.QuestLine)
            .Each(quest => config.SpecialQuestLines[quest.QuestLine] == quests.Type, "its line has quests of another feature");
    }

    /// <summary>
    /// Walks the line from its start quest and collects the ids it meets. With 1→2→3 and no next
    /// quest, quest 3 passes and quest 4 fails. A line without a start quest leaves the set empty,
    /// so its quests fail.
    /// </summary>
    private static bool IsOnItsLine(DataQuest quest, FernConfigData config)
    {
        var seen = new HashSet<int>();
        var next = config.QuestLines[quest.QuestLine].StartQuestId;
        // Add returns false for an id already met, which ends the walk on a circle with next still
        // set. For 1→2→1 it stops at next = 1, and the null test below then fails the quests of
        // that line.
        while (next is { } id && seen.Add(id))
        {
            next = config.Quests[id].NextQuestId;
        }

        return next is null && seen.Contains(quest.Id);
    }
}
