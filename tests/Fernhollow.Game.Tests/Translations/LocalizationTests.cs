/*
 * Starts the translation service against an in-process server and checks which sheet supplies a
 * text: the server's, the cached one or the one shipped with the game. Both content folders are
 * temporary and give the key Rose different texts, so the translated text reveals its source.
 * Start plays one launch of the game, while the line to the server stays the same for the whole
 * test and records every path. Its Tamper hook lets a test fail, delay or replace an answer.
 */
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Services;
using Fernhollow.Model.Core;
using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;
using Fernhollow.Server.Translations;

namespace Fernhollow.Game.Tests.Translations;

/// <summary>The translation service against the real server, over a line that can be made to fail.</summary>
public sealed class LocalizationTests : IDisposable
{
    private static readonly GameData Data = GameData.Load(new ServerOptions().ContentFolder);

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("fernhollow-");
    private readonly GameServer _server;
    private readonly Line _line;
    private readonly TestHost _host;

    public LocalizationTests()
    {
        WriteRose("server", "en", "served");
        WriteRose("game", "en", "shipped");
        // The texts come from the temporary folder, while the game data was loaded from the normal
        // content folder and is shared by all tests of the class.
        _server = new GameServer(new ServerOptions { ContentFolder = Path.Combine(_folder.FullName, "server") }, Data);
        _line = new Line(new InProcessHandler(_server));
        _host = new TestHost(options => options with { Http = _line, ContentFolder = Path.Combine(_folder.FullName, "game") });
        _host.NetworkPatience = TimeSpan.Zero;
    }

    /// <summary>
    /// The count runs over the whole test and not over the latest Start, so a second start served
    /// from the cache leaves it at 1.
    /// </summary>
    private int Downloads => _line.Paths.Count(path => path.Contains("/get/"));

    public void Dispose()
    {
        _server.Dispose();
        _folder.Delete(recursive: true);
        _host.Dispose();
    }

    [Fact]
    public void A_sheet_is_downloaded_once_for_each_change_and_serves_offline()
    {
        Start();
        Start();
        // The key is found in spite of its odd case and the blanks around it.
        Assert.Equal(("served", 1), (" rOSE ".Translate(), Downloads));

        // The text looks like a timestamp and must come back character for character; a JSON
        // reader that turns such strings into dates would alter it.
        WriteRose("server", "en", "2026-05-04T10:00:00Z");
        Start();
        Assert.Equal(("2026-05-04T10:00:00Z", 2), ("Rose".Translate(), Downloads));

        // The new key is in the shipped folder alone. Offline, the downloaded text must still win
        // for Rose while the shipped sheet fills in Tulip, so the two sheets are combined.
        File.WriteAllText(Path.Combine(_folder.FullName, "game/text/en/b.json"), """{"Tulip":"new in this release"}""");
        _line.Tamper = _ => throw new HttpRequestException();
        _host.AllowErrors("Request error");
        Assert.True(Start().OfflineMode);
        Assert.Equal(("2026-05-04T10:00:00Z", "new in this release"), ("rose".Translate(), "Tulip".Translate()));
    }

    [Fact]
    public void A_damaged_cached_sheet_is_fetched_again()
    {
        Start();
        var files = Directory.GetFiles(Path.Combine(Application.DataFolder, "Cache", "Translations"));
        // Single demands that exactly one file in the cache lacks the .json ending. That file is
        // cut off in the middle of a key, so the next start has to download again, which brings
        // the count to 2.
        File.WriteAllText(files.Single(file => !file.EndsWith(".json")), """{"content":{"Ro""");

        Start();

        Assert.Equal(("served", 2), ("Rose".Translate(), Downloads));
    }

    /// <summary>
    /// A null answer stands for a request that never completes, and a null error means that no
    /// particular log message is demanded.
    /// </summary>
    [Theory]
    [InlineData("/fernhollow", null, "request timeout")]
    [InlineData("/fernhollow", "<html>", null)]
    [InlineData("/fernhollow", "{}", null)]
    [InlineData("/versions", "[null]", "Error while downloading version meta")]
    [InlineData("/versions", """[{"version":"99.0.0"}]""", "Impossible null ref exception!")]
    [InlineData("/versions", """[{"version":"1.0.0","last_translation_modification":{"date":"soon"}}]""", "Could not parse datetime")]
    [InlineData("/en", """{"content":null}""", "Could not deserialize translations")]
    [InlineData("/en", "{}", "Could not deserialize translations")]
    public void Without_a_usable_answer_the_shipped_sheet_serves(string pathEnd, string? answer, string? error)
    {
        // What follows the first dollar sign is cut off before the path's end is compared. Null
        // passes the request on to the server, and a task that nobody completes leaves the client
        // to its own timeout.
        _line.Tamper = path => !path.Split('$')[0].EndsWith(pathEnd) ? null
            : answer is null ? new TaskCompletionSource<HttpResponseMessage>().Task
            : Task.FromResult(new HttpResponseMessage { Content = new ByteArrayContent(Wire.Gzip(answer)) });
        _host.AllowErrors(error ?? "no error");
        // No sheet exists for this locale, so the service falls back to English, the one language
        // that the shipped folder has.
        _host.Platform.Locale = new("ja-JP");

        Start();

        Assert.Equal("shipped", "Rose".Translate());
        Assert.True(error is null || _host.Logged.Any(entry => entry.Message.Contains(error)));
    }

