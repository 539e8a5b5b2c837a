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

    // A client gives up after minutes, but it may be suspended between two tries.
    private static readonly TimeSpan Lifetime = TimeSpan.FromHours(1);
    private const int RequestsPerSweep = 32;

    public static string? Find(Session session, GeneralInformation request, string path) => session.Database.Text(
        "SELECT answer FROM replays WHERE player = $1 AND departure = $2 AND request = $3 AND path = $4",
        request.Id, request.ClientDepartureTime.Ticks, request.RequestId, path);

    public static void Remember(Session session, GeneralInformation request, string path, string answer)
    {
        if (request.RequestId % RequestsPerSweep == 0)
        {
            session.Database.Execute("DELETE FROM replays WHERE player = $1 AND answered < $2", request.Id, (session.Now - Lifetime).Ticks);
        }

        // Selected from the player's row, because the request may have deleted it.
        session.Database.Execute(
            "INSERT INTO replays SELECT id, $2, $3, $4, $5, $6 FROM players WHERE id = $1",
            request.Id, request.ClientDepartureTime.Ticks, request.RequestId, path, session.Now.Ticks, answer);
    }
}
