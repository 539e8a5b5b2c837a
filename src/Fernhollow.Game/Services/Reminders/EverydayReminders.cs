/*
 * Plans the reminders that don't belong to a single event, from the state of the game at the
 * moment of the call. Fixed delays become a Reminder directly. Those that hang on the garden, the
 * shop or the player go through Reminder.After, whose result is spread into the list and so may
 * add none.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Services.Reminders;

/// <summary>The reminders of garden, customers and shop, and those of a long absence.</summary>
internal sealed class EverydayReminders : IReminder
{
    /// <summary>
    /// Seconds, like the delays below: three minutes and ten minutes.
    /// </summary>
    private const int ShortestGrowth = 180, CustomersGather = 600;
    private const double Hour = 60 * 60, Day = 24 * Hour;

    private static DateTime Now => FernDateTime.UtcNow;

    /// <summary>
    /// The absence bonus is configured in days, so 3 would become 259200 seconds; a player whose
    /// AbsenceBonus is set passes null instead. A piggy bank without a lock time likewise passes
    /// null.
    /// </summary>
    public IEnumerable<Reminder> Plan() =>
    [
        .. Reminder.After(NotificationTypes.ProductFinished, FieldManager.Instance.GetNextProductRemaining(), ShortestGrowth),
        .. Reminder.After(NotificationTypes.GardenHelperFinished, FieldManager.Instance.GetNextGardenHelperRemaining()),
        new(NotificationTypes.LastLogin24, 24 * Hour),
        new(NotificationTypes.LastLogin36, 36 * Hour),
        new(NotificationTypes.LastLogin48, 48 * Hour),
        .. Reminder.After(NotificationTypes.FreeBooster, PremiumShopManager.Instance.GetFreeBoosterPremiumOffer()?.SecondsToWait(Now)),
        new(NotificationTypes.CustomerFull, CustomersGather),
        .. Reminder.After(
            NotificationTypes.LastLoginAbsenceBonus, GameManager.User.AbsenceBonus ? null : ConfigManager.Config.AbsenceBonusTime * Day),
        .. Reminder.After(NotificationTypes.PiggybankWait, (PiggybankManager.Instance.PiggybankLockedTimer - Now)?.TotalSeconds),
    ];
}
