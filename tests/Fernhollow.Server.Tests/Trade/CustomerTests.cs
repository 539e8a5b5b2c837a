/*
 * Checks the customers who wait in a garden with orders, and the balloon's major customer, who
 * keeps a timetable of their own. Ada is a new player; tests call the protocol as her and use
 * Arrange to set stock, level or upgrades directly. The helpers Waiting and Dismiss carry most
 * tests: a dismissal frees a place, and with the cooldown switched off a new order fills it at
 * once, so many orders can be sampled. Time moves only through the test clock.
 */
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Services;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Trade;
using Newtonsoft.Json;

using static Fernhollow.Model.Trade.ApiCalls_Customer;

namespace Fernhollow.Server.Tests.Trade;

public sealed class CustomerTests : IDisposable
{
    /// <summary>
    /// OfAnotherBiome is put in stock by one test only to show that no order names it.
    /// </summary>
    private const int Garden = 2000, Carrot = 1, Lettuce = 2, Radish = 3, Strawberry = 4, PremiumPlant = 13, OfAnotherBiome = 102;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public CustomerTests() => _ada = _test.NewPlayer();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void The_wire_keeps_its_form()
    {
        var overview = CustomerOverview.Payload(new(Garden));
        Assert.Equal("""{"GardenId":2000,"NullResponse":false}""", overview.ToString(Formatting.None));
        // The signed text is the bare garden id for an overview, but for a completion it is the
        // customer id alone, with its JSON quotes.
        Assert.Equal("2000", CustomerOverview.SignedText(overview));
        Assert.Equal("\"a\"", CustomerComplete.SignedText(CustomerComplete.Payload(new(1, "a"))));

        var customer = Wire.Read<Customer>("""
            { "CustomerId": "a", "RequiredProducts": { "2": 5 }, "RewardCurrencies": { "9000": 25, "9001": 25 }, "RewardXp": 25,
              "AdditionalRewards": { "seeds": { "2": 3 }, "other": { "1": 1 } }, "CreatedBy": "Video" }
            """);
        // A bonus of 10 percent turns 25 into 27.5, which is paid as 28. The sc bonus raises only
        // currency 9000 and the xp bonus only the experience; currency 9001 stays at 25 in the
        // first case.
        var (coins, xp) = (customer.Pay(Bonus(MiniEventRewardType.sc)), customer.Pay(Bonus(MiniEventRewardType.xp)));
        Assert.Equal((28, 25, 25, 25, 28), (coins.Currencies[9000], coins.Currencies[9001], coins.Xp, xp.Currencies[9000], xp.Xp));
        // Only the "seeds" group ends up in Seeds; the "other" group must not be mixed in.
        Assert.Equal(new Dictionary<int, int> { [Lettuce] = 3 }, xp.Seeds);

        static DataMiniContestData Bonus(MiniEventRewardType kind) => new() { RewardType = kind, BonusPercentage = 10 };
    }

    [Fact]
    public void The_first_order_is_in_stock_and_paid_once_without_a_level_up()
    {
        var first = Waiting()[0];
        // Starting halfway to the threshold makes the level check below meaningful: the reward
        // must not carry her over it.
        _ada.Arrange(player => player.User.Experience = player.Config.Levels[1].NeededXp / 2);
        var coins = _ada.User.Money[CurrencyIds.Money];

        Assert.Equal(2, _ada.Call(CustomerComplete, new(Garden, first.CustomerId)).Customers?.Length);

        var user = _ada.User;
        Assert.Equal(coins + first.RewardCurrencies[CurrencyIds.Money], user.Money[CurrencyIds.Money]);
        Assert.Equal((1, 1), (user.CustomersServed, user.Level));
        // The served customer has left the line, so a repeated completion cannot pay twice.
        Assert.Equal("customer_gone", _ada.Refused(CustomerComplete, new(Garden, first.CustomerId)));
        Assert.Equal("not_enough_products", _ada.Refused(CustomerComplete, new(Garden, Waiting()[0].CustomerId)));

        // Whoever is called in for gems gives twice as much of everything.
        _ada.Arrange(player => player.Wallet.Add(CurrencyIds.Premium, 100));
        // A newcomer joins at the end of the line, hence the last element.
        var special = _ada.Call(CustomerRequest, new(Garden)).Customers![^1];
        var carrot = TestServer.ShippedData.Config.Products[Carrot];
        // The cast keeps the fraction that integer division would drop. Only carrots are counted,
        // so the sum relies on this customer asking for nothing else.
        var experience = (double)special.RequiredProducts[Carrot] * carrot.HarvestXp / carrot.HarvestAmount;
        // The upper bound leaves 2 points for rounding.
        Assert.InRange(special.RewardXp, 2 * experience, (2 * experience) + 2);
    }

