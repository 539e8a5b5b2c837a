/*
 * Keeps one score for each guild in each list and reads the lists back in order. AddScore adds to
 * a score or creates it, while EnterWith leaves an existing one alone; both look up the guild's
 * number by its id and so write nothing for an id that is not stored. Source answers highscore
 * requests by finding the guild's position with GuildsAbove and reading a stretch of the list with
 * Places. Those two must keep to the same order, or the stretch would miss the guild.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Server.Community.People;

namespace Fernhollow.Server.Guild;

/// <summary>The indexed lists of guilds by score. Of two with the same score, the older guild stands higher.</summary>
public static class GuildRankings
{
    /// <summary>
    /// Guild numbers only grow, so the lower number is the older guild, and the index can settle
    /// equal scores by it.
    /// </summary>
    internal const string Schema = """
        CREATE TABLE guild_scores (
            guild INTEGER NOT NULL REFERENCES guilds (number) ON DELETE CASCADE,
            ranking TEXT NOT NULL,
            score INTEGER NOT NULL,
            PRIMARY KEY (guild, ranking)) WITHOUT ROWID;
        CREATE INDEX guild_scores_in_order ON guild_scores (ranking, score DESC, guild);
        """;

    /// <param name="index">The contest or the quarter, for a measure that has a list for each.</param>
    public static void AddScore(this StoredGuild guild, HighscoreType type, string? index, int amount) => guild.Session.Database.Execute(
        "INSERT INTO guild_scores SELECT number, $2, $3 FROM guilds WHERE id = $1 ON CONFLICT DO UPDATE SET score = score + $3",
        guild.Id, NameOf(type, index), amount);

    /// <summary>Gives a guild its first score in a list, unless it stands there already.</summary>
    public static void EnterWith(this StoredGuild guild, HighscoreType type, string index, int score) => guild.Session.Database.Execute(
        "INSERT OR IGNORE INTO guild_scores SELECT number, $2, $3 FROM guilds WHERE id = $1", guild.Id, NameOf(type, index), score);

    /// <summary>The most experienced guilds.</summary>
    public static IEnumerable<StoredGuild> Top(Session session) =>
        Places(session, NameOf(HighscoreType.GuildExperience, null), 0, Guilds.MostListed).Select(place => place.Guild);

    /// <summary>
    /// Writers and readers share this key, and it is stored in the rows: a new format would cut off
    /// the scores already there. Without an index the key ends in the slash.
    /// </summary>
    private static string NameOf(HighscoreType type, string? index) => $"{type.WireName()}/{index}";

    /// <summary>
    /// The limit applies before the join, so only the guilds shown are looked up. The join promises
    /// no order, so the outer query sorts again.
    /// </summary>
    private static List<(StoredGuild Guild, long Score)> Places(Session session, string ranking, int skip, int count) =>
        session.Database.Query(
            """
            SELECT id, score
            FROM (SELECT guild, score FROM guild_scores WHERE ranking = $1 ORDER BY score DESC, guild LIMIT $2 OFFSET $3)
            JOIN guilds ON number = guild ORDER BY score DESC, guild
            """,
            row => (new StoredGuild(session, row.GetString(0)), row.GetInt64(1)), ranking, count, skip);

    /// <summary>
    /// Counts higher scores, then equal scores of older guilds. With guild 3 at 50 and guilds 1 and
    /// 7 at 40, guild 7 has 1 + 1 = 2 above it. A guild without a score yields no row, and so 0.
    /// </summary>
    private static int GuildsAbove(StoredGuild guild, string ranking) => (int)(guild.Session.Database.Number(
        """
        SELECT (SELECT count(*) FROM guild_scores WHERE ranking = $2 AND score > own.score)
            + (SELECT count(*) FROM guild_scores WHERE ranking = $2 AND score = own.score AND guild < own.guild)
        FROM guilds JOIN guild_scores AS own ON own.guild = number WHERE id = $1 AND ranking = $2
        """,
        guild.Id, ranking) ?? 0);

    /// <summary>A player whose guild has no place is shown the top.</summary>
    internal sealed class Source : IHighscoreSource
    {
        public List<Highscore>? List(Player player, HighscoreType type, bool top, string? index)
        {
            if (type is not (HighscoreType.GuildExperience or HighscoreType.Active_GuildContest or HighscoreType.GuildContest_Quarter))
            {
                return null;
            }

            var ranking = NameOf(type, index);
            // The list starts Reach places above the player's guild, but not before the first. If
            // Reach were 5, a guild with 12 above it would give a skip of 7, and the list would
            // open at place 8.
            var skip = top || player.OwnGuild is not { } own ? 0 : Math.Max(GuildsAbove(own, ranking) - HighscoreFeature.Reach, 0);
            return
            [
                .. Places(player.Session, ranking, skip, HighscoreFeature.TopPlaces)
                    .Select((place, at) => Highscore.Of(skip + at + 1, place.Score) with { GuildData = place.Guild.Describe(player) }),
            ];
        }
    }
}
