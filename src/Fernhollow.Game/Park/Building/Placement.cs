using Fernhollow.Engine.Tiles;
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Ui.Flying;

namespace Fernhollow.Game.Park.Building;

/// <summary>Something that the player moves over the park's cells and then applies: a decoration, a path, a ground or the spade.</summary>
public abstract class Placement(ParkWorld world, PlacementSearch search)
{
    private const int PopularityPerHeart = 10, MostHearts = 5;

    public abstract GridRect Cells { get; }

    public ParkWorld World => world;

    protected static ParkManager Manager => ParkManager.Instance;

    protected PlacementSearch Search => search;

    /// <summary>Moves the lowest cell, unless that would leave the player's land.</summary>
    public void MoveTo(GridPoint origin)
    {
        if (origin != Cells.Origin && world.Ground.FindCell(origin) is { IsLocked: false })
        {
            search.NewPosition(origin);
            SetOrigin(origin);
            Show();
        }
    }

    /// <summary>Whether a press on a point of the park takes hold of it.</summary>
    public virtual bool IsAt(Vector2 point) => Cells.Contains(ParkWorld.Grid.CellAt(point));

    public virtual void Show() =>
        world.Overlay.ColorCells(Cells.Cells().Select(cell => (cell, world.Ground.FindCell(cell) is { } found && Allows(found))));

    /// <summary>Makes the change and goes on to the next piece, or closes the placement.</summary>
    /// <returns>False if it cannot be made here or now.</returns>
    public abstract bool Apply();

    /// <summary>Undoes whatever has not been applied.</summary>
    public virtual void End() => world.Overlay.UncolorCells();

    protected abstract void SetOrigin(GridPoint origin);

    protected abstract bool Allows(Cell cell);

    /// <summary>Sends hearts to the popularity bar, and offers another of the piece while there is one.</summary>
    protected void CelebrateAndGoOn(ParkPiece piece)
    {
        var display = ParkStage.Instance.MainUi.UserUi;
        SpawnFlyingIconsService.Instance.SpawnPop(
            Math.Clamp(piece.Data.Popularity / PopularityPerHeart, 1, MostHearts), ParkArt.Heart,
            world.ToWorld(ParkWorld.Grid.FootOf(Cells.Origin)), display.GetLevelPosition(), display.OnHeartsReached);
        if (piece.Stored > 0)
        {
            Manager.PlaceDecoration(piece);
        }
        else
        {
            Manager.ClosePlacementMode();
        }
    }
}
