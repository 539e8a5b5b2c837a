/*
 * Plans reminders for the starts of full contests and of fairs. Plan filters each group by
 * unlocked feature and by the player's notification switches, and Of turns each start into seconds
 * from now for Reminder.OfStart.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Contests;

/// <summary>Calls the player back for the contests and fairs that they have not switched off.</summary>
internal sealed class EventReminders : IReminder
{
    public IEnumerable<Reminder> Plan()
    {
        var (config, wanted) = (ConfigManager.Config, PushNotificationManager.Instance);
        var contests = config.ParkContest.Values
            .Where(contest => FeatureManager.IsUnlocked(FeatureType.ParkContests) && !contest.IsMiniContest)
            .Where(contest => wanted.Contests.IsSet(contest.Id))
            .SelectMany(contest => Of(NotificationTypes.Contest, contest.Start, contest.TranslatedName));
        var fairs = config.Fair.Values
            .Where(fair => FeatureManager.IsUnlocked(FeatureType.FairHouse) && wanted.Fairs.IsSet(fair.Id))
            .SelectMany(fair => Of(NotificationTypes.Fair, fair.Start, fair.TranslatedName));
        return contests.Concat(fairs);
    }

    /// <summary>
    /// The queries are lazy, so the clock is read when the plan is enumerated, not when Plan is
    /// called. A start that has passed gives a negative number of seconds, which is handed on
    /// unchanged.
    /// </summary>
    private static IEnumerable<Reminder> Of(NotificationTypes kind, DateTime start, string name) =>
        Reminder.OfStart(kind, (start - FernDateTime.UtcNow).TotalSeconds, name);
}
