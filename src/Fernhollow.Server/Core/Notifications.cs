using Fernhollow.Server.Community.People;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Core;

/// <summary>Lets a rule tell a player something with their next poll.</summary>
public static class Notifications
{
    /// <summary>Beyond this, whoever or whatever fills the inbox most loses its oldest entry, and so crowds out nothing else.</summary>
    /// <remarks>All strangers count as one. An entry may tell of goods, but must not be their only record.</remarks>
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

    // Worked out from the entry, so that what is taken back is found without reading the whole inbox.
    internal const string EventIndex = """
        ALTER TABLE notifications ADD COLUMN type TEXT AS (entry ->> 'Type');
        ALTER TABLE notifications ADD COLUMN name TEXT AS (entry ->> 'Name');
        ALTER TABLE notifications ADD COLUMN unsent INTEGER NOT NULL DEFAULT 0;
        CREATE INDEX notifications_by_event ON notifications (player, type, name);
        """;

    extension(Player player)
    {
        /// <summary>The notifications that the player has not acknowledged yet, oldest first.</summary>
        public List<JObject> Inbox => player.Session.Database.Query(
            "SELECT entry FROM notifications WHERE player = $1 ORDER BY number", row => Wire.Read<JObject>(row.GetString(0)), player.Id);

        /// <summary>The kinds of event that the inbox tells of.</summary>
        internal List<(string Type, string Name)> WaitingEvents => player.Session.Database.Query(
            "SELECT DISTINCT type, name FROM notifications WHERE player = $1 AND type IS NOT NULL AND name IS NOT NULL",
            row => (row.GetString(0), row.GetString(1)), player.Id);

        /// <summary>Marks the waiting entries of a type as held by the load under way, so that the game does not book them too.</summary>
        public void NoteLoaded(string type) => player.Session.Database.Execute(
            "UPDATE notifications SET entry = json_set(entry, '$.Runtime', json('true')) WHERE player = $1 AND type = $2",
            player.Id, type);

        /// <summary>Queues an entry under its type key, giving it its id and time; it is sent until the client acknowledges it.</summary>
        /// <param name="about">Another player whom the entry names; it goes if they delete their account.</param>
        public void Notify(string type, BaseNotification notification, Player? about = null)
        {
            var entry = notification with { Id = player.Session.NewId(), Type = type, UserId = player.Id, Created = player.Now };
            var database = player.Session.Database;
            database.Execute(
                "INSERT INTO notifications (player, about, id, entry, unsent) VALUES ($1, $2, $3, $4, 1)",
                player.Id, about?.Id, entry.Id, Wire.Write(entry));
            if (database.Number("SELECT count(*) FROM notifications WHERE player = $1", player.Id) > MostWaiting)
            {
                // The index knows each entry's type, which would otherwise be read from its text.
                database.Execute(
                    $"""
                    DELETE FROM notifications WHERE number = (
                        SELECT min(number) FROM notifications INDEXED BY notifications_by_event WHERE player = $1
                        GROUP BY type, CASE WHEN about IS NULL OR about IN ({Acquaintances.Query}) THEN about ELSE 'stranger' END
                        ORDER BY count(*) DESC, min(number) LIMIT 1)
                    """,
                    player.Id);
            }
        }

        /// <summary>Whether the next poll will be the first to tell of an event, so that a further entry would tell nothing new.</summary>
        internal bool WillHearOf(string type, string name) => player.Session.Database.Number(
            "SELECT 1 FROM notifications WHERE player = $1 AND type = $2 AND name = $3 AND unsent", player.Id, type, name) is not null;

        internal void NoteSent() =>
            player.Session.Database.Execute("UPDATE notifications SET unsent = 0 WHERE player = $1 AND unsent", player.Id);

        /// <summary>Takes back the waiting entries of a type, or of one of its events, that have been overtaken.</summary>
        internal void Retract(string type, string? name = null) => player.Session.Database.Execute(
            "DELETE FROM notifications WHERE player = $1 AND type = $2 AND name IS coalesce($3, name)", player.Id, type, name);

        /// <summary>Takes back the waiting entries of a type in which a member has some value.</summary>
        internal void RetractAbout(string type, string member, string value) => player.Session.Database.Execute(
            "DELETE FROM notifications WHERE player = $1 AND type = $2 AND entry ->> $3 = $4", player.Id, type, member, value);

        internal void Acknowledge(string notificationId) =>
            player.Session.Database.Execute("DELETE FROM notifications WHERE player = $1 AND id = $2", player.Id, notificationId);
    }
}
