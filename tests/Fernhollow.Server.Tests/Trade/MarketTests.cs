/*
 * Checks the market, where players list goods for others to buy. Listing costs a fee and reserves
 * the goods; a purchase reduces the offer, and the seller's coins and reserved goods are settled
 * only when the seller fetches their own list. Each test creates its own traders and reads their
 * state through Book, which gives coins, free tomatoes and reserved ones. Most offers are
 * variations of the shared Ten.
 */
using Fernhollow.Model.Trade;
using Fernhollow.Server.Core;
using Fernhollow.Server.Dwarves;
using Newtonsoft.Json.Linq;
using static Fernhollow.Model.Trade.ApiCalls_Market;
using static Fernhollow.Server.Tests.Trade.Traders;

namespace Fernhollow.Server.Tests.Trade;

public sealed class MarketTests : IDisposable
{
    /// <summary>
    /// Ten tomatoes at 17 coins each, 170 in all.
    /// </summary>
    private static readonly MarketAddData Ten = MarketAddData.Of(MarketItem.Product(Tomato), 10, Price);

    private readonly TestServer _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// The first two rows cut 0.95 to 0 and 49.95 to 49. The third is 63 in exact arithmetic but
    /// must give 62, so replacing the calculation with integers or decimals would break it.
    /// </summary>
    [Theory]
    [InlineData(19, 5, 0)]
    [InlineData(999, 5, 49)]
    [InlineData(420, 15, 62)]
    public void The_fee_is_cut_off_in_single_precision(int total, int percent, int fee) =>
        Assert.Equal(fee, TradeRules.Fee(total, percent));

    [Fact]
    public void A_bad_offer_is_refused_with_its_key()
    {
        // Each row spoils one field of a valid offer. A price of 13 or 21 is out of range, while
        // other tests here list at 15 to 19. The largest int is an invalid amount, not merely more
        // than she holds, and 51 is one more than her stock.
        var ada = _test.NewTrader("Ada");
        (MarketAddData Offer, string Error)[] cases =
        [
            (Ten with { PriceAmount = 13 }, "invalid_price"),
            (Ten with { PriceAmount = 21 }, "invalid_price"),
            (Ten with { ItemAmount = 0 }, "invalid_amount"),
            (Ten with { ItemAmount = int.MaxValue }, "invalid_amount"),
            (Ten with { ItemAmount = Units + 1 }, "not_enough_products"),
            (Ten with { ItemId = 12, PriceAmount = 170 }, "product_not_unlocked"),
            (Ten with { ItemId = 777 }, "unknown_id"),
            (Ten with { ItemType = "1" }, "invalid_request"),
            (Ten with { PriceId = CurrencyIds.Premium }, "invalid_request"),
            (Ten with { IsBuyOrder = true }, "invalid_request"),
        ];
        Assert.All(cases, bad => Assert.Equal(bad.Error, ada.Refused(Add, bad.Offer)));
        Assert.Equal("not_available", _test.NewPlayer().Refused(Add, Ten));

        // Listing 170 coins' worth costs 17, so 16 is one short. The refused attempt must take
        // nothing, or the next listing would fail.
        ada.Arrange(player => player.User.Money[CurrencyIds.Money] = 16);
        Assert.Equal("not_enough_money", ada.Refused(Add, Ten));
        ada.Arrange(player => (player.User.Money[CurrencyIds.Money], player.User.MaxMarketOffers) = (17, 1));
        ada.Call(Add, Ten);
        // She has no coins left either, so this also shows that the offer limit is reported before
        // the missing money.
        Assert.Equal("max_market_offer_count_reached", ada.Refused(Add, Ten));
    }

    [Fact]
    public void A_bad_purchase_is_refused_and_a_late_one_gets_what_is_left()
    {
        var (ada, bob) = (_test.NewTrader("Ada"), _test.NewTrader("Bob"));
        var id = ada.Call(Add, Ten).EntryId;
        Assert.Equal("market_own_offer", ada.Refused(Buy, new(id, 1)));
        // Someone else's offer is treated as if it did not exist.
        Assert.Equal("offer_not_found", bob.Refused(Revoke, new(id)));
        Assert.Equal("invalid_amount", bob.Refused(Buy, new(id, 0)));

        // What he has reserved himself takes up room too.
        bob.Call(Add, Ten);
        // Fills his storage until exactly 7 more tomatoes fit.
        bob.Arrange(player => player.Stock.Add(Tomato, player.Stock.Room(Tomato) - 7));
        Assert.Equal("storage_capacity_exeeded", bob.Refused(Buy, new(id, 8)));
        Assert.Equal(7, bob.Call(Buy, new(id, 7)).AmountBought);
        Assert.Equal(1, ada.Read(player => player.Counted(Deed.MarketSales)));

        var cleo = _test.NewTrader("Cleo");
        // Asking for more than is left is no error: Cleo gets the remaining 3, then 0 from the
        // emptied offer.
        Assert.Equal([3, 0], [cleo.Call(Buy, new(id, 10)).AmountBought, cleo.Call(Buy, new(id, 10)).AmountBought]);
        // She pays for the 3 she received, not for the 20 she asked for.
        Assert.Equal((Coins - (3 * Price), Units + 3, 0), cleo.Book);
        // Still 1 after a second buyer: the deed counts the offer, not each purchase from it.
        Assert.Equal(1, ada.Read(player => player.Counted(Deed.MarketSales)));
    }

