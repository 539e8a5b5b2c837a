using Fernhollow.Engine.Tiles;
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.World;

/// <summary>Makes the tiles of paths, grounds and decorations from their pictures, one for each, since only equal tiles join.</summary>
public sealed class ParkTiles
{
    private const int LowerLayer = 2;

    /// <summary>What follows a tile's address in those of its further pictures.</summary>
    public static readonly string[] RoadShapes = ["", "_corner", "_straight", "_junction", "_crossing"];

    /// <inheritdoc cref="RoadShapes"/>
    public static readonly string[] GroundShapes = ["", "_edge", "_corner", "_strip", "_end", "_single"];

    /// <inheritdoc cref="RoadShapes"/>
    public static readonly string[] Frames = ["", "_2", "_3", "_4"];

    private readonly Dictionary<DataParkDecoration, Tile> _made = [];

    /// <summary>A stake with ropes to the stakes behind it.</summary>
    public static Tile Fence() => new RuleTile(
        new TileRule(Art.Get("Park/Stake_xy"), Up: RuleTile.This, Right: RuleTile.This),
        new TileRule(Art.Get("Park/Stake_x"), Right: RuleTile.This),
        new TileRule(Art.Get("Park/Stake_y"), Up: RuleTile.This),
        new TileRule(Art.Get("Park/Stake")));

    public static Tile Sign(bool forSale) => new PlainTile(Art.Get(forSale ? "Park/Sign_forSale" : "Park/Sign_locked"));

    /// <summary>Null for none, and for a piece that this version of the game cannot draw.</summary>
    public Tile? Find(ParkDecorationType type, int id) => ConfigManager.Config.OrderedDecorations[type].GetValueOrDefault(id) is { } data
        ? _made.GetValueOrDefault(data) ?? (_made[data] = Make(data, type))
        : null;

    private static Tile Make(DataParkDecoration data, ParkDecorationType type) => (data.ObjectType, type) switch
    {
        (ParkObjectType.AnimatedTile, _) => new AnimatedTile(Pictures(data, Frames)) { LiesFlat = true },
        (ParkObjectType.RuleTile, ParkDecorationType.ground) => Ground(data),
        (ParkObjectType.RuleTile, _) => new NewCustomRuleTile(Pictures(data, RoadShapes)) { LiesFlat = true },
        _ => new PlainTile(Pictures(data, [""])) { LiesFlat = true },
    };

    // The lower grounds run into each other and have a rim only against wild land; an upper one has it against all but itself.
    private static CustomTypeRuleTile Ground(DataParkDecoration data)
    {
        var shapes = Pictures(data, GroundShapes);
        var joins = data.Layer == LowerLayer ? CustomTypeRuleTile.SameType : RuleTile.This;
        return new CustomTypeRuleTile(
            new TileRule(shapes[0], joins, joins, joins, joins),
            new TileRule(shapes[1], Up: joins, Right: joins, Left: joins),
            new TileRule(shapes[2], Up: joins, Left: joins),
            new TileRule(shapes[3], Up: joins, Down: joins),
            new TileRule(shapes[4], Up: joins),
            new TileRule(shapes[5]))
        { LiesFlat = true };
    }

    private static Sprite[] Pictures(DataParkDecoration data, string[] endings) =>
        Array.ConvertAll(endings, ending => SpriteService.GetSprite(SpriteAtlasName.Decoration, data.GetAdressableName() + ending));
}

/// <summary>A road, which joins the four neighbours that have the very same tile.</summary>
/// <param name="sprites">A lone piece, a corner (down and left), a straight (up and down), a junction (not down) and a crossing.</param>
public sealed class NewCustomRuleTile(IReadOnlyList<Sprite> sprites) : Tile
{
    // By the neighbours that are road too: 1 up, 2 right, 4 down, 8 left.
    private static readonly int[] s_indexes = [0, 2, 2, 1, 2, 2, 1, 3, 2, 1, 2, 3, 1, 3, 3, 4];
    private static readonly int[] s_quarterTurns = [0, 0, 1, 2, 0, 0, 3, 1, 1, 1, 1, 0, 0, 3, 2, 0];

    public override TileData GetTileData(GridPoint cell, TileLayer layer)
    {
        var mask = GridPoint.Sides.Select((step, side) => layer[cell + step] == this ? 1 << side : 0).Sum();
        return new TileData(sprites[s_indexes[mask]], s_quarterTurns[mask]);
    }
}

/// <summary>A rule tile whose rules can ask for any tile of its class, so that different grounds blend into one area.</summary>
public sealed class CustomTypeRuleTile(params IReadOnlyList<TileRule> rules) : RuleTile(rules)
{
    public const int SameType = 3;

    public override bool RuleMatch(int neighbor, Tile? other) => neighbor switch
    {
        SameType => other is CustomTypeRuleTile,
        NotThis => other is not CustomTypeRuleTile,
        _ => base.RuleMatch(neighbor, other),
    };
}
