/*
 * Answers the game's calls about a player's own parks and mends their saved state when the data
 * has changed. The handlers work on the player's parks, leaving the rules of placing and laying to
 * the ParkSite of the park in question. Those that add a park, change its pieces or cells, or
 * touch the well call Settle first, and only then make their change. Where something is bought,
 * the refusals and the payment come before the state changes.
 */
using Fernhollow.Model.Park;
using Fernhollow.Server.Park.Contests;
using Fernhollow.Server.Quests;
using ParkRecord = Fernhollow.Model.Park.Park;

namespace Fernhollow.Server.Park;

/// <summary>The parks themselves: buying land, building on it, and the wishing well that their popularity fills.</summary>
internal sealed class ParkFeature : ServerFeature
{
    private const int MostChangesInACall = 100;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Park.Overview, (player, _) => Overview(player));
        routes.Map(ApiCalls_Park.View, (player, request) => player.RequireParks().Describe(request.ParkId));
        routes.Map(ApiCalls_Park.Add, Add);
        routes.Map(ApiCalls_Park.Extend, Extend);
        routes.Map(ApiCalls_Park.Update, Update);
        routes.Map(ApiCalls_Park.SetCells, SetCells);
        routes.Map(ApiCalls_Park.Collect, (player, _) => Collect(player));
        routes.Map(ApiCalls_Park.Upgrade, Upgrade);
    }

    /// <summary>
    /// The order matters. Unknown parks and extensions go first and missed land is added, because
    /// each site then judges its pieces by the land the player owns. The sites may put pieces into
    /// store that the tables no longer have, so the store is cleaned after them.
    /// </summary>
    public override void Repair(Player player)
    {
        var (parks, config) = (player.Parks, player.Config);
        parks.State.Parks.KeepKnown(config.Park);
        parks.State.Extensions.KeepKnown(config.ParkExtension);
        GiveMissedLand(player);
        parks.State.Parks.Keys.ToList().ForEach(id => parks.Site(id).Repair());
        foreach (var (type, table) in config.OrderedDecorations)
        {
            parks.Inventory.OrderedDecorations[type].KeepKnown(table);
            parks.Inventory.OrderedParts.GetValueOrDefault(type)?.KeepKnown(table);
        }

        if (parks.State.Well is { } well)
        {
            // The well keeps its own copy of the storage, which must be read again even if the
            // level stays, since the table may have changed.
            well.Level = Repairs.NearestLevel(well.Level, config.ParkWishingWellStorage.Keys);
            well.Storage = config.ParkWishingWellStorage[well.Level].Storage;
        }
    }

    // Land that now comes with a level or quest already left behind would otherwise never come.
    private static void GiveMissedLand(Player player)
    {
        // Only levels below the player's own count: at level 10 the rewards of levels 1 to 9 are
        // looked at. OfType drops the levels and quests without a reward, and Except drops land
        // already owned as well as duplicates.
        var earned = player.Config.Levels.Values.Where(level => level.Level < player.User.Level).Select(level => level.RewardExtension)
            .Concat(player.Config.Quests.Values.Where(quest => player.HasFinished(quest.Id)).Select(quest => quest.RewardExtension));
        var owned = player.Parks.State.Extensions;
        owned.AddRange(earned.OfType<int>().Except(owned).ToList());
    }

    // Never refused, since the game would have to reload.
    private static ParkOverviewResponse Overview(Player player)
    {
        // A player who may not use the park yet gets a null well and an otherwise complete answer,
        // where RequireParks would stand in the way.
        var parks = player.Parks;
        var well = player.MayUse(FeatureType.Park) ? parks.Settle() : null;
        return new([.. parks.State.Parks.Keys], well, parks.TotalPopularity, parks.Inventory, player.ContestProgress(ofPark: true));
    }

    private static ParkRecord Add(Player player, ParkViewRequest request)
    {
        var parks = player.RequireParks();
        var park = player.Config.Park.Known(request.ParkId);
        parks.Settle();
        Refuse.If(parks.State.Parks.ContainsKey(park.Id), "park_already_owned");
        player.Wallet.Pay(park.Currency, park.Price);
        parks.Add(park.Id);
        return parks.Describe(park.Id);
    }

    private static ParkExtendResponse Extend(Player player, ParkExtendRequest request)
    {
        var parks = player.RequireParks();
        var extension = player.Config.ParkExtension.Known(request.ExtensionId);
        Refuse.If(parks.Site(extension.ParkId).Land.IsBought(extension), "park_already_owned");
        Refuse.If(!extension.IsBuyable || extension.IsDwarvenPath, Errors.NotAvailable);
        Refuse.If(player.User.Level < extension.UnlockLevel, Errors.LevelTooLow);
        // The price is worked out before Pay runs, so a currency in which this extension has no
        // price refuses the call with nothing charged.
        player.Wallet.Pay(request.CurrencyId, extension.PriceIn(request.CurrencyId) ?? throw new Refusal(Errors.InvalidRequest));
        parks.State.Extensions.Add(extension.Id);
        return new ParkExtendResponse(extension.ParkId, parks.ExtensionsOf(extension.ParkId));
    }

    private static ParkUpdateResponse Update(Player player, ParkUpdateRequest request)
    {
        Refuse.If(request.Actions.Count > MostChangesInACall, Errors.InvalidRequest);
        var parks = player.RequireParks();
        var site = parks.Site(request.ParkId);
        var well = parks.Settle();
        var type = request.ContestDecorations ? ParkDecorationType.contestdecoration : ParkDecorationType.decoration;
        var changed = new List<ParkDecoration>();
        // The actions run in the order of their keys, since each changes what the next one meets:
        // removing a piece frees the cells on which a later one may stand, and puts it back into
        // store for placing again.
        foreach (var (_, action) in request.Actions.OrderBy(timed => timed.Key))
        {
            // A null action matches no case and is refused by the default.
            switch (action?.Action)
            {
                case ParkUpdateType.place:
                    changed.Add(site.Place(type, action.Decoration, action.X, action.Y, action.IsMirrored));
                    break;
                case ParkUpdateType.move:
                    changed.Add(site.Move(type, action));
                    break;
                case ParkUpdateType.remove:
                    site.Remove(type, action);
                    break;
                default:
                    throw new Refusal(Errors.InvalidRequest);
            }
        }

        // Counts the pieces of both kinds over all parks, so 3 in one park and 4 in another report
        // 7.
        player.Reach(Deed.Decorations, parks.State.Parks.Values.Sum(layout => layout.Standing.Count()));
        // The pieces go out in only one of the two lists, and the other stays empty. Popularity is
        // read after the changes, whereas the well was settled before them.
        var withPins = request.ContestDecorations ? changed.ConvertAll(placed => EventPinFeature.Current(player, placed)) : [];
        return new ParkUpdateResponse(request.ParkId, request.ContestDecorations ? [] : changed, withPins,
            parks.PopularityOf(site.Layout), parks.TotalPopularity, well);
    }

    private static void SetCells(Player player, ParkSetCellsRequestData request)
    {
        // The whole list is checked before the first cell is laid. Exactly 100 cells are still
        // accepted.
        Refuse.If(request.Cells.Count > MostChangesInACall || request.Cells.Exists(cell => cell is null), Errors.InvalidRequest);
        var parks = player.RequireParks();
        parks.Settle();
        // Cells are laid in the order given, so a path or ground that one cell gives back can
        // serve a later one.
        request.Cells.ForEach(parks.Site(request.ParkId).Lay);
    }

    // Each level of the ranger finds one more coin in a hundred.
    private static ParkUpgradeResponseData Collect(Player player)
    {
        var well = player.RequireParks().Settle();
        // Only whole coins leave the well: from 7.6 it gives 7 and keeps 0.6 for the next time.
        // The ranger's bonus is added to the payment alone and takes nothing more from the well.
        var coins = (int)well.CurrentValue;
        well.CurrentValue -= coins;
        var paid = (int)Prices.WithCoinBonus(CurrencyIds.Money, coins, well.ParkRangerLevel ?? 0);
        player.Wallet.Add(CurrencyIds.Money, paid);
        return new ParkUpgradeResponseData(well, paid);
    }

    private static ParkUpgradeResponseData Upgrade(Player player)
    {
        var well = player.RequireParks().Settle();
        // A well at level 4 looks for row 5, and a missing row means that it is at the top. This
        // is known before anything is paid.
        var next = player.Config.ParkWishingWellStorage.GetValueOrDefault(well.Level + 1) ?? throw new Refusal(Errors.MaxLevelReached);
        player.Wallet.Pay(next.Currency, next.Amount);
        (well.Level, well.Storage) = (next.Level, next.Storage);
        return new ParkUpgradeResponseData(well);
    }
}
