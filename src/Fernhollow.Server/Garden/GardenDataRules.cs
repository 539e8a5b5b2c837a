/*
 * Tests the tables of biomes, gardens, storm levels and blockers for the ids, references and price
 * steps that garden code looks up by key. Check runs one chain of rules per table, first on which
 * ids must be there, then on what its rows refer to.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Garden;

/// <summary>What game and server take for granted in the tables of the gardens and of what blocks their fields.</summary>
internal sealed class GardenDataRules : IDataRules
{
    /// <summary>
    /// The price tables are indexed by this biome first and by blocker second, so only its prices
    /// are tested for gaps.
    /// </summary>
    private const int PricedBiome = 1;

    public void Check(DataCheck check, FernConfigData config)
    {
        Rows(config.Biomes).CountsFromOne()
            .Names(config.Quests, biome => biome.UnlockedByQuestId)
            .Names(config.BiomeProducts, biome => biome.Id);
        Rows(config.Garden).Has([GardenRules.FirstGarden])
            .Names(config.Biomes, garden => garden.Biome)
            .Names(config.Currencies, garden => garden.Currency)
            .Names(config.Currencies, garden => garden.HardCurrency);
        // UpgradeStorm finds the next row by adding one to the player's level and using that as
        // the key, so the row with level 3 must stand under id 3.
        Rows(config.SummerStormLevels).CountsFromOne()
            .Each(level => config.SummerStormLevels.GetValueOrDefault(level.Level) == level, "its level is not its id")
            .Names(config.Currencies, level => level.Currency);
        Rows(config.Events).Has([1000, 1001, 1002, 1004, 1005, 1007]).Names(config.Animations, blocker => blocker.Id)
            .Each(
                blocker => !Enum.IsDefined((BuffType)blocker.Id) || config.OrderedBuffAnimations.ContainsKey((BuffType)blocker.Id),
                "its protection has no animation")
            .Each(
            blocker => blocker.PriceCalculation switch
            {
                PriceCalculationType.Count => RunsFrom(1, config.OrderedEventCountPrices[PricedBiome][blocker.Id].Keys),
                PriceCalculationType.Level => RunsFrom(1, config.OrderedEventLevelPrices[PricedBiome][blocker.Id].Keys),
                _ => true,
            },
            "its prices do not run from 1 without a gap");
    }
}
