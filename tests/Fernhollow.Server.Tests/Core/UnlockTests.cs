/*
 * Checks what opens a feature to a player: the level reached, a finished donation or having earned
 * it before, but never a list that the client saved. HasEarned is the strict answer, while MayUse
 * also allows for a level that is about to arrive. Some tests swap the server's data for an
 * altered copy to see how existing players fare when the rules change.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Core;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Core;

public sealed class UnlockTests : IDisposable
{
    private const FeatureType Calendar = FeatureType.OfferCalendar;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;
    /// <summary>
    /// Read from the shipped data, so that the tests survive a change of the needed level; without
    /// a row it is 0.
    /// </summary>
    private readonly int _level = TestServer.ShippedData.Config.GetDataFeatureUnlock(Calendar)?.NeededLevel ?? 0;

    public UnlockTests() => _ada = _test.NewPlayer();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_saved_list_of_features_opens_nothing()
    {
        // The client may store this blob freely, so the calls below must be judged by the player's
        // real progress.
        var forged = JObject.Parse("""{ "UnlockedFeatures": { "OfferCalendar": "2026-01-01", "BalloonHouse": "2026-01-01" } }""");
        _ada.Call(ApiCalls_Player.UpdateBlobs, new(new() { ["UnlockedFeaturesData"] = forged }));

        Assert.Equal("not_available", _ada.Refused(ApiCalls_OfferCalendar.Free, None.Value));
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Customer.MajorCustomerOverview, None.Value));
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Garden.GardenSummerStormUpgrade, None.Value));
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Premium.FreeOfferCollect, new(1)));
        var choir = TestServer.ShippedData.Config.MonsterGarden.Keys.First();
        Assert.Equal("not_available", _ada.Refused(ApiCalls_MonsterPlants.Gardens.Buy, new(choir, CurrencyIds.Money)));
    }

    [Theory]
    [InlineData(1, 20, true)]
    [InlineData(1, 1000, false)]
    [InlineData(2, 1, false)]
    public void A_call_may_overtake_the_batch_that_brings_its_level(int levelsShort, int xpShort, bool answered) => _ada.Arrange(player =>
    {
        player.User.Level = _level - levelsShort;
        // Experience is set just short of the next level: 20 missing is tolerated, 1000 is not,
        // and a gap of two levels is refused even with 1 missing. HasEarned stays false in all
        // three rows.
        player.User.Experience = player.Config.Levels[player.User.Level].NeededXp - xpShort;

        Assert.Equal((answered, false), (player.MayUse(Calendar), player.HasEarned(Calendar)));
    });

    [Fact]
    public void A_donation_of_several_levels_opens_its_feature_with_the_last()
    {
        var target = TestServer.ShippedData.Config.Donation.Values.First();
        // Copies the first row as a second level, so that reaching level 1 no longer finishes the
        // donation.
        _test.Server.Data = TestServer.ShippedData.With(
            "community/DonationLevels", rows => ((JArray)rows).Add(new JObject((JObject)rows[0]!) { ["Id"] = 99, ["Level"] = 2 }));
        _ada.Arrange(player => Assert.All([1, 2], level =>
        {
            player.User.Donations[target.Id] = new() { Level = level };
            Assert.Equal(level == 2, player.HasEarned(target.Feature));
        }));
    }

    [Fact]
    public void A_feature_stays_when_its_level_is_raised_and_a_finished_donation_opens_its_own()
    {
        var target = TestServer.ShippedData.Config.Donation.Values.First();
        _ada.Arrange(player => (player.User.Level, player.User.Donations[target.Id]) = (_level, new() { Amount = 1 }));
        // This request must come before the data changes, while the player still meets the old
        // level.
        _ada.Call(ApiCalls.Load);
        _test.Server.Data = TestServer.ShippedData.With(
            "core/FeatureUnlock", rows => rows.Single(row => $"{row["Feature"]}" == $"{Calendar}")["NeededLevel"] = _level + 5);

        _ada.Arrange(player =>
        {
            Assert.Equal((true, false), (player.HasEarned(Calendar), player.HasEarned(target.Feature)));
            // Until now the donation had an amount but no finished level, which was not enough.
            player.User.Donations[target.Id].Level++;
            Assert.True(player.HasEarned(target.Feature));
        });
    }
}
