namespace Fernhollow.Server.Storage;

/// <summary>The answers to recent requests that changed something, so that a retry is answered without taking effect again.</summary>
internal static class Replays
{
    public const string Schema = """
        CREATE TABLE replays (
            player TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            departure INTEGER NOT NULL,
            request INTEGER NOT NULL,
            path TEXT NOT NULL,
            answered INTEGER NOT NULL,
            answer TEXT NOT NULL,
            PRIMARY KEY (player, departure, request, path)) WITHOUT ROWID;
        """;

    // A client sends one request at a time, so only its last few can come again, however long it was suspended in between.
    private const int MostAnswers = 32, MostBytes = 256 << 10;

    public static string? Find(Session session, GeneralInformation request, string path) => session.Database.Text(
        "SELECT answer FROM replays WHERE player = $1 AND departure = $2 AND request = $3 AND path = $4",
        request.Id, request.ClientDepartureTime.Ticks, request.RequestId, path);

    /// <summary>When anything was last changed by a player.</summary>
    public static DateTime LastAnswer(Session session) =>
        new(session.Database.Number("SELECT max(answered) FROM replays") ?? 0, DateTimeKind.Utc);

    public static void Remember(Session session, GeneralInformation request, string path, string answer)
    {
        session.Database.Execute(
            """
            DELETE FROM replays WHERE player = $1 AND (departure, request, path) IN (
                SELECT departure, request, path FROM (
                    SELECT departure, request, path, row_number() OVER newest AS place, sum(octet_length(answer)) OVER newest AS bytes
                    FROM replays WHERE player = $1
                    WINDOW newest AS (ORDER BY answered DESC, departure DESC, request DESC ROWS UNBOUNDED PRECEDING))
                WHERE place >= $2 OR bytes > $3)
            """,
            request.Id, MostAnswers, MostBytes);

        // Selected from the player's row, because the request may have deleted it.
        session.Database.Execute(
            "INSERT INTO replays SELECT id, $2, $3, $4, $5, $6 FROM players WHERE id = $1",
            request.Id, request.ClientDepartureTime.Ticks, request.RequestId, path, session.Now.Ticks, answer);
    }
}
