/*
 * Adds the rules for the tables of the snail production: its products with their quests and
 * levels, and its gardens with their locked slots.
 */
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Attractions.Production;

/// <summary>What the game takes for granted in the tables of the snail production.</summary>
internal sealed class ProductionData : IDataRules
{
    public void Check(DataCheck check, FernConfigData config)
    {
        Rows(config.DropTypes).Has([config.SnailProductionDropType]);
        // Each production needs its own product and a row for level 1; higher levels are not asked
        // for here.
        Rows(config.SnailProductions)
            .Names(config.Products, production => production.ProductId)
            .Unique(production => production.ProductId)
            .Names(config.SnailProductionQuests, production => production.UnlockedByQuestId)
            .Each(production => config.ProductionLevel(production.ProductId, 1) is not null, "it has no first level");
        Rows(config.SnailProductionLevels).Each(level => level.DurationHours > 0, "its DurationHours is not above 0");
        Rows(config.SnailProductionLockedSlots)
            .Names(config.SnailProductionGardens, slot => slot.GardenId)
            .Names(config.Currencies, slot => slot.Currency);
        // Counts the locked slots that name this garden and wants at least one slot left over: if
        // SlotCount were 6, then 5 locked slots would pass and 6 would fail.
        Rows(config.SnailProductionGardens).Each(
            garden => config.SnailProductionLockedSlots.Values.Count(slot => slot.GardenId == garden.Id) < SnailProductionData.SlotCount,
            "all its slots are locked");
    }
}
