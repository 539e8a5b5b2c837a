using Fernhollow.Model.Community.People;

namespace Fernhollow.Server.Community.People;

/// <summary>Who is whose friend and who has blocked whom, with the rules by which that changes.</summary>
/// <remarks>A pair has one row, except that each of the two may block the other.</remarks>
public static class Relationships
{
    internal const string Schema = """
        CREATE TABLE relationships (
            sender TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            partner TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            state TEXT NOT NULL,
            created INTEGER NOT NULL,
            PRIMARY KEY (sender, partner));
        CREATE INDEX relationships_by_partner ON relationships (partner);
        """;

    // Kept apart from the pair's row, which either of the two can replace.
    internal const string RefusalsSchema = """
        CREATE TABLE declined_requests (
            sender TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            partner TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            time INTEGER NOT NULL,
            PRIMARY KEY (sender, partner));
        CREATE INDEX declined_requests_by_partner ON declined_requests (partner);
        """;

    private const string NotificationType = "relationship";
    private const string EitherWay = "(sender = $1 AND partner = $2 OR sender = $2 AND partner = $1)";

    private static readonly TimeSpan s_waitAfterRefusal = TimeSpan.FromDays(1);

    extension(Player player)
    {
        public List<Player> Friends =>
            [.. player.Ties.Where(tie => tie.State == Relationship.Friend).Select(tie => player.Session.Players.Known(tie.Other(player)))];

        public int FriendSlots => player.Config.MaxFriendsCount + player.User.MaxRelationships;

        /// <summary>Friends, and the player's own open requests.</summary>
        public int UsedFriendSlots =>
            player.Ties.Count(tie => tie.State == Relationship.Friend || (tie.State == Relationship.Pending && tie.Sender == player.Id));

        /// <summary>The player's rows, oldest first. Nobody is shown that they are blocked.</summary>
        internal List<Tie> Ties => player.Session.Database.Query(
            """
            SELECT sender, partner, state, created FROM relationships
            WHERE sender = $1 OR partner = $1 AND state != $2 ORDER BY created, rowid
            """,
            row => new Tie(row.GetString(0), row.GetString(1), row.GetString(2), new DateTime(row.GetInt64(3), DateTimeKind.Utc)),
            player.Id, Relationship.Blocked);

        public bool IsFriendOf(Player other) => Either(player, other, Relationship.Friend);

        /// <summary>Whether either of the two has blocked the other.</summary>
        public bool IsBlockedWith(Player other) => Either(player, other, Relationship.Blocked);

        /// <summary>Whether the player's request waits for the other's answer.</summary>
        public bool HasAsked(Player other) => StateOf(player, other) == Relationship.Pending;

        /// <summary>Whether the two could become friends and the player has not asked yet.</summary>
        public bool MayAsk(Player other) => Obstacle(player, other) is null;

        /// <summary>The player whom a request names, refusing oneself and anybody behind a block.</summary>
        public Player Contact(string id)
        {
            var other = player.Session.Players.Known(id);
            Refuse.If(other == player, Errors.InvalidRequest);
            Refuse.If(player.IsBlockedWith(other), "user_blocked");
            return other;
        }

        /// <summary>Asks for friendship. Two who ask each other are friends.</summary>
        public void AskFriendship(Player other)
        {
            player.Require(FeatureType.Relationships);
            Refuse.With(Obstacle(player, other));
            if (other.HasAsked(player))
            {
                player.AnswerFriendship(other, accept: true);
                Announce(other, player, Relationship.AcceptedRequest);
                return;
            }

            RequireFreeSlot(player);
            Replace(player, other, Relationship.Pending);
            Announce(player, other, Relationship.NewRequest);

            // Whoever takes requests back and asks again would fill the other's inbox.
            if (other.UnreadNotesOf(player, Relationship.NewRequest) == 0)
            {
                player.SendMessage(other, Relationship.NewRequest, new() { Relationship = new(player.Id, Relationship.Pending) });
            }
        }

