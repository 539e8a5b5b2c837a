using Fernhollow.Engine.Tiles;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.World;

/// <summary>A decoration in a park. While the player holds it, it stands where they try it out and remembers where it belongs.</summary>
public abstract class Decoration(ParkPiece piece, ParkGround ground) : ParkThing
{
    private static readonly Color s_misplaced = new(1, 0.55f, 0.5f, 0.85f);

    private EventPin? _pin;
    private bool _pendingChanges;

    public ParkPiece Piece => piece;

    /// <summary>The server's id; empty until it has answered the first placing.</summary>
    public string Id { get; private set; } = "";

    public GridPoint Origin { get; private set; }

    public bool IsMirrored { get; private set; }

    /// <summary>Whether the server has it, or has been sent it.</summary>
    public bool IsPlaced { get; private set; }

    public GridPoint TempOrigin { get; private set; }

    public bool TempIsMirrored { get; private set; }

    public bool IsHeld { get; private set; }

    /// <summary>The cells that it is shown on. Mirroring turns them about the origin.</summary>
    public override GridRect Footprint => new(TempOrigin, piece.SizeWhen(TempIsMirrored));

    protected ParkGround Ground => ground;

    protected Color Tint => IsHeld && !ground.CheckCells(Footprint) ? s_misplaced : Color.White;

    public static Decoration Create(ParkPiece piece, ParkGround ground) => piece.Data switch
    {
        { IsTile: true } => new TileDecoration(piece, ground),
        { ObjectType: ParkObjectType.Figure } => new FigureDecoration(piece, ground),
        _ when FenceDecoration.Draws(piece) => new FenceDecoration(piece, ground),
        _ => new SpriteDecoration(piece, ground),
    };

    public void SetupDecoration(ParkDecoration record, bool isPlaced)
    {
        Name = piece.Data.Name;
        Id = record.Id;
        IsPlaced = isPlaced;
        Origin = new GridPoint(record.X, record.Y);
        IsMirrored = record.IsMirrored;
        Settle();
        _pin = piece.Type is ParkDecorationType.contestdecoration ? Add(new EventPin(piece.Data)) : null;
        _pin?.SetupPin(record);
    }

    /// <summary>Takes the id and the time of the next pin from the server's answer to a change.</summary>
    public void SetId(ParkDecoration placed)
    {
        Id = placed.Id;
        _pendingChanges = false;
        _pin?.SetupPin(placed);
    }

    /// <summary>Frees its cells, until it is applied, reset or removed.</summary>
    public void PickUp()
    {
        if (IsPlaced)
        {
            ground.BlockCells(Footprint, false);
        }

        IsHeld = true;
        SetPosition(TempOrigin);
    }

    public void SetPosition(GridPoint origin)
    {
        TempOrigin = origin;
        Position = ParkWorld.Grid.FootOf(origin);
        SortingOrder = IsHeld ? ParkStage.HeldOrder : null;
        Show();
    }

    public void Mirror()
    {
        TempIsMirrored = !TempIsMirrored;
        Show();
    }

    /// <summary>Puts it down where it is held and sends that, unless it has no room or its last change is still under way.</summary>
    public bool Apply()
    {
        if (_pendingChanges || !ground.CheckCells(Footprint))
        {
            return false;
        }

        var action = IsPlaced ? ParkUpdateType.move : ParkUpdateType.place;
        Origin = TempOrigin;
        IsMirrored = TempIsMirrored;
        IsPlaced = true;
        _pendingChanges = true;
        Settle();
        ParkManager.Instance.AddDecorationToChangedList(this);
        Send(action);
        this.Punch(0.12f);
        return true;
    }

    /// <summary>Puts it back where it belongs; one that was never placed is gone.</summary>
    public void Reset()
    {
        if (IsPlaced)
        {
            Settle();
        }
        else
        {
            DestroyNow();
        }
    }

    /// <summary>Takes the held decoration out of the park, back into the inventory.</summary>
    public void Remove()
    {
        if (IsPlaced)
        {
            Send(ParkUpdateType.remove);
        }

        DestroyNow();
    }

    /// <summary>Brings the picture in line with where and how the decoration is shown.</summary>
    protected abstract void Show();

    private void Settle()
    {
        (TempIsMirrored, IsHeld) = (IsMirrored, false);
        SetPosition(Origin);
        NoteMoved();
        if (IsPlaced)
        {
            ground.BlockCells(Footprint, true);
        }
    }

    private void Send(ParkUpdateType action) =>
        SubModule_Park.Instance.Update(
            new ParkAction(action, Id, Origin.X, Origin.Y, piece.Id, IsMirrored), piece.Type, piece.Data.Popularity);
}
