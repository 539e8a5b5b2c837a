/*
 * Lists the guild's news entries and offers a button that opens UIGuildAddNews. OnOpened fills the
 * list, and it runs again when an entry is added while this screen is shown.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Talk;

/// <summary>The guild's news feed.</summary>
public sealed class UIGuildNews : Screen, IMemberScreen
{
    private readonly RowList<GuildNewsEntry> _feed = new();
    private readonly TextButton _add = new("Guild_AddNews", icon: KitArt.Edit);

    protected override Node Build() => new Dialog("Guild_News") { _feed, new ButtonRow { _add } };

    protected override void Initialize()
    {
        _add.Clicked.Add(() => GameManager.OpenPopup<UIGuildAddNews>());
        // Reusing OnOpened means that a new entry also rechecks the right and scrolls the feed
        // back to its start.
        var refill = this.WhileShown(OnOpened);
        Guilds.OnAddNews += _ => refill();
    }

    protected override void OnOpened()
    {
        _add.Active = Guilds.HasRight(MemberRight.add_news);
        _feed.Show(Guilds.GuildNewsFeed, (row, news) => row.SetEntry(news.Type, news.Data));
        _feed.ScrollToStart();
    }
}
