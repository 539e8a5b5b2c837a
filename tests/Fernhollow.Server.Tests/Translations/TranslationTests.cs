/*
 * Checks the translation service: loading texts from JSON files, the routes that serve them and
 * the import of reported keys. Each test has its own temporary content folder with two English
 * files, while the game data comes from the shipped content. The clock stands still unless moved,
 * so dates in the answers are exact. Requests go straight to the server's Handle method through
 * Send, without a network.
 */
using System.Net;
using System.Text;
using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;
using Fernhollow.Server.Translations;
using Microsoft.Extensions.Time.Testing;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Translations;

public sealed class TranslationTests : IDisposable
{
    private static readonly string ShippedContent = new ServerOptions().ContentFolder;

    private readonly DirectoryInfo _content = Directory.CreateTempSubdirectory("fernhollow-");
    private readonly FakeTimeProvider _clock = new();
    private readonly GameServer _server;

    public TranslationTests()
    {
        _server = new GameServer(new ServerOptions { ContentFolder = _content.FullName, Clock = _clock }, GameData.Load(ShippedContent));
        WriteTexts("a", """{ "Rose": "A rose" }""");
        WriteTexts("b", """{ "Weed": "A weed" }""");
    }

    /// <summary>
    /// The server goes first, so that nothing is using the folder when it is deleted.
    /// </summary>
    public void Dispose()
    {
        _server.Dispose();
        _content.Delete(recursive: true);
    }

    [Fact]
    public void No_shipped_key_is_given_twice()
    {
        // Loading throws on a repeated key, so a successful load of each shipped language is
        // itself the check.
        Assert.All(TextSheet.Languages(ShippedContent), language => Assert.NotEmpty(TextSheet.Load(ShippedContent, language).Texts));

        // The clash is with "Rose" in another file: keys are compared across files and without
        // regard to case.
        WriteTexts("c", """{ "ROSE": "Another" }""");
        Assert.Throws<InvalidDataException>(() => TextSheet.Load(_content.FullName, "en"));
    }

    [Fact]
    public void The_routes_answer_in_the_translation_protocol()
    {
        // The fake clock starts at this date. The number 946684800 in the request below is the
        // same moment in Unix seconds.
        const string Modified = """{"date":"2000-01-01 00:00:00","timezone_type":3,"timezone":"UTC"}""";

        Assert.Equal("""{"languages":[{"id":51,"language_name":"en","code":"en"}]}""", Get("fernhollow"));
        Assert.Equal(
            $$"""[{"id":"1","version":"1.0.0","active":true,"released":true,"last_translation_modification":{{Modified}}}]""",
            Get("fernhollow/versions"));
        Assert.Equal(
            $$$"""{"meta":{"last_modified":{{{Modified}}}},"language":"en","content":{"Rose":"A rose","Weed":"A weed"}}""",
            Get("get/fernhollow/1.0.0/en$946684800"));
        Assert.Equal("""{"message":"Unknown project","code":404}""", Get("other/versions"));
        // %5C is an escaped backslash. A language name that spells a path back into the text
        // folder must be unknown, not opened.
        Assert.Contains("404", Get("get/fernhollow/1.0.0/..%5Ctext%5Cen"));
    }

    [Fact]
    public void The_date_changes_with_the_texts_and_only_then()
    {
        var first = Get("fernhollow/versions");
        // The clock has not moved since the first answer, yet the changed text must still give a
        // different date.
        WriteTexts("a", """{ "Rose": "A red rose" }""");
        var second = Get("fernhollow/versions");
        Assert.NotEqual(first, second);

        _clock.Advance(TimeSpan.FromDays(1));
        // Rose moves from one file to the other with no request in between. The combined texts are
        // the same, so the date stays, although a day has passed and both files are newer.
        WriteTexts("a", "{}");
        WriteTexts("b", """{ "Weed": "A weed", "Rose": "A red rose" }""");
        Assert.Equal(second, Get("fernhollow/versions"));
    }

    [Fact]
    public void Reported_keys_need_the_api_key_and_are_kept_within_bounds()
    {
        var keys = Enumerable.Range(0, 1200).Select(number => new JObject { ["keyName"] = $"Tutorial_Donation_Dialog_{number}" });
        var many = new JArray(keys).ToString();

        Assert.Equal(HttpStatusCode.Unauthorized, Import("wrong", many));
        // One entry that is not an object spoils the whole list, so "Fine" is not kept either.
        Assert.Equal(HttpStatusCode.BadRequest, Import(SharedSettings.Shipped.TranslationKey, """[{"keyName":"Fine"},7]"""));
        Assert.Empty(_server.Transact(TranslationsFeature.ReportedKeys));

        Assert.Equal(HttpStatusCode.OK, Import(SharedSettings.Shipped.TranslationKey, many));
        var kept = _server.Transact(TranslationsFeature.ReportedKeys);
        // Of 1200 keys 1000 are kept, and the last one sent is among them, so the list is not
        // simply cut off after the first 1000.
        Assert.Equal((1000, "Tutorial_Donation_Dialog_1199"), (kept.Count, kept[^1]));
    }

    private void WriteTexts(string file, string json) =>
        File.WriteAllText(Path.Combine(_content.CreateSubdirectory("text/en").FullName, $"{file}.json"), json);

    private string Get(string path) => Answer.Unpack(default, Send("GET", path, null, "").Body).Text;

    /// <summary>
    /// The list travels as a form field and is escaped, since its JSON may hold characters with a
    /// meaning in forms.
    /// </summary>
    private HttpStatusCode Import(string apiKey, string list) =>
        Send("POST", "translation/import", apiKey, $"importList={Uri.EscapeDataString(list)}").Status;

    /// <summary>
    /// The header lookup answers only for apiKey and gives null for other names, as for a header
    /// that was not sent.
    /// </summary>
    private Reply Send(string method, string path, string? apiKey, string body) => _server.Handle(new Incoming(
        method, new Uri($"http://localhost/api/project/{path}"), name => name == "apiKey" ? apiKey : null, Encoding.UTF8.GetBytes(body)));
}
