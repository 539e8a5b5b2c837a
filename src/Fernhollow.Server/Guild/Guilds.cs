/*
 * Defines the guild tables and turns queries for ids into StoredGuild objects, all by way of
 * Select. Requests about a player's own guild go through MemberOf, which checks membership and, if
 * asked, a right; LeaderOf builds on it. Found creates a guild together with its leader, first
 * news and first quest. Search reads the guild_names text index, which holds no copy of the names:
 * the triggers keep it in step with guilds, and must hand it the old values to remove an entry.
 */
using Fernhollow.Model.Guild;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Guild;

/// <summary>The stored guilds, and the way from a player to theirs.</summary>
public static class Guilds
{
    /// <summary>
    /// Caps the ranking's top and the search. A search by phrase can return one more, as the guild
    /// of that exact name is fetched apart from the newest matches.
    /// </summary>
    public const int MostListed = 20;

    // The columns beside a guild's charter repeat what is searched.
    private const string Schema = """
        CREATE TABLE guilds (
            number INTEGER PRIMARY KEY AUTOINCREMENT,
            id TEXT NOT NULL UNIQUE,
            name_key TEXT NOT NULL UNIQUE,
            tag TEXT NOT NULL,
            charter TEXT NOT NULL);

        CREATE VIRTUAL TABLE guild_names USING fts5 (
            name_key, tag, content = guilds, content_rowid = number, tokenize = 'trigram case_sensitive 1');
        CREATE TRIGGER guild_founded AFTER INSERT ON guilds BEGIN
            INSERT INTO guild_names (rowid, name_key, tag) VALUES (new.number, new.name_key, new.tag);
        END;
        CREATE TRIGGER guild_renamed AFTER UPDATE ON guilds WHEN new.name_key != old.name_key OR new.tag != old.tag BEGIN
            INSERT INTO guild_names (guild_names, rowid, name_key, tag) VALUES ('delete', old.number, old.name_key, old.tag);
            INSERT INTO guild_names (rowid, name_key, tag) VALUES (new.number, new.name_key, new.tag);
        END;
        CREATE TRIGGER guild_deleted AFTER DELETE ON guilds BEGIN
            INSERT INTO guild_names (guild_names, rowid, name_key, tag) VALUES ('delete', old.number, old.name_key, old.tag);
        END;

        CREATE TABLE guild_members (
            player TEXT NOT NULL PRIMARY KEY REFERENCES players (id) ON DELETE CASCADE,
            guild TEXT NOT NULL REFERENCES guilds (id) ON DELETE CASCADE,
            rank TEXT,
            joined INTEGER NOT NULL,
            donated INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX guild_members_by_guild ON guild_members (guild);

        CREATE TABLE guild_bank_donations (
            player TEXT NOT NULL REFERENCES guild_members (player) ON DELETE CASCADE,
            currency INTEGER NOT NULL,
            amount INTEGER NOT NULL,
            PRIMARY KEY (player, currency));

        CREATE TABLE guild_applications (
            id TEXT NOT NULL PRIMARY KEY,
            guild TEXT NOT NULL REFERENCES guilds (id) ON DELETE CASCADE,
            player TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            invited_by TEXT REFERENCES players (id) ON DELETE CASCADE,
            created TEXT NOT NULL,
            UNIQUE (guild, player));
        CREATE INDEX guild_applications_by_player ON guild_applications (player);
        CREATE INDEX guild_applications_by_inviter ON guild_applications (invited_by) WHERE invited_by IS NOT NULL;

        CREATE TABLE guild_posts (
            number INTEGER PRIMARY KEY,
            guild TEXT NOT NULL REFERENCES guilds (id) ON DELETE CASCADE,
            board TEXT NOT NULL,
            player TEXT REFERENCES players (id) ON DELETE CASCADE,
            entry TEXT NOT NULL);
        CREATE INDEX guild_posts_by_board ON guild_posts (guild, board);
        CREATE INDEX guild_posts_by_player ON guild_posts (player) WHERE player IS NOT NULL;
        """;

    internal static History History => new(
        "guilds", Schema + GuildRankings.Schema, NameIndex.LikenKeys("guilds"), NameIndex.LikenKeys("guilds"),
        GuildApplications.RefusalsSchema, "UPDATE guild_posts SET board = 'chat' WHERE board = 'past chat'");

