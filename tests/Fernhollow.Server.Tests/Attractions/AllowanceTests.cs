/*
 * Checks how often the wheel of fortune and the gift house may be used, through calls a player
 * makes to a test server. xUnit builds the class anew for each case, so server, clock and players
 * are not shared between cases. Time moves by advancing that clock, which starts 14 hours before
 * midnight; the dates and the offsets below depend on this. Refusals are compared by their error
 * text, so renaming an error breaks these tests.
 */
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Community.People;

namespace Fernhollow.Server.Tests.Attractions;

/// <summary>What the wheel and the gift house give only so often.</summary>
public sealed class AllowanceTests : IDisposable
{
    private readonly TestServer _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void The_wheel_gives_the_days_spins_and_pays_the_prize_that_it_announced()
    {
        var ada = _test.NewPlayer("Ada", FeatureType.WheelOfFortune);
        Assert.Equal("wheeloffortune_no_spins", ada.Refused(ApiCalls_WheelOfFortune.Collect_Item, None.Value));
        var announced = ada.Call(ApiCalls_WheelOfFortune.Collect_Free).NextItem;
        Assert.Equal("wheeloffortune_no_spins", ada.Refused(ApiCalls_WheelOfFortune.Collect_Free, None.Value));

        // Collect_Free only names the prize and Collect_Item hands it out, which is why the latter
        // was refused before the spin.
        Assert.Equal(announced, ada.Call(ApiCalls_WheelOfFortune.Collect_Item).CollectedItem);
        _test.Clock.Advance(TimeSpan.FromHours(14));
        Assert.Equal(1, ada.Call(ApiCalls_WheelOfFortune.Collect_Free).SpinCredits);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void What_is_taken_around_midnight_counts_for_the_day_that_the_players_clock_shows_and_once(int secondsAhead)
    {
        var ada = _test.NewPlayer("Ada", FeatureType.WheelOfFortune, FeatureType.GiftHouse, FeatureType.PairGame);
        ada.ClockAhead = TimeSpan.FromSeconds(secondsAhead);
        // Stops one second before the player's midnight. With 5 seconds ahead, the server has
        // advanced 14 hours less 6 seconds and reads 23:59:54, while the player reads 23:59:59.
        _test.Clock.Advance(TimeSpan.FromHours(14) - TimeSpan.FromSeconds(secondsAhead + 1));
        Take();
        Assert.Equal((0, 1, "2026-05-04"), Allowances());

        // The player is now one second past midnight. In the case of 5 the server reads only
        // 23:59:56, so the new day can come from the player's clock alone.
        _test.Clock.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal((1, 2, "2026-05-05"), Allowances());
        Take();

        // A clock that jumps to and fro brings nothing twice.
        foreach (var ahead in new[] { -30, 10, secondsAhead })
        {
            // At -30 the player's clock falls back before midnight, yet the date stays and the
            // spent spin does not return.
            ada.ClockAhead = TimeSpan.FromSeconds(ahead);
            Assert.Equal((0, 2, "2026-05-05"), Allowances());
        }

        // By now the server has passed midnight too, in both cases, and this must not count as
        // another new day.
        _test.Clock.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal((0, 2, "2026-05-05"), Allowances());

        void Take()
        {
            ada.Call(ApiCalls_WheelOfFortune.Collect_Free);
            ada.Call(ApiCalls_Premium.DailyLoginCollect);
        }

        (int, int, string) Allowances() => (
            ada.Call(ApiCalls_WheelOfFortune.Overview).FreeSpinsLeft,
            ada.Call(ApiCalls_GiftHouse.Overview).LoginProgress,
            ada.Call(ApiCalls_PairGame.Overview).Date);
    }

    [Fact]
    public void The_gift_house_refuses_what_is_not_due()
    {
        var ada = _test.NewPlayer("Ada", FeatureType.GiftHouse);
        var bob = _test.NewPlayer("Bob");
        var cat = _test.NewPlayer("Cat");
        ada.Arrange(player => player.Block(player.Contact(cat.Id)));
        Assert.Equal("user_blocked", ada.Refused(ApiCalls_GiftHouse.Send, new(cat.Id)));
        Assert.NotEmpty(ada.Refused(ApiCalls_GiftHouse.Send, new(ada.Id)));
        Assert.Equal("gifthouse_no_cooldown", ada.Refused(ApiCalls_GiftHouse.SendRefresh, None.Value));
        ada.Call(ApiCalls_GiftHouse.Send, new(bob.Id));
        ada.Call(ApiCalls_GiftHouse.ReferralCollect);

        Assert.Equal("gifthouse_too_soon", ada.Refused(ApiCalls_GiftHouse.Send, new(bob.Id)));
        Assert.Equal("gifthouse_too_soon", ada.Refused(ApiCalls_GiftHouse.ReferralCollect, None.Value));
        Assert.Equal("gifthouse_too_soon", ada.Refused(ApiCalls_GiftHouse.LoginCollect, None.Value));
        Assert.Equal("gifthouse_unknown_code", ada.Refused(ApiCalls_GiftHouse.RedeemCode, new("WEEDS")));
        Assert.Equal(1, ada.Read(player => player.State<GiftHouseState>().Progress.LoginProgress));

        // The cooldown is read from the shipped data, in days. A minute before its end a gift is
        // still refused; at exactly its end it goes through.
        _test.Clock.Advance(TimeSpan.FromDays(TestServer.ShippedData.Config.GifthouseSendCooldown) - TimeSpan.FromMinutes(1));
        Assert.Equal("gifthouse_too_soon", ada.Refused(ApiCalls_GiftHouse.Send, new(bob.Id)));
        _test.Clock.Advance(TimeSpan.FromMinutes(1));
        ada.Call(ApiCalls_GiftHouse.Send, new(bob.Id));
    }
}
