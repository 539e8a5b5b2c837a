using Fernhollow.Engine.Tiles;
using Fernhollow.Game.Core;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.World;

/// <summary>A park's cells and the layers of tiles that show them, with the wild land and the woods around.</summary>
public sealed class ParkGround
{
    /// <summary>How far the map reaches beyond the park's corners: enough for the widest view.</summary>
    private static readonly Vector2 s_margin = new(1500, 1100);

    /// <summary>The cells along one side of a tile of the woods, and those kept clear around the park, more in front than behind.</summary>
    private const int WoodSide = 4, ClearInFront = 4, ClearBehind = 1;

    /// <summary>How far flat tiles, signs and trees reach beyond their cells.</summary>
    private const float FlatReach = 16, SignReach = 130, TreeReach = 320;

    private readonly Dictionary<GridPoint, Cell> _cells = [];

    public ParkGround(ParkRecord park, bool isOwn)
    {
        var (config, grid) = (ConfigManager.Config, ParkWorld.Grid);
        Land = new ParkLand(config, config.Park[park.ParkConfigId], park.BoughtExtensions);
        Cells = new GridRect(default, new GridPoint(Land.Park.Width, Land.Park.Height));
        var bounds = grid.BoundsOf(Cells);
        var setting = ParkSetting.Of(Land.Park);
        Map = new TileMap(Rect.FromCorners(bounds.Min - s_margin, bounds.Max + s_margin)) { Background = setting.Earth };
        FirstGroundTilemap = Map.AddLayer(grid, FlatReach);
        SecondGroundTilemap = Map.AddLayer(grid, FlatReach);
        ThirdGroundTilemap = Map.AddLayer(grid, FlatReach);
        PathTilemap = Map.AddLayer(grid, FlatReach);
        DecorationTilemap = Map.AddLayer(grid, SignReach);
        LayWildLand(setting);
        SetupParkCells(park);
        FenceExtensions();
        ShowSigns(isOwn);
    }

    public ParkLand Land { get; }

    public GridRect Cells { get; }

    public TileMap Map { get; }

    public ParkTiles Tiles { get; } = new();

    /// <summary>The wild land, which shows wherever no ground covers it.</summary>
    public TileLayer FirstGroundTilemap { get; }

    public TileLayer SecondGroundTilemap { get; }

    /// <summary>The grounds that lie on the park's base ground.</summary>
    public TileLayer ThirdGroundTilemap { get; }

    public TileLayer PathTilemap { get; }

    /// <summary>Decorations that are tiles, and the fences and signs of extensions.</summary>
    public TileLayer DecorationTilemap { get; }

    private IEnumerable<DataParkExtension> FencedLand =>
        Land.Extensions.Where(extension => !extension.IsDwarvenPath && !Land.IsBought(extension));

    public Cell GetCell(GridPoint position) => _cells[position];

    /// <summary>Null outside the park.</summary>
    public Cell? FindCell(GridPoint position) => _cells.GetValueOrDefault(position);

    /// <summary>Whether a decoration has room on these cells.</summary>
    public bool CheckCells(GridRect cells) => cells.Cells().All(position => FindCell(position) is { Blocked: false });

    public void BlockCells(GridRect cells, bool blocked)
    {
        foreach (var position in cells.Cells())
        {
            FindCell(position)?.IsTaken = blocked;
        }
    }

    /// <summary>Marks the land that can be bought. A visitor can buy none, and a beginner not all of it, so no sign offers it to them.</summary>
    public void ShowSigns(bool isOwn)
    {
        foreach (var extension in FencedLand)
        {
            var cells = extension.Cells;
            var middle = cells.Origin + new GridPoint(cells.Size.X / 2, cells.Size.Y / 2);
            var isForSale = isOwn && extension.IsBuyable && GameManager.User.Level >= extension.UnlockLevel;
            DecorationTilemap.Set(middle, ParkTiles.Sign(isForSale));
        }
    }

    private void SetupParkCells(ParkRecord park)
    {
        var stored = park.Cells.ToDictionary(cell => new GridPoint(cell.X, cell.Y));
        foreach (var position in Cells.Cells())
        {
            _cells[position] = new Cell(this, stored.GetValueOrDefault(position) ?? Land.Untouched(position.X, position.Y));
        }
    }

    private void FenceExtensions()
    {
        foreach (var extension in FencedLand)
        {
            // A tile of its own, so that the fence does not join the neighbour's.
            var fence = ParkTiles.Fence();
            foreach (var position in extension.Cells.Cells().Where(position => extension.IsBorderCell(position.X, position.Y)))
            {
                DecorationTilemap.Set(position, fence);
            }
        }
    }

    private void LayWildLand(ParkSetting setting)
    {
        var wild = setting.WildTile();
        var way = Tiles.Find(ParkDecorationType.path, ParkLand.WayPath);
        foreach (var position in ParkWorld.Grid.CellsIn(Map.Area.Inflated(Viewport.WorldUnit)))
        {
            FirstGroundTilemap.Set(position, wild);
            PathTilemap.Set(position, Land.IsOnWay(position.X, position.Y) ? way : null);
        }

        var coarse = new IsoGrid(ParkWorld.Grid.CellSize * WoodSide);
        var woods = Map.AddLayer(coarse, TreeReach);
        var trees = setting.WoodTile();
        foreach (var block in coarse.CellsIn(Map.Area.Inflated(2 * TreeReach)))
        {
            woods.Set(block, IsWooded(new GridRect(block * WoodSide, GridPoint.One * WoodSide)) ? trees : null);
        }
    }

    // Trees are painted with the ground, so none may stand where it should hide the park or a dwarf on the way.
    private bool IsWooded(GridRect block)
    {
        var isOutside = Math.Min(block.End.X, block.End.Y) <= -ClearInFront
            || block.Origin.X >= Cells.End.X + ClearBehind || block.Origin.Y >= Cells.End.Y + ClearBehind;
        var way = Land.Way.Cells;
        return isOutside && (block.Origin.X >= 0 || block.Origin.Y >= way.End.Y || block.End.Y <= way.Origin.Y - ClearInFront);
    }
}
