/*
 * Checks the neighbours, traders run by the server who sell, buy, befriend players and answer
 * contracts. They are switched on through the server options. Tests move the clock and poll with
 * Wait, then look at what the neighbours have done through the ordinary market, contract and
 * conversation calls. The limits that matter are the fair price, a daily budget, an hourly pace
 * and a share left for other buyers.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Trade.Market;
using static Fernhollow.Server.Tests.Trade.Traders;

namespace Fernhollow.Server.Tests.Trade;

public sealed class NeighbourTradeTests : IDisposable
{
    private const int Artichoke = 13;

    private readonly TestServer _test = new(options => options with { Neighbours = true });

    public void Dispose() => _test.Dispose();

    [Fact]
    public void They_offer_all_that_a_player_has_unlocked_and_may_sow_and_nothing_else_at_no_less_than_they_pay()
    {
        var (ada, veteran) = (_test.NewTrader("Ada"), _test.NewTrader("Vera"));
        var config = TestServer.ShippedData.Config;
        // Vera knows each product and holds a licence for it, so all of them can be checked
        // through her.
        veteran.Arrange(player =>
        {
            config.Products.Keys.ToList().ForEach(id => player.Stock.Add(id, 0));
            player.User.PlantLicense.AddRange(config.Products.Keys);
        });
        // Ada holds artichokes but has no licence to sow them, so they must be missing from her
        // offers.
        ada.Arrange(player => player.Stock.Add(Artichoke, 10));
        Wait(veteran, minutes: 0);

        foreach (var item in config.Products.Keys.Select(MarketItem.Product))
        {
            // Exactly one offer per product, priced from Base up to Max.
            var offer = Assert.Single(veteran.Call(ApiCalls_Market.Search, MarketSearchData.For(item)).Entries);
            Assert.InRange(offer.PriceAmount, item.Prices(config).Base, item.Prices(config).Max);
            // The shop must charge more than Base as well, or goods bought there could be sold on
            // without loss.
            Assert.True(config.Products[item.Id].ShopPrice > item.Prices(config).Base);
        }

        // A level above 0 marks a product as unlocked. Both sides are sorted and keep duplicates,
        // so a second offer for the same product would fail too.
        Assert.Equal(
            ada.User.Products.Where(held => held.Value.Level > 0).Select(held => held.Key).Except([Artichoke]).Order(),
            ada.Call(ApiCalls_Market.Newest).Entries.Select(offer => offer.ItemId).Order());
    }

    [Fact]
    public void They_buy_at_a_fair_price_after_a_while_and_within_the_days_budget()
    {
        // At level 12 the budget is 10 * 12 * 12 = 1440 coins. It pays for 84 tomatoes at 17,
        // since 84 * 17 = 1428, and leaves 16 of the 100.
        const int Budget = 10 * Level * Level, Plenty = 100;
        var ada = _test.NewTrader("Ada");
        ada.Arrange(player => player.Stock.Add(Tomato, Plenty));
        // One coin above the fair price, so these 5 stay unsold throughout. Listed first, they
        // come last in the lists below.
        ada.Call(ApiCalls_Market.Add, MarketAddData.Of(MarketItem.Product(Tomato), 5, Price + 1));
        ada.Call(ApiCalls_Market.Add, MarketAddData.Of(MarketItem.Product(Tomato), Plenty, Price));

        // Nothing is bought after 9 minutes. At 60 minutes the budget is spent, another hour
        // changes nothing, and a day later the remaining 16 go and their offer disappears.
        Assert.Equal([Plenty, 5], Left(minutes: 9));
        Assert.Equal([Plenty - (Budget / Price), 5], Left(minutes: 51));
        Assert.Equal([Plenty - (Budget / Price), 5], Left(minutes: 60));
        Assert.Equal([5], Left(minutes: 24 * 60));

        List<int> Left(int minutes)
        {
            Wait(ada, minutes);
            return ada.Call(ApiCalls_Market.Get).Entries.ConvertAll(offer => offer.ItemAmount);
        }
    }

    [Fact]
    public void A_friend_among_them_takes_a_fair_contract_declines_a_dear_one_and_sends_one_a_day()
    {
        var ada = _test.NewTrader("Ada");
        // With neighbours on, a new player finds one relationship notice waiting, whose sender
        // becomes the friend here.
        var mabel = Assert.Single(ada.Poll<RelationshipBaseNotification>("relationship")).PartnerId!;
        ada.Call(ApiCalls_Relationship.RelationshipsConfirm, new(mabel, "accept"));
        ada.Call(ApiCalls_Contract.AddContract, new(mabel, 10, Price, Tomato));
        ada.Call(ApiCalls_Contract.AddContract, new(mabel, 7, Price + 1, Tomato));
        Wait(ada, minutes: 0);
        Wait(ada, minutes: 60);

        var today = ada.Call(ApiCalls_Contract.GetContracts);
        // The 10 at the fair price were accepted and the 7 at one coin more declined, so each
        // amount shows which contract it belongs to.
        Assert.Equal((10, 7), (today.ProductsToUnlock[Tomato], today.ProductsToReturn[Tomato]));
        Wait(ada, minutes: 24 * 60);
        // Each day's list holds a single contract from the friend, and the ids must differ: a new
        // one, not yesterday's still lying there.
        Assert.NotEqual(Assert.Single(today.Contracts).Id, Assert.Single(ada.Call(ApiCalls_Contract.GetContracts).Contracts).Id);
    }

    [Fact, Untold]
    public void They_read_what_they_are_written_and_so_take_contracts_and_lines_from_whoever_changes_their_mind()
    {
        var ada = _test.NewTrader("Ada");
        var mabel = Assert.Single(ada.Poll<RelationshipBaseNotification>("relationship")).PartnerId!;
        ada.Call(ApiCalls_Relationship.RelationshipsConfirm, new(mabel, "accept"));
        // Contracts and lines left unread would in time have AddContract refused, so getting
        // through 25 rounds shows that the friend reads them. The rounds take 25 minutes, less
        // than the hour between answers.
        for (var change = 0; change < 25; change++)
        {
            ada.Call(ApiCalls_Contract.RevokeContract, new(ada.Call(ApiCalls_Contract.AddContract, new(mabel, 1, Price, Tomato)).ContractId));
            ada.Call(ApiCalls_Conversation.ConversationSend, new([new(mabel, "Sorry!", "", [])]));
            Wait(ada, minutes: 1);
        }

        // They still answer no more than once an hour.
        Assert.Equal(ada.Id, LastSpeaker());
        Wait(ada, minutes: 60);
        Assert.Equal(mabel, LastSpeaker());

        // Messages come newest first. Those with attachments, such as contracts, are skipped to
        // find the last written line.
        string LastSpeaker() => ada.Call(ApiCalls_Conversation.ConversationLoad, new(mabel)).Messages
            .First(message => message.Attachments is null).Sender;
    }

    [Fact, Untold]
    public void Whoever_buys_their_stalls_empty_leaves_enough_for_the_others()
    {
        var (greedy, ada) = (_test.NewTrader("Greedy"), _test.NewTrader("Ada"));
        // Ample coins and the largest storage, so that only the neighbours' own limit can stop
        // him.
        greedy.Arrange(player =>
        {
            player.User.Money[CurrencyIds.Money] = 1_000_000;
            player.Stock.Entry(Tomato).Level = player.Config.OrderedStorage[Tomato].Keys.Max();
        });
        for (var raid = 0; raid < 20; raid++)
        {
            Wait(ada, minutes: 0);
            foreach (var offer in OnSale(greedy))
            {
                // The outcome is not checked, as later raids are expected to meet the limit.
                greedy.Arrange(player => player.Session.Players.Attempt(() => player.BuyFrom(offer.Id, offer.ItemAmount)));
            }
        }

        Wait(ada, minutes: 0);
        // The offer is still on show but closed to him, while Ada may buy at the same moment: the
        // limit belongs to the buyer. After an hour he may buy again.
        Assert.Equal("market_left_for_others", greedy.Refused(ApiCalls_Market.Buy, new(Assert.Single(OnSale(greedy)).Id, 1)));
        Assert.Equal(1, ada.Call(ApiCalls_Market.Buy, new(Assert.Single(OnSale(ada)).Id, 1)).AmountBought);
        Wait(greedy, minutes: 60);
        Assert.Equal(1, greedy.Call(ApiCalls_Market.Buy, new(Assert.Single(OnSale(greedy)).Id, 1)).AmountBought);

        static List<MarketOffer> OnSale(ProtocolClient buyer) =>
            buyer.Call(ApiCalls_Market.Search, MarketSearchData.For(MarketItem.Product(Tomato))).Entries;
    }

    /// <summary>
    /// The neighbours get their turn at the poll, so moving the clock alone would not do. With 0
    /// minutes it is the poll alone that counts, and its result is dropped.
    /// </summary>
    private void Wait(ProtocolClient person, int minutes)
    {
        _test.Clock.Advance(TimeSpan.FromMinutes(minutes));
        person.Poll<MarketBaseNotification>("market");
    }
}
