/*
 * Checks the park tables of the configuration for what the park code takes as given, such as well
 * levels without gaps. Check hands land and pieces to helpers and goes through the smaller tables
 * itself. Each rule wraps a table with DataCheck.Rows and chains its demands: certain ids, ids
 * that must exist in another table, or a test of every row with its complaint.
 */
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Park;

/// <summary>What game and server take for granted in the park's tables.</summary>
internal sealed class ParkDataRules : IDataRules
{
    private const int WishingDwarf = 1006, HighestRarity = 4;

    public void Check(DataCheck check, FernConfigData config)
    {
        CheckLand(config);
        CheckPieces(config);
        DataCheck.Rows(config.Animations).Has([WishingDwarf]);
        DataCheck.Rows(config.ParkDecorationLimitIncrease).CountsFromOne();
        // An upgrade of the well looks up its level plus one, so a gap in these ids would pass for
        // the highest level.
        DataCheck.Rows(config.ParkWishingWellStorage).CountsFromOne()
            .Each(level => level.Level == level.Id, "its level is not its id")
            .Names(config.Currencies, level => level.Currency);
        // Thresholds of 0, 50, 120 pass, while 0, 50, 50 fails at row 3. The look at row Id - 1
        // needs ids without gaps, hence CountsFromOne in front.
        DataCheck.Rows(config.ParkPopularity).CountsFromOne()
            .Each(level => level.Level == level.Id && level.Amount > 0, "its level is not its id, or it brings no coins")
            .Each(
                level => level.Id == 1 ? level.Popularity == 0 : level.Popularity > config.ParkPopularity[level.Id - 1].Popularity,
                "popularity does not ascend from 0");
    }

    private static void CheckLand(FernConfigData config)
    {
        var given = config.Levels.Values.Select(level => level.RewardExtension)
            .Concat(config.Quests.Values.Select(quest => quest.RewardExtension)).ToHashSet();
        DataCheck.Rows(config.ParkExtension)
            .Names(config.Park, extension => extension.ParkId)
            .Each(extension => IsInside(extension, config.Park[extension.ParkId]), "it does not lie inside its park")
            .Each(extension => extension.IsBuyable || extension.IsDwarvenPath || given.Contains(extension.Id), "it can never be had");
        DataCheck.Rows(config.Park).Has([ParkRules.FirstPark])
            .Names(config.ParkGrounds, park => park.BaseGround)
            .Names(config.Currencies, park => park.Currency)
            .Each(park => park is { StartX: 0, StartY: 0 }, "it does not start at 0, 0")
            .Each(park => Unbought(park).Extensions.Any(way => way is { IsDwarvenPath: true, StartX: 0 }), "the dwarfs have no way in")
            .Each(HasRoomForWell, "the wishing well does not stand on its free land");

        ParkLand Unbought(DataPark park) => new(config, park, []);

        // Tests the well's whole rectangle, so a WishingWellX of 3 and a width of 2 mean columns 3
        // and 4. The land must be there before any extension is bought.
        bool HasRoomForWell(DataPark park) => Enumerable.Range(config.WishingWellX, config.WishingWellWidth)
            .All(x => Enumerable.Range(config.WishingWellY, config.WishingWellHeight).All(y => Unbought(park).IsOwned(x, y)));
    }

    private static void CheckPieces(FernConfigData config)
    {
        var paths = DataCheck.Rows(config.ParkPaths);
        var grounds = DataCheck.Rows(config.ParkGrounds);
        var decorations = DataCheck.Rows(config.ParkDecoration).Has([ParkRules.FirstDecoration]);
        var ofContests = DataCheck.Rows(config.ParkContestDecoration).Each(piece => !piece.IsTile, "a tile cannot carry a pin");
        paths.Has([1, ParkLand.WayPath]).Each(path => path.IsTile, "it is no tile");
        grounds.Each(ground => ground is { IsTile: true, Layer: not null }, "it is no tile, or has no layer");
        foreach (var table in new[] { decorations, ofContests, paths, grounds })
        {
            // ParkSite tests a decoration cell by cell, so one without width or height would pass
            // with no cell tested.
            table.Names(config.Currencies, piece => piece.Currency)
                .Each(piece => piece is { Id: > 0, Rarity: >= 1 and <= HighestRarity }, $"its rarity is not 1 to {HighestRarity}")
                .Each(piece => piece is { Width: > 0, Height: > 0 }, "it covers no cell");
        }
    }

    /// <summary>
    /// The end is exclusive: StartX 8 with WidthX 4 covers columns 8 to 11 and just fits a park of
    /// Width 12.
    /// </summary>
    private static bool IsInside(DataParkExtension extension, DataPark park) => extension is { StartX: >= 0, StartY: >= 0 }
        && extension.StartX + extension.WidthX <= park.Width && extension.StartY + extension.WidthY <= park.Height;
}
