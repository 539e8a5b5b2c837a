/*
 * Shows one guild to a player from outside and lets them ask to join it. OnOpened sets the join
 * button from the guild's application type and from the player's own requests. A press starts the
 * wait for an answer and then calls Guilds. For an open guild the answer leads to loading the
 * guild overview, and that event closes the screen; for other types the screen closes straight
 * away. Both failure events only end the wait, so the player can try again.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Joining;

/// <summary>The guild that a player looks at from outside.</summary>
public sealed record GuildApplicationData(GuildRecord Guild) : IPopupData;

/// <summary>One guild's card and description, with the way in that it allows.</summary>
public sealed class UIGuildApplication : Screen<GuildApplicationData>
{
    private readonly Dialog _dialog = new(size: DialogSize.Small);
    private readonly GuildButton _card = new();
    private readonly TypedTextCard _description = new(400);
    private readonly TextButton _join = new() { Name = "Join" };

    protected override Node Build() => _dialog.With(_card, _description, new ButtonRow { _join });

    protected override void Initialize()
    {
        _join.Clicked.Add(AddApplication);
        Guilds.OnApplicationAdd += HandleApplicationAdd;
        Guilds.OnOverviewLoad += CloseOnAnswer;
        Guilds.OnApplicationAddFail += _ => StopAwaiting();
        Guilds.OnOverviewLoadFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        var guild = Data.Guild;
        (_dialog.Title.Literal().Text, _description.Text) = (guild.Name, guild.Description);
        _card.SetGuild(guild, GuildButtonType.Static);

        // The list holds received invitations as well as sent applications, so either kind from
        // this guild disables the button.
        var isRequested = Guilds.UserGuildApplications.Exists(application => application.GuildId == guild.Id);
        _join.Interactable = !isRequested && guild.Application != ApplicationType.off;
        // The requested case must stay first: an open guild that was already asked would otherwise
        // read as open.
        _join.Text = (guild.Application switch
        {
            _ when isRequested => "Button_JoinGuild_Already_Requested",
            ApplicationType.open => "Button_JoinGuild_Open",
            ApplicationType.off => "Button_JoinGuild_Closed",
            _ => "Button_JoinGuild_On",
        }).Translate();
    }

    private void AddApplication()
    {
        AwaitAnswer();
        Guilds.AddApplication(Data.Guild, GameManager.User.Id);
    }

    // The event also answers the invitations that the player sends later.
    private void HandleApplicationAdd()
    {
        // IsAwaiting tells this screen's own request from one made elsewhere. In the open case the
        // wait goes on until the overview loads or fails.
        if (IsAwaiting && Data.Guild.Application == ApplicationType.open)
        {
            Guilds.LoadGuildOverview();
        }
        else if (IsAwaiting)
        {
            CloseOnAnswer();
        }
    }
}
