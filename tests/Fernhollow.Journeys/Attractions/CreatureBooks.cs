/*
 * Describes the same five features twice, once from the client's modules and once from the
 * server's player, as lines of JSON that can be compared text by text. OnClient and OnServer
 * therefore have to list the same features in the same order with the same property names, and
 * both pass their records through Lines.
 */
using Fernhollow.Game.Attractions.Animals;
using Fernhollow.Game.Attractions.Mines;
using Fernhollow.Game.Attractions.Production;
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Core.Player;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Server.Attractions.Animals;
using Fernhollow.Server.Attractions.Mines;
using Fernhollow.Server.Attractions.Production;
using Fernhollow.Server.Attractions.Snails;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Attractions;

/// <summary>Snails, races, productions, animals and mines, each from the moment at which the client fetches them.</summary>
internal sealed class CreatureBooks : IBooks
{
    public IEnumerable<string> OnClient(Play game)
    {
        var snails = SubModule_Snails.Instance;
        var production = SubModule_SnailProduction.Instance;
        return
        [
            .. Lines(FeatureType.SnailHouse, [.. snails.Snails, new { snails.HasLicense, Levels = snails.Races, snails.Highscores }]),
            .. Lines(FeatureType.SnailRaceHouse, [snails.RunningRace]),
            .. Lines(FeatureType.SnailProductionHouse, [.. production.SnailProductionDrops, .. production.SnailProductionGardens]),
            .. Lines(FeatureType.AnimalHouse, SubModule_Animals.Instance.Inventory.Values),
            .. Lines(FeatureType.Mine, [.. SubModule_Mine.Instance.Mines.Values.Select(Summary), new { game.User.Pickaxes }]),
        ];
    }

    public IEnumerable<string> OnServer(Player player)
    {
        var races = player.Races;
        var production = player.State<ProductionState>();
        // The names HasLicense, Levels and Highscores end up in the JSON, so they must match the
        // anonymous object built in OnClient even where the server calls the value something else.
        var standing = new { HasLicense = races.Licensed, Levels = player.TrackLevels(), races.Highscores };
        return
        [
            .. Lines(FeatureType.SnailHouse, [.. player.SnailRoster.Snails, standing]),
            .. Lines(FeatureType.SnailRaceHouse, [races.Race]),
            .. Lines(FeatureType.SnailProductionHouse, [.. production.Productions, .. production.Gardens]),
            .. Lines(FeatureType.AnimalHouse, player.Farm.Inventory.Values),
            .. Lines(FeatureType.Mine, [.. player.State<MineState>().Mines.Values.Select(Summary), new { player.User.Pickaxes }]),
        ];
    }

    /// <summary>
    /// Limits a mine to the fields both sides are held to. A mine without a dwarf gets a null
    /// DwarfId rather than an exception.
    /// </summary>
    private static object Summary(DataMine mine) => new { mine.Level, mine.Dwarf?.DwarfId, mine.CompletedLayers, mine.End, mine.Cooldown };

    /// <summary>
    /// A locked feature yields no lines on either side, and null records are dropped by OfType, so
    /// a race that is not running leaves no line.
    /// </summary>
    private static IEnumerable<string> Lines(FeatureType feature, IEnumerable<object?> records) =>
        from record in FeatureManager.IsUnlocked(feature) ? records.OfType<object>() : []
        select $"{feature}: {Wire.ToObject(record).ToString(Newtonsoft.Json.Formatting.None)}";
}
