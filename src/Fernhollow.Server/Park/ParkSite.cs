/*
 * Applies the building rules to one park, moving pieces between its layout and the store, which
 * all of the player's parks share. Place and Move both end in Stand, which refuses what does not
 * fit, while Move and Remove both begin with Lift, which finds the piece and takes it off the
 * layout. Lay handles paths and grounds cell by cell and trades them through Exchange. Repair
 * applies the same tests of land and room to what is already there, but stores what fails instead
 * of refusing.
 */
using Fernhollow.Model.Park;
using Fernhollow.Server.Park.Contests;

namespace Fernhollow.Server.Park;

/// <summary>The rules of building in one park: what is placed must be in store, on the player's land and clear of all else.</summary>
public sealed class ParkSite(Player player, ParkLayout layout, ParkLand land)
{
    private const string DoesNotFit = "park_no_room", NotInStore = "park_not_in_store";

    public ParkLayout Layout => layout;

    public ParkLand Land => land;

    private ParkInventory Inventory => player.Parks.Inventory;

    public ParkDecoration Place(ParkDecorationType type, int decorationId, int x, int y, bool isMirrored = false)
    {
        // The row itself is not used. The call is here to turn away unknown ids before CellsOf
        // indexes the table directly.
        player.Config.OrderedDecorations[type].Known(decorationId);
        // The comparison sees the amount before it is lowered, so the last piece in store passes
        // with 1 and leaves 0.
        Refuse.If(Inventory.GetItem(decorationId, type).AmountStored-- < 1, NotInStore);

        var placed = new ParkDecoration(player.Session.NewId(), decorationId, x, y, isMirrored);
        return Stand(type, type == ParkDecorationType.contestdecoration ? EventPinFeature.Restarted(player, placed) : placed);
    }

    /// <summary>
    /// The piece is lifted before its new place is tested, so its old cells do not block it: one
    /// that covers columns 3 and 4 can move one column to the right. It keeps its id.
    /// </summary>
    public ParkDecoration Move(ParkDecorationType type, ParkAction action) =>
        Stand(type, Lift(type, action) with { X = action.X, Y = action.Y, IsMirrored = action.IsMirrored });

    public void Remove(ParkDecorationType type, ParkAction action) => Inventory.GetItem(Lift(type, action).Decoration, type).AmountStored++;

    /// <summary>Makes a cell as given. Whatever that replaces goes back into store, the base ground too.</summary>
    public void Lay(ParkCell cell)
    {
        Refuse.Unless(land.CanLay(cell.X, cell.Y), DoesNotFit);
        var old = layout.Cells.Find(stored => (stored.X, stored.Y) == (cell.X, cell.Y)) ?? land.Untouched(cell.X, cell.Y);
        Exchange(ParkDecorationType.path, old.Path, cell.Path);
        Exchange(ParkDecorationType.ground, old.Ground, cell.Ground);
        layout.Cells.Remove(old);
        // Cells compare by value. One that ends up as it was untouched is not stored, which keeps
        // the layout to changed cells only.
        if (cell != land.Untouched(cell.X, cell.Y))
        {
            layout.Cells.Add(cell);
        }
    }

    /// <summary>Whether a decoration that is not standing yet could stand as given.</summary>
    public bool Fits(ParkDecorationType type, ParkDecoration placed) => Fits(type, placed, TakenCells());

    /// <summary>Puts back into store what the data no longer lets stand or lie where it does, and forgets what it no longer has.</summary>
    public void Repair()
    {
        // Grows as pieces are accepted, so of two that overlap the earlier in Standing stays, and
        // ordinary decorations win over those of contests.
        var taken = new HashSet<(int, int)>();
        var tables = player.Config.OrderedDecorations;
        foreach (var (type, placed) in layout.Standing)
        {
            // The table is asked first, because Fits reads the piece's size from it and would fail
            // on an unknown id.
            if (tables[type].ContainsKey(placed.Decoration) && Fits(type, placed, taken))
            {
                taken.UnionWith(CellsOf(type, placed));
                continue;
            }

            layout.Of(type).Remove(placed);
            Inventory.GetItem(placed.Decoration, type).AmountStored++;
        }

        foreach (var cell in layout.Cells.FindAll(cell =>
            !land.CanLay(cell.X, cell.Y) || IsLost(ParkDecorationType.path, cell.Path) || IsLost(ParkDecorationType.ground, cell.Ground)))
        {
            layout.Cells.Remove(cell);
            Inventory.Exchange(ParkDecorationType.path, cell.Path, 0);
            // Base ground counts as 0, nothing to give back, since it lies there without coming
            // from the store.
            Inventory.Exchange(ParkDecorationType.ground, cell.Ground == land.Park.BaseGround ? 0 : cell.Ground, 0);
        }

        bool IsLost(ParkDecorationType type, int id) => id != 0 && !tables[type].ContainsKey(id);
    }

    private ParkDecoration Stand(ParkDecorationType type, ParkDecoration placed)
    {
        Refuse.Unless(Fits(type, placed), DoesNotFit);
        layout.Of(type).Add(placed);
        return placed;
    }

    // One that is removed before the answer to its placing has arrived is known only by where it stands.
    private ParkDecoration Lift(ParkDecorationType type, ParkAction action)
    {
        // With an id the coordinates are not compared, because in a move they name the target.
        var placed = layout.Of(type).Find(each => each.Decoration == action.Decoration
            && (string.IsNullOrEmpty(action.Id) ? (each.X, each.Y) == (action.X, action.Y) : each.Id == action.Id));
        Refuse.If(placed is null, Errors.UnknownId);
        layout.Of(type).Remove(placed);
        return placed;
    }

    private void Exchange(ParkDecorationType type, int oldId, int newId)
    {
        // An unchanged path or ground needs no stock, and neither does 0, which clears it.
        if (oldId != newId)
        {
            Refuse.If(newId != 0 && Inventory.GetInventoryAmount(newId, type) < 1, NotInStore);
            Inventory.Exchange(type, oldId, newId);
        }
    }

    private bool Fits(ParkDecorationType type, ParkDecoration placed, HashSet<(int, int)> taken) => land.IsInGrid(placed.X, placed.Y)
        && CellsOf(type, placed).All(cell => land.IsOwned(cell.X, cell.Y) && !land.IsUnderWell(cell.X, cell.Y) && !taken.Contains(cell));

    private HashSet<(int, int)> TakenCells() => [.. layout.Standing.SelectMany(each => CellsOf(each.Type, each.Placed))];

    private IEnumerable<(int X, int Y)> CellsOf(ParkDecorationType type, ParkDecoration placed)
    {
        var row = player.Config.OrderedDecorations[type][placed.Decoration];
        // Mirroring swaps the sides: a piece 3 wide and 1 high at 2, 5 covers columns 2 to 4 of
        // row 5, and mirrored it covers rows 5 to 7 of column 2.
        var (width, height) = placed.IsMirrored ? (row.Height, row.Width) : (row.Width, row.Height);
        return from x in Enumerable.Range(placed.X, width) from y in Enumerable.Range(placed.Y, height) select (x, y);
    }
}
