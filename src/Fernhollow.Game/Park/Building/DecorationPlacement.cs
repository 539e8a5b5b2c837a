/*
 * Carries one decoration while the player positions it, whether it is new or already stood in the
 * park. The constructor picks it up, SetOrigin and Mirror change it while it is held, and Apply or
 * Remove settles it. End puts back what is still held, so leaving without a decision keeps no
 * half-made change.
 */
using Fernhollow.Engine.Tiles;
using Fernhollow.Game.Park.World;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Building;

/// <summary>A decoration in the player's hand: a new one, or one that was picked up.</summary>
public sealed class DecorationPlacement : Placement
{
    public DecorationPlacement(ParkWorld world, PlacementSearch search, Decoration decoration) : base(world, search)
    {
        Decoration = decoration;
        decoration.PickUp();
    }

    public Decoration Decoration { get; }

    public override GridRect Cells => Decoration.Footprint;

    public static DecorationPlacement OfNew(ParkWorld world, PlacementSearch search, ParkPiece piece)
    {
        var size = piece.SizeWhen(search.IsMirrored);
        // The whole footprint is tested at each candidate origin, in the mirrored size if the
        // search is mirrored, so the piece starts where it fits.
        var origin = search.Next(world.Ground, size, cell => world.Ground.CheckCells(new GridRect(cell, size)));
        var record = new ParkDecoration("", piece.Id, origin.X, origin.Y, search.IsMirrored);
        return new DecorationPlacement(world, search, world.AddDecoration(piece, record, isPlaced: false));
    }

    public override bool IsAt(Vector2 point) => base.IsAt(point) || Decoration.IsDrawnAt(point);

    public void Mirror()
    {
        if (Decoration.IsHeld)
        {
            Decoration.Mirror();
            // Kept in the search because OfNew reads it, so the next piece made with this search
            // faces the same way.
            Search.IsMirrored = Decoration.TempIsMirrored;
            Show();
        }
    }

    public override bool Apply()
    {
        // Read before Apply settles the piece, as it decides whether to go on with another of its
        // kind or to close the placement mode.
        var isNew = !Decoration.IsPlaced;
        if (!Decoration.Apply())
        {
            return false;
        }

        if (isNew)
        {
            CelebrateAndGoOn(Decoration.Piece);
            TutorialPartPark.Report(ParkLessonCue.Placed);
        }
        else
        {
            Manager.ClosePlacementMode();
        }

        return true;
    }

    public void Remove()
    {
        if (Decoration.IsHeld)
        {
            Decoration.Remove();
            // Only a decoration that had stood in the park lowers the popularity; a new one was
            // never placed.
            if (Decoration.IsPlaced)
            {
                ParkStage.Instance.MainUi.UserUi.DecreasePopularity();
            }
        }

        Manager.ClosePlacementMode();
    }

    public override void End()
    {
        base.End();
        // An applied decoration is no longer held and a removed one may be destroyed, so neither
        // is reset here.
        if (Decoration is { IsDestroyed: false, IsHeld: true })
        {
            Decoration.Reset();
        }
    }

    // One that has been applied stays put while the next of its kind is being fetched.
    protected override void SetOrigin(GridPoint origin)
    {
        if (Decoration.IsHeld)
        {
            Decoration.SetPosition(origin);
        }
    }

    /// <summary>
    /// Blocked cells count only while the piece is held. Once applied it blocks its own cells,
    /// which must not be shown as forbidden.
    /// </summary>
    protected override bool Allows(Cell cell) => !cell.Blocked || !Decoration.IsHeld;
}
