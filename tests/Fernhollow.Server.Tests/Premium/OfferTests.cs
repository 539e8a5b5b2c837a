/*
 * Sends shop, inventory and calendar-like gift calls to a test server as one player, and checks
 * the goods, prices and error keys that come back. The constructor gives that player a known level
 * and purse, and xUnit builds a new instance for each case, so a moved clock or spent gem never
 * reaches another test. Offers are looked up by name in the shipped catalogue through Id; Buy
 * expects success, while RefusedBuy and Refused also prove that the stored player is unchanged.
 * Tests that need another catalogue build their own changed copy of the data.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Content;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Premium;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Premium;

public sealed class OfferTests : IDisposable
{
    private const int Gems = CurrencyIds.Premium, Purse = 100, Garden = GardenRules.FirstGarden;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public OfferTests()
    {
        _ada = _test.NewPlayer();
        // Level 8 and 100 gems are what the rows and sums below count on: Orchid must still be
        // above this level, and three gold boosters must be affordable.
        _ada.Arrange(player => (player.User.Level, player.User.Money[Gems]) = (8, Purse));
    }

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Each row breaks one term of sale. BoostFields shows that the amount has to be a listed tier:
    /// 1 and 2 are bought elsewhere in this class, but 5 is refused.
    /// </summary>
    [Theory]
    [InlineData("Orchid", Gems, 1, "level_too_low")]
    [InlineData("NameChange", CurrencyIds.Money, 1, "not_enough_money")]
    [InlineData("NameChange", Gems, 1, "invalid_amount")]
    [InlineData("BoostFields", Gems, 5, "invalid_amount")]
    [InlineData("WeedProtection", Gems, 1, "not_available")]
    [InlineData("Vip", Gems, 1, "not_available")]
    [InlineData("Day7", Gems, 1, "not_available")]
    [InlineData("Absence", Gems, 1, "not_available")]
    [InlineData("CalendarFeast", Gems, 1, "not_available")]
    public void What_is_not_for_sale_on_these_terms_is_refused(string offer, int currency, int amount, string error) =>
        Assert.Equal(error, _ada.Refused(ApiCalls_Premium.PremiumBuy, new(Id(offer), currency, amount)));

    [Fact]
    public void A_tier_charges_all_its_currencies_or_none()
    {
        // The changed tier costs 5 gems and 70 coins at once, which needs a server of its own
        // because the other tests use the shipped prices.
        using var test = new TestServer(data: TestServer.ShippedData.With("premium/Offers", offers =>
            offers.SelectToken("$[?(@.Name == 'BoostFields')]")?["Prices"] = JObject.Parse("""{ "1": { "9001": 5, "9000": 70 } }""")));
        var (bea, order) = (test.NewPlayer(), new PremiumBuyData(Id("BoostFields"), Gems, 1));
        bea.Arrange(player => (player.User.Level, player.User.Money[Gems], player.User.Money[CurrencyIds.Money]) = (8, Purse, Purse));

        bea.Call(ApiCalls_Premium.PremiumBuy, order);

        // After the first purchase 95 gems would cover another 5, but 30 coins do not cover 70.
        // The gems must therefore stay at 95, since a partial charge would leave 90.
        Assert.Equal("not_enough_money", bea.Refused(ApiCalls_Premium.PremiumBuy, order));
        Assert.Equal((95, 30), (bea.User.Money[Gems], bea.User.Money[CurrencyIds.Money]));
    }

    [Fact]
    public void Limit_interval_and_highest_level_are_kept()
    {
        Buy("StarterBasket");
        Assert.Equal("offer_sold_out", RefusedBuy("StarterBasket"));

        Buy("FreeBooster");
        // One second short of eight hours is still too early; the next second completes the
        // interval, so the limit itself counts as ready.
        _test.Clock.Advance(TimeSpan.FromHours(8) - TimeSpan.FromSeconds(1));
        Assert.Equal("offer_not_ready", RefusedBuy("FreeBooster"));
        _test.Clock.Advance(TimeSpan.FromSeconds(1));
        Buy("FreeBooster");

        // The booster was bought a moment ago, so its interval is running again. The answer is
        // still not_available, which shows that the level decides before the waiting time does.
        _ada.Arrange(player => player.User.Level = 15);
        Assert.Equal("not_available", RefusedBuy("FreeBooster"));
    }

    /// <summary>
    /// A discount of 0 on the offer counts as none: 20 percent off 21 leaves 16.8, which becomes
    /// 16. With 50 on the offer and 10 on the tier only the 50 applies, so 15 becomes 7.5 and then
    /// 7.
    /// </summary>
    [Theory]
    [InlineData(20, null, 1000, 800)]
    [InlineData(null, 10, 1000, 900)]
    [InlineData(0, 20, 21, 16)]
    [InlineData(50, 10, 15, 7)]
    [InlineData(null, 100, 50, 0)]
    public void A_discount_on_the_offer_beats_one_on_the_tier_and_rounds_down(int? all, int? tier, int listed, int due) => Assert.Equal(
        due,
        new PremiumOffer
        {
            Prices = new() { [5] = new() { [Gems] = listed } },
            Discount = all,
            Discounts = tier is { } percent ? new() { [5] = new() { [Gems] = percent } } : [],
        }.PriceOf(5).Due);

    [Fact]
    public void Each_booster_is_rolled_by_itself_booked_and_logged()
    {
        var boosters = Buy("GoldBoosterTriple", amount: 3);

        var sizes = TestServer.ShippedData.Config.UpgradeCards;
        var cards = boosters.Select(booster => booster.UpgradeCards ?? []).ToList();
        // Card counts differ by rarity, so each rarity's total is divided by its configured Amount
        // to get the number of packs. Every booster must come to nine by itself, not just the
        // three together.
        Assert.Equal([9, 9, 9], cards.Select(rarities => rarities.Sum(rarity => rarity.Value.Values.Sum() / sizes[rarity.Key].Amount)));
        Assert.All(cards, rarities => Assert.Contains(3, rarities.Keys));
        // What the answer shows under plant 1, summed over all boosters and rarities, must be what
        // the player's research really received.
        Assert.Equal(cards.SelectMany(rarities => rarities.Values).Sum(plants => plants[1]), _ada.Read(player => player.Research(1).Seeds));
        // Three boosters cost 48 gems, which leaves 52, and any gems rolled inside them are added
        // on top.
        Assert.Equal(Purse - 48 + boosters.Sum(booster => booster.Currencies?[Gems] ?? 0), _ada.User.Money[Gems]);
        Assert.Equivalent(boosters.Reverse(), _ada.Call(ApiCalls_Premium.BoosterLog).Boosters.Select(entry => entry.Content));
    }

    [Fact]
    public void The_inventory_gives_out_no_more_than_was_put_in()
    {
        var id = Id("MoleProtection");
        // Seven are bought and five used, so two stay in the inventory while the purchase count
        // remains at seven: using an item does not lower it.
        _ada.Call(ApiCalls_Premium.PremiumBuyToInventory, new(id, Gems, 7));

        var used = _ada.Call(ApiCalls_Inventory.Use, new(id, 5));

        Assert.Equal((new InventoryItem(id, 2), 5), (Assert.Single(used.Inventory), Assert.Single(used.Items ?? []).GardenEvents?[1000]));
        Assert.Equal(7, _ada.User.BoughtProducts[id].Count);
        // Three are more than the two left, and a negative amount must not work as a deposit.
        // Using exactly two removes the entry instead of leaving one with a count of zero.
        Assert.Equal("item_not_usable", _ada.Refused(ApiCalls_Inventory.Use, new(id, 3)));
        Assert.Equal("invalid_amount", _ada.Refused(ApiCalls_Inventory.Use, new(id, -1)));
        Assert.Empty(_ada.Call(ApiCalls_Inventory.Use, new(id, 2)).Inventory);
    }

    [Fact]
    public void A_tent_leaves_only_for_its_price_or_a_booked_payment()
    {
        var id = Id("Tent");
        // Only the plots from index 26 on get a tent, so field 0 below is one without anything to
        // remove.
        _ada.Arrange(player =>
            Array.ForEach(player.Garden(Garden).Plots[26..], plot => plot.Block(FieldBlockedState.BlockedTent, player.Now, key: 1)));
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Premium.PremiumBuy, new(id, Gems, 1, Garden, FieldId: 0)));
        // The same call succeeds further down once a payment is booked for field 28; without a
        // booking it is refused.
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Premium.BlockerPayment, new(id, "", Garden, 28)));

        _ada.Call(ApiCalls_Premium.PremiumBuy, new(id, Gems, 1, Garden, FieldId: 27));
        // This booking names its field. It is used up by the next call, so field 29 cannot be
        // cleared with it.
        _ada.Arrange(player => player.Offers.BookPaid(id, new(Garden, 28)));
        _ada.Call(ApiCalls_Premium.BlockerPayment, new(id, "", Garden, 28));
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Premium.BlockerPayment, new(id, "", Garden, 29)));

        // A payment booked without a field is settled when the player loads. The second load
        // proves that it takes away one tent only, and the coins show that nothing else is paid
        // out for it.
        _ada.Arrange(player => player.Offers.BookPaid(id));
        var (coins, tents) = (_ada.User.Money[CurrencyIds.Money], Tents());
        _ada.Call(ApiCalls.Load);
        _ada.Call(ApiCalls.Load);
        Assert.Equal((tents - 1, coins), (Tents(), _ada.User.Money[CurrencyIds.Money]));

        int Tents() => _ada.Read(player => player.Garden(Garden).Plots.Count(plot => plot.Blocker?.Kind == FieldBlockedState.BlockedTent));
    }

    [Fact]
    public void Each_gift_is_given_once_for_each_occasion()
    {
        _ada.Arrange(player => player.User.Level = 4);
        _ada.Call(ApiCalls_Premium.FreeOfferCollect, new(1));
        Assert.Equal("already_rewarded", _ada.Refused(ApiCalls_Premium.FreeOfferCollect, new(1)));
        _ada.Call(ApiCalls_Premium.DailyLoginCollect);
        Assert.Equal("already_rewarded", _ada.Refused(ApiCalls_Premium.DailyLoginCollect, None.Value));

        // Three days are the threshold, and the absence counts from the last visit. The step of 0
        // days follows a collected bonus, so it shows that loading again does not bring the bonus
        // back.
        foreach (var (daysAway, isDue) in new[] { (2, false), (3, true), (0, false), (4, true) })
        {
            _test.Clock.Advance(TimeSpan.FromDays(daysAway));
            _ada.Call(ApiCalls.Load);
            var user = _ada.Call(ApiCalls.Load);
            if (isDue)
            {
                // The game asks by these two, and the first start may have ended before it could.
                Assert.False(user.AbsenceBonus);
                // The player has already loaded twice since returning, yet LastLogin must still
                // show the old visit until the bonus is collected.
                Assert.True(_test.Clock.GetUtcNow().UtcDateTime - user.LastLogin >= TimeSpan.FromDays(3));
                _ada.Call(ApiCalls_Premium.AbsenceBonusCollect);
            }

            // This runs in both cases: either no bonus was due, or it has just been collected.
            Assert.Equal("not_available", _ada.Refused(ApiCalls_Premium.AbsenceBonusCollect, None.Value));
        }
    }

    [Fact]
    public void The_wire_spells_the_catalogue_and_the_goods_as_clients_expect()
    {
        Assert.Equal("""{"offers":[]}""", Wire.Write(new PremiumOverviewData([])));
        // Two boosts arrive as one item with a count of 2, not as two items.
        Assert.Equal("""{"Items":[{"BoostField":{"1":2}}]}""", Wire.Write(new PremiumBuyResponse(Buy("BoostFields", amount: 2))));
        Assert.Equal("\"x\"null34",
            ApiCalls_Premium.BlockerPayment.SignedText(ApiCalls_Premium.BlockerPayment.Payload(new("x", "", null, 34))));
    }

    /// <summary>
    /// Each row puts one wrong value at a JSON path and names a part of the expected message. A
    /// path that finds nothing leaves the catalogue valid, so no exception comes and the test
    /// fails.
    /// </summary>
    [Theory]
    [InlineData("[0].Id", "\"basket\"", "hexadecimal")]
    [InlineData("[0].Prices", "{}", "tier")]
    [InlineData("[0].Products[0].Type", "\"Gardens\"", "there is no Garden 9000")]
    [InlineData("[0].Category", "15", "nobody on the server owns the shop category PiggyBank")]
    [InlineData("[0].Style", "3", "leaves nothing to chance")]
    [InlineData("[?(@.Name == 'WeedProtection')].Category", "9", "into the inventory")]
    [InlineData("[?(@.Name == 'Artichoke')].Category", "4", "could not double")]
    [InlineData("[?(@.Name == 'WeedProtection')].Id", "\"0ffe40000000000000009999\"", "another table names")]
    public void A_faulty_catalogue_is_refused(string path, string json, string problem) => Assert.Contains(
        problem,
        Assert.Throws<ContentException>(() =>
            TestServer.ShippedData.With("premium/Offers", offers => offers.SelectToken(path)?.Replace(JToken.Parse(json)))).Message);

    /// <summary>
    /// Single throws when a name is missing or used twice, so a renamed offer shows up here at
    /// once.
    /// </summary>
    private static string Id(string name) => TestServer.ShippedData.Offers.Values.Single(offer => offer.Name == name).Id;

    private PremiumBuyResponseData[] Buy(string name, int amount = 1) =>
        _ada.Call(ApiCalls_Premium.PremiumBuy, new(Id(name), Gems, amount)).Items;

    private string RefusedBuy(string name) => _ada.Refused(ApiCalls_Premium.PremiumBuy, new(Id(name), Gems, 1));
}
