using Fernhollow.Model.Community.People;

namespace Fernhollow.Server.Community.People;

/// <summary>Lets a rule write to a player, in another player's name or in the game's own.</summary>
/// <remarks>Each of the two players has a copy of a message. The partner of the game's own messages is null.</remarks>
public static class Messages
{
    internal const string Schema = """
        CREATE TABLE messages (
            number INTEGER PRIMARY KEY,
            owner TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            partner TEXT REFERENCES players (id) ON DELETE CASCADE,
            id TEXT NOT NULL,
            is_own INTEGER NOT NULL,
            sent INTEGER NOT NULL,
            read INTEGER NOT NULL,
            text TEXT NOT NULL,
            attachments TEXT);
        CREATE INDEX messages_by_conversation ON messages (owner, partner);
        CREATE INDEX messages_by_partner ON messages (partner) WHERE partner IS NOT NULL;
        """;

    extension(Player player)
    {
        /// <summary>Writes to another player. It asks about no block and books no goods.</summary>
        /// <param name="text">Shown as it is, or a translation key if there are attachments.</param>
        public void SendMessage(Player to, string text, ConversationAttachments? attachments = null)
        {
            var message = new ConversationMessage(player.Session.NewId(), player.Now, player.Id, text, default, attachments);
            Store(player, to, message with { Read = player.Now });
            Deliver(to, player, message);
        }

        /// <summary>Writes to this player in the game's name, and grants the attached goods; the client books them on reading.</summary>
        /// <inheritdoc cref="SendMessage" path="/param"/>
        public void ReceiveSystemMessage(string text, ConversationAttachments? attachments = null)
        {
            player.Grant(attachments?.Rewards() ?? []);
            Deliver(player, null, new(player.Session.NewId(), player.Now, Conversation.System, text, default, attachments));
        }

        /// <summary>The conversation with a player, or with the game for null, newest first.</summary>
        public List<ConversationMessage> MessagesWith(Player? partner) => player.Session.Database.Query(
            "SELECT id, sent, is_own, text, read, attachments FROM messages WHERE owner = $1 AND partner IS $2 ORDER BY number DESC",
            row => new ConversationMessage(
                row.GetString(0),
                new DateTime(row.GetInt64(1), DateTimeKind.Utc),
                row.GetBoolean(2) ? player.Id : partner?.Id ?? Conversation.System,
                row.GetString(3),
                new DateTime(row.GetInt64(4), DateTimeKind.Utc),
                row.IsDBNull(5) ? null : Wire.Read<ConversationAttachments>(row.GetString(5))),
            player.Id, partner?.Id);

        /// <summary>How many lines that a player has typed to this one are still unread.</summary>
        internal long UnreadLinesOf(Player partner) => player.Session.Database.Number(
            "SELECT count(*) FROM messages WHERE owner = $1 AND partner = $2 AND read = 0 AND attachments IS NULL",
            player.Id, partner.Id) ?? 0;

        /// <summary>How many messages of one text, with attachments, this player has from another and has not read.</summary>
        internal long UnreadNotesOf(Player partner, string text) => player.Session.Database.Number(
            "SELECT count(*) FROM messages WHERE owner = $1 AND partner = $2 AND read = 0 AND attachments IS NOT NULL AND text = $3",
            player.Id, partner.Id, text) ?? 0;

        internal void MarkRead(Player? partner) => player.Session.Database.Execute(
            "UPDATE messages SET read = $3 WHERE owner = $1 AND partner IS $2 AND read = 0", player.Id, partner?.Id, player.Now.Ticks);
    }

    private static void Deliver(Player to, Player? from, ConversationMessage message)
    {
        Store(to, from, message);
        var name = from?.User.UserName ?? Conversation.System;
        var avatar = from?.User.EquippedAvatar ?? Conversation.SystemAvatar;
        var notification = new ConversationBaseNotification(name, message.Sender, message.Text, avatar, message.SentDate, message.Id)
        {
            Name = Conversation.Received,
            Attachments = message.Attachments,
        };
        to.Notify("conversation", notification, from);
    }

    private static void Store(Player owner, Player? partner, ConversationMessage message)
    {
        var database = owner.Session.Database;
        database.Execute(
            "INSERT INTO messages (owner, partner, id, is_own, sent, read, text, attachments) VALUES ($1, $2, $3, $4, $5, $6, $7, $8)",
            owner.Id, partner?.Id, message.Id, message.Sender == owner.Id, message.SentDate.Ticks, message.Read.Ticks, message.Text,
            message.Attachments is null ? null : Wire.Write(message.Attachments));

        // What the game writes about contracts and the like fills no more than half, or it would push out all talk.
        database.Execute(
            """
            DELETE FROM messages WHERE number IN (
                SELECT number FROM (
                    SELECT number, attachments, row_number() OVER (PARTITION BY attachments IS NULL ORDER BY number DESC) AS place
                    FROM messages WHERE owner = $1 AND partner IS $2)
                ORDER BY attachments IS NULL OR place <= $3 / 2 DESC, number DESC LIMIT -1 OFFSET $3)
            """,
            owner.Id, partner?.Id, Conversation.MostMessages);
    }
}
