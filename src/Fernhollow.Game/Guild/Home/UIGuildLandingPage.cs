/*
 * Shows the guild's card and its news feed, with one button that leads on to UIGuildOverview and
 * closes this page with the rest.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Guild.Talk;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Home;

/// <summary>The guild's card and news, and the way in. The game goes straight to the overview instead.</summary>
public sealed class UIGuildLandingPage : Screen, IMemberScreen
{
    private readonly GuildButton _card = new();
    private readonly RowList<GuildNewsEntry> _feed = new();
    private readonly TextButton _enter = new("Guild_Enter");

    protected override Node Build() => new Dialog("Your_Guild")
    {
        _card,
        new Label(TextStyle.Strong, "Guild_News"),
        _feed,
        new ButtonRow { _enter },
    };

    protected override void Initialize() => _enter.Clicked.Add(() => GameManager.OpenPopup<UIGuildOverview>(closeOthers: true));

    /// <summary>
    /// Both parts are filled at each opening and listen to no event, so news that arrives while the
    /// page is open appears the next time. The player must be in a guild, since the card is drawn
    /// from OwnGuild.
    /// </summary>
    protected override void OnOpened()
    {
        _card.SetGuild(OwnGuild, GuildButtonType.Static);
        _feed.Show(Guilds.GuildNewsFeed, (row, news) => row.SetEntry(news.Type, news.Data));
    }
}
