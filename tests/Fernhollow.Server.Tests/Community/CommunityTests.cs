/*
 * Checks donations to a community target and the search for players. The donation tests write
 * their own levels into the server's data before a player donates, which is why the server here
 * gets a private copy. Small round scores then let levels and remainders be worked out by hand.
 */
using Fernhollow.Model.Community.Config;

namespace Fernhollow.Server.Tests.Community;

public sealed class CommunityTests : IDisposable
{
    private const int Target = 1;
    private const int Product = 1;

    // A private copy of the data, which the tests may add rows to.
    private readonly TestServer _test = new(data: TestServer.ShippedData.With("core/Tuning", _ => { }));

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_huge_donation_raises_one_level_and_never_fills_the_next()
    {
        var config = _test.Server.Data.Config;
        config.DonationLevels[config.Donation[Target].Feature] =
            Enumerable.Range(1, 3).ToDictionary(level => level, _ => new DataDonationLevel { NeededScore = 10 });
        var ada = _test.NewPlayer();
        ada.Arrange(player => player.Stock.Add(Product, 1L << 40));

        // 2^40 products are worth far more than the 30 points of all three levels, and more than
        // an int holds. One level is gained, and the rest is cut to 9, one short of the 10 that
        // the next needs.
        var donation = ada.Call(ApiCalls.Donate, new(Target, 1L << 40, Product, null)).Donations[Target];

        Assert.Equal((1, 9), (donation.Level, donation.Amount));
    }

    [Fact]
    public void Donations_count_drops_double_carry_the_rest_and_end_at_the_last_level()
    {
        var config = _test.Server.Data.Config;
        var score = config.Products[Product].DonationScore;
        config.DonationLevels[config.Donation[Target].Feature] = Enumerable.Range(1, 2).ToDictionary(
            level => level,
            level => new DataDonationLevel { UnlockLevel = 2, NeededScore = 10 * score, PriceHc = 7, CurrencyHc = CurrencyIds.Premium });
        var ada = _test.NewPlayer();
        Assert.Equal("level_too_low", ada.Refused(ApiCalls.Donate, new(Target, 1, Product, null)));
        ada.Arrange(player =>
        {
            (player.User.Level, player.User.Money[CurrencyIds.Premium], player.Stock.Entry(Product).Amount) = (2, 7, 4);
            player.Stock.AddDrops(Product, 4, dropType: 1);
        });

        Assert.Equal("not_enough_products", ada.Refused(ApiCalls.Donate, new(Target, 5, Product, null)));
        ada.Call(ApiCalls.Donate, new(Target, 4, Product, null));
        // The last argument picks drops of type 1, which count double: 4 + 2 × 4 = 12 scores
        // against the 10 needed, so level 1 is reached and 2 carry over.
        var donation = ada.Call(ApiCalls.Donate, new(Target, 4, Product, 1)).Donations[Target];
        Assert.Equal((1, 2 * score, 0), (donation.Level, donation.Amount, ada.User.Products[Product].Amount));

        // The second argument is the level to buy, and it must be the next one: 1 is already
        // reached, 2 costs all 7 premium, and 3 does not exist.
        Assert.Equal("not_available", ada.Refused(ApiCalls.CompleteDonate, new(Target, 1)));
        Assert.Equal(2, ada.Call(ApiCalls.CompleteDonate, new(Target, 2)).Donations[Target].Level);
        Assert.Equal(0, ada.User.Money[CurrencyIds.Premium]);
        Assert.Equal("max_level_reached", ada.Refused(ApiCalls.CompleteDonate, new(Target, 3)));
    }

    [Theory]
    [InlineData("", "Bob_Ada Adam")]
    [InlineData("adam", "Adam")]
    [InlineData("b_a", "Bob_Ada")]
    [InlineData("A_a", "")]
    public void A_search_finds_other_named_players(string phrase, string expected)
    {
        // Ada never finds herself, nor the player without a name. Case is ignored, and the
        // underscore stands for itself: as a wildcard, "A_a" would match the "Ada" in both other
        // names.
        var ada = _test.NewPlayer();
        ada.Call(ApiCalls_Player.UpdateUserName, new("Ada"));
        _test.NewPlayer().Call(ApiCalls_Player.UpdateUserName, new("Adam"));
        _test.NewPlayer().Call(ApiCalls_Player.UpdateUserName, new("Bob_Ada"));
        _test.NewPlayer();

        Assert.Equal(
            expected,
            string.Join(' ', ada.Call(ApiCalls.SearchUser, new(phrase, null)).Users.Select(user => user.UserData.UserName)));
    }
}
