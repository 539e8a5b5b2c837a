using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Model.Core;

/// <summary>The calls of the polled channel through which the server tells a player what happened.</summary>
public static class ApiCalls_Notification
{
    public static readonly Call<NotificationRequestData, NotificationResponseData> LoadNotifications =
        new("api/notification/load") { IsRefresh = true };
    public static readonly Call<NotificationIdData, None> DeliverNotifications = new("api/notification/delivered");
    public static readonly Call<NotificationIdBatchData, None> DeliverNotificationsBatch = new("api/notification/deliver/multiple");
}

/// <summary>A poll.</summary>
public sealed record NotificationRequestData(bool FirstLoad);

/// <summary>The waiting entries by type key, left unread so that one bad entry does not spoil the others.</summary>
public sealed record NotificationResponseData(
    [property: JsonProperty("notifications")] Dictionary<string, JArray>? Notifications);

/// <summary>The receipt for one notification.</summary>
public sealed record NotificationIdData(string NotificationId);

/// <summary>The receipt for several notifications.</summary>
public sealed record NotificationIdBatchData(List<string> NotificationIds)
{
    public const int MaxIds = 100;
}
