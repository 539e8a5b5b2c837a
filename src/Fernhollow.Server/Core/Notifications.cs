using Fernhollow.Server.Storage;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Core;

/// <summary>Lets a rule tell a player something with their next poll.</summary>
public static class Notifications
{
    /// <summary>Queues an entry under its type key, giving it its id and time; it is sent until the client acknowledges it.</summary>
    public static void Notify(this Player player, string type, BaseNotification notification) => player.State<Inbox>().Entries.Add(
        Wire.ToObject(notification with { Id = player.Session.NewId(), Type = type, UserId = player.Id, Created = player.Now }));
}

/// <summary>The notifications that a player has not acknowledged yet, oldest first.</summary>
public sealed class Inbox : IPlayerState
{
    public static string Key => "notifications";

    public List<JObject> Entries { get; init; } = [];
}
