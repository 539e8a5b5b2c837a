/*
 * Receives batches of statistics records and stores them as JSON rows in one table. Receive checks
 * the API key, takes the sender from the first element, and lets Read turn each element into a
 * Record or null. Within one Transact call, Keep then stores or rejects each record by itself, and
 * DropOldest trims what the player has. The statuses stay in the order of the batch, so that each
 * can be paired with its element in the answer.
 */
using System.Net;
using Fernhollow.Server.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Fernhollow.Server.Services;

/// <summary>Keeps the newest statistics records of each player, until the account is deleted.</summary>
public sealed class StatisticsFeature : ServerFeature
{
    // As many as one upload brings. The records may be large, and one sender may have many accounts.
    private const int MostRecords = 100;

    /// <summary>
    /// Together these limit a request body to 102 * 2048 = 208,896 bytes.
    /// </summary>
    private const int LargestBatch = 102, LongestRecord = 2048;
    private const string PlayerKind = "player", SessionKind = "session", SupportKey = "supportKey";

    private static readonly HashSet<string> s_kinds =
    [
        PlayerKind, SessionKind, "log", "add", "level", "payment", "custom", "achievement", "tutorial",
        "playerUpdateCurrency", "playerEditRole", "language", "device", "region",
    ];

    /// <summary>
    /// SQLite treats nulls as distinct in a UNIQUE constraint, so records without a slot never
    /// replace each other.
    /// </summary>
    public override History History => new(
        "StatisticsFeature",
        """
        CREATE TABLE statistics (
            id INTEGER PRIMARY KEY,
            player TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            slot TEXT,
            record TEXT NOT NULL,
            UNIQUE (player, slot));
        """);

    /// <summary>A player's records, oldest first.</summary>
    public static List<JObject> Kept(Player player) => player.Session.Database.Query(
        "SELECT record FROM statistics WHERE player = $1 ORDER BY id", row => JObject.Parse(row.GetString(0)), player.Id);

    public override void Map(Routes routes)
    {
        // The live address has a path, the development address is a bare host.
        var route = new Route(Receive) { MostBytes = LargestBatch * LongestRecord };
        routes.Add(HttpMethod.Post, "gs/batch", route);
        routes.Add(HttpMethod.Post, "batch", route);
    }

    private static Reply Receive(GameServer server, Incoming request)
    {
        if (!Secrets.AreEqual(request.Header("apiKey"), server.Options.StatisticsKey))
        {
            throw new Refusal("invalid_api_key", HttpStatusCode.Unauthorized);
        }

        var batch = RequestJson.Parse<JArray>(request.Text);
        Refuse.If(batch.Count is 0 or > LargestBatch, Errors.InvalidRequest);
        // The first element speaks for the whole batch; Keep rejects any record that names another
        // player.
        var playerId = Text(batch[0], "playerId");
        // This must be read before the records are, because Read removes the key from the same
        // JSON objects.
        var supportKey = Text(batch[0], SupportKey);
        var records = batch.Select(Read).ToList();

        var statuses = server.Transact(session =>
        {
            // Other players can learn an id, but not the support key that goes with it.
            var sender = session.Players.Find(playerId) is { } named && Secrets.AreEqual(supportKey, named.User.SupportKey) ? named : null;
            var kept = records.ConvertAll(record => Keep(sender, record));
            if (sender is not null)
            {
                // Trimming once after the inserts is enough: with 100 rows kept and 5 added
                // without a slot, the 5 lowest ids go.
                DropOldest(sender);
            }

            return kept;
        });

        var entries = batch.Zip(statuses, (record, status) => new EntryAnswer(Text(record, "batchType"), status)).ToList();
        return Reply.Json(new BatchAnswer(entries));
    }

    private static Record? Read(JToken element)
    {
        if (element is not JObject record)
        {
            return null;
        }

        // Every upload repeats the player and the session, so these replace their earlier selves.
        var kind = Text(record, "batchType");
        // A session that starts at 5 gets the slot "session 5", so a later upload of it replaces
        // that row, while a session with another start gets its own. Other kinds have no slot and
        // pile up until they are trimmed.
        var slot = kind switch { PlayerKind => kind, SessionKind => $"{kind} {record["start"]}", _ => null };
        // Keeps the secret out of the stored text, and out of the length measured below.
        record.Remove(SupportKey);
        var json = record.ToString(Formatting.None);
        return json.Length <= LongestRecord ? new(Text(record, "playerId"), kind, slot, json) : null;
    }

    /// <summary>
    /// The order of the checks decides the status: a record of unknown kind from an unproven sender
    /// gets 403, not 404.
    /// </summary>
    private static HttpStatusCode Keep(Player? sender, Record? record)
    {
        if (record is null)
        {
            return HttpStatusCode.BadRequest;
        }

        if (sender is null || record.PlayerId != sender.Id)
        {
            return HttpStatusCode.Forbidden;
        }

        if (!s_kinds.Contains(record.Kind))
        {
            return HttpStatusCode.NotFound;
        }

        // Replacing deletes the old row and inserts one with a new highest id, so a repeated
        // player or session record counts as the newest and is trimmed last.
        sender.Session.Database.Execute(
            "INSERT OR REPLACE INTO statistics (player, slot, record) VALUES ($1, $2, $3)", sender.Id, record.Slot, record.Json);
        return HttpStatusCode.OK;
    }

    /// <summary>
    /// Skips the 100 highest ids and deletes the rest; LIMIT -1 means no limit, which SQLite needs
    /// before an OFFSET.
    /// </summary>
    private static void DropOldest(Player player) => player.Session.Database.Execute(
        "DELETE FROM statistics WHERE id IN (SELECT id FROM statistics WHERE player = $1 ORDER BY id DESC LIMIT -1 OFFSET $2)",
        player.Id,
        MostRecords);

    /// <summary>
    /// A missing key, a number or an element that is no object gives an empty text instead of an
    /// exception.
    /// </summary>
    private static string Text(JToken record, string key) => (record as JObject)?[key] is JValue { Value: string text } ? text : "";

    private sealed record Record(string PlayerId, string Kind, string? Slot, string Json);

    /// <summary>
    /// The code and message for the whole batch keep their defaults even if entries fail; failures
    /// show in FailedBatches and Success.
    /// </summary>
    [JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
    private sealed record BatchAnswer(List<EntryAnswer> Batch, string ErrorMessage = "", HttpStatusCode StatusCode = HttpStatusCode.OK)
    {
        public int FailedBatches => Batch.Count(entry => !entry.Success);

        public bool Success => FailedBatches == 0;
    }

    [JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
    private sealed record EntryAnswer(string BatchType, HttpStatusCode StatusCode)
    {
        public bool Success => StatusCode == HttpStatusCode.OK;

        public string Message => StatusCode.ToString();
    }
}