    [Fact]
    public void Customers_come_one_by_one_until_five_wait_or_at_once_in_bought_time()
    {
        var start = _ada.Call(CustomerOverview, new(Garden));
        // Half a second before the arrival there are still three customers, and the remaining 0.5
        // seconds are told as 1.
        _test.Clock.Advance(TimeSpan.FromSeconds(start.Cooldown - 0.5));
        Assert.Equal((3, 1), Line(_ada.Call(CustomerOverview, new(Garden))));
        _test.Clock.Advance(TimeSpan.FromSeconds(0.5));
        // The fourth arrival starts the full cooldown again.
        Assert.Equal((4, start.Cooldown), Line(_ada.Call(CustomerOverview, new(Garden))));
        // A whole day would bring far more than two customers, but the line stops at five and the
        // cooldown then reads 0.
        _test.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal((5, 0), Line(_ada.Call(CustomerOverview, new(Garden))));
        Assert.Equal("customers_full", _ada.Refused(CustomerRequest, new(Garden)));
        // Time spent with a full line is not saved up: the freed place waits the full cooldown.
        Assert.Equal((4, start.Cooldown), Line(Dismiss()));
        Assert.Equal("not_enough_money", _ada.Refused(CustomerRequest, new(Garden)));

        _ada.Arrange(player => player.Grant(new RewardItem(RewardType.AccountUpgrades, (int)AccountUpgrades.NoCustomerCooldown, 30)));
        // The upgrade lasts 30 minutes from now. While it runs, the place freed by the dismissal
        // is filled within the same call, so the line stays at five.
        var busy = Dismiss();
        Assert.Equal(((5, 0), _test.Clock.GetUtcNow().UtcDateTime.AddMinutes(30)), (Line(busy), busy.NoCooldownUntil));
        // An unknown garden yields an empty list, not null and not a refusal.
        Assert.Equal(0, Line(_ada.Call(CustomerOverview, new(-7))).Count);

        static (int? Count, int Cooldown) Line(OverviewData data) => (data.Customers?.Length, data.Cooldown);
    }

    [Theory, Untold]
    [InlineData(false, new[] { Carrot })]
    [InlineData(true, new[] { Carrot, Lettuce, Radish, PremiumPlant })]
    public void Orders_name_what_can_be_grown_here_or_is_a_rare_treat_at_fair_prices(bool hasStorage, int[] expected)
    {
        // Adding 0 makes a product known without giving any, so Strawberry is known but not held.
        // The clock stands still during the test, so the 30 minutes without cooldown never run
        // out.
        _ada.Arrange(player =>
        {
            player.User.Level = 10;
            Array.ForEach([Lettuce, Radish, PremiumPlant, OfAnotherBiome], id => player.Stock.Add(id, 8));
            player.Stock.Add(Strawberry, 0);
            player.Grant(new RewardItem(RewardType.AccountUpgrades, (int)AccountUpgrades.NoCustomerCooldown, 30));
        });
        Unlock(hasStorage ? FeatureType.Storage : FeatureType.Bank);

        // Each dismissal brings one new order at the end of the line, giving a sample of up to 60.
        var customers = Enumerable.Range(0, 60).Select(_ => Dismiss().Customers?[^1]).OfType<Customer>().ToList();

        // Equality works both ways: no other product may appear, and each expected one must turn
        // up at least once in the sample.
        Assert.Equal(expected, customers.SelectMany(customer => customer.RequiredProducts.Keys).Distinct().Order());
        Assert.All(customers, customer =>
        {
            // The reward lies between the plain product value and a quarter more, plus 1 for
            // rounding. An order worth 100 pays from 100 to 126.
            var worth = customer.RequiredProducts.Sum(wanted => wanted.Value * TestServer.ShippedData.Config.Products[wanted.Key].Price);
            Assert.InRange(customer.RewardCurrencies[CurrencyIds.Money], worth, (worth * 1.25) + 1);
            // Asking for exactly the 8 lettuces held would demand the last seeds. Orders without
            // lettuce count as 0 and pass.
            Assert.NotEqual(8, customer.RequiredProducts.GetValueOrDefault(Lettuce));
            // The premium plant is never asked for beyond the 8 held.
            Assert.InRange(customer.RequiredProducts.GetValueOrDefault(PremiumPlant), 0, 8);
        });
    }

