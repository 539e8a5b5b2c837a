using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.Json;
using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Game.Services.Reminders;

/// <summary>The kinds of reminder.</summary>
public enum NotificationTypes
{
    ProductFinished,
    GardenHelperFinished,
    LastLogin24,
    LastLogin36,
    LastLogin48,
    WishingWellFull,
    FreeBooster,
    CustomerFull,
    LastLoginAbsenceBonus,
    Contest,
    DwarvenFavourWait,
    PiggybankWait,
    Fair,
}

/// <summary>Plans the reminders that the player wants when they leave the window, and cancels them on their return.</summary>
public sealed class PushNotificationManager : SaveLoadManager<PushNotificationManager>
{
    public const string BlobKey = "NotificationData";

    private Dictionary<NotificationTypes, bool> _wanted = [];
    private bool _initialized, _scheduling;

    public LocalNotifications Notifications { get; } = new();

    /// <summary>The contests of which the player wants to be reminded.</summary>
    public ReminderFlags Contests { get; } = new("ContestNotificationData", "ContestPushNotificationSaveData");

    /// <summary>The fairs of which the player wants to be reminded.</summary>
    public ReminderFlags Fairs { get; } = new("FairNotificationData", "FairPushNotificationSaveData");

    public bool IsWanted(NotificationTypes kind) => _wanted.GetValueOrDefault(kind, true);

    public void AddNotificationEntry(NotificationTypes kind) => Store(kind, wanted: true);

    public void RemoveNotificationEntry(NotificationTypes kind) => Store(kind, wanted: false);

    public override void Initialize()
    {
        _wanted = GameManager.SaveModule.GetSavedData<NotificationSaveData>(BlobKey)?.PushNotificationSaveData ?? [];
        Node.Add(Notifications);
        _initialized = true;
    }

    protected override void OnApplicationPause(bool paused) => OnApplicationFocus(!paused);

    // Minimising both pauses and takes the focus, and must plan only once.
    protected override void OnApplicationFocus(bool focused)
    {
        if (focused)
        {
            _scheduling = false;
            Notifications.CancelAll();
        }
        else if (_initialized && !_scheduling && !GameManager.User.Settings.DisableNotifications)
        {
            _scheduling = true;
            UpdateNotifications();
        }
    }

    private void UpdateNotifications()
    {
        foreach (var reminder in Discovery.All<IReminder>().SelectMany(source => source.Plan()).Where(due => IsWanted(due.Kind)))
        {
            var key = reminder.IsDayBefore ? $"{reminder.Kind}_OneDayBefore" : $"{reminder.Kind}";
            var title = $"{$"NotificationHeader_{key}".Translate()} {reminder.Subject}".TrimEnd();
            if (reminder.Seconds < (DateTime.MaxValue - Time.UtcNow).TotalSeconds)
            {
                Notifications.Schedule(new(title, $"NotificationDescription_{key}".Translate(), Time.UtcNow.AddSeconds(reminder.Seconds)));
            }
        }
    }

    private void Store(NotificationTypes kind, bool wanted)
    {
        _wanted[kind] = wanted;
        GameManager.SaveModule.SetSaveData(BlobKey, new NotificationSaveData(_wanted));
    }
}

/// <summary>The save blob of the <see cref="PushNotificationManager"/>.</summary>
public sealed record NotificationSaveData(
    [property: JsonConverter(typeof(UnknownNotificationEnumConverter))] Dictionary<NotificationTypes, bool>? PushNotificationSaveData);

/// <summary>Reads the reminder flags, passing over the kinds that this version does not know.</summary>
public sealed class UnknownNotificationEnumConverter : EnumDictionaryConverter<NotificationTypes, bool>;
