using System.Net;
using Fernhollow.Server.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Fernhollow.Server.Services;

/// <summary>Keeps the newest statistics records of each player, until the account is deleted.</summary>
public sealed class StatisticsFeature : ServerFeature
{
    public const int MostRecords = 2000;

    private const int LargestBatch = 102, LongestRecord = 2048;
    private const string PlayerKind = "player", SessionKind = "session", SupportKey = "supportKey";

    private static readonly HashSet<string> s_kinds =
    [
        PlayerKind, SessionKind, "log", "add", "level", "payment", "custom", "achievement", "tutorial",
        "playerUpdateCurrency", "playerEditRole", "language", "device", "region",
    ];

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
        routes.MapPlain(HttpMethod.Post, "gs/batch", Receive);
        routes.MapPlain(HttpMethod.Post, "batch", Receive);
    }

    private static Reply Receive(Session session, Incoming request)
    {
        if (!Secrets.AreEqual(request.Header("apiKey"), session.Options.StatisticsKey))
        {
            throw new Refusal("invalid_api_key", HttpStatusCode.Unauthorized);
        }

        var batch = RequestJson.Parse<JArray>(request.Text);
        Refuse.If(batch.Count is 0 or > LargestBatch, Errors.InvalidRequest);

        var sender = Sender(session, batch[0]);
        var statuses = batch.Select(record => Keep(sender, record)).ToList();
        if (sender is not null)
        {
            DropOldest(sender);
        }

        var entries = batch.Zip(statuses, (record, status) => new EntryAnswer(Text(record, "batchType"), status)).ToList();
        return Reply.Json(new BatchAnswer(entries));
    }

    // Other players can learn an id, but not the support key that goes with it.
    private static Player? Sender(Session session, JToken opening) =>
        session.Players.Find(Text(opening, "playerId")) is { } player && Secrets.AreEqual(Text(opening, SupportKey), player.User.SupportKey)
            ? player
            : null;

    private static HttpStatusCode Keep(Player? sender, JToken element)
    {
        if (element is not JObject record || record.ToString(Formatting.None).Length > LongestRecord)
        {
            return HttpStatusCode.BadRequest;
        }

        if (sender is null || Text(record, "playerId") != sender.Id)
        {
            return HttpStatusCode.Forbidden;
        }

        var kind = Text(record, "batchType");
        if (!s_kinds.Contains(kind))
        {
            return HttpStatusCode.NotFound;
        }

        // Every upload repeats the player and the session, so these replace their earlier selves.
        var slot = kind switch { PlayerKind => kind, SessionKind => $"{kind} {record["start"]}", _ => null };
        record.Remove(SupportKey);
        var json = record.ToString(Formatting.None);
        sender.Session.Database.Execute(
            "INSERT OR REPLACE INTO statistics (player, slot, record) VALUES ($1, $2, $3)", sender.Id, slot, json);
        return HttpStatusCode.OK;
    }

    private static void DropOldest(Player player) => player.Session.Database.Execute(
        "DELETE FROM statistics WHERE id IN (SELECT id FROM statistics WHERE player = $1 ORDER BY id DESC LIMIT -1 OFFSET $2)",
        player.Id,
        MostRecords);

    private static string Text(JToken record, string key) => (record as JObject)?[key] is JValue { Value: string text } ? text : "";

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
