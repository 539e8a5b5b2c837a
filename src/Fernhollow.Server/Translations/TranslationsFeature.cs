/*
 * Answers requests for the content's texts under one project key and takes in reports of missing
 * keys. A GET passes the key check in MapProject, then reads the sheets through a cache that is
 * renewed when the text files' stamp changes. The date sent with the texts comes from the
 * database, which keeps the last fingerprint beside the second at which it was first seen. Imports
 * check a header instead, then write reported keys into a table that is trimmed to the newest
 * rows.
 */
using System.Globalization;
using System.Net;
using Fernhollow.Server.Storage;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Translations;

/// <summary>Serves the content's texts as a translation project, and notes the keys that games report as missing.</summary>
public sealed class TranslationsFeature : ServerFeature
{
    /// <summary>The one version of the texts. No game release is lower, so every one accepts it.</summary>
    private const string Version = "1.0.0";

    /// <summary>The id under which games report missing keys.</summary>
    private const int EnglishId = 51;

    /// <summary>
    /// Counted in rowids, so the oldest reports make way for new ones.
    /// </summary>
    private const int MostReportedKeys = 1000;
    private const int LongestKey = 200;

    /// <summary>
    /// Null until the first request for sheets. Stamp and sheets are replaced together as one
    /// record, so they cannot come from different readings.
    /// </summary>
    private SheetsAsRead? _read;

    /// <summary>
    /// NOCASE lets a key reported in two casings take one row, in line with the case-blind lookup
    /// in TextSheet. The second table has no integer key of its own, so SQLite's rowid gives the
    /// order of arrival.
    /// </summary>
    public override History History => new(
        "TranslationsFeature",
        """
        CREATE TABLE text_revision (id INTEGER PRIMARY KEY, fingerprint TEXT NOT NULL, seconds INTEGER NOT NULL);
        CREATE TABLE reported_text_keys (key TEXT PRIMARY KEY COLLATE NOCASE);
        """);

    /// <summary>The keys that games have reported, oldest first.</summary>
    public static List<string> ReportedKeys(Session session) =>
        session.Database.Query("SELECT key FROM reported_text_keys ORDER BY rowid", row => row.GetString(0));

    public override void Map(Routes routes)
    {
        MapProject(routes, "api/project/{key}", Project);
        MapProject(routes, "api/project/{key}/versions", Versions);
        MapProject(routes, "api/project/get/{key}/{version}/{language}", Sheet);
        var import = new Route(Import) { MostBytes = Route.SignedBody };
        routes.Add(HttpMethod.Post, "api/project/translation/importkeys", import);
        routes.Add(HttpMethod.Post, "api/project/translation/import", import);
    }

    /// <summary>
    /// Wraps the answer so that a wrong project key gets a 404 before any texts are read.
    /// </summary>
    private static void MapProject(Routes routes, string path, Func<GameServer, Incoming, Reply> answer) =>
        routes.Add(HttpMethod.Get, path, new((server, request) => request.Route["key"] == server.Options.TranslationKey
            ? answer(server, request)
            : Error("Unknown project", HttpStatusCode.NotFound)));

    /// <summary>
    /// Ids are positions in the sorted folder names, except for English: de, en, fr give 0, 51, 2.
    /// A new folder can therefore shift the ids after it.
    /// </summary>
    private static Reply Project(GameServer server, Incoming request) => Reply.Json(new
    {
        languages = TextSheet.Languages(server.Options.ContentFolder)
            .Select((code, index) => new { id = code == "en" ? EnglishId : index, language_name = code, code }),
    });

    private Reply Versions(GameServer server, Incoming request)
    {
        var modified = LastModified(server, Sheets(server));
        var only = new { id = "1", version = Version, active = true, released = true, last_translation_modification = modified };
        return Reply.Json(new[] { only });
    }

