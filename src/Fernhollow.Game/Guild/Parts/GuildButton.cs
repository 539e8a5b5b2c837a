/*
 * Draws a guild as a coloured card and decides what a click on it does. SetGuild serves
 * suggestions and static cards, SetApplication serves the player's own requests, and both go
 * through Show, which resets the card and stores guild and type. SetApplication then adds the
 * answer buttons. The click handler reads the stored type: a suggestion opens the application
 * popup, a request unfolds its answers.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Joining;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>What a guild's card is for.</summary>
public enum GuildButtonType { Application, ReceivedRequest, SentRequest, Suggestion, Static }

/// <summary>A guild's card, in the guild's colour: emblem, name, experience and members.</summary>
public sealed class GuildButton : SubButtonBase
{
    private readonly GuildLogo _logo = new(180);
    private readonly Label _name = new Label(TextStyle.Heading).Literal().Left().Wide(0).Stretch();
    private readonly Label _tag = new Label(TextStyle.Hint).OneLine();
    private readonly IconAmount _experience = new(CurrencyIds.GuildPoints, TextStyle.Strong, IconSize.Tiny);
    private readonly IconAmount _members = new(null, TextStyle.Strong, IconSize.Tiny) { Icon = { Sprite = GuildArt("Members") } };
    private readonly Icon _toggle = new(IconSize.Tiny, KitArt.Down);
    /// <summary>
    /// Kept for the click handler, which is attached once and must act on whatever the card shows
    /// at that moment.
    /// </summary>
    private GuildButtonType _type;

    public GuildButton()
    {
        Arrow = _toggle;
        Spacing = Gap.Tiny;
        StretchesAcross = true;
        var facts = new Row { Spacing = Gap.Medium, Alignment = Anchor.Left, Children = [_experience, _members, _tag] };
        this.With(Card.With(_logo, new Section { Spacing = Gap.Tiny, Children = [_name, facts] }.Wide(0).Grow(), _toggle), ButtonParent);
        Card.Clicked.Add(OnGuildButtonClicked);
    }

    public CardButton Card { get; } = new(Axis.Horizontal);

    public GuildRecord? Guild { get; private set; }

    public void SetGuild(GuildRecord guild, GuildButtonType type)
    {
        // A request set this way would show an arrow but have no answers to unfold, so it is
        // refused.
        if (type is not (GuildButtonType.Suggestion or GuildButtonType.Static))
        {
            throw new ArgumentException("Wrong method for application ui, use SetApplication() instead!", nameof(type));
        }

        Show(guild, type);
    }

    /// <summary>Shows one of the player's invitations or applications, with the answers that they can give.</summary>
    public void SetApplication(GuildApplication application, GuildButtonType type)
    {
        // A request without its guild is drawn from an empty record rather than failing.
        Show(application.Guild ?? new(), type);
        // The player can accept or decline what they received. Every other type gets the button to
        // revoke, so callers should pass one of the two request types.
        if (type == GuildButtonType.ReceivedRequest)
        {
            SetSubButton(Answer(ApplicationState.accept), "Guild_User_Application_Confirm", "icon_haken", 0);
            SetSubButton(Answer(ApplicationState.decline), "Guild_User_Application_Decline", "icon_x", 0);
        }
        else
        {
            SetSubButton(Answer(ApplicationState.revoke), "Guild_User_Application_Revoke", "icon_undo", 0);
        }

        // Each button holds on to its own application and state, and posts them only when clicked.
        Action Answer(ApplicationState state) => () => GuildManager.Await(() => Guilds.ConfirmApplication(application, state));
    }

    private void Show(GuildRecord guild, GuildButtonType type)
    {
        // Runs before anything is set. SetApplication adds its answers only after Show has
        // returned, so this reset cannot touch them.
        Reset();
        (Guild, _type) = (guild, type);
        // A static card takes no clicks, so OnGuildButtonClicked is not reached from it.
        Card.Interactable = type != GuildButtonType.Static;
        // The arrow appears only on the types that have answers to unfold.
        _toggle.Active = type is GuildButtonType.ReceivedRequest or GuildButtonType.SentRequest;
        _logo.SetLogo(guild.Logo);
        (_name.Text, _tag.Text) = (guild.Name, guild.Tag);
        _experience.Label.Text = CurrencyHelper.GetAmountFormated(guild.Experience);
        _members.Label.Text = guild.MembersText;
        Card.Plate = PlateOf(GuildManager.GetBackgroundColorString(guild.BackgroundColor));
    }

    /// <summary>
    /// Expects the colour as a hex string, which is what GetBackgroundColorString supplies for a
    /// guild.
    /// </summary>
    internal static Plate PlateOf(string color) =>
        Plate.Of(new PlateLook(SpriteService.GetColorByHex(color), 36) { Edge = Palette.Wood.Top, EdgeWidth = 5 });

    private void OnGuildButtonClicked()
    {
        // Only a suggestion leads to the popup, which needs the guild that Show stored. Otherwise
        // the click folds the answers in or out.
        if (_type == GuildButtonType.Suggestion && Guild is { } guild)
        {
            GameManager.OpenPopup<UIGuildApplication>(new GuildApplicationData(guild));
        }
        else
        {
            Toggle();
        }
    }
}