    [Fact]
    public void Herbs_are_traded_out_of_their_own_stock_to_those_who_know_them()
    {
        // The same number as Tomato, so a mix-up of the two stocks would show in the tomato counts
        // below.
        const int Nettle = 5;
        var (ada, bob) = (_test.NewTrader("Ada"), _test.NewTrader("Bob"));
        ada.Arrange(player => player.Herbs.Add(Nettle, 10));
        var id = ada.Call(Add, MarketAddData.Of(new(MarketItemType.Herb, Nettle), 10, 55)).EntryId;
        Assert.Equal((0, 10, Units), ada.Read(player => (player.Herbs[Nettle], player.Herbs.Entry(Nettle).Locked, player.Stock[Tomato])));
        Assert.Equal("product_not_unlocked", bob.Refused(Buy, new(id, 4)));

        // Adding 0 makes the herb known to him without giving him any.
        bob.Arrange(player => player.Herbs.Add(Nettle, 0));
        bob.Call(Buy, new(id, 4));
        Assert.Equal((4, Units), bob.Read(player => (player.Herbs[Nettle], player.Stock[Tomato])));
    }

    [Fact]
    public void A_sale_reaches_the_sellers_book_once_and_only_with_their_own_list()
    {
        var (ada, bob) = (_test.NewTrader("Ada"), _test.NewTrader("Bob"));
        // The body is written by hand to pin the wire form, and is sent with the item id as its
        // signed text.
        var body = JObject.Parse("""
            { "ItemType": "product", "ItemId": 5, "ItemAmount": 10,
              "PriceType": "currency", "PriceId": 9000, "PriceAmount": 17, "IsBuyOrder": false }
            """);
        var id = ProtocolClient.Send(_test.Server, "api/market/v2/add", ada.Body(body, "5")).As<MarketOfferIdData>().EntryId;
        bob.Call(Buy, new(id, 1));
        bob.Call(Buy, new(id, 3));

        // Two purchases leave one piece of news, not two.
        Assert.Equal("market_pending_earnings", Assert.Single(ada.Poll<MarketBaseNotification>("market")).Name);
        Assert.Equal(6, ada.Call(Revoke, new(id)).ReturnedAmount);
        // The 4 sold tomatoes stay reserved and their price is still missing; only the fee of 17
        // has moved.
        Assert.Equal((Coins - 17, Units - 4, 4), ada.Book);

        var list = ProtocolClient.Send(_test.Server, "api/market/v2/get", ada.Body(Get, None.Value)).Text;
        // 4 tomatoes at 17 make 68 coins. Fetching the list both reports and books them, so the
        // second fetch below finds no earnings.
        Assert.Contains("""
            "ItemsToUnlock":{"Product":{"5":4}},"Earnings":{"Currency":{"9000":68}}
            """, list, StringComparison.Ordinal);
        Assert.Empty(ada.Call(Get).Earnings);
        Assert.Equal((Coins - 17 + 68, Units - 4, 0), ada.Book);
    }

    [Fact]
    public void A_search_lists_the_cheapest_first_and_a_repeated_list_keeps_its_offers()
    {
        // A server of its own with a list length of 2, short enough for a few offers to exceed it.
        using var test = new TestServer(data: TestServer.ShippedData.With("trade/Tuning", tuning => tuning["MarketShowAmount"] = 2));
        var (ada, bob) = (test.NewTrader("Ada"), test.NewTrader("Bob"));
        Offer(16, 18);
        Assert.Equal([18, 16], Prices(bob.Call(Newest)));
        Offer(15, 19);

        // The two new offers come in front, and the two already shown to Bob stay although the
        // length is 2.
        Assert.Equal([19, 15, 18, 16], Prices(bob.Call(Newest)));
        // A search takes the two cheapest of the four and does not keep earlier results.
        Assert.Equal([15, 16], Prices(bob.Call(Search, new("product", Tomato))));
        // Tomato's number under the herb type must not match the tomato offers.
        Assert.Empty(bob.Call(Search, new("herb", Tomato)).Entries);
        Assert.Empty(bob.Call(Search, new(UserId: bob.Id)).Entries);
        Assert.All(ada.Call(Get).Entries, own => Assert.Equal("Ada", own.UserData.UserName));

        ada.Arrange(player => player.Session.Players.Delete(player));
        Assert.Empty(bob.Call(Newest).Entries);

        void Offer(params int[] prices) => Array.ForEach(prices, price => ada.Call(Add, Ten with { PriceAmount = price }));
        static IEnumerable<int> Prices(MarketOffers list) => list.Entries.Select(offer => offer.PriceAmount);
    }
}
