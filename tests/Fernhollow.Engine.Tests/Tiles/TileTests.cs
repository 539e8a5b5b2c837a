/*
 * Checks the grid, the tile map and the sorting by depth. Grid tests compare points and cells both
 * ways; tile tests set cells on a layer and then read either the tile data or the drawn pixels.
 * For the pixels, black tiles lie on a white ground, so that a gap shows as brightness. The last
 * test uses nodes that have only a footprint, and reads the order of their layer's children.
 */
using Fernhollow.Engine.Tiles;
using Fernhollow.Testing;
using SkiaSharp;

namespace Fernhollow.Engine.Tests.Tiles;

public sealed class TileTests : IDisposable
{
    private static readonly IsoGrid s_grid = new(new Vector2(192, 96));

    /// <summary>
    /// Odd sizes put the middle of the window on half a pixel.
    /// </summary>
    private readonly TestHost _host = new(options => options with { PixelWidth = 641, PixelHeight = 361 });

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(0, -1, -1, -1)]
    [InlineData(95, 48, 0, 0)]
    [InlineData(97, 50, 1, 0)]
    [InlineData(-10, 1, -1, 0)]
    [InlineData(480, -288, -1, -6)]
    public void A_point_lies_in_one_cell_also_below_zero(float x, float y, int column, int row)
    {
        var cell = new GridPoint(column, row);

        // Cells are diamonds: column is x / 192 + y / 96 and row is y / 96 - x / 192, both rounded
        // down. So (97, 50) gives 1.03 and 0.02, cell (1, 0), and (480, -288) gives -0.5 and -5.5,
        // cell (-1, -6). Rounding towards zero would go wrong below zero.
        Assert.Equal((cell, cell), (s_grid.CellAt(new Vector2(x, y)), s_grid.CellAt(s_grid.CenterOf(cell))));
        Assert.Equal([cell], s_grid.CellsIn(new Rect(s_grid.CenterOf(cell), default).Inflated(20)));
    }

    [Fact]
    public void Tiles_leave_no_seam_at_any_zoom_and_a_changed_cell_shows_at_once()
    {
        var area = new Rect(default, default).Inflated(3000);
        var view = new PanZoomView { Bounds = area, MinZoom = 0.6f, MaxZoom = 3 };
        var map = new TileMap(area) { Background = Color.White };
        var layer = map.AddLayer(s_grid, reach: 20);
        var black = new PlainTile(new Square(SKColors.Black)) { LiesFlat = true };
        // Fills cells 200 beyond the visible bounds too, so no white shows at the edges.
        s_grid.CellsIn(area.Inflated(200)).ToList().ForEach(cell => layer.Set(cell, black));
        _host.Add(view.Fill().With(map));

        for (view.Zoom = 0; view.Zoom < view.MaxZoom; _host.Step())
        {
            // Starts a new zoom only when the last has ended and otherwise passes 0, so the frames
            // in between are checked as well.
            view.ZoomBy(view.IsZooming ? 0 : 1, new Vector2(77, 31));
            Assert.InRange(Brightest(), 0, 4);
        }

        layer.Set(s_grid.CellAt(view.Focus), null);
        // No step comes between the change and this look, so the emptied cell must show at once.
        Assert.Equal(255, Brightest());
    }

    [Fact]
    public void A_rule_is_turned_to_fit_the_neighbours_and_an_animated_tile_moves_on()
    {
        var (end, alone) = (new Square(SKColors.Red), new Square(SKColors.Blue));
        var layer = _host.Add(new TileMap(new Rect(default, new Vector2(500)))).AddLayer(s_grid, reach: 20);
        // The first rule asks for road on one side and none on the opposite one, and may be turned
        // to fit. The second asks for nothing and so catches a road without neighbours; it must
        // stay last.
        var road = new RuleTile(new TileRule(end, Up: RuleTile.This, Down: RuleTile.NotThis), new TileRule(alone)) { LiesFlat = true };
        layer.Set(new(0, 0), road);
        layer.Set(new(-1, 0), road);
        layer.Set(new(1, 0), new AnimatedTile(end, alone));

        // The two roads point at each other, so their turns of 1 and 3 are opposite. The animated
        // tile on the other side doesn't count as road.
        Assert.Equal([new TileData(end, 1), new TileData(end, 3), new TileData(end)], [At(-1), At(0), At(1)]);

        layer.Set(new(-1, 0), null);
        // One and a half frames' time lands in the middle of the second picture, away from the
        // moment of change.
        _host.Wait(1.5 / AnimatedTile.FramesPerSecond);
        Assert.Equal([default, new TileData(alone), new TileData(alone)], [At(-1), At(0), At(1)]);

        TileData At(int x) => layer.DataAt(new(x, 0));
    }

    [Fact]
    public void A_long_thing_lies_between_what_is_behind_its_near_end_and_what_is_before_its_far_end()
    {
        // The wall covers columns 0 to 7 of row 1. One thing stands a row behind its near end and
        // the other a row before its far end.
        Thing wall = new(new(new(0, 1), new(8, 1))), behind = new(new(new(0, 2), GridPoint.One)),
            before = new(new(new(7, 0), GridPoint.One));

        var layer = _host.Add(new DepthSortedLayer { before, wall, behind });

        // Nodes can be enumerated, so a comparison by content could take these childless things
        // for equal; by reference, the order really counts.
        Assert.Equal([behind, wall, before], layer.Children, ReferenceEqualityComparer.Instance);
    }

    /// <summary>
    /// Green is enough to tell black from white, and its maximum finds even a single bright pixel.
    /// </summary>
    private int Brightest() => _host.Pixels().Max(pixel => pixel.Green);

    private sealed class Thing(GridRect footprint) : Node, IStandsOnGrid
    {
        public GridRect Footprint => footprint;
    }

    /// <summary>A cell's square with some overlap, as flat art has.</summary>
    private sealed class Square(SKColor color) : Sprite("Square")
    {
        public override Vector2 Size => new(1.16f * IsoGrid.FlatCellSide);

        public override void Paint(SKCanvas canvas, Vector2 size)
        {
            using var paint = new SKPaint { Color = color, IsAntialias = true };
            canvas.DrawRect(SKRect.Create(size.X, size.Y), paint);
        }
    }
}
