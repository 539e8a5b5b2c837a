/*
 * Checks which reminders are planned when the player leaves the game and that they vanish on
 * return. Losing the focus plans them, pausing the host lets them be shown, and resuming clears
 * them. The tests read the plan from PushNotificationManager, after preparing a player or
 * switching kinds off.
 */
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Journeys.Park;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Dwarves;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Premium;

namespace Fernhollow.Journeys.Services;

public class ReminderJourneys
{
    /// <summary>
    /// Read anew at each use, because a restart may put another instance in place.
    /// </summary>
    private static PushNotificationManager Reminders => PushNotificationManager.Instance;

    [Fact]
    public void A_reminder_is_shown_while_the_window_is_minimised_and_goes_when_the_player_returns()
    {
        using var game = Play.AfterTutorial();
        game.Host.SetFocus(false);
        var planned = Reminders.Notifications.Scheduled.Count;
        game.Host.SetPaused(true);
        // Losing the focus has already planned the reminders, so the pause that follows must not
        // plan them twice.
        Assert.Equal(planned, Reminders.Notifications.Scheduled.Count);

        // The steps end at 599 and 601 seconds, on either side of the ten minutes after which the
        // first reminder is due.
        game.Step(TimeSpan.FromSeconds(599));
        Assert.Null(game.Platform.ShownNotification);
        game.Step(TimeSpan.FromSeconds(2));
        Assert.Equal("Customers at the fence", game.Platform.ShownNotification?.Title);

        game.Host.SetPaused(false);
        Assert.Null(game.Platform.ShownNotification);
        Assert.Empty(Reminders.Notifications.Scheduled);
    }

    [Fact]
    public void A_player_who_waits_for_everything_is_reminded_of_every_kind()
    {
        // Gives the player something to wait for in each kind, most of it ending in an hour. A new
        // value of NotificationTypes needs its own cause here, since the final check goes through
        // the whole enum.
        using var game = Play.AfterTutorial(
            player =>
            {
                player.JoinContest();
                var (plots, later) = (player.Garden(GardenRules.FirstGarden).Plots, player.Now.AddHours(1));
                plots[0].Crop = new Crop { ProductId = 1, PlantedAt = player.Now, RipeAt = later };
                plots[1].Blocker = new Blocker { Kind = FieldBlockedState.BlockedStone, RemovedAt = later };
                (player.User.Level, player.State<FavourState>().PausedUntil) = (21, later);
                (player.User.PiggybankLevel, player.User.LastPiggybank) = (2, player.Now);
                OfferIds.FreeBoosters.ToList().ForEach(offer => player.Offers.NotePurchase(offer));
            },
            data: data => ContestVerbs.WithEarlyPairs(ContestVerbs.Only(ParkContestType.garden)(data))
                .With("premium/Tuning", tuning => tuning["AbsenceBonusTime"] = 3));
        game.Settle();

        game.Host.SetFocus(false);

        Story.Tell(Reminders.Notifications.Scheduled.DistinctBy(due => due.Title).Select(
            due => $"\"{due.Title}\" in {(due.DeliveryTime - game.Clock.GetUtcNow().UtcDateTime).TotalMinutes:0} min"));
        Assert.All(Enum.GetValues<NotificationTypes>(), kind =>
            Assert.Contains(Reminders.Notifications.Scheduled, due => due.Body == $"NotificationDescription_{kind}".Translate()));
    }

    [Fact]
    public void What_the_player_has_switched_off_stays_off()
    {
        using var game = Play.AfterTutorial();
        Reminders.RemoveNotificationEntry(NotificationTypes.CustomerFull);
        // Of the two known fairs only 7 is declined; 8 has to count as wanted, and both must
        // survive the restart.
        Reminders.Fairs.Set(7, wanted: false, known: [7, 8]);
        game.Restart();
        Assert.Equal((false, true), (Reminders.Fairs.IsSet(7), Reminders.Fairs.IsSet(8)));

        game.Host.SetFocus(false);
        Assert.Equal("Your garden misses you", Reminders.Notifications.Scheduled[0].Title);

        // The focus has to return before it is lost again, so that a new plan is made under the
        // changed setting.
        game.Host.SetFocus(true);
        game.User.Settings.DisableNotifications = true;
        game.Host.SetFocus(false);
        Assert.Empty(Reminders.Notifications.Scheduled);
    }

    /// <summary>
    /// A start 30 hours away is announced at 30 hours and a day earlier, at 30 - 24 = 6. At 20
    /// hours the earlier time has already passed, so one remains; a start in the past gives none.
    /// </summary>
    [Theory]
    [InlineData(-1, new double[0])]
    [InlineData(20, new double[] { 20 })]
    [InlineData(30, new double[] { 30, 6 })]
    public void A_start_is_announced_a_day_ahead_if_there_is_time(int hours, double[] expected) =>
        Assert.Equal(expected, Reminder.OfStart(NotificationTypes.Fair, hours * 3600, "Pairs").Select(due => due.Seconds / 3600));
}
