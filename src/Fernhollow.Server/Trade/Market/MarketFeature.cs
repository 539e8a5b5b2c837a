/*
 * Answers the market's calls and chooses which offers a player sees, while MarketStalls supplies
 * the table's schema. Search reads candidate rows, filters them by request and viewer, and cuts
 * them to the configured number. Steady then adds offers from the player's previous list,
 * remembered in LastList, so that a chosen offer does not vanish between looking and buying.
 * WithSellers adds each seller's public face last, to search results and to the player's own list
 * alike.
 */
using Fernhollow.Model.Trade;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Trade.Market;

/// <summary>The market's calls, and which offers its lists show.</summary>
internal sealed class MarketFeature : ServerFeature
{
    /// <summary>More rows are read than shown, since a player does not see them all.</summary>
    private const int RowsRead = 100;

    private static readonly TimeSpan ListLife = TimeSpan.FromMinutes(10);

    public override History History => new("market", MarketStalls.Schema);

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Market.Add, Add);
        routes.Map(ApiCalls_Market.Search, Search);
        // An empty request matches none of the narrower cases in Search, so it yields the newest
        // offers.
        routes.Map(ApiCalls_Market.Newest, player => Search(player, new()));
        routes.Map(ApiCalls_Market.Buy, (player, request) => new MarketBuyResponseData(player.BuyFrom(request.EntryId, request.Amount)));
        routes.Map(ApiCalls_Market.Revoke, (player, request) => new MarketRevokeResponseData(player.WithdrawOffer(request.EntryId)));
        routes.Map(ApiCalls_Market.Get, player => WithSellers(player.Session, player.SettleSales()));
    }

    public override void Repair(Player player) => player.DropOffersOfLostItems();

    public override void OnClockSetBack(Session session, TimeSpan by) => StoredDates.MoveBack(session, "market_offers", "created", by);

    private static MarketItemType TypeNamed(string name) =>
        name == MarketItemType.Product.WireName() ? MarketItemType.Product
        : name == MarketItemType.Herb.WireName() ? MarketItemType.Herb
        : throw new Refusal(Errors.InvalidRequest);

    private static MarketOfferIdData Add(Player player, MarketAddData request)
    {
        // The game would show an order to buy as an offer to sell.
        Refuse.If(request.IsBuyOrder, Errors.InvalidRequest);
        // Offer is given a bare price without a currency, so anything but money has to be refused
        // here.
        Refuse.Unless(request.PriceType == MarketPriceType.Currency.WireName(), Errors.InvalidRequest);
        Refuse.Unless(request.PriceId == CurrencyIds.Money, Errors.InvalidRequest);
        return new(player.Offer(new(TypeNamed(request.ItemType), request.ItemId), request.ItemAmount, request.PriceAmount));
    }

    private static MarketOffers Search(Player player, MarketSearchData request)
    {
        player.Require(FeatureType.Market);
        var session = player.Session;
        MarketItemType? type = request.ItemType is null ? null : TypeNamed(request.ItemType);
        // The first matching case wins: a seller goes before an item, and an item without a type
        // is taken for a product.
        var rows = request switch
        {
            { IsBuyOrder: true } => [],
            { UserId: { } seller } => session.OffersOf(seller),
            { ItemId: { } id } => session.CheapestOffers(new(type ?? MarketItemType.Product, id), RowsRead),
            _ => session.NewestOffers(RowsRead),
        };
        // The rows were read by one criterion, so the others are applied here: a search for a
        // seller and item 12 reads the seller's offers and keeps those of item 12. A criterion
        // left out compares the offer with itself and lets it pass. The cut comes last, so hidden
        // offers use up no places.
        var found = rows.Where(offer => offer.ItemType == (type ?? offer.ItemType) && offer.ItemId == (request.ItemId ?? offer.ItemId))
            .Where(offer => IsShown(player, offer)).Take(player.Config.MarketShowAmount);
        return WithSellers(session, new(Steady(player, request, [.. found])));
    }

    private static MarketOffers WithSellers(Session session, MarketOffers list) =>
        list with { Entries = list.Entries.ConvertAll(offer => offer with { UserData = session.Players.Known(offer.UserId).PublicFace }) };

    // The neighbours stock their stalls for everybody, and show each player what that player can use.
    private static bool IsShown(Player viewer, MarketOffer offer) => offer.Item.IsIn(viewer.Config)
        && (NeighbourTrade.Serves(viewer, offer.Item) || Neighbourhood.ProfileOf(viewer.Session.Players.Known(offer.UserId)) is null);

    /// <summary>Before it buys, the game asks for its list again; newer offers must not have pushed the chosen one out.</summary>
    private static List<MarketOffer> Steady(Player player, MarketSearchData request, List<MarketOffer> found)
    {
        var last = player.State<LastList>();
        // The old list counts only for the same request, and each search renews its time, so a
        // game that keeps asking keeps its offers.
        if (last.Request == request && player.Now - last.Time < ListLife)
        {
            // Earlier offers missing from the new result are looked up again by id, and those that
            // no longer exist drop out as null. The cut here keeps the list from growing with each
            // search: if 20 are shown, the answer holds at most 40.
            found.AddRange(
            [
                .. last.Offers.Except(found.Select(offer => offer.Id)).Select(id => player.Session.FindOffer(id)).OfType<MarketOffer>()
                    .Where(offer => IsShown(player, offer)).Take(player.Config.MarketShowAmount),
            ]);
        }

        // An empty result is stored without a request, so the next search has nothing to carry
        // over.
        last.Request = found.Count > 0 ? request : null;
        last.Time = player.Now;
        last.Offers = found.ConvertAll(offer => offer.Id);
        return found;
    }

    private sealed class LastList : IPlayerState
    {
        public static string Key => "market-list";

        public MarketSearchData? Request { get; set; }
        public DateTime Time { get; set; }
        public List<string> Offers { get; set; } = [];
    }
}
