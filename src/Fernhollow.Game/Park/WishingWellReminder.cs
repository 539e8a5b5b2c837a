using Fernhollow.Game.Services.Reminders;

namespace Fernhollow.Game.Park;

/// <summary>Calls the player back when the wishing well is full, but never within the first minutes.</summary>
internal sealed class WishingWellReminder : IReminder
{
    public IEnumerable<Reminder> Plan() => SubModule_Park.Instance.WishingWell?.GetFullSeconds() is { } seconds
        ? [new(NotificationTypes.WishingWellFull, seconds > Reminder.ShortestWait ? seconds : seconds + Reminder.ShortestWait)]
        : [];
}
