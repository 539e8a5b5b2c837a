using Fernhollow.Engine.Tiles;

namespace Fernhollow.Game.Park.World;

/// <summary>Colours the cells under what is being placed: green where there is room, red where there is none.</summary>
public sealed class FitOverlay : Node
{
    private readonly Sprite? _free = Art.Get("Park/Cell_free"), _blocked = Art.Get("Park/Cell_blocked");
    private (GridPoint Cell, bool IsFree)[] _colored = [];

    public void ColorCells(params IEnumerable<(GridPoint Cell, bool IsFree)> cells) => Change(ref _colored, [.. cells]);

    public void UncolorCells() => ColorCells();

    protected override void Draw(Painter painter)
    {
        foreach (var (cell, isFree) in _colored)
        {
            if ((isFree ? _free : _blocked) is { } sprite)
            {
                painter.DrawSprite(sprite, ParkWorld.Grid.BoundsOf(new GridRect(cell, GridPoint.One)));
            }
        }
    }
}
