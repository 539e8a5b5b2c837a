/*
 * Runs the market on one table, extending Session with its queries and Player with the steps of
 * selling and buying. Offer sets goods aside and inserts a row; BuyFrom charges the buyer, shrinks
 * or deletes that row and notes the sale in the seller's Takings. The seller's wallet and reserved
 * units change only when SettleSales empties those takings. The table thus holds what is still for
 * sale, and Takings what is sold but not yet booked. Neighbours sell through the same methods,
 * with a limit on how much one person may buy from them.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Trade.Market;

/// <summary>The open offers, with the rules by which they are made, bought and withdrawn.</summary>
/// <remarks>The game books a sale when it next lists its own offers, so until then the seller's book stays as it was.</remarks>
public static class MarketStalls
{
    /// <summary>
    /// The check on amount means that a sold-out offer has to be deleted and cannot stay at zero;
    /// Reduce sees to that. The queries use number as the age of an offer.
    /// </summary>
    internal const string Schema = """
        CREATE TABLE market_offers (
            number INTEGER PRIMARY KEY,
            id TEXT NOT NULL UNIQUE,
            seller TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            item_type INTEGER NOT NULL,
            item INTEGER NOT NULL,
            amount INTEGER NOT NULL CHECK (amount > 0),
            price INTEGER NOT NULL,
            created INTEGER NOT NULL);
        CREATE INDEX market_offers_by_seller ON market_offers (seller);
        CREATE INDEX market_offers_by_price ON market_offers (item_type, item, price);
        """;

    private const string NotificationType = "market";

    extension(Session session)
    {
        internal MarketOffer? FindOffer(string id) => Read(session, "WHERE id = $1", id).FirstOrDefault();

        // Newest first. BuyingHabit reverses the list to serve the oldest offer first.
        internal List<MarketOffer> OffersOf(string sellerId) => Read(session, "WHERE seller = $1 ORDER BY number DESC", sellerId);

        internal List<MarketOffer> NewestOffers(int count) => Read(session, "ORDER BY number DESC LIMIT $1", count);

        // At equal prices the lower number, and so the older offer, comes first.
        internal List<MarketOffer> CheapestOffers(MarketItem item, int count) =>
            Read(session, "WHERE item_type = $1 AND item = $2 ORDER BY price, number LIMIT $3", (int)item.Type, item.Id, count);
    }

    extension(Player player)
    {
        public List<MarketOffer> OwnOffers => player.Session.OffersOf(player.Id);

        /// <returns>The offer's id.</returns>
        public string Offer(MarketItem item, int amount, int price)
        {
            player.Require(FeatureType.Market);
            // Only open rows count, so an offer that sells out frees its slot at once, even before
            // SettleSales has run.
            Refuse.If(player.OwnOffers.Count >= player.User.MaxMarketOffers, "max_market_offer_count_reached");
            // Comes before the insert, so that a refusal here leaves no offer without goods behind
            // it.
            new Holding(player, item).PutUp(amount, price, player.Config.MarketFee);

            var id = player.Session.NewId();
            player.Session.Database.Execute(
                "INSERT INTO market_offers (id, seller, item_type, item, amount, price, created) VALUES ($1, $2, $3, $4, $5, $6, $7)",
                id, player.Id, (int)item.Type, item.Id, amount, price, player.Now.Ticks);
            return id;
        }

        /// <returns>The units bought: what was left, if somebody else was quicker.</returns>
        public int BuyFrom(string offerId, int wanted)
        {
            player.Require(FeatureType.Market);
            Refuse.If(wanted < 1, Errors.InvalidAmount);
            // An offer that is gone gives 0 instead of a refusal. BuyingHabit multiplies the price
            // by this result and then books no spending.
            if (player.Session.FindOffer(offerId) is not { } offer)
            {
                return 0;
            }

            Refuse.If(offer.UserId == player.Id, "market_own_offer");
            var (seller, amount) = (player.Session.Players.Known(offer.UserId), Math.Min(wanted, offer.ItemAmount));
            // Only neighbours' stalls are rationed. With MostUnits at 10 the limit is 20, so
            // somebody who lately bought 15 and wants 8 gets 5, and is refused once nothing is
            // left.
            if (Neighbourhood.ProfileOf(seller) is not null)
            {
                var purchases = player.State<NeighbourPurchases>();
                amount = Math.Min(amount, purchases.Left(player, offer.Item));
                Refuse.If(amount == 0, "market_left_for_others");
                purchases.Note(player, offer.Item, amount);
            }

            new Holding(player, offer.Item).Purchase(amount, offer.PriceAmount);
            // Has to precede NoteSale, which reads the seller's open offers again to see whether
            // this one is still among them. The offer object itself keeps the amount from before
            // the sale.
            Reduce(player.Session, offer, amount);
            NoteSale(seller, offer, amount, player);
            return amount;
        }

        /// <returns>The units that came back.</returns>
        public int WithdrawOffer(string offerId)
        {
            // Searches only the player's own offers, so the id of somebody else's is refused just
            // like an unknown one.
            var offer = player.OwnOffers.Find(own => own.Id == offerId) ?? throw new Refusal("offer_not_found");
            new Holding(player, offer.Item).Release(offer.ItemAmount);
            Reduce(player.Session, offer, offer.ItemAmount);
            return offer.ItemAmount;
        }

        /// <summary>Books the sales since the last time, and lists them with the open offers.</summary>
        public MarketOffers SettleSales()
        {
            var takings = player.State<Takings>();
            // The answer shares its dictionary with the takings. That is why the method ends by
            // assigning a new one: clearing the old would empty the answer too.
            var settled = new MarketOffers(player.OwnOffers) { ItemsToUnlock = takings.Sold };
            foreach (var (type, sold) in takings.Sold)
            {
                sold.ToList().ForEach(units => new Holding(player, new(type, units.Key)).HandOver(units.Value));
            }

            if (takings.Coins > 0)
            {
                player.Wallet.Add(CurrencyIds.Money, takings.Coins);
                settled.Earnings[MarketPriceType.Currency] = new() { [CurrencyIds.Money] = takings.Coins };

                // They would light the marker for what is paid already.
                player.Retract(NotificationType);
            }

            (takings.Sold, takings.Coins) = ([], 0);
            return settled;
        }

        // Deletes the rows without releasing their units, as the item is no longer in the
        // configuration. Sold units of such items are forgotten too, so SettleSales never looks
        // them up, but the coins earned with them remain to be paid.
        internal void DropOffersOfLostItems()
        {
            player.OwnOffers.FindAll(offer => !offer.Item.IsIn(player.Config))
                .ForEach(offer => Reduce(player.Session, offer, offer.ItemAmount));
            foreach (var (type, sold) in player.State<Takings>().Sold)
            {
                sold.RemoveWhere((id, _) => !new MarketItem(type, id).IsIn(player.Config));
            }
        }
    }

    private static void Reduce(Session session, MarketOffer offer, int by)
    {
        // Equality belongs to the delete branch: 3 of 5 units leaves a row with 2, while 5 of 5
        // removes it.
        if (by < offer.ItemAmount)
        {
            session.Database.Execute("UPDATE market_offers SET amount = amount - $2 WHERE id = $1", offer.Id, by);
        }
        else
        {
            session.Database.Execute("DELETE FROM market_offers WHERE id = $1", offer.Id);
        }
    }

    private static void NoteSale(Player seller, MarketOffer offer, int amount, Player buyer)
    {
        var takings = seller.State<Takings>();
        // The cast comes before the multiplication, which would otherwise overflow: 100,000 coins
        // times 30,000 units is more than an int holds.
        takings.Coins += (long)offer.PriceAmount * amount;
        takings.Sold.TryAdd(offer.ItemType, []);
        takings.Sold[offer.ItemType][offer.ItemId] = takings.Sold[offer.ItemType].GetValueOrDefault(offer.ItemId) + amount;

        // An offer that is bought unit by unit is one sale, also if the seller withdraws the rest.
        if (takings.SellingOffers.Add(offer.Id))
        {
            seller.Count(Deed.MarketSales);
        }

        // Forgets offers that are no longer open, including this one if it has just sold out, so
        // the set cannot grow without end.
        takings.SellingOffers.IntersectWith(seller.OwnOffers.Select(open => open.Id));

        // The marker that it lights tells of all sales at once.
        seller.Retract(NotificationType);
        seller.Notify(NotificationType, new MarketBaseNotification(offer.Id, amount) { Name = MarketOffer.PendingEarnings });
        seller.ReceiveSystemMessage(ConversationMarketAttachment.Sold, new()
        {
            Market = new(
                offer.Id, offer.ItemType, offer.ItemId, amount, offer.PriceType, offer.PriceAmount, offer.PriceId, buyer.User.UserName),
        });
    }

    /// <summary>
    /// The clauses become part of the SQL text, so callers pass values as arguments only. The row
    /// is read by position: a change to the column list has to be matched in the indexes below.
    /// </summary>
    private static List<MarketOffer> Read(Session session, string clauses, params ReadOnlySpan<object?> arguments) =>
        session.Database.Query(
            $"SELECT id, seller, item_type, item, amount, price, created FROM market_offers {clauses}",
            row => new MarketOffer
            {
                Id = row.GetString(0),
                UserId = row.GetString(1),
                ItemType = (MarketItemType)row.GetInt32(2),
                ItemId = row.GetInt32(3),
                ItemAmount = row.GetInt32(4),
                PriceAmount = row.GetInt32(5),
                Created = new DateTime(row.GetInt64(6), DateTimeKind.Utc),
            },
            arguments);

    /// <summary>Sales that the seller's game has not been told of.</summary>
    private sealed class Takings : IPlayerState
    {
        public static string Key => "market";

        public long Coins { get; set; }
        public Dictionary<MarketItemType, Dictionary<int, int>> Sold { get; set; } = [];

        /// <summary>The open offers of which something has been sold.</summary>
        public HashSet<string> SellingOffers { get; init; } = [];
    }
}
