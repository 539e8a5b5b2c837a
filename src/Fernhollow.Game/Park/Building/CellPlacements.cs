using Fernhollow.Engine.Tiles;
using Fernhollow.Game.Park.World;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Building;

/// <summary>A change to the path or the ground of one cell.</summary>
public abstract class CellPlacement : Placement
{
    protected CellPlacement(ParkWorld world, PlacementSearch search, Func<Cell, bool> isWorthOffering) : base(world, search) =>
        Cell = world.Ground.GetCell(search.Next(
            world.Ground, GridPoint.One, position => world.Ground.FindCell(position) is { CanLay: true } cell && isWorthOffering(cell)));

    public override GridRect Cells => new(Cell.Position, GridPoint.One);

    protected Cell Cell { get; private set; }

    public override void End()
    {
        base.End();
        Cell.SetPreview(null);
    }

    protected override void SetOrigin(GridPoint origin)
    {
        Cell.SetPreview(null);
        Cell = World.Ground.GetCell(origin);
    }

    /// <summary>Books and sends the change. What lay there goes back into the inventory.</summary>
    protected void Lay(ParkDecorationType type, int id)
    {
        var old = Cell.IdOf(type);
        SubModule_Park.Instance.Inventory.Exchange(type, old, id);
        Cell.Lay(type, id);
        SubModule_Park.Instance.SetCell(Cell.ParkCell, ParkPiece.PopularityOf(type, id) - ParkPiece.PopularityOf(type, old));
    }
}

/// <summary>A path or a ground in the player's hand.</summary>
public sealed class LayingPlacement(ParkWorld world, PlacementSearch search, ParkPiece piece)
    : CellPlacement(world, search, cell => IsOpen(cell, piece))
{
    public override void Show()
    {
        base.Show();
        Cell.SetPreview(Cell.CanLay ? piece : null);
    }

    public override bool Apply()
    {
        if (!Allows(Cell) || piece.Stored < 1)
        {
            return false;
        }

        Lay(piece.Type, piece.Id);
        CelebrateAndGoOn(piece);
        return true;
    }

    protected override bool Allows(Cell cell) => cell.CanLay;

    // Every cell has a ground, so for a ground it is enough that the cell has another.
    private static bool IsOpen(Cell cell, ParkPiece piece) =>
        !cell.IsTaken && (piece.Type == ParkDecorationType.path ? cell.ParkCell.Path == 0 : cell.ParkCell.Ground != piece.Id);
}

/// <summary>The spade, which takes up one path after another.</summary>
public sealed class PathRemoval(ParkWorld world, PlacementSearch search) : CellPlacement(world, search, cell => cell.ParkCell.Path != 0)
{
    public override bool Apply()
    {
        if (!Allows(Cell))
        {
            return false;
        }

        Lay(ParkDecorationType.path, 0);
        ParkStage.Instance.MainUi.UserUi.DecreasePopularity();
        Manager.OpenRemoveCell();
        return true;
    }

    protected override bool Allows(Cell cell) => cell is { CanLay: true, ParkCell.Path: not 0 };
}
