/*
 * Checks the two ways to raise a product's research level: a timed upgrade, whose rest can be
 * skipped, and an instant one. Prices and seeds come from the shipped row for level 1, so the
 * tests follow changes in the data. The constructor gives equal fortunes in both currencies, and
 * AssertSecondLevel works out from them what was spent.
 */
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core.Config;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Core;

namespace Fernhollow.Server.Tests.Attractions;

public sealed class ResearchTests : IDisposable
{
    private const int Product = 1;
    private const long Fortune = 1_000_000;

    private static readonly ResearchInfo First = TestServer.ShippedData.Research[Product][1];

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public ResearchTests()
    {
        _ada = _test.NewPlayer();
        _ada.Arrange(player =>
        {
            player.Unlock(FeatureType.Research);
            player.User.Money = new() { [CurrencyIds.Money] = Fortune, [CurrencyIds.Premium] = Fortune };
            // Exactly the seeds of one upgrade, so that a second attempt fails for want of them.
            player.Grant(new RewardItem(RewardType.Seeds, Product, First.Seeds));
        });
    }

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(4, 0)]
    [InlineData(6, 1)]
    [InlineData(241, 3)]
    public void A_timed_research_is_paid_at_the_start_and_skipping_its_rest_costs_premium(int secondsLeft, int skipPrice)
    {
        _ada.Call(ApiCalls_Research.Upgrade, new(Product, First.Currency));
        // Another product is refused too, so one research runs at a time for the whole player.
        Assert.Equal("research_already_active", _ada.Refused(ApiCalls_Research.Upgrade, new(2, First.Currency)));
        // The end is set by hand, which makes the price depend on the chosen rest alone: 4 seconds
        // are free, 6 cost 1 and 241 cost 3.
        _ada.Arrange(player => player.Research(Product).UpgradeFinished = player.Now.AddSeconds(secondsLeft));

        Assert.Equal(skipPrice, _ada.Call(ApiCalls_Research.Complete, new(Product)).Price);

        AssertSecondLevel(coinsSpent: First.Price, premiumSpent: skipPrice);
        Assert.Equal("no_research_active", _ada.Refused(ApiCalls_Research.Complete, new(Product)));
    }

    [Fact]
    public void The_instant_currency_raises_the_level_at_once_while_seeds_and_levels_last()
    {
        _ada.Call(ApiCalls_Research.Upgrade, new(Product, First.InstantCurrency));

        AssertSecondLevel(coinsSpent: 0, premiumSpent: First.InstantPrice);
        Assert.Equal("not_enough_seeds", _ada.Refused(ApiCalls_Research.Upgrade, new(Product, First.InstantCurrency)));
        // The seeds are still missing, so the top level must be noticed before they are.
        _ada.Arrange(player => player.Research(Product).Level = player.Data.Research[Product].Keys.Max());
        Assert.Equal("max_level_reached", _ada.Refused(ApiCalls_Research.Upgrade, new(Product, First.InstantCurrency)));
    }

    private void AssertSecondLevel(long coinsSpent, long premiumSpent)
    {
        // Equivalent also compares the members left at their defaults, so a leftover finishing
        // time would fail here.
        Assert.Equivalent(new Research { Level = 2 }, _ada.Call(ApiCalls_Research.Overview).Research?[Product]);
        Assert.Equal(
            (Fortune - coinsSpent, Fortune - premiumSpent),
            (_ada.User.Money[CurrencyIds.Money], _ada.User.Money[CurrencyIds.Premium]));
    }
}
