/*
 * Serves as the starting point for a player without a guild: it lists the top guilds and opens the
 * screens for searching, founding and requests. Events from Guilds redraw the list and the request
 * count, which are both read from Guilds and not stored here. When a guild overview loads while
 * this screen is shown, it opens the overview in place of the other popups.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Joining;

/// <summary>What the guild hall offers a player who has no guild: the best guilds, a search, founding, and their requests.</summary>
public sealed class UIGuildless : Screen
{
    private readonly RowList<GuildButton> _guilds = new("Guild_None_Yet");
    private readonly Badge _requestCount = new();
    private readonly TextButton _requests = new("Requests_Button_Guild_Guildless", ButtonStyle.Blue);
    private readonly TextButton _find = new("Find_Button_Guild_Guildless", ButtonStyle.Blue);
    private readonly TextButton _create = new("Create_Button_Guild_Guildless");

    protected override Node Build() => new Dialog("Header_Guild_Guildless")
    {
        new Row { Spacing = Gap.Medium }.With(
            new Icon(IconSize.Large, GuildArt("Members")),
            new Section
            {
                new Label(TextStyle.Heading, "Description_Header_Guild_Guildless").Left(),
                new Label(TextStyle.Small, "Description_Guild_Guildless").Left(),
            }),
        new Label(TextStyle.Strong, "Content_Header_Guild_Guildless"),
        _guilds,
        new ButtonRow { _requests.Compact().With(_requestCount), _find.Compact(), _create.Compact() },
    };

    protected override void Initialize()
    {
        _find.Clicked.Add(() => GameManager.OpenPopup<UISearchGuild>());
        _create.Clicked.Add(() => GameManager.OpenPopup<UIGuildCreation>());
        _requests.Clicked.Add(OnRequestButtonClick);
        Guilds.OnApplicationAdd += SetRequestNotification;
        // The event's two arguments are not needed, because the count is read from the whole list.
        Guilds.OnApplicationConfirm += (_, _) => SetRequestNotification();
        Guilds.OnLoadUserRequests += SetRequestNotification;
        Guilds.OnLoadTopGuild += RefreshTopGuild;

        // It stays open below the screens for joining and founding, which only have to close.
        Guilds.OnOverviewLoad += this.WhileShown(HandleLoadOverview);
    }

    protected override void OnOpened()
    {
        // Draws what is already held, so the screen has content before the load below is answered.
        // The load events then draw it again.
        SetRequestNotification();
        RefreshTopGuild();

        // The lists are those of the start, when the guild hall may still have been locked.
        Guilds.LoadGuildlessMethods();
    }

    private static void HandleLoadOverview() => GameManager.OpenPopup<UIGuildOverview>(closeOthers: true);

    /// <summary>
    /// The count takes in both kinds of request: two invitations and one sent application give 3.
    /// </summary>
    private void SetRequestNotification() => _requestCount.ShowCount(Guilds.UserGuildApplications.Count);

    private void RefreshTopGuild() => _guilds.Show(Guilds.TopGuilds, (card, guild) => card.SetGuild(guild, GuildButtonType.Suggestion));

    private void OnRequestButtonClick()
    {
        // Looking at the requests hides the badge although the list has not changed. The next
        // request event or opening hands it the full count again.
        _requestCount.Active = false;
        GameManager.OpenPopup<UIGuildUserApplications>();
    }
}
