/*
 * Checks the config tables for dwarfs, bees, their gardens and their crops against what the server
 * later relies on. Check turns each table into a TableCheck and sends it through a generic helper,
 * so the dwarf and bee sides, which have the same shape, meet the same rules. The helpers return
 * the table so that Check can chain on the rules that fit just one side, such as quests, styles or
 * song stems.
 */
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Model.MonsterPlants.Config;
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.MonsterPlants;

/// <summary>What the game takes for granted in the tables of monster plants, honeys, dwarfs and bees.</summary>
internal sealed class MonsterPlantData : IDataRules
{
    /// <summary>
    /// The highest SoundNameId a dwarf may have; null, for no stem, passes too.
    /// </summary>
    private const int LastStem = 7;

    public void Check(DataCheck check, FernConfigData config)
    {
        var plants = CropFamily.Plants(config);
        var honeys = CropFamily.Honeys(config);
        Crops(Rows(config.MonsterPlants), plants, config).Names(config.MonsterQuests, plant => plant.UnlockedByQuestId);
        Crops(Rows(config.Honeys), honeys, config).Names(config.BeeQuests, honey => honey.UnlockedByQuestId);
        Gardens(Rows(config.MonsterGarden), config);
        Gardens(Rows(config.BeeGarden), config).NamesAll(config.Bees, garden => garden.DefaultBees);

        Helpers(Rows(config.Dwarfs), id => new SingingDwarfData { DwarfId = id }, plants, config)
            .Each(dwarf => config.DwarfStyles.Values.Any(style => style.DwarfId == dwarf.Id), "it has no style")
            .Each(dwarf => dwarf.SoundNameId is null or (>= 1 and <= LastStem), "the song has no such stem");
        Helpers(Rows(config.Bees), id => new BeeData { BeeId = id }, honeys, config)
            .Each(bee => config.BeeStyles.Values.Any(style => style.BeeId == bee.Id), "it has no style");
        Rows(config.DwarfStyles).Unique(style => style.DwarfId).NamesAll(config.DwarfBodyParts, style => style.Parts());
        Rows(config.BeeStyles).Unique(style => style.BeeId).NamesAll(config.BeeBodyparts, style => style.Parts());
        Periods(Rows(config.DwarfLevels));
        Periods(Rows(config.DwarfCategories));
        Periods(Rows(config.BeeLevels));
    }

    private static TableCheck<T> Crops<T>(TableCheck<T> table, CropFamily family, FernConfigData config)
        where T : DataCrop => table
        .Names(config.Products, crop => crop.ProductId)
        .Unique(crop => crop.ProductId)
        .Each(crop => family.Level(crop.ProductId, 1) is not null, "it has no first level");

    /// <summary>
    /// The field rule is strict: blockers may fill at most FieldCount - 1 fields. Prices are looked
    /// up by how many blockers are already gone, so a garden with 3 stumps needs stump rows for
    /// RemovedCount 0, 1 and 2. A garden without blockers needs none.
    /// </summary>
    private static TableCheck<T> Gardens<T>(TableCheck<T> table, FernConfigData config)
        where T : DataChoirGarden => table
        .NamesAll(config.Dwarfs, garden => garden.DefaultDwarfs)
        .Each(garden => garden.AmountStumps + garden.AmountStones < ChoirGarden.FieldCount, "it has no free field")
        .Each(
            garden => Enumerable.Range(0, garden.AmountStumps).All(n => config.MonsterStumpPrices.Values.Any(row => row.RemovedCount == n))
                && Enumerable.Range(0, garden.AmountStones).All(n => config.MonsterStonePrices.Values.Any(row => row.RemovedCount == n)),
            "one of its blockers has no price");

    /// <summary>
    /// LevelStep belongs to an owned helper, so gain builds a throwaway one with the kind's id to
    /// ask for level 1. RosterFeature.Repair relies on that step: its search for a valid level
    /// throws if there is none.
    /// </summary>
    private static TableCheck<T> Helpers<T>(TableCheck<T> table, Func<int, OwnedHelper> gain, CropFamily favourites, FernConfigData config)
        where T : DataHelper => table
        .Each(kind => gain(kind.Id).LevelStep(config, 1) is not null, "it has no first level")
        .Each(
            kind => kind.FavouriteProduct is null || favourites.Crops.Any(crop => crop.ProductId == kind.FavouriteProduct),
            "its favourite is no crop");

    private static void Periods<T>(TableCheck<T> table)
        where T : HelperLevelStep => table.Each(step => step.BoostCooldown > 0, "its BoostCooldown is not above 0");
}