    [Theory]
    [InlineData("de-AT", "serviert", "de")]
    [InlineData("ja-JP", "served", "en")]
    public void The_locale_picks_among_the_projects_languages(string locale, string text, string stored)
    {
        WriteRose("server", "de", "serviert");
        _host.Platform.Locale = new(locale);
        var label = new TextNode();

        // The label joins the scene before the services are registered, so its translator must
        // cope with a sheet that arrives later.
        Start(() => _host.Root.Add(label).Add(new TextTranslator("Rose")));

        Assert.Equal((text, stored), (label.Text, Application.Settings.GetString("Language")));
    }

    [Fact]
    public void A_missing_key_is_observable_and_reported_once()
    {
        Start();
        List<string> missing = [];
        LocalizationService.KeyMissing += missing.Add;
        Assert.Equal(["<Tulip> missing!", "<Tulip> missing!"], [" Tulip".Translate(), "Tulip".Translate()]);
        _host.Wait(3);
        // After the wait the placeholder reads differently and the event is not raised again:
        // three lookups, two entries in the list, one report to the server.
        Assert.Equal("<Tulip> translation missing!", "Tulip".Translate());
        // The event is static, so a handler left behind would go on collecting keys from other
        // tests.
        LocalizationService.KeyMissing -= missing.Add;

        Assert.Equal(["Tulip", "Tulip"], missing);
        Assert.Single(_line.Paths, "/api/project/translation/importkeys");
        Assert.Equal(["Tulip"], _server.Transact(TranslationsFeature.ReportedKeys));
    }

    [Fact]
    public void The_highest_version_within_the_release_is_chosen()
    {
        var release = string.Join('.', Application.Version.Split('.')[..2]);
        string[] offered = ["0.9.9", $"{release}.999", $"{release}.1000", $"{release}.0.5", $"{release}.999"];

        var chosen = new LocalizationService().GetLatestVersion(
            offered.Select((version, index) => new LocalizationService.VersionMeta($"{index}", version, false, false, null)));

        Assert.Equal("1", chosen.Id);
    }

    [Fact]
    public void A_bundled_download_serves_offline()
    {
        WriteRose("server", "de", "serviert");
        Start().LoadTranslationToResources(SystemLanguage.German);
        // The stored code is in capitals here, whereas the service itself stores it in small
        // letters; both must lead to the same sheet.
        Application.Settings.Set("Language", "DE");
        _line.Tamper = _ => throw new HttpRequestException();
        _host.AllowErrors("Request error");

        Start();

        Assert.Equal("serviert", "Rose".Translate());
    }

    /// <summary>
    /// The text goes into the JSON unescaped, so it must not contain quotes or backslashes.
    /// </summary>
    private void WriteRose(string side, string language, string text) => File.WriteAllText(
        Path.Combine(_folder.CreateSubdirectory($"{side}/text/{language}").FullName, "a.json"), $$"""{"Rose":"{{text}}"}""");

    private LocalizationService Start(Action? buildScene = null)
    {
        _host.RestartHost();
        buildScene?.Invoke();
        var service = ServiceManager.Register<LocalizationService>();
        (service.LiveUrl, service.TranslationApiKey) = ("http://localhost/", SharedSettings.Shipped.TranslationKey);
        var announcements = 0;
        // The counter is attached before loading begins. Every Start therefore also checks that
        // the service announces itself exactly once, even when the network fails.
        service.EventLocalizationInitialized += () => announcements++;
        ServiceManager.Register<LanguageService>();
        var loading = ServiceManager.Register<LoadingService>();

        loading.InitializeLocation(splitLoading: false);
        _host.WaitUntil(() => loading.EveryThingInitialized, seconds: 6);

        Assert.Equal(1, announcements);
        return service;
    }

    private sealed class Line(HttpMessageHandler server) : DelegatingHandler(server)
    {
        public List<string> Paths { get; } = [];

        /// <summary>Answers a path in the server's place, or lets it through with null.</summary>
        public Func<string, Task<HttpResponseMessage>?> Tamper { get; set; } = _ => null;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // The path is noted before Tamper runs, so requests that fail are counted too.
            Paths.Add(request.RequestUri?.AbsolutePath ?? "");
            return Tamper(Paths[^1]) ?? base.SendAsync(request, cancellationToken);
        }
    }
}
