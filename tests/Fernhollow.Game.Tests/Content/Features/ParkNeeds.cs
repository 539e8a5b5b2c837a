/*
 * Builds the names for decorations, the wishing well and the park settings. Pieces flattens all
 * decoration tables into one sequence, and Endings tells which sprites a piece consists of.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Park.Decorations;
using Fernhollow.Game.Park.World;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The park.</summary>
internal sealed class ParkNeeds : DataNeeds
{
    protected override IEnumerable<string> Texts =>
        [.. Pieces.Select(piece => $"Decoration_{piece.Name}"), .. Enum.GetNames<DecorationInventoryType>()];

    /// <summary>
    /// Grass is the one piece whose own picture has another name. Each setting adds a wild and a
    /// wood sprite for every variant.
    /// </summary>
    protected override IEnumerable<string> Sprites =>
    [
        .. Pieces.Select(piece => piece.Name == "Grass" ? "Decoration/base_grass" : $"Decoration/{piece.Name}"),
        .. from piece in Pieces from ending in Endings(piece) select $"Decoration/{piece.GetAdressableName()}{ending}",
        .. Config.ParkWishingWellStorage.Values.Select(level => $"{Elements}/{level.SkinName}"),
        .. from setting in ParkSetting.All
           from variant in Enumerable.Range(1, ParkSetting.Variants)
           from kind in new[] { "wild", "wood" }
           select $"Park/{setting.Name}_{kind}_{variant}",
    ];

    /// <summary>
    /// Only pieces of type Figure have a rig, named Park plus the piece's name.
    /// </summary>
    protected override IEnumerable<Need> Figures =>
    [
        .. Pieces.Where(piece => piece.ObjectType == ParkObjectType.Figure)
            .SelectMany(piece => FigureOf($"Park{piece.Name}", "default", "idle")),
        .. Config.ParkWishingWellStorage.Values.SelectMany(level => FigureOf("WishingWell", level.SkinName, "idle")),
    ];

    private IEnumerable<DataParkDecoration> Pieces => Config.OrderedDecorations.Values.SelectMany(table => table.Values);

    /// <summary>
    /// An animated tile needs a sprite per frame and a rule tile one per shape, where a null Layer
    /// means road shapes. The last arm still returns one element, since an empty array would drop
    /// the piece from the query in Sprites.
    /// </summary>
    private static string[] Endings(DataParkDecoration piece) => piece.ObjectType switch
    {
        ParkObjectType.AnimatedTile => ParkTiles.Frames,
        ParkObjectType.RuleTile => piece.Layer is null ? ParkTiles.RoadShapes : ParkTiles.GroundShapes,
        _ => [""],
    };
}
