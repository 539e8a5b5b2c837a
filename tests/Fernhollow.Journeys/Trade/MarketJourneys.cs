/*
 * Plays the market from both sides: the player clicks through the screens while friends trade over
 * the protocol, so offers change behind an open window. Each journey arranges its players with
 * Trader, acts through MarketVerbs, and compares coins and tomatoes with balances noted earlier.
 * What others do reaches the player by a poll, a restart or the answer to a purchase, which is why
 * waits stand between the steps. The last journey leaves trading aside and buys room for more
 * offers and contracts.
 */
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.Premium;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Testing.Protocol;
using Fernhollow.Server.Trade.Contracts;
using static Fernhollow.Journeys.Trade.MarketVerbs;

namespace Fernhollow.Journeys.Trade;

public sealed class MarketJourneys
{
    private const int Artichoke = 13;

    [Theory, BothLayouts]
    public void An_offer_is_bought_in_part_paid_once_and_withdrawn(bool landscape)
    {
        using var game = Play.AfterTutorial(Trader, landscape);
        var (bob, coins) = (game.TradingFriend("Bob"), game.Coins);
        var market = game.OpenMarket(UIMarket.CreateTab);
        var form = market.CreateOfferData;
        // Both numbers lie out of range and are pulled to the nearest allowed one: 999 falls to
        // the 50 tomatoes in stock, and a price of 3 rises to 14.
        game.FillIn(form, Tomato, amount: 999, price: 3);
        Assert.Equal((Units, 14), (form.Amount.Value, form.Price.Value));
        game.FillIn(form, Tomato, amount: 20, price: 18);
        game.Snapshot("UIMarket-create");
        game.Click(form.Send);
        game.Settle();
        // Posting costs 36 coins, a tenth of 20 × 18 = 360. The 20 offered tomatoes count as
        // locked and no longer as stock, which leaves 30 of 50.
        Assert.Equal((coins - 36, 30, 20), (game.Coins, game.Stock(Tomato), game.User.Products[Tomato].Locked));
        game.AssertShows("1 / 5", market);
        game.CloseDialog(market);

        // Bob buys 8 of the 20 without the player's game taking part, so only the poll below can
        // bring the news of the sale.
        bob.Call(ApiCalls_Market.Buy, new(Assert.Single(bob.Call(ApiCalls_Market.Newest).Entries).Id, 8));
        game.WaitForPoll();
        game.LeaveTown();
        Assert.True(game.EnterTown().Building(FeatureType.Market).Marker.Active);
        game.CompareBooks();

        game.OpenMarket();
        Assert.True(market.TabSystem.GetTabEntry(UIMarket.OwnTab).NotificationGameObject!.Active);
        game.ChooseTab(market.TabSystem, UIMarket.OwnTab);
        Assert.Contains(game.ShownTexts(), text => text.StartsWith("Sold! You earned 144", StringComparison.Ordinal));
        game.Snapshot("UIMarket-own");
        game.Click(Assert.Single(market.MyOffers.Rows).RemoveButton);
        game.Agree();
        game.AssertShows("0 / 5", market);
        // Leaving the tab and coming back must not pay for the sale again, so the balance is
        // checked only afterwards.
        game.ChooseTab(market.TabSystem, UIMarket.SearchTab);
        game.ChooseTab(market.TabSystem, UIMarket.OwnTab);
        // Eight tomatoes at 18 bring 144 coins, and the fee of 36 stays spent. The 12 unsold ones
        // return to stock: 30 + 12 = 42, which is Units - 8.
        Assert.Equal((coins - 36 + (8 * 18), Units - 8), (game.Coins, game.Stock(Tomato)));
    }

    [Theory, BothLayouts]
    public void A_buyer_gets_what_is_left_and_pays_for_no_more(bool landscape)
    {
        using var game = Play.AfterTutorial(Trader, landscape);
        var (bob, rival, coins) = (game.TradingFriend("WWWWWWWWWWWWWWW"), game.TradingFriend("Cleo"), game.Coins);
        var (first, second) = (Offer(bob, 30), Offer(bob, 10));
        rival.Arrange(player => player.Stock.Add(Artichoke, 5));
        rival.Call(ApiCalls_Market.Add, MarketAddData.Of(MarketItem.Product(Artichoke), 5, 60));
        var market = game.OpenMarket();
        game.Snapshot("UIMarket-search");

        game.Click(Row(first).SellerButton);
        game.Settle();
        // Three offers are listed at first. Clicking the seller narrows them to Bob's two, so the
        // artichokes drop out.
        Assert.Equal(2, market.Offers.Rows.Count);
        game.Click(Row(first).PriceButton);
        var buying = game.Screen<UIMarketBuy>();
        game.Snapshot(nameof(UIMarketBuy));
        game.CloseDialog(buying);

        // The player's list still dates from before this purchase. Of 30 tomatoes 4 are left, so
        // asking for 10 yields 4 and costs 4 × 17 = 68 coins.
        rival.Call(ApiCalls_Market.Buy, new(first, 26));
        var result = game.BuyFrom(Row(first), 10);
        game.Snapshot(nameof(UIMarketOfferBought));
        game.CloseDialog(result);
        Assert.Equal((coins - (4 * 17), Units + 4), (game.Coins, game.Stock(Tomato)));

        // The row outlives the withdrawn offer. Trying to buy from it ends in an error, after
        // which the list holds neither this offer nor the one sold out before.
        bob.Call(ApiCalls_Market.Revoke, new(second));
        game.Click(Row(second).PriceButton);
        game.Click(game.Screen<UIMarketBuy>().BuyButton);
        game.DismissError();
        Assert.Empty(market.Offers.Rows);
        // Only one purchase may be on record here, although the player presses the buy button for
        // both offers.
        Assert.Single(game.Network.Calls, call => call.EndsWith(ApiCalls_Market.Buy.Path, StringComparison.Ordinal));

        // Searches the current rows at each call, so a row rebuilt by a refresh is found again. It
        // throws when the offer is missing or listed twice.
        MarketEntry Row(string id) => market.Offers.Rows.Single(row => row.ActualMarketOffer.Id == id);
    }

