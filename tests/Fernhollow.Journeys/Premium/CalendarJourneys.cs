/*
 * Drives the offer calendar through its free take, its paid takes and its place behind the daily
 * gift. Tests start from a player without a stored calendar, so the window opens by itself some
 * seconds after the start. Restart and Wait carry the clock over midnight, which separates the
 * takes of one day from those of the next. The recorded network calls show whether a click really
 * took the free offer.
 */
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Premium.OfferCalendar;
using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Journeys.Quests;
using Fernhollow.Server.Core;
using Fernhollow.Server.Premium;

namespace Fernhollow.Journeys.Premium;

public sealed class CalendarJourneys
{
    [Theory, BothLayouts]
    public void The_calendar_opens_once_a_day_with_one_free_take_and_two_to_buy(bool landscape)
    {
        using var game = Play.AfterTutorial(Unseen, landscape);
        var calendar = game.Screen<UIOfferCalender>(seconds: 15);
        game.Wait(0.5);
        game.Snapshot(nameof(UIOfferCalender));
        game.ClickText("free", calendar);
        // The two waits let the chest of the free take play out, with a picture after two seconds,
        // before the first purchase is clicked.
        game.Wait(2);
        game.Snapshot($"{nameof(UIOfferCalender)}-chest");
        game.Wait(3);
        // A day starts with three takes. The free one leaves two, and the purchases bring the
        // count to 1 and then 0.
        foreach (var left in new[] { 1, 0 })
        {
            game.Click("Buy", calendar);
            game.PayInStore();
            game.SitThroughReward();
            game.WaitUntilClosed<UIPayment>();
            game.AssertShows($"Still available: {left}");
        }

        Assert.False(game.Find<Button>(button => button.Name == "Buy").Interactable);
        game.Restart();
        // The window opens by itself only after a delay, so its absence means something only after
        // this wait.
        game.Wait(12);
        Assert.False(game.IsOpen<UIOfferCalender>());

        game.Restart(away: TimeSpan.FromDays(2));
        game.AssertShows("Still available: 3", game.Screen<UIOfferCalender>(seconds: 15));
    }

    [Fact]
    public void The_calendar_waits_for_the_daily_gift_at_a_start_and_at_midnight()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Unseen(player);
            // With the gift due as well, both windows want to open at the start, which is the
            // conflict under test.
            player.State<PremiumState>().LastDailyGift = default;
        });
        TakeGiftThenSeeCalendar();

        var now = game.Clock.GetUtcNow().UtcDateTime;
        // The game returns 20 seconds before midnight, on a day whose gift is already taken. The
        // wait of up to 30 seconds for the gift window then reaches into the new day.
        game.Restart(away: now.Date.AddDays(1).AddSeconds(-20) - now);
        TakeGiftThenSeeCalendar();

        void TakeGiftThenSeeCalendar()
        {
            game.Screen<UIDailyLogin>(seconds: 30);
            game.Wait(12);
            Assert.False(game.IsOpen<UIOfferCalender>());
            game.ClickText("Button_Collect_DailyLoginBonus");
            game.Wait(1.5);
            game.ClickText("Button_Close_DailyLoginBonus");

            // A click that was meant for the garden.
            game.WaitUntil(game.IsOpen<UIOfferCalender>);
            game.Wait(0.3);
            // Clicks the place of the button only 0.3 seconds after the window opened. Such an
            // early click must do nothing, and the check below for a free take among the calls
            // proves it.
            game.ClickAt(game.Find<Button>("Buy", game.Find<UIOfferCalender>()).WorldCenter);
            game.Click("Close", game.Screen<UIOfferCalender>());
            game.WaitUntilClosed<UIOfferCalender>();
            Assert.DoesNotContain(game.Network.Calls, call => call.StartsWith("api/calendar/free"));
        }
    }

    [Fact]
    public void A_double_click_takes_the_free_offer_once()
    {
        using var game = Play.AfterTutorial(Unseen);
        // The pointer must rest on the button first, because the raw presses below carry no
        // position. The test puts no wait or step between the two clicks, so the second comes
        // before any answer to the first.
        game.Hover(game.Find<Button>("Buy", game.Screen<UIOfferCalender>(seconds: 15)));
        for (var click = 0; click < 2; click++)
        {
            game.Host.Input.PressPointer();
            game.Host.Input.ReleasePointer();
        }

        game.Wait(5);
        Assert.Single(game.Network.Calls, call => call.StartsWith("api/calendar/free"));
    }

    [Theory]
    [InlineData(DayOfWeek.Tuesday, 1000, 0)]
    [InlineData(DayOfWeek.Monday, 1500, 0)]
    public void A_take_that_is_paid_after_midnight_brings_what_the_store_showed_and_leaves_the_new_days_gift(
        DayOfWeek newDay, int coins, int boostFields)
    {
        using var game = Play.AfterTutorial(Unseen);
        var now = game.Clock.GetUtcNow().UtcDateTime;
        // Days 2 to 8 from now hold each weekday exactly once. From a Wednesday they run from
        // Friday to Thursday, and a Tuesday is found six days ahead. Starting at 2 keeps the
        // restart on a later day than today.
        var midnight = Enumerable.Range(2, 7).Select(days => now.Date.AddDays(days)).First(day => day.DayOfWeek == newDay);
        game.Restart(away: midnight.AddSeconds(-40) - now);
        var calendar = game.Screen<UIOfferCalender>(seconds: 15);
        game.ClickText("free", calendar);
        game.Wait(5);
        // The balance is added after the free take, which turns the gain from the test data into
        // the expected total of the paid take alone.
        coins += (int)game.Coins;
        boostFields += game.User.BoostFields;
        game.Click("Buy", calendar);
        game.Screen<UILocalStore>();
        // The game came back 40 seconds before midnight, so this wait with the store open puts the
        // payment on the new day.
        game.Wait(40);

        game.PayInStore();
        game.SitThroughReward();

        Assert.Equal((coins, boostFields), ((int)game.Coins, game.User.BoostFields));
        game.ClickText("free", calendar);
        game.Wait(5);
        // Only the free take of the new day may count. A 2 would mean that the late payment had
        // used up one of its takes.
        Assert.Equal(1, OfferCalendarManager.Instance.UsedAmount);
    }

    [Fact]
    public void A_day_without_a_door_closes_the_calendar()
    {
        using var game = Play.AfterTutorial(Unseen);
        game.Screen<UIOfferCalender>(seconds: 15);
        // The changed answer has to be in place before the overview is asked for again, since that
        // request is what closes the window.
        game.Network.Rewrite("api/calendar/overview", answer => answer["Active"] = false);

        SubModule_OfferCalendar.Instance.GetOverview();

        game.WaitUntilClosed<UIOfferCalender>();
        Assert.Null(OfferCalendarManager.Instance.ActiveOffer);
    }

    /// <summary>
    /// Removing the stored calendar makes it count as not yet opened today.
    /// </summary>
    private static void Unseen(Player player)
    {
        player.StandAt(9);
        player.Blobs.Remove(OfferCalendarManager.BlobKey);
    }
}
