/*
 * Writes the state of the plant and bee houses as text lines, once from the client's modules and
 * once from the server's player. Both sides pass their lists in the same order to the same `Lines`
 * methods, so equal states give equal lines. A change to the order or content on one side needs
 * the same change on the other.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Core;
using Fernhollow.Server.MonsterPlants;

namespace Fernhollow.Journeys.MonsterPlants;

/// <summary>Plants, honeys, their gardens, dwarfs and bees, each from the house on whose opening the client fetches them.</summary>
internal sealed class MonsterPlantBooks : IBooks
{
    public IEnumerable<string> OnClient(Play game)
    {
        var plants = Submodule_MonsterPlants.Instance;
        var bees = SubModule_Bees.Instance;
        return Lines(
            [plants.Crops, plants.Gardens, plants.SingingDwarfs, [plants.ConductorDwarf]],
            [bees.Crops, bees.Gardens, bees.Bees, [bees.BeekeeperDwarf]]);
    }

    /// <summary>
    /// The roster holds only levels for the conductor and the beekeeper, so their records are built
    /// with `SpecialDwarfData.At` to match the client's objects.
    /// </summary>
    public IEnumerable<string> OnServer(Player player)
    {
        var plants = player.State<MonsterPlantState>();
        var honeys = player.State<HoneyState>();
        var dwarfs = player.DwarfRoster;
        var bees = player.BeeRoster;
        return Lines(
            [plants.Crops, plants.Gardens, dwarfs.Dwarfs, [SpecialDwarfData.At(dwarfs.ConductorLevel, DwarfType.Conductor)]],
            [honeys.Crops, honeys.Gardens, bees.Bees, [SpecialDwarfData.At(bees.BeekeeperLevel, DwarfType.Beekeeper)]]);
    }

    private static IEnumerable<string> Lines(IEnumerable<object?>[] ofPlants, IEnumerable<object?>[] ofBees) =>
    [
        .. Lines(ofPlants, FeatureType.MonsterHouse, FeatureType.DwarfHouse, FeatureType.HoneyHouse),
        .. Lines(ofBees, FeatureType.BeeHouse, FeatureType.HoneyHouse),
    ];

    /// <summary>
    /// Gives no lines unless at least one of the houses is unlocked, and skips null records. The
    /// prefix is the first house even if another one is open: with only `DwarfHouse` unlocked,
    /// lines still begin with `MonsterHouse`.
    /// </summary>
    private static IEnumerable<string> Lines(IEnumerable<object?>[] lists, params FeatureType[] houses) =>
        from list in houses.Any(FeatureManager.IsUnlocked) ? lists : []
        from record in list.OfType<object>()
        select $"{houses[0]}: {Wire.ToObject(record).ToString(Newtonsoft.Json.Formatting.None)}";
}
