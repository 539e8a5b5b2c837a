using Fernhollow.Engine.Tiles;
using Fernhollow.Game.Park.World;

namespace Fernhollow.Game.Park.Building;

/// <summary>Finds the cell on which to offer a piece, and remembers it, so that the pieces of one placement form a row.</summary>
public sealed class PlacementSearch
{
    private static readonly GridPoint[] s_directions = [GridPoint.Right, GridPoint.Up, GridPoint.Left, GridPoint.Down];

    private GridPoint? _lastOrigin, _lastButOne;

    /// <summary>Whether the next piece is offered mirrored, as a fence along the other side needs it.</summary>
    public bool IsMirrored { get; set; }

    /// <summary>Beside the last piece, in the direction that the row has if that is open; for the first, near the middle of the view.</summary>
    /// <returns>Where the search began, if nothing suits.</returns>
    public GridPoint Next(ParkGround ground, GridPoint size, Func<GridPoint, bool> suits)
    {
        var next = _lastOrigin is { } last ? GetNextPosition(last, size, suits) : GetCenterViewGridPosition(ground, suits);
        (_lastButOne, _lastOrigin) = (_lastOrigin, next);
        return next;
    }

    /// <summary>The player has moved the piece. If that is to another side of the one before, the row turns that way.</summary>
    public void NewPosition(GridPoint origin) => _lastOrigin = origin;

    private static GridPoint GetCenterViewGridPosition(ParkGround ground, Func<GridPoint, bool> suits)
    {
        var (x, y) = ParkWorld.Grid.CellAt(ParkStage.Instance.View.Focus - new Vector2(0, Viewport.WorldUnit));
        var middle = new GridPoint(Math.Clamp(x, 0, ground.Cells.Size.X - 1), Math.Clamp(y, 0, ground.Cells.Size.Y - 1));
        return ground.Cells.Cells().OrderBy(cell => (cell - middle).ToVector().LengthSquared()).FirstOrDefault(suits, middle);
    }

    private GridPoint GetNextPosition(GridPoint last, GridPoint size, Func<GridPoint, bool> suits)
    {
        foreach (var direction in s_directions.OrderByDescending(direction => _lastButOne + direction * size == last))
        {
            if (suits(last + direction * size))
            {
                return last + direction * size;
            }
        }

        return last;
    }
}
