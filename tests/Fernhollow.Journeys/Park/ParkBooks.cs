/*
 * Puts the state of the parks into lines of text twice, once from the client's objects and once
 * from the server's. The lines for the inventory and the well come from Holdings on both sides;
 * those for placed pieces and changed cells are built apart but in the same order, so equal state
 * gives equal text. The server's side also asks the client which park is shown, and so describes
 * the same one.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.World;
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;
using Fernhollow.Server.Park;

namespace Fernhollow.Journeys.Park;

/// <summary>The inventory, the parks owned, the well and, while the player is in it, the park that is shown.</summary>
internal sealed class ParkBooks : IBooks
{
    private static SubModule_Park Client => SubModule_Park.Instance;

    private static ParkWorld? Shown => ParkManager.Instance is { ParkActive: true, World: { } world } ? world : null;

    /// <summary>
    /// Empty until the client has its well; OnServer tests the same client property, so both sides
    /// are empty together. Cells equal to their untouched state are left out.
    /// </summary>
    public IEnumerable<string> OnClient(Play game) => Client.WishingWell is not { } well ? [] :
    [
        .. Holdings(Client.Inventory, Client.ParkIds, well, Client.HighestPopularity),
        .. from each in Shown?.Decorations ?? []
           where each.IsPlaced
           select $"{new ParkDecoration(each.Id, each.Piece.Id, each.Origin.X, each.Origin.Y, each.IsMirrored)}",
        .. from cell in Shown?.Ground.Cells.Cells().Select(Shown.Ground.GetCell) ?? []
           where cell.ParkCell != Shown!.Ground.Land.Untouched(cell.Position.X, cell.Position.Y)
           select $"{cell.ParkCell}",
    ];

    // A locked park's parts are kept by the server alone until the overview brings them.
    public IEnumerable<string> OnServer(Player player)
    {
        // With no park shown, an empty layout matches the client's empty lists.
        var (parks, layout) = (player.Parks, Shown is null ? new ParkLayout() : player.Parks.Site(Client.ActualParkId).Layout);
        return Client.WishingWell is null ? [] :
        [
            .. Holdings(parks.Inventory, parks.State.Parks.Keys, parks.Well, parks.TotalPopularity),
            .. layout.Standing.Select(each => $"{each.Placed with { NextPin = null }}"),
            .. layout.Cells.Select(cell => $"{cell}"),
        ];
    }

    /// <summary>
    /// Entries whose amounts are all zero are skipped, so a side that holds an empty entry reads
    /// like one that holds none.
    /// </summary>
    private static IEnumerable<string> Holdings(
        ParkInventory inventory, IEnumerable<int> parkIds, ParkWishingWell well, float popularity) =>
    [
        $"parks {string.Join(' ', parkIds)}, popularity {popularity}, well level {well.Level}, ranger {well.ParkRangerLevel}",
        .. from kind in inventory.OrderedDecorations
           from item in kind.Value.Values
           where item is not { AmountStored: 0, AmountBought: 0, LimitIncrease: 0 }
           select $"{kind.Key} {item.Id}: {item.AmountStored} stored, {item.AmountBought} bought, limit +{item.LimitIncrease}",
        .. from kind in inventory.OrderedParts
           from part in kind.Value.Values
           where part.AmountStored != 0
           select $"{kind.Key} {part.Id}: {part.AmountStored} parts",
    ];
}