    extension(Player player)
    {
        // The player is the primary key of guild_members, so there is at most one row, and null
        // means no guild. Each read runs the query again, so it reflects a member just seated or
        // removed.
        public StoredGuild? OwnGuild => Select(player.Session, "SELECT guild FROM guild_members WHERE player = $1", player.Id)
            .FirstOrDefault();

        /// <summary>The player's guild, refusing an outsider and a member who lacks the right.</summary>
        /// <param name="guildId">The guild that the request names; null where it names none.</param>
        public StoredGuild MemberOf(string? guildId, MemberRight? right = null)
        {
            var guild = player.OwnGuild;
            // A request that names no guild is compared with the player's own id and passes.
            // Naming another guild is refused just like having none.
            Refuse.If(guild is null || guild.Id != (guildId ?? guild.Id), "guild_not_member");
            // The leader passes for any right, since Allows lets a seat without a rank do
            // everything.
            Refuse.If(right is { } needed && !guild.Allows(player.Id, needed), "Guild_No_Right");
            return guild;
        }

        public StoredGuild LeaderOf(string guildId)
        {
            // Membership comes first, so an outsider is told that they are no member rather than
            // that they do not lead.
            var guild = player.MemberOf(guildId);
            Refuse.Unless(guild.LeaderId == player.Id, "guild_leader_only");
            return guild;
        }

        /// <summary>Makes the player the leader of a new guild, which keeps the record's texts, emblem and way of joining.</summary>
        public StoredGuild Found(GuildRecord record)
        {
            // The record and the guild must share the new id. Nothing is stored yet, so the
            // refusal below leaves no trace.
            var guild = new StoredGuild(player.Session, record.Id = player.Session.NewId());
            Refuse.If(player.OwnGuild is not null, "guild_already_member");
            // The guild's row has to exist before the seat, which refers to it by id.
            guild.Insert(GuildCharter.For(record, player.Session));
            // A seat without a rank is what marks the leader. Seating also drops the player's open
            // applications and sets HasGuild.
            guild.Seat(player, rankId: null);
            guild.AddNews(GuildNewsType.guild_created);
            guild.AddExperience(0);
            // The request to start a quest only confirms one that already runs, so the first has
            // to begin here.
            guild.BeginQuest();
            return guild;
        }
    }

    /// <summary>
    /// A StoredGuild can be made from any id without a look at the database, so an id that may not
    /// exist should come through here.
    /// </summary>
    public static StoredGuild Known(Session session, string id) =>
        Select(session, "SELECT id FROM guilds WHERE id = $1", id).FirstOrDefault() ?? throw new Refusal("guild_not_found");

    /// <summary>The guild of that very name, and then the newest whose name or tag holds the phrase.</summary>
    public static IEnumerable<StoredGuild> Search(Session session, string phrase)
    {
        var key = NameKey(phrase);
        // An empty key lists the newest guilds. Otherwise the exact match comes first, and Union
        // drops it from the matches that follow. It also finds names under three characters, which
        // a trigram index cannot match. The index is case-sensitive, so the phrase is turned into
        // keys before it is compared.
        return key == ""
            ? Select(session, "SELECT id FROM guilds ORDER BY number DESC LIMIT $1", MostListed)
            : Select(session, "SELECT id FROM guilds WHERE name_key = $1", key).Union(Select(
                session,
                """
                SELECT id FROM guilds WHERE number IN (SELECT rowid FROM guild_names($1) ORDER BY rowid DESC LIMIT $2)
                ORDER BY number DESC
                """,
                $"name_key : {NameIndex.Quoted(key)} OR tag : {NameIndex.Quoted(PlayerNames.Key(phrase))}", MostListed));
    }

    /// <summary>
    /// Spaces do not tell names apart: "Oak Tree" and "OakTree" get the same key, and as name_key
    /// is unique, only one of them can be stored.
    /// </summary>
    internal static string NameKey(string name) => PlayerNames.Likeness(name.Replace(" ", ""));

    /// <summary>The guilds whose ids a query gives.</summary>
    internal static List<StoredGuild> Select(Session session, string sql, params ReadOnlySpan<object?> arguments) =>
        session.Database.Query(sql, row => new StoredGuild(session, row.GetString(0)), arguments);
}