        public void AnswerFriendship(Player asker, bool accept)
        {
            Refuse.Unless(asker.HasAsked(player), "friendrequest_not_found");
            if (!accept)
            {
                Replace(asker, player, Relationship.Declined);
                player.Session.Database.Execute("REPLACE INTO declined_requests VALUES ($1, $2, $3)", asker.Id, player.Id, player.Now.Ticks);
                return;
            }

            RequireFreeSlot(player);
            Replace(asker, player, Relationship.Friend);
            Announce(player, asker, Relationship.AcceptedRequest);
            player.Reach(Deed.Friends, player.Ties.Count(tie => tie.State == Relationship.Friend));
            asker.Reach(Deed.Friends, asker.Ties.Count(tie => tie.State == Relationship.Friend));
        }

        /// <summary>Ends a friendship or a request, whoever began it. Blocks stay.</summary>
        public void PartFrom(Player other)
        {
            player.Session.Database.Execute(
                $"DELETE FROM relationships WHERE {EitherWay} AND state != $3", player.Id, other.Id, Relationship.Blocked);
            Unannounce(player, other);
            Unannounce(other, player);
        }

        public void Block(Player other)
        {
            Refuse.If(other == player, Errors.InvalidRequest);
            Replace(player, other, Relationship.Blocked);

            // The client hides the conversation, whose messages would stay unread for ever.
            player.MarkRead(other);
        }

        public void Unblock(Player other) => player.Session.Database.Execute(
            "DELETE FROM relationships WHERE sender = $1 AND partner = $2 AND state = $3", player.Id, other.Id, Relationship.Blocked);
    }

    private static string? Obstacle(Player player, Player other) =>
        other == player ? Errors.InvalidRequest
        : player.IsBlockedWith(other) ? "user_blocked"
        : player.IsFriendOf(other) || player.HasAsked(other) ? "relationship_exists"
        : !other.HasEarned(FeatureType.Relationships) ? "partner_too_new"
        : !other.HasAsked(player) && WasJustDeclined(player, other) ? "friendrequest_too_soon"
        : null;

    private static bool WasJustDeclined(Player asker, Player other) => asker.Session.Database.Number(
        "SELECT 1 FROM declined_requests WHERE sender = $1 AND partner = $2 AND time > $3",
        asker.Id, other.Id, (asker.Now - s_waitAfterRefusal).Ticks) is not null;

    private static void RequireFreeSlot(Player player) => Refuse.If(player.UsedFriendSlots >= player.FriendSlots, "max_friends_reached");

    private static bool Either(Player one, Player other, string state) => StateOf(one, other) == state || StateOf(other, one) == state;

    private static string? StateOf(Player sender, Player partner) =>
        sender.Session.Database.Text("SELECT state FROM relationships WHERE sender = $1 AND partner = $2", sender.Id, partner.Id);

    private static void Replace(Player sender, Player partner, string state)
    {
        sender.PartFrom(partner);
        sender.Session.Database.Execute(
            "REPLACE INTO relationships VALUES ($1, $2, $3, $4)", sender.Id, partner.Id, state, sender.Now.Ticks);
    }

    // Without Runtime: the marker must light for a player who was away, too.
    private static void Announce(Player from, Player to, string name) => to.Notify(
        NotificationType, new RelationshipBaseNotification(from.Id, from.User.UserName, from.User.EquippedAvatar) { Name = name }, from);

    // News that is still waiting would list a request or a friend that is no more.
    private static void Unannounce(Player from, Player to) =>
        to.RetractAbout(NotificationType, nameof(RelationshipBaseNotification.PartnerId), from.Id);
}

/// <summary>A stored relationship.</summary>
internal sealed record Tie(string Sender, string Partner, string State, DateTime Created)
{
    public string Other(Player player) => Sender == player.Id ? Partner : Sender;
}