    [Fact, Untold]
    public void An_order_that_cannot_be_filled_is_followed_by_one_that_can()
    {
        // With 50 carrots and only 2 of the others, an order naming carrots stands for one that
        // can be filled.
        _ada.Arrange(player =>
        {
            player.Stock.Add(Carrot, 50);
            Array.ForEach([Lettuce, Radish], id => player.Stock.Add(id, 2));
            player.Grant(new RewardItem(RewardType.AccountUpgrades, (int)AccountUpgrades.NoCustomerCooldown, 30));
        });
        Unlock(FeatureType.Storage);

        var inStock = Enumerable.Range(0, 80).Select(_ => Dismiss().Customers?[^1].RequiredProducts.ContainsKey(Carrot)).ToList();

        // Without at least one unfillable order, the next check would prove nothing.
        Assert.Contains(false, inStock);
        // Each order is paired with its successor. True, false, true passes; two false in a row
        // would fail.
        Assert.DoesNotContain((false, false), inStock.Zip(inStock.Skip(1)));
    }

    [Fact]
    public void The_last_seeds_are_sold_only_while_more_are_growing()
    {
        _ada.Arrange(player =>
        {
            player.Stock.Add(Lettuce, 5);
            // The order is written straight into the book so that its id is known and it takes
            // exactly all 5 lettuces.
            player.State<CustomerBook>().Gardens[Garden] =
                new() { Waiting = [new() { CustomerId = "a", RequiredProducts = { [Lettuce] = 5 } }] };
        });
        Assert.Equal("last_seeds", _ada.Refused(CustomerComplete, new(Garden, "a")));

        // One growing lettuce is enough to lift the refusal, and the stock may then fall to 0.
        _ada.Arrange(player => player.Garden(Garden).Plots[0].Crop = new() { ProductId = Lettuce });
        _ada.Call(CustomerComplete, new(Garden, "a"));
        Assert.Equal(0, _ada.User.Products[Lettuce].Amount);
    }

    [Fact]
    public void Videos_bring_only_so_many_customers_a_day()
    {
        var video = new VideoParameter(VideoAdType.requestCustomer, Garden, null, null).Format(SharedSettings.Shipped.AdGameId, _ada.Id);
        for (var left = _ada.Read(CustomerTuning.Of).VideoCustomersPerDay; left > 0; left--)
        {
            _ada.Call(ApiCalls.AdmobCheat, new(0, null, null, 0, video));
            // Makes room for the next customer; otherwise the line would fill up and the daily
            // limit would not be what is tested.
            Dismiss();
        }

        Assert.Equal("no_more_video_customers", _ada.Refused(ApiCalls.AdmobCheat, new(0, null, null, 0, video)));
        _test.Clock.Advance(TimeSpan.FromDays(1));
        _ada.Call(ApiCalls.AdmobCheat, new(0, null, null, 0, video));
    }

    [Fact]
    public void The_balloon_stays_leaves_and_returns_by_the_clock()
    {
        Assert.Equal("not_available", _ada.Refused(MajorCustomerOverview, None.Value));
        Unlock(FeatureType.BalloonHouse);
        // This Cooldown is a point in time, not seconds as for garden customers, which is why the
        // clock can be set to it below.
        var landed = _ada.Call(MajorCustomerOverview);
        Assert.Equal("not_available", _ada.Refused(MajorCustomerRequest, None.Value));
        Assert.Equal("not_enough_products", _ada.Refused(MajorCustomerComplete, None.Value));

        // At the very moment of departure the customer is already gone.
        _test.Clock.SetUtcNow(landed.Cooldown);
        Assert.Equal("customer_gone", _ada.Refused(MajorCustomerComplete, None.Value));
        var away = _ada.Call(MajorCustomerOverview);
        Assert.Null(away.Customer);

        _test.Clock.SetUtcNow(away.Cooldown);
        Assert.NotNull(_ada.Call(MajorCustomerOverview).Customer);
        Assert.Null(_ada.Call(MajorCustomerDismiss).Customer);
    }

    private Customer[] Waiting() => _ada.Call(CustomerOverview, new(Garden)).Customers ?? [];

    /// <summary>
    /// Fetches the line first, then sends the longest waiting customer away. It needs at least one
    /// customer waiting.
    /// </summary>
    private OverviewData Dismiss() => _ada.Call(CustomerDismiss, new(Garden, Waiting()[0].CustomerId));

    private void Unlock(FeatureType feature) => _ada.Arrange(player => player.Unlock(feature));
}