    [Fact]
    public void Without_room_the_button_only_explains_and_the_refresh_pauses()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Trader(player);
            // The room is measured after Trader has added its tomatoes, so exactly three more fit.
            player.Stock.Add(Tomato, player.Stock.Room(Tomato) - 3);

            // Nor has the player yet where to read what a seller would answer.
            player.User.Level = 10;
        });
        var bob = game.OtherPlayer("Bob");
        bob.Arrange(Trader);
        Offer(bob, 5);
        var market = game.OpenMarket();
        game.Click(market.RefreshButton);
        game.Settle();
        Assert.False(game.CanClick(market.RefreshButton));
        // A refresh disables its button for a while, and ten seconds are enough to bring it back.
        game.Wait(10);
        Assert.True(game.CanClick(market.RefreshButton));

        game.Click(market.ChooseProductButton);
        game.PickGoods(Tomato);
        game.Click(Assert.Single(market.Offers.Rows).PriceButton);
        var buying = game.Screen<UIMarketBuy>();
        Assert.False(game.CanClick(buying.UserButton));
        game.Type(buying.Amount.InputField, "9");
        game.Click(buying.BuyButton);

        // The typed 9 is cut to the 5 on offer, while the slider ends at the 3 that fit. The
        // amount may thus exceed the room, and the click then only shows the explanation.
        Assert.Equal((5, 3), (buying.Amount.Value, buying.Amount.Slider.MaxValue));
        Assert.Contains(game.ShownTexts(), text => text.EndsWith("market_buy_storage_full".Translate(), StringComparison.Ordinal));
    }

    [Fact]
    public void Alone_the_lesson_leads_to_full_stalls_and_an_offer_sells_while_the_player_is_away()
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                Trader(player);
                // Leaves the market lesson as the one still to be learnt, so the visit below
                // starts it.
                player.KnowAllLessons(but: [TutorialStep.Market]);
            },
            neighbours: true);
        game.WaitForPoll();
        var market = game.Visit<UIMarket>(FeatureType.Market);
        game.HearDialog("Tutorial_Market_09_01");
        game.FollowFinger();
        game.HearDialog("Tutorial_Market_09_02");
        game.FollowFinger();
        game.HearDialog("Tutorial_Market_09_03");
        game.WaitUntilClosed<UIMarket>();

        game.OpenMarket();
        game.Snapshot("UIMarket-neighbours");
        game.CloseDialog(game.BuyFrom(market.Offers.Rows[0], 2));
        game.ChooseTab(market.TabSystem, UIMarket.CreateTab);
        game.FillIn(market.CreateOfferData, Tomato, amount: 20, price: 17);
        game.Click(market.CreateOfferData.Send);
        game.Settle();

        // Noted after posting, so the fee is already paid and only the sale's 20 × 17 = 340 coins
        // may come on top.
        var coins = game.Coins;
        game.Restart(away: TimeSpan.FromHours(1));
        game.WaitForPoll();
        // The second start shows that the sale is credited once: a repeated payment would push the
        // coins above the expected sum.
        game.Restart();
        Assert.Equal((coins + (20 * 17), 0), (game.Coins, game.User.Products[Tomato].Locked));
    }

    [Fact]
    public void The_shop_sells_slots_for_offers_and_contracts()
    {
        using var game = Play.AfterTutorial(OfferVerbs.Shopper(level: 12, gems: 100));
        game.OpenShop(UIPremiumShop.GeneralTab);
        foreach (var offer in (string[])["MarketSlots", "ContractSlots"])
        {
            game.Click(game.Find<CurrencyButton>(within: game.Entry(offer)));
            game.Agree();
            game.Wait(1);
        }

        // The same limits are read from the client and then from the server, so a purchase that
        // only one of them counts is caught.
        Assert.Equal((7, 7), (game.User.MaxMarketOffers, SubModule_Contract.Instance.MaxContracts));
        Assert.Equal((7, 7), game.OnServer(player => (player.User.MaxMarketOffers, player.ContractSlots)));
    }

    /// <summary>
    /// Posts at the fixed price of 17, on which the sums above rest, and returns the id by which
    /// the offer is found, bought or withdrawn.
    /// </summary>
    private static string Offer(ProtocolClient seller, int amount) =>
        seller.Call(ApiCalls_Market.Add, MarketAddData.Of(MarketItem.Product(Tomato), amount, 17)).EntryId;
}
