using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Core;

/// <summary>Lets a rule tell a player something with their next poll.</summary>
public static class Notifications
{
    /// <summary>Beyond this, whoever or whatever fills the inbox most loses its oldest entry, and so crowds out nobody else.</summary>
    /// <remarks>An entry may therefore tell of goods, but must not be their only record.</remarks>
    public const int MostWaiting = 200;

    internal const string Schema = """
        CREATE TABLE notifications (
            number INTEGER PRIMARY KEY,
            player TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            about TEXT REFERENCES players (id) ON DELETE CASCADE,
            id TEXT NOT NULL,
            entry TEXT NOT NULL);
        CREATE INDEX notifications_by_player ON notifications (player);
        CREATE INDEX notifications_by_subject ON notifications (about) WHERE about IS NOT NULL;
        INSERT INTO notifications (player, id, entry)
            SELECT state.player, entry.value ->> 'Id', entry.value
            FROM player_state AS state, json_each(state.json, '$.Entries') AS entry WHERE state.key = 'notifications';
        DELETE FROM player_state WHERE key = 'notifications';
        """;

    extension(Player player)
    {
        /// <summary>The notifications that the player has not acknowledged yet, oldest first.</summary>
        public List<JObject> Inbox => player.Session.Database.Query(
            "SELECT entry FROM notifications WHERE player = $1 ORDER BY number", row => Wire.Read<JObject>(row.GetString(0)), player.Id);

        /// <summary>Marks the waiting entries of a type as held by the load under way, so that the game does not book them too.</summary>
        public void NoteLoaded(string type) => player.Session.Database.Execute(
            "UPDATE notifications SET entry = json_set(entry, '$.Runtime', json('true')) WHERE player = $1 AND entry ->> 'Type' = $2",
            player.Id, type);

        /// <summary>Queues an entry under its type key, giving it its id and time; it is sent until the client acknowledges it.</summary>
        /// <param name="about">Another player whom the entry names; it goes if they delete their account.</param>
        public void Notify(string type, BaseNotification notification, Player? about = null)
        {
            var entry = notification with { Id = player.Session.NewId(), Type = type, UserId = player.Id, Created = player.Now };
            var database = player.Session.Database;
            database.Execute(
                "INSERT INTO notifications (player, about, id, entry) VALUES ($1, $2, $3, $4)",
                player.Id, about?.Id, entry.Id, Wire.Write(entry));
            if (database.Number("SELECT count(*) FROM notifications WHERE player = $1", player.Id) > MostWaiting)
            {
                database.Execute(
                    """
                    DELETE FROM notifications WHERE number = (
                        SELECT min(number) FROM notifications WHERE player = $1
                        GROUP BY about, entry ->> 'Type' ORDER BY count(*) DESC, min(number) LIMIT 1)
                    """,
                    player.Id);
            }
        }

        /// <summary>Takes back the waiting entries of a type, or some of them, that events have overtaken.</summary>
        internal void Retract(string type, Predicate<JObject>? which = null) => player.Inbox
            .FindAll(entry => (string?)entry[nameof(BaseNotification.Type)] == type && which?.Invoke(entry) != false)
            .ForEach(entry => player.Acknowledge($"{entry[nameof(BaseNotification.Id)]}"));

        internal void Acknowledge(string notificationId) =>
            player.Session.Database.Execute("DELETE FROM notifications WHERE player = $1 AND id = $2", player.Id, notificationId);
    }
}
