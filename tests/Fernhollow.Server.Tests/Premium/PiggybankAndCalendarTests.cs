/*
 * Checks the free boxes of the piggy bank and the daily doors of the offer calendar through one
 * player's calls, and the choice of a door directly on a small configuration. The player starts at
 * level 9 with no gems, so a balance after a call is exactly what that call paid. Days pass only
 * when a test moves the server's clock.
 */
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Premium;

public sealed class PiggybankAndCalendarTests : IDisposable
{
    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public PiggybankAndCalendarTests()
    {
        _ada = _test.NewPlayer();
        _ada.Arrange(player => (player.User.Level, player.User.Money[CurrencyIds.Premium]) = (9, 0));
    }

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Each row misses one condition: level 8, box 5, or an amount above zero.
    /// </summary>
    [Theory]
    [InlineData(7, 5, 10, "not_available")]
    [InlineData(8, 4, 10, "not_available")]
    [InlineData(8, 5, 0, "invalid_amount")]
    public void A_box_is_free_only_when_unlocked_on_its_level_and_not_empty(int level, int box, int coins, string error)
    {
        _ada.Arrange(player => (player.User.Level, player.User.PiggybankLevel) = (level, box));

        Assert.Equal(error, _ada.Refused(ApiCalls_Piggybank.FreeBox, new(coins, false)));
    }

    /// <summary>
    /// The claim is paid up to what the box holds: 12 stays 12, while a huge claim is cut to 30 for
    /// box 5 and to 50 for box 100. The discount flag adds nothing, and the next box follows each
    /// time.
    /// </summary>
    [Theory]
    [InlineData(5, 12, 12)]
    [InlineData(5, int.MaxValue, 30)]
    [InlineData(100, 999, 50)]
    public void A_free_box_pays_no_more_than_it_holds_and_no_bonus(int box, int claimed, int paid)
    {
        _ada.Arrange(player => player.User.PiggybankLevel = box);

        _ada.Call(ApiCalls_Piggybank.FreeBox, new(claimed, Discount: true));

        Assert.Equal((paid, box + 1), (_ada.User.Money[CurrencyIds.Premium], _ada.User.PiggybankLevel));
    }

    [Fact]
    public void The_calendar_gives_one_free_take_each_day_for_years()
    {
        // The first seven rounds cover seven days in a row, and so each weekday; the last one
        // lands five years later.
        foreach (var days in new[] { 0, 1, 1, 1, 1, 1, 1, 5 * 365 })
        {
            _test.Clock.Advance(TimeSpan.FromDays(days));
            Assert.Equal(new(true, 0, CalendarRules.PackageBase), _ada.Call(ApiCalls_OfferCalendar.Overview));
            Assert.NotEmpty(_ada.Call(ApiCalls_OfferCalendar.Free).Items.Single().Goods());
            Assert.Equal(1, _ada.Call(ApiCalls_OfferCalendar.Overview).Amount);
            Assert.Equal(Errors.AlreadyRewarded, _ada.Refused(ApiCalls_OfferCalendar.Free, None.Value));
            Assert.Equal(Errors.NotAvailable, _ada.Refused(ApiCalls_OfferCalendar.WebGLBuy, None.Value));
        }
    }

    /// <summary>
    /// 1 April 2030 is a Monday. The 2nd lies in the configured calendar, which has no door that
    /// day, so the weekly Tuesday offer must not step in. The 8th is its last day and counts even
    /// at 23:00; the 15th is weekly again.
    /// </summary>
    [Theory]
    [InlineData(1, "weekly")]
    [InlineData(2, null)]
    [InlineData(8, "special")]
    [InlineData(15, "weekly")]
    public void A_configured_calendar_replaces_the_weekly_plan_to_its_last_day_even_where_it_has_no_door(int day, string? offer)
    {
        static DateTime April(int day) => new(2030, 4, day, 0, 0, 0, DateTimeKind.Utc);
        var config = new FernConfigData
        {
            Calendar = { [7] = new() { Id = 7, Start = April(2), End = April(8) } },
            CalendarDays = { [1] = new() { CalendarId = 7, Date = April(8), OfferId = "special" } },
            CalendarWeek =
            {
                [1] = new() { Weekday = DayOfWeek.Monday, OfferId = "weekly" },
                [2] = new() { Weekday = DayOfWeek.Tuesday, OfferId = "weekly" },
            },
        };

        Assert.Equal(offer, config.CalendarDoorOn(April(day).AddHours(23))?.OfferId);
    }

    [Fact]
    public void The_wire_keeps_its_form()
    {
        Assert.Equal("""{"amount":120,"discount":true}""", Wire.Write(new PiggybankRequestData(120, true)));
        // Only the amount is signed; the discount flag travels in the body without being part of
        // the signed text.
        Assert.Equal("120", ApiCalls_Piggybank.FreeBox.SignedText(JObject.Parse("""{ "amount": 120, "discount": true }""")));
        Assert.Equal("""{"packagename":"box"}""", Wire.Write(new PiggybankResponseData("box")));
    }
}
