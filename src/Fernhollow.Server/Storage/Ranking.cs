namespace Fernhollow.Server.Storage;

/// <summary>A player's place in a <see cref="Ranking"/>, counted from 1.</summary>
public sealed record RankedPlayer(int Rank, string PlayerId, long Score, long TieBreak);

/// <summary>One indexed list of players by score, highest first. A deleted player leaves it by themselves.</summary>
/// <param name="name">Any text; a contest's ranking has the contest's id in it.</param>
public sealed class Ranking(Session session, string name)
{
    internal const string Schema = """
        CREATE TABLE scores (
            player TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            ranking TEXT NOT NULL,
            score INTEGER NOT NULL,
            tie_break INTEGER NOT NULL,
            PRIMARY KEY (player, ranking)) WITHOUT ROWID;
        CREATE INDEX scores_in_order ON scores (ranking, score, tie_break, player);
        """;

    private const string Rows = "SELECT player, score, tie_break FROM scores WHERE ranking = $1";
    private const string Place = "(score, tie_break, player)", Downwards = "ORDER BY score DESC, tie_break DESC, player DESC";

    /// <summary>Enters the player's score; an unchanged one writes nothing.</summary>
    public void Set(Player player, long score, long tieBreak = 0) => session.Database.Execute(
        """
        INSERT INTO scores VALUES ($1, $2, $3, $4)
        ON CONFLICT DO UPDATE SET score = $3, tie_break = $4 WHERE score != $3 OR tie_break != $4
        """,
        player.Id, name, score, tieBreak);

    public void Clear() => session.Database.Execute("DELETE FROM scores WHERE ranking = $1", name);

    public List<RankedPlayer> Top(int count) => Ranked(1, Read($"{Rows} {Downwards} LIMIT $2", name, count));

    /// <summary>The player with up to so many others on either side; empty for a player without a score.</summary>
    public List<RankedPlayer> Around(Player player, int reach)
    {
        if (Read($"{Rows} AND player = $2", name, player.Id) is not [var own])
        {
            return [];
        }

        object[] place = [name, own.Score, own.TieBreak, own.PlayerId];
        var ahead = session.Database.Number($"SELECT count(*) FROM scores WHERE ranking = $1 AND {Place} > ($2, $3, $4)", place) ?? 0;
        var above = Read($"{Rows} AND {Place} > ($2, $3, $4) ORDER BY score, tie_break, player LIMIT $5", [.. place, reach]);
        var below = Read($"{Rows} AND {Place} < ($2, $3, $4) {Downwards} LIMIT $5", [.. place, reach]);
        above.Reverse();
        return Ranked((int)ahead - above.Count + 1, [.. above, own, .. below]);
    }

    private static List<RankedPlayer> Ranked(int first, List<RankedPlayer> rows) =>
        [.. rows.Select((row, index) => row with { Rank = first + index })];

    private List<RankedPlayer> Read(string sql, params ReadOnlySpan<object?> arguments) =>
        session.Database.Query(sql, row => new RankedPlayer(0, row.GetString(0), row.GetInt64(1), row.GetInt64(2)), arguments);
}
