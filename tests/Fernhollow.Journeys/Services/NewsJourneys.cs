/*
 * Checks that the news screen opens by itself after a start, shows its entries with their links,
 * and comes once a day. Both tests use the server's own content folder; the first also changes the
 * entries' start.
 */
using Fernhollow.Game.Services.News;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Journeys.Services;

public sealed class NewsJourneys
{
    /// <summary>
    /// Loaded on first use and then shared by both tests, so the content folder is read once.
    /// </summary>
    private static readonly Lazy<GameData> s_withNews = new(() => GameData.Load(new ServerOptions().ContentFolder));

    [Theory, BothLayouts]
    public void The_news_open_with_a_dot_for_each_entry_and_link_to_the_servers_pages(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape, data: _ => s_withNews.Value.With("services/News", news =>
        {
            // Gives all entries a start in the past, so that the count of four dots does not
            // depend on the clock.
            foreach (var entry in news)
            {
                entry["Start"] = "2020-01-01";
            }
        }));
        var news = game.Screen<UINews>();
        var dots = game.FindAll<TabEntryData>(news);
        Assert.Equal(4, dots.Count);
        game.AssertShows("The gate is open");
        Assert.False(game.Shows("Open_Link_Button_Text".Translate()));
        game.Snapshot(nameof(UINews));

        game.Click(dots[^1]);
        game.Click("What the game stores");
        Assert.Equal("http://fernhollow.test/pages/privacy", Assert.Single(game.Platform.OpenedUrls).AbsoluteUri);
        game.Snapshot($"{nameof(UINews)}-link");

        game.Click("Close", news);
        game.WaitUntilClosed<UINews>();
    }

    [Fact]
    public void The_news_come_once_a_day()
    {
        using var game = Play.AfterTutorial(data: _ => s_withNews.Value);
        game.Screen<UINews>();

        GameManager.Instance.ReloadScene(save: true);
        game.WaitForReload();
        game.Restart();
        game.Wait(3);
        Assert.False(game.IsOpen<UINews>());
        // Neither the reload nor the restart may add a call on the same day; the recorded calls
        // outlast both, so a day later the count reaches two.
        Assert.Single(game.Network.Calls, path => path.StartsWith("tv_partner", StringComparison.Ordinal));

        game.Restart(away: TimeSpan.FromDays(1));
        game.WaitUntil(() => game.Network.Calls.Count(path => path.StartsWith("tv_partner", StringComparison.Ordinal)) == 2);
    }
}