    private Reply Sheet(GameServer server, Incoming request)
    {
        // The seconds after the "$" only keep a proxy from answering with an older sheet.
        var language = request.Route["language"].Split('$')[0];
        // Read once and used for both date and content, so that the two belong to the same texts.
        var sheets = Sheets(server);
        if (request.Route["version"] != Version || !sheets.TryGetValue(language, out var sheet))
        {
            return Error("Unknown version or language", HttpStatusCode.NotFound);
        }

        // The head is written as a whole object, loses its closing brace and gains the "content"
        // name. PackedEnd then supplies the texts and the brace that closes the object.
        var start = Wire.Write(new { meta = new { last_modified = LastModified(server, sheets) }, language });
        return Reply.Packed($"{start[..^1]},\"content\":", sheet.PackedEnd);
    }

    private static Reply Import(GameServer server, Incoming request)
    {
        if (request.Header("apiKey") != server.Options.TranslationKey)
        {
            return Error("Wrong API key", HttpStatusCode.Unauthorized);
        }

        // An entry without a string keyName becomes an empty key, which makes the next check
        // refuse the whole import.
        var keys = RequestJson.Parse<JArray>(request.Form("importList") ?? "")
            .Select(entry => entry is JObject fields && fields["keyName"] is JValue { Value: string name } ? name : "").ToList();
        Refuse.If(keys.Exists(key => key.Length is 0 or > LongestKey), Errors.InvalidRequest);
        server.Transact(session =>
        {
            keys.ForEach(key => session.Database.Execute("INSERT OR IGNORE INTO reported_text_keys VALUES ($1)", key));
            // With a highest rowid of 1500, rows up to 500 go. A repeated key is ignored above and
            // keeps its old rowid, so reporting it again does not make it newer.
            session.Database.Execute(
                "DELETE FROM reported_text_keys WHERE rowid <= (SELECT MAX(rowid) FROM reported_text_keys) - $1", MostReportedKeys);
        });
        return Reply.Json(new { });
    }

    // Read again after an edit, which so needs no restart.
    private Dictionary<string, TextSheet> Sheets(GameServer server)
    {
        var folder = server.Options.ContentFolder;
        // Taken before the files are read: an edit during the reading gives another stamp at the
        // next request, and so another reading.
        var stamp = TextSheet.Stamp(folder);
        if (_read is not { } read || read.Stamp != stamp)
        {
            var sheets = TextSheet.Languages(folder).ToDictionary(language => language, language => TextSheet.Load(folder, language));
            _read = read = new(stamp, sheets);
        }

        return read.Sheets;
    }

    /// <summary>When the server first saw the texts as they are now. File dates would change with every checkout.</summary>
    private static object LastModified(GameServer server, Dictionary<string, TextSheet> sheets) => server.Transact<object>(session =>
    {
        // The language codes are part of it, so adding or removing a language counts as a change
        // too.
        var fingerprint = string.Join(' ', sheets.Select(sheet => $"{sheet.Key}:{sheet.Value.Fingerprint}"));
        // An empty table gives (null, 0), which differs from any fingerprint, so the first call
        // stores a row.
        var (known, seconds) = session.Database
            .Query("SELECT fingerprint, seconds FROM text_revision", row => (row.GetString(0), row.GetInt64(1))).FirstOrDefault();
        if (known != fingerprint)
        {
            // Later than the last date even if the clock is not, or games would keep the old sheet.
            seconds = Math.Max(new DateTimeOffset(session.Now).ToUnixTimeSeconds(), seconds + 1);
            // The fixed id 1 keeps the table at a single row.
            session.Database.Execute("REPLACE INTO text_revision VALUES (1, $1, $2)", fingerprint, seconds);
        }

        var date = DateTime.UnixEpoch.AddSeconds(seconds).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        return new { date, timezone_type = 3, timezone = "UTC" };
    });

    private static Reply Error(string message, HttpStatusCode status) => Reply.Json(new { message, code = (int)status }, status);

    private sealed record SheetsAsRead(string Stamp, Dictionary<string, TextSheet> Sheets);
}
