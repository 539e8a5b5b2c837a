using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;

namespace Fernhollow.Model.MonsterPlants.Config;

/// <summary>What clearing a stump or a stone costs in a monster or bee garden.</summary>
public static class MonsterBlockerPrices
{
    /// <summary>The price after the garden's earlier removals; 0 past the table, for another blocker and in another currency.</summary>
    public static int GetMonsterBlockerPrice(
        this FernConfigData config, FieldBlockedState blocker, IReadOnlyDictionary<string, int> removedBlockers, int currency)
    {
        var row = blocker switch
        {
            FieldBlockedState.BlockedStump =>
                RowFor(config.MonsterStumpPrices.Values, removedBlockers.GetValueOrDefault(MonsterGardenBlockerData.Stump)),
            FieldBlockedState.BlockedStone =>
                RowFor(config.MonsterStonePrices.Values, removedBlockers.GetValueOrDefault(MonsterGardenBlockerData.Stone)),
            _ => null,
        };
        return currency switch
        {
            CurrencyIds.Money => row?.PriceSC ?? 0,
            CurrencyIds.Premium => row?.PriceHC ?? 0,
            _ => 0,
        };
    }

    private static MonsterBlockerPrice? RowFor(IEnumerable<MonsterBlockerPrice> rows, int removed) =>
        rows.FirstOrDefault(row => row.RemovedCount == removed);
}
