/*
 * Plays the customers on the garden path from arrival to departure: orders served or refused,
 * customers called for gems or a video, missing goods bought, and the pedlar with his offers. A
 * test first arranges the server's player, often with LineUp or SendPedlar, then acts through the
 * screens and checks customers, stock and coins. A departing figure stays for a while after the
 * sale or refusal, happy or angry, so tests keep the CustomerData that they read earlier to watch
 * it go.
 */
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Customers.Figures;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.Premium;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Journeys.Services;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Trade;
using Newtonsoft.Json.Linq;
using static Fernhollow.Journeys.Trade.CustomerVerbs;

namespace Fernhollow.Journeys.Trade;

public sealed class CustomerJourneys
{
    private const int Carrot = 1, Lettuce = 2, Radish = 3, Strawberry = 4, Tomato = 5, PremiumPlant = 13;

    private static MainUICustomerData Path => MainUICustomerData.Instance;

    [Theory, BothLayouts]
    public void One_customer_is_served_and_one_sent_away_and_the_rest_move_up(bool landscape)
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(5, 3005);
            player.User.CountSale();
            player.Grant(new RewardItem(RewardType.PremiumProduct, PremiumPlant, 2));
            // The second customer cannot be served: he wants 30 tomatoes where 10 are in stock,
            // and 4 premium plants where 2 have been granted.
            player.LineUp(
                new() { [Carrot] = 6, [Lettuce] = 4 }, new() { [Radish] = 8, [Tomato] = 30, [PremiumPlant] = 4 },
                new() { [Strawberry] = 5 }, new() { [Tomato] = 40 }, new() { [Lettuce] = 7, [Radish] = 3 });
        }, landscape);
        // The line is read once and kept, so line[0] and line[3] still name the same two customers
        // after they have left game.Customers.
        var (line, coins) = (game.Customers, game.Coins);
        game.WaitUntilCustomersStand();
        game.Wait(0.6);
        game.Snapshot("customers");
        Assert.Equal(5, line.DistinctBy(customer => customer.CustomerSkin).Count());

        var screen = game.Greet(line[0]);
        game.AssertShows("Level 6", game.Find<IconButton>("Market", screen));
        game.Snapshot(nameof(UICustomer));
        game.Click("Customer to the right");
        game.AssertShows("10 / 30", screen);
        Assert.False(game.CanClick(screen.GetSellButton()));
        game.Snapshot($"{nameof(UICustomer)}-short");
        game.Click("Customer to the left");
        game.ClickText("SellCustomer");
        game.Screen<UICustomerReward>();
        game.AssertShows($"+{OrderCoins}");
        game.WaitUntil(() => game.FindAll<FlyingText>().Count == 2);
        game.Wait(0.3);
        game.Snapshot(nameof(UICustomerReward));
        var gains = game.FindAll<FlyingText>();
        // The two flying texts must not overlap: the lowest Y of the first is at or above the
        // highest Y of the second.
        Assert.True(gains[0].WorldBounds.Min.Y >= gains[1].WorldBounds.Max.Y);
        game.WaitUntilClosed<UICustomerReward>();
        // The order took 6 carrots and 4 lettuces out of the 6 and 10 in stock.
        Assert.Equal((coins + OrderCoins, 0, 6), (game.Coins, game.Stock(Carrot), game.Stock(Lettuce)));
        Assert.Equal(CustomerState.Happy, line[0].CustomerObject.CustomerState);
        Assert.Equal(1, SubModule_Quest.Instance.ActualQuestLines[1].CustomersServed);

        game.ClickText("SkipCustomer", game.Greet(line[3]));
        game.WaitUntilClosed<UICustomer>();
        // Sending a customer away pays nothing, so the coins are still those from the first sale.
        Assert.Equal((CustomerState.Angry, coins + OrderCoins), (line[3].CustomerObject.CustomerState, game.Coins));
        game.Wait(2.5);
        game.Snapshot("customers-leaving");
        game.WaitUntil(() => line[0].CustomerObject.IsDestroyed && line[3].CustomerObject.IsDestroyed);
        // Slots 0 and 3 fell empty, so the customers from 1, 2 and 4 have moved up to 0, 1 and 2.
        Assert.Equal([0, 1, 2], game.Customers.Select(SlotOf));

        // Who stands there and how each one looks must survive both a restart and a trip to town,
        // where the path has no customers.
        var looks = Looks();
        game.Restart();
        Assert.Equal(looks, Looks());
        game.EnterTown();
        Assert.Empty(game.Customers);
        game.LeaveTown();
        game.WaitUntil(() => game.Customers.Count == looks.Count);
        Assert.Equal(looks, Looks());

        List<(string, int)> Looks() => [.. game.Customers.Select(customer => (customer.CustomerId, customer.CustomerSkin.Id))];
    }

    [Theory, BothLayouts]
    public void Customers_are_called_for_gems_or_a_video_and_come_by_themselves(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.LineUp(), landscape);
        var gems = game.Premium;
        game.Wait(6);
        game.AssertShows("Customer_Timer".Translate());
        game.Snapshot("customers-none");

        game.Click("Call a customer");
        game.Screen<UIRequestCustomer>();
        game.Snapshot(nameof(UIRequestCustomer));
        game.Click("Call for gems");
        game.WaitUntilClosed<UIRequestCustomer>();
        Assert.Equal(gems - 2, game.Premium);

        game.Greet(game.Customers[0]);
        // With a single customer there is no neighbour to turn to, so the arrow leads to the
        // screen for calling another one.
        game.Click("Customer to the right");
        game.ClickText("Video", game.Screen<UIRequestCustomer>());
        game.WatchVideo();
        game.WaitUntil(() => game.Customers.Count == 2);
        // The type records how each one was called: the first for gems, the second for the video.
        Assert.Equal([CustomerType.Premium, CustomerType.Video], game.Customers.Select(customer => customer.CustomerType));
        Assert.False(game.Shows("Customer_Timer".Translate(), Path));

        // Nobody is called any more: time alone must fill the path, after which no button is left
        // in the place for calling.
        game.Wait(TimeSpan.FromMinutes(63));
        game.WaitUntil(() => CustomerManager.Instance.IsFull, seconds: 200);
        game.WaitUntil(() => game.FindAll<Button>(Path.CustomerButton).Count == 0);
    }

    [Fact]
    public void The_last_seeds_are_not_sold_and_a_sale_can_raise_the_level()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(2);
            // The player is one point short of the next level, so the experience from the sale
            // below raises the level from 2 to 3.
            player.User.Experience = player.Config.Levels[2].NeededXp - 1;
            player.LineUp(new() { [Lettuce] = 10 }, new() { [Carrot] = 6 });
        });
        var line = game.Customers;
        game.ClickText("SellCustomer", game.Greet(line[0]));
        // The order would take all 10 lettuces in stock, so the sale is held back and the stock
        // stays at 10.
        game.KeepLastSeeds(Lettuce);
        Assert.Equal(10, game.Stock(Lettuce));

        game.Click("Customer to the right");
        game.ClickText("SellCustomer");
        var levelUp = game.Screen<UILevelUp>();
        // The new level comes first: the reward screen does not open until the level screen has
        // been answered.
        Assert.False(game.IsOpen<UICustomerReward>());
        game.ClickText("Button_LevelUp", levelUp);
        game.Screen<UICustomerReward>();
        game.WaitUntil(() => line[1].CustomerObject.IsDestroyed);
        Assert.Equal(3, game.User.Level);
    }

    [Fact]
    public void What_an_order_lacks_is_found_on_the_market_and_in_the_store()
    {
        using var game = Play.AfterTutorial(player =>
        {
            MarketVerbs.Trader(player);
            player.Wallet.Add(CurrencyIds.Premium, 50);
            player.Stock.Add(PremiumPlant, 3);
            // The player owns 50 of the 55 tomatoes and 3 of the 4 premium plants, so the order
            // needs both the market and the store.
            player.LineUp(new Dictionary<int, int> { [Tomato] = MarketVerbs.Units + 5, [PremiumPlant] = 4 });
        });
        game.TradingFriend("Bob").Call(ApiCalls_Market.Add, MarketAddData.Of(MarketItem.Product(Tomato), 10, 17));
        var screen = game.Greet(game.Customers.OfType<CustomerDataDefault>().Single());
        game.Click("Market", screen);
        var market = game.Screen<UIMarket>();
        game.Settle();
        game.CloseDialog(game.BuyFrom(Assert.Single(market.Offers.Rows), 5));
        game.CloseDialog(market);
        game.AssertShows("55 / 55", screen);

        game.Click(game.Find<Button_PremiumPlant>(within: screen));
        game.Click(game.Find<OfferEntryPremiumPlant>(entry => entry.Name == "Artichoke").BuyButton);
        game.Agree();
        game.CloseDialog(game.Screen<UIStore>());
        game.AssertShows("4 / 4", screen);

        // A refused sale must leave the screen open and the goods in stock, so that the same
        // button can sell them once the server accepts calls again.
        game.Network.Refuse("api/customer/complete", "not_available");
        game.Click(screen.GetSellButton());
        game.Settle();
        game.DismissError();
        game.Network.Restore();
        game.Click(screen.GetSellButton());
        game.ClickText("skip", game.Screen<UICustomerReward>());
        Assert.Equal((0, 0), (game.Stock(Tomato), game.Stock(PremiumPlant)));
    }

    [Fact]
    public void A_contest_bonus_is_shown_and_booked_alike_and_each_garden_has_its_own_customers()
    {
        const int SecondGarden = 2001;
        using var game = Play.AfterTutorial(player =>
        {
            player.AddGarden(SecondGarden);
            player.LineUp(new() { [Carrot] = 1 }, new() { [Carrot] = 2 });
        }, data: data => data
            .With("park/ParkContest", rows => ((JArray)rows).Add(JObject.Parse(
                """{ "Id": 1, "ContestType": "minicustomer", "Start": "2026-01-01T00:00:00Z", "End": "2027-01-01T00:00:00Z" }""")))
            .With("park/MiniContestData", rows => ((JArray)rows).Add(JObject.Parse(
                """{ "Id": 1, "ContestId": 1, "RewardType": "sc", "BonusPercentage": 11, "AdditionalParam": "Meadow" }"""))));
        var coins = game.Coins;
        // The 267 coins already hold the contest's 11 percent. The screen must show exactly the
        // sum that the sale then books, down to the rounding.
        game.AssertShows("267", game.Greet(game.Customers[0]));
        game.Click("Close");
        game.WaitUntilClosed<UICustomer>();
        game.Serve(game.Customers[0]);
        Assert.Equal(coins + 267, game.Coins);

        // The first garden's countdown ends just as the second is being loaded.
        GardenManager.Instance.ChangeGarden(SecondGarden);
        SubModule_Customer.Instance.GetCustomerOverview();
        game.WaitUntil(() => GardenManager.Instance.AreFieldsInPlay);
        game.Settle();
        // Figures are counted as well as customers, because one left over from the first garden
        // could stand there without being in the list.
        Assert.Equal(3, Path.FindAll<CustomerMono>().Count);
        Assert.DoesNotContain(game.Customers, customer => customer.CustomerId == "customer-1");
    }

    [Theory, BothLayouts]
    public void The_pedlar_is_sent_away_comes_back_and_sells_his_offer(bool landscape)
    {
        // The offer runs for the default 720 minutes, so it is still open when the pedlar comes
        // back after 61.
        using var game = Play.AfterTutorial(player => SendPedlar(player, row: 1, OfferIds.RatingOffer), landscape);
        game.WaitUntil(() => game.Customers.Count == 1);
        game.ClickText("ClientOffer_Decline", game.Greet(game.Customers[0]));
        game.WaitUntilClosed<UICustomer>();
        Assert.Empty(game.Customers);

        // The line is emptied again, so that the one customer who stands there after the absence
        // is the pedlar.
        game.Restart(player => player.LineUp(), away: TimeSpan.FromMinutes(61));
        game.WaitUntil(() => game.Customers.Count == 1);
        var (pedlar, coins, gems) = (game.Customers[0], game.Coins, game.Premium);
        game.Greet(pedlar);
        game.Wait(1);
        game.Snapshot($"{nameof(UICustomer)}-offer");
        game.Click("Preview");
        game.Click("Close", game.Screen<UIPremiumOfferPreview>());
        game.WaitUntilClosed<UIPremiumOfferPreview>();
        game.Click("Buy");
        game.Screen<UICustomerReward>();
        game.AssertShows("+800");
        game.WaitUntil(() => pedlar.CustomerObject.IsDestroyed);
        Assert.Equal((coins + 800, gems - 10), (game.Coins, game.Premium));
    }

    [Fact]
    public void An_offer_for_money_survives_a_cancelled_purchase_and_ends_with_a_paid_one()
    {
        using var game = Play.AfterTutorial(player => SendPedlar(player, row: 4, OfferIds.WateringPotOffer));
        game.WaitUntil(() => game.Customers.Count == 1);
        var pedlar = game.Customers[0];
        var screen = game.Greet(pedlar);
        game.Wait(1);
        game.Snapshot($"{nameof(UICustomer)}-money");
        game.Click("Buy");
        game.Click("Close", game.Screen<UILocalStore>());
        // Closing the store cancels the purchase. Once the screen's own close button can be
        // clicked again, the game is done with the attempt and the offer can be bought anew.
        game.WaitUntil(() => game.CanClick(game.Find<Button>("Close", screen)));

        game.Click("Buy");
        game.PayInStore();
        game.Screen<UICustomerReward>();
        game.WaitUntil(() => pedlar.CustomerObject.IsDestroyed);
        Assert.Empty(game.Customers);
    }

    [Fact]
    public void An_offer_that_runs_out_closes_its_screen_and_the_pedlar_leaves_angry()
    {
        using var game = Play.AfterTutorial(player => SendPedlar(player, row: 1, OfferIds.RatingOffer, minutes: 1));
        game.WaitUntil(() => game.Customers.Count == 1);
        var pedlar = game.Customers[0];
        game.Greet(pedlar);

        // The offer ends after 60 seconds and nobody touches the screen, which has to close by
        // itself within 90.
        game.WaitUntil(() => !game.IsOpen<UICustomer>(), seconds: 90);

        // This is checked before the wait below, as the figure is destroyed once the pedlar has
        // walked off.
        Assert.Equal(CustomerState.Angry, pedlar.CustomerObject.CustomerState);
        game.WaitUntil(() => pedlar.CustomerObject.IsDestroyed);
    }

    [Fact]
    public void Bought_market_days_fill_the_path_at_once_and_add_up()
    {
        using var game = Play.AfterTutorial(player =>
        {
            OfferVerbs.Shopper(level: 10, gems: 1000)(player);
            player.LineUp();
        });
        var offer = OfferVerbs.OfferNamed("BusyMarket");
        for (var purchase = 0; purchase < 2; purchase++)
        {
            // The purchase is booked on the server and in the game separately, so both must arrive
            // at the same end of the time without cooldowns. The second round repeats this on top
            // of the first one, where the two could drift apart if they added up differently.
            game.OnServer(player => player.Grant(offer.Rewards()));
            PaymentManager.Instance.AddPremiumOfferRewards(offer);
            game.Settle();
            Assert.True(CustomerManager.Instance.IsFull);
            Assert.Equal(game.OnServer(player => player.State<CustomerBook>().NoCooldownUntil),
                SubModule_Customer.Instance.NoCooldownUntil);
        }
    }

    [Fact]
    public void The_bell_closes_if_the_last_place_was_taken_during_a_video_that_was_not_watched_to_its_end()
    {
        using var game = Play.AfterTutorial(player =>
        {
            // One place is left, and the next customer is due in 15 seconds, which falls while the
            // video is open.
            player.LineUp([.. Enumerable.Repeat(new Dictionary<int, int> { [Carrot] = 1 }, CustomerRules.MaxCustomers - 1)]);
            player.State<CustomerBook>().Gardens.Values.Single().NextArrival = player.Now.AddSeconds(15);
        });
        game.Click("Call a customer");
        game.ClickText("Video", game.Screen<UIRequestCustomer>());
        game.ClickText("VideoPermission_Accept");
        var video = game.Screen<UIFakeVideo>();
        game.WaitUntil(() => CustomerManager.Instance.IsFull, seconds: 25);
        game.Wait(2);
        // The video is broken off, so it calls nobody, and with the path already full the screen
        // behind it has to close too.
        game.Click("Close", video);
        game.WaitUntilClosed<UIRequestCustomer>();
    }

    /// <summary>
    /// Writes a running offer into the saved payment data, from which the game brings the pedlar.
    /// The line is empty, so he is the only customer at first. The end of the offer is counted from
    /// player.Now, the player's own clock: with minutes set to 1 it ends 60 seconds later.
    /// </summary>
    private static void SendPedlar(Player player, int row, string offerId, int minutes = 12 * 60)
    {
        player.StandAt(8);
        player.LineUp();
        var running = new ClientOffer(row, offerId, player.Now.AddMinutes(minutes));
        player.Blobs["PaymentSaveData"] = Wire.ToObject(new SaveDataPaymentManager(default, true, running));
    }

    /// <summary>
    /// Finds the slot whose X matches the figure's exactly, with no tolerance. Single throws for a
    /// customer between two slots, so call this only when the line stands still.
    /// </summary>
    private static int SlotOf(CustomerData customer) =>
        Enumerable.Range(0, CustomerRules.MaxCustomers)
            .Single(slot => MainUICustomerData.PositionOf(slot) == customer.CustomerObject.Position.X);
}
