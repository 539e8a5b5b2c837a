/*
 * Works out from the config the highest score that a deed can reach, so that HonourRules can turn
 * down achievements and badges that ask for more. Its cases follow the formulas by which
 * PlayerProgress measures the same deeds, and the two must be changed together.
 */
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Model.Quests;
using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Community.Honours;

/// <summary>How far a deed can be taken, for those that come to an end. No goal may lie beyond that.</summary>
internal static class DeedLimits
{
    /// <summary>
    /// The first storage level is no achievement: a product with levels 1 to 10 adds 9, just as the
    /// player's own score takes 1 off. Dwarf levels are counted from 2 up to the first missing
    /// step. Max throws on an empty table.
    /// </summary>
    public static int MostOf(this DataCheck check, Deed deed, FernConfigData config) => deed switch
    {
        Deed.Level => config.Levels.Keys.Max(),
        Deed.Gardens => config.Garden.Count,
        Deed.StorageLevels => config.Products.Keys.Sum(product => config.OrderedStorage[product].Keys.Max() - 1),
        Deed.Quests => config.Quests.Count,
        Deed.BiomeQuests => config.Quests.Values.Count(quest => quest.QuestLine == QuestLineIds.BiomeQuestLineId),
        Deed.MonsterQuests => config.MonsterQuests.Count,
        Deed.GuildQuests => config.GuildQuests.Count,
        Deed.DonationLevels => config.DonationLevels.Values.Sum(levels => levels.Count),
        Deed.ResearchLevels =>
            config.Products.Count * (check.Read<ResearchPlan>(ResearchPlan.FileName).Levels - GameData.FirstResearchLevel),
        Deed.SnailLevels => config.SnailLevels.Values.Count(step => step.Level > 1),
        Deed.DwarfLevels => config.Dwarfs.Keys.Sum(dwarf => Enumerable.Range(2, config.Levels.Count)
            .TakeWhile(level => config.GetDwarfLevelStep(dwarf, level) is not null).Count()),

        // A lone player has only the neighbours.
        Deed.Friends => check.Read<NeighbourPlan>(NeighbourPlan.FileName).People.Length,
        _ => int.MaxValue,
    };
}
