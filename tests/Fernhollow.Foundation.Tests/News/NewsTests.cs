/*
 * Drives NewsService against a fake web server and a TestHost. Recorder is the service under test,
 * with its popups collected in Shown instead of opened, and NewsWeb answers by file extension: the
 * list for .php, a small picture for .png and 404 for the rest. A test sets the list first and
 * then calls Load, which adds the service to the host, requests the news and steps the host until
 * the answers are in.
 */
using System.Net;
using Fernhollow.Engine.Drawing;
using Fernhollow.Foundation.News;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.News;

public sealed class NewsTests : IDisposable
{
    private readonly NewsWeb _web = new();
    private readonly TestHost _host;

    /// <summary>
    /// Field initializers run before this body, so _web exists when the host takes it as its HTTP
    /// handler.
    /// </summary>
    public NewsTests() => _host = new TestHost(options => options with { Http = _web });

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Only the last extension is dropped, so spring.v2 keeps its dot. Backslashes and colons
    /// become underscores, which leaves one plain file name that cannot climb out of the folder.
    /// </summary>
    [Theory]
    [InlineData("http://news.test/a/spring.v2.png", "spring.v2")]
    [InlineData("http://news.test/spring", "spring")]
    [InlineData(@"http://news.test/..\..\C:evil.png", ".._.._C_evil")]
    public void A_cache_name_stays_in_its_folder(string address, string name) =>
        Assert.Equal(name, NewsService.CreateNewImageHash(address));

    /// <summary>
    /// The expected number is out of two attempts to open the list.
    /// </summary>
    [Theory]
    [InlineData(ShowFrequency.DoNotShow, 0)]
    [InlineData(ShowFrequency.OncePerDay, 1)]
    [InlineData(ShowFrequency.OncePerSession, 1)]
    [InlineData(ShowFrequency.EveryMainScene, 2)]
    public void The_frequency_decides_how_often_the_list_is_shown(ShowFrequency frequency, int times)
    {
        var news = Load(new Recorder { NewsFrequency = frequency });
        news.OpenNewsManually();
        news.OpenNewsManually();
        Assert.Equal(times, news.Shown.Count);
    }

    [Fact]
    public void A_link_from_the_server_opens_only_if_it_is_a_web_page()
    {
        // On Unix, .NET parses /bin/sh as an absolute file address, so checking for an absolute
        // address is not enough; the scheme has to be checked as well.
        _web.List = """[{"url":"file:///bin/sh"},{"url":"/bin/sh"},{"url":"javascript:alert(1)"},{"url":"https://news.test/a"}]""";
        Load(new Recorder()).CreateAllNewsPopupData().ForEach(entry => entry.DelegateOpenNewsUrl?.Invoke(entry));
        Assert.Equal("https://news.test/a", Assert.Single(_host.Platform.OpenedUrls).AbsoluteUri);
    }

    [Theory]
    [InlineData("[]")]
    [InlineData("<html>")]
    public void An_empty_or_garbled_list_is_a_harmless_failure(string list)
    {
        // An empty list and text that is not JSON end alike: one failure event, and nothing to
        // open.
        _web.List = list;
        var news = new Recorder();
        var failures = new List<string>();
        news.EventLoadNewsFail += failures.Add;
        Assert.False(Load(news).OpenNewsManually());
        Assert.Equal(["load_news_fail"], failures);
    }

    [Fact]
    public void A_picture_is_cached_until_its_news_ends_and_a_missing_one_holds_nothing_up()
    {
        var end = TestHost.StartTime.AddDays(1).ToUnixTimeSeconds();
        _web.List = $$"""[{"end":{{end}},"img_path":"http://news.test/rose.png"},{"img_path":"http://news.test/gone.jpg"}]""";
        var first = new Recorder { NewsFrequency = ShowFrequency.EveryMainScene };
        // Asked for before anything is loaded, so the list has to appear once loading is done. The
        // picture answered with 404 leaves its entry without a sprite but does not hold back the
        // list.
        first.TryShowNews();
        Assert.Equal([true, false], Assert.Single(Load(first).Shown).Select(entry => entry.Sprite is not null));

        var second = new Recorder();
        // The second service takes over the first one's saved state and finds the picture in the
        // cache, so the server still counts one picture sent.
        second.Deserialize(first.Serialize());
        Assert.NotNull(Load(second).CreateAllNewsPopupData()[0].Sprite);
        Assert.Equal(1, _web.PicturesSent);

        // Two days later the news, which ended after one, has expired: its picture is gone from
        // the saved state and from the cache folder.
        _host.Clock.Advance(TimeSpan.FromDays(2));
        Assert.DoesNotContain("rose", second.Serialize());
        Assert.Empty(Directory.GetFiles(NewsService.CacheFolder));
    }

    private Recorder Load(Recorder news)
    {
        // The service has to be on the host before loading, since the steps below carry the
        // requests forward.
        _host.Add(news).LoadNews("en");
        _host.Step(10);
        return news;
    }

    private sealed class Recorder : NewsService
    {
        public Recorder() => BaseUrl = "http://news.test";

        public List<List<NewsPopupData>> Shown { get; } = [];

        protected override void OpenNewsPopups(List<NewsPopupData> news) => Shown.Add(news);
    }

    private sealed class NewsWeb : HttpMessageHandler
    {
        public string List { get; set; } = """[{"heading":"Spring"}]""";

        public int PicturesSent { get; private set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var kind = Path.GetExtension(request.RequestUri?.AbsolutePath);
            // Counts pictures the server was asked for, which tells a cache hit from a new
            // download.
            PicturesSent += kind == ".png" ? 1 : 0;
            return Task.FromResult(kind switch
            {
                ".php" => new HttpResponseMessage { Content = new StringContent(List) },
                ".png" => new HttpResponseMessage { Content = new ByteArrayContent(new Texture(2, 2).EncodePng()) },
                _ => new HttpResponseMessage(HttpStatusCode.NotFound),
            });
        }
    }
}
