namespace Fernhollow.Engine.Tiles;

/// <summary>A cell of a grid, or a step or size in cells.</summary>
public readonly record struct GridPoint(int X, int Y)
{
    public static readonly GridPoint One = new(1, 1), Up = new(0, 1), Right = new(1, 0), Down = new(0, -1), Left = new(-1, 0);

    /// <summary>The steps to the four neighbours, clockwise from up.</summary>
    public static IReadOnlyList<GridPoint> Sides { get; } = [Up, Right, Down, Left];

    public static GridPoint operator +(GridPoint a, GridPoint b) => new(a.X + b.X, a.Y + b.Y);

    public static GridPoint operator -(GridPoint a, GridPoint b) => new(a.X - b.X, a.Y - b.Y);

    public static GridPoint operator *(GridPoint a, GridPoint b) => new(a.X * b.X, a.Y * b.Y);

    public static GridPoint operator *(GridPoint a, int times) => new(a.X * times, a.Y * times);

    public Vector2 ToVector() => new(X, Y);

    public override string ToString() => $"({X}, {Y})";
}

/// <summary>A rectangle of cells, from its lowest one.</summary>
public readonly record struct GridRect(GridPoint Origin, GridPoint Size)
{
    /// <summary>The first cell beyond the rectangle on both axes.</summary>
    public GridPoint End => Origin + Size;

    public Vector2 Center => Origin.ToVector() + Size.ToVector() / 2;

    public bool Contains(GridPoint cell) => cell.X >= Origin.X && cell.Y >= Origin.Y && cell.X < End.X && cell.Y < End.Y;

    public GridRect Inflated(int by) => new(Origin - GridPoint.One * by, Size + GridPoint.One * (2 * by));

    public IEnumerable<GridPoint> Cells()
    {
        for (var x = Origin.X; x < End.X; x++)
        {
            for (var y = Origin.Y; y < End.Y; y++)
            {
                yield return new GridPoint(x, y);
            }
        }
    }
}
