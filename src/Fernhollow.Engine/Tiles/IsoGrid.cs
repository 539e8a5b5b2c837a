using SkiaSharp;

namespace Fernhollow.Engine.Tiles;

/// <summary>A grid of diamonds. Cell (0, 0) has its lower corner on the origin; x runs up to the right and y up to the left.</summary>
/// <param name="cellSize">A diamond's width and height.</param>
public sealed class IsoGrid(Vector2 cellSize)
{
    /// <summary>The side of a cell in art that is drawn as seen from above.</summary>
    public const float FlatCellSide = 100;

    private readonly Dictionary<(Sprite, int), Sprite> _laidFlat = [];

    public Vector2 CellSize => cellSize;

    /// <summary>The point of a place that is measured in cells.</summary>
    public Vector2 ToPoint(Vector2 place) => new Vector2(place.X - place.Y, place.X + place.Y) * cellSize / 2;

    /// <summary>A point measured in cells.</summary>
    public Vector2 ToPlace(Vector2 point)
    {
        var scaled = point / cellSize;
        return new Vector2(scaled.Y + scaled.X, scaled.Y - scaled.X);
    }

    public GridPoint CellAt(Vector2 point)
    {
        var place = ToPlace(point);
        return new GridPoint((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
    }

    public Vector2 CenterOf(GridPoint cell) => ToPoint(cell.ToVector() + new Vector2(0.5f));

    /// <summary>A cell's lower corner, on which things stand.</summary>
    public Vector2 FootOf(GridPoint cell) => ToPoint(cell.ToVector());

    public Rect BoundsOf(GridRect cells) => Rect.FromCorners(
        new Vector2(FootOf(new GridPoint(cells.Origin.X, cells.End.Y)).X, FootOf(cells.Origin).Y),
        new Vector2(FootOf(new GridPoint(cells.End.X, cells.Origin.Y)).X, FootOf(cells.End).Y));

    /// <summary>The cells whose middles lie in a region, from back to front.</summary>
    public IEnumerable<GridPoint> CellsIn(Rect region)
    {
        var (min, max) = (region.Min / cellSize * 2, region.Max / cellSize * 2);
        for (var depth = (int)MathF.Floor(max.Y) - 1; depth + 1 >= min.Y; depth--)
        {
            for (var x = (int)MathF.Ceiling((depth + min.X) / 2); 2 * x - depth <= max.X; x++)
            {
                yield return new GridPoint(x, depth - x);
            }
        }
    }

    /// <summary>Art that is drawn as seen from above, turned clockwise and laid onto the ground.</summary>
    public Sprite LayFlat(Sprite sprite, int quarterTurns = 0)
    {
        if (!_laidFlat.TryGetValue((sprite, quarterTurns), out var flat))
        {
            _laidFlat[(sprite, quarterTurns)] = flat = new FlatSprite(sprite, quarterTurns, cellSize / 2 / FlatCellSide);
        }

        return flat;
    }

    private sealed class FlatSprite(Sprite above, int quarterTurns, Vector2 step) : Sprite(above.Name)
    {
        public override Vector2 Size => (above.Size.X + above.Size.Y) * step;

        public override void Paint(SKCanvas canvas, Vector2 size)
        {
            var unit = step * size / Size;
            canvas.Save();
            canvas.Concat(new SKMatrix(unit.X, unit.X, size.X / 2, -unit.Y, unit.Y, size.Y / 2, 0, 0, 1));
            canvas.RotateDegrees(90 * quarterTurns);
            canvas.Translate(-above.Size.X / 2, -above.Size.Y / 2);
            above.Paint(canvas, above.Size);
            canvas.Restore();
        }
    }
}
