using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Core.Features;

/// <summary>The polled channel: entries go out until their receipts come in.</summary>
internal sealed class NotificationFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Notification.LoadNotifications, (player, _) => Poll(player));
        routes.Map(ApiCalls_Notification.DeliverNotifications, (player, request) => Acknowledge(player, [request.NotificationId]));
        routes.Map(ApiCalls_Notification.DeliverNotificationsBatch, (player, request) => Acknowledge(player, request.NotificationIds));
    }

    private static NotificationResponseData Poll(Player player)
    {
        player.Session.Features.Tell(feature => feature.OnNotificationPoll(player));
        player.NoteSent();
        return new(player.Inbox
            .GroupBy(entry => $"{entry[nameof(BaseNotification.Type)]}")
            .ToDictionary(type => type.Key, type => new JArray(type)));
    }

    // An unknown id is no error: an entry that was sent twice is acknowledged twice.
    private static void Acknowledge(Player player, List<string> ids)
    {
        Refuse.If(ids.Count > NotificationIdBatchData.MaxIds, Errors.InvalidRequest);
        ids.ForEach(id => player.Acknowledge(id));
    }
}
