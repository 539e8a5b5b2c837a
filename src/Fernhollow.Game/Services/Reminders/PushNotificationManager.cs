using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.Json;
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

/// <summary>Keeps which kinds of reminder the player wants.</summary>
// TODO(reminders): plan and cancel the reminders themselves.
public sealed class PushNotificationManager : SaveLoadManager<PushNotificationManager>
{
    public const string BlobKey = "NotificationData";

    private Dictionary<NotificationTypes, bool> _wanted = [];

    public bool IsWanted(NotificationTypes kind) => _wanted.GetValueOrDefault(kind, true);

    public void AddNotificationEntry(NotificationTypes kind) => Store(kind, wanted: true);

    public void RemoveNotificationEntry(NotificationTypes kind) => Store(kind, wanted: false);

    public override void Load()
    {
        GameManager.SaveModule.TryToGetSaveData<NotificationSaveData>(BlobKey, out var saved);
        _wanted = saved?.PushNotificationSaveData ?? [];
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
