/*
 * Maps cells to tiles and turns them into sprites placed on the grid. Still tiles are handed over
 * as pieces of the map's scenery for a region, while animated ones are painted anew at each draw.
 * Set keeps both collections in step and tells the map which region to renew.
 */
namespace Fernhollow.Engine.Tiles;

/// <summary>One tile, or none, on each cell of a grid. A <see cref="TileMap"/> makes and draws it.</summary>
public sealed class TileLayer
{
    private readonly Dictionary<GridPoint, (Tile Tile, bool IsMirrored)> _tiles = [];
    /// <summary>
    /// Holds just those cells of _tiles that have an AnimatedTile; the map's clock advances only
    /// while some layer has one.
    /// </summary>
    private readonly HashSet<GridPoint> _animated = [];
    private readonly TileMap _map;
    private readonly IsoGrid _grid;
    private readonly float _reach;

    internal TileLayer(TileMap map, IsoGrid grid, float reach) => (_map, _grid, _reach) = (map, grid, reach);

    internal int AnimationFrame => _map.AnimationFrame;

    internal bool IsAnimated => _animated.Count > 0;

    public Tile? this[GridPoint cell] => _tiles.GetValueOrDefault(cell).Tile;

    public void Set(GridPoint cell, Tile? tile, bool mirrored = false)
    {
        // An empty cell reads as (null, false), so clearing it again causes no redraw.
        if (_tiles.GetValueOrDefault(cell) == (tile, mirrored))
        {
            return;
        }

        _tiles.Remove(cell);
        _animated.Remove(cell);
        if (tile is not null)
        {
            _tiles[cell] = (tile, mirrored);
        }

        if (tile is AnimatedTile)
        {
            _animated.Add(cell);
        }

        // The neighbours may look different now, too.
        _map.Invalidate(_grid.BoundsOf(new GridRect(cell, GridPoint.One).Inflated(1)).Inflated(_reach));
    }

    /// <summary>What a cell shows at present.</summary>
    public TileData DataAt(GridPoint cell) => this[cell]?.GetTileData(cell, this) ?? default;

    internal void AddStillPieces(Rect region, List<SceneryPiece> pieces)
    {
        // CellsIn picks cells by their middles, so the region grows to find art that sticks into
        // it: cells of 100 by 50 with a reach of 10 give a margin of 60 by 35.
        var margin = _grid.CellSize / 2 + new Vector2(_reach);
        foreach (var cell in _grid.CellsIn(Rect.FromCorners(region.Min - margin, region.Max + margin)))
        {
            if (this[cell] is not (null or AnimatedTile) && PieceAt(cell) is { } piece && piece.Area.Overlaps(region))
            {
                pieces.Add(piece);
            }
        }
    }

    internal void DrawAnimated(Painter painter)
    {
        foreach (var cell in _animated)
        {
            if (PieceAt(cell) is var (sprite, area))
            {
                painter.DrawSprite(sprite, area);
            }
        }
    }

    /// <summary>
    /// The cell must hold a tile, or the lookup throws.
    /// </summary>
    private SceneryPiece? PieceAt(GridPoint cell)
    {
        var (tile, isMirrored) = _tiles[cell];
        if (tile.GetTileData(cell, this) is not ({ } sprite, var turns))
        {
            return null;
        }

        sprite = tile.LiesFlat ? _grid.LayFlat(sprite, turns) : sprite;
        // Mirroring comes after laying flat, so it flips the picture as seen on the screen.
        return SceneryPiece.At(isMirrored ? sprite.Mirrored : sprite, _grid.CenterOf(cell));
    }
}
