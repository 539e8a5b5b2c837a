/*
 * Lays out the settings dialog from cards that small builder methods make. Build sorts the cards
 * into groups and arranges them by orientation: two columns in landscape, one long scroll area
 * when upright. Nodes that change later are fields, filled and wired by the other half of the
 * class; what the static builders make is set once and then left alone.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Services.Portal;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Preferences;

public sealed partial class UISettings
{
    private const float LandscapeHeight = 1290;

    private readonly Dialog _dialog = new("Settings_header", DialogSize.Large);
    private readonly AvatarObject _avatar = new AvatarObject().Sized((float)IconSize.Large);
    private readonly Label _name = new Label(TextStyle.Heading).Literal().OneLine().Left();
    /// <summary>
    /// Pencil is read here, as the screen is constructed, so the orientation at that time decides
    /// whether the button has an icon.
    /// </summary>
    private readonly TextButton _nameButton = new TextButton("Settings_ChangeName", icon: Pencil).Compact();
    private readonly TextButton _avatarButton = new TextButton("Settings_ChangeAvatar", icon: Pencil).Compact();
    private readonly TextButton _transferButton = new TextButton("Settings_TransferAccount", ButtonStyle.Blue).Compact();
    private readonly TextButton _boosterLogButton = new TextButton("Settings_Boosterlog", ButtonStyle.Blue).Compact();
    private readonly TextButton _consentButton = new TextButton("Button_Consent", ButtonStyle.Blue).Compact();
    /// <summary>
    /// Has no caption of its own; WireButtons hands the button and its label to the account
    /// deletion service.
    /// </summary>
    private readonly TextButton _deleteButton = new TextButton(style: ButtonStyle.Red).Compact();
    private readonly KnobSlider _volume = new();
    private readonly SwitchCard _toggles = new("Settings_Game"), _reminders = new("Settings_Reminders");
    /// <summary>
    /// Null on the live server, and then left out of both layouts. The initializer runs with the
    /// screen's construction, so GameManager.Instance and the configuration must be ready by then.
    /// </summary>
    private readonly DeveloperMenu? _developerMenu = GameManager.Instance.UseLive ? null : new DeveloperMenu();

    // Upright, the buttons only have room for their captions.
    private static Sprite? Pencil => Landscape ? KitArt.Edit : null;

    protected override Node Build()
    {
        // The cards are made before the layout is chosen, and one branch alone takes them, so no
        // node gets two parents.
        Node[] preferences = [VolumeRow(), _toggles], account = [PortalTemplates.AccountView(), AccountCard(), Identity(), Links()];
        Node[] details = _developerMenu is null ? [_reminders] : [_reminders, _developerMenu];
        // In landscape the profile and the account stand still on the left, while the volume,
        // switches and reminders scroll on the right. Upright, the order is profile, preferences,
        // account and details, which puts the reminders, and the developer menu if there is one,
        // at the very end.
        return _dialog.With(Landscape
            ? new Split
            {
                new Section().With([Profile(), .. account]),
                new Section { Scrolling([.. preferences, .. details]) }.Stretch(),
            }.High(LandscapeHeight)
            : Scrolling([Profile(), .. preferences, .. account, .. details]));
    }

    private static ScrollArea Scrolling(Node[] cards) =>
        new ScrollArea(content: new Section { Alignment = Anchor.Top }.With([.. cards])).Grow();

    /// <summary>
    /// Both buttons start from a width of zero and grow, so that a long caption doesn't take room
    /// from its neighbour.
    /// </summary>
    private static Row Pair(Button left, Button right) =>
        new() { Spacing = Gap.Small, Children = [left.Wide(0).Grow(), right.Wide(0).Grow()] };

    /// <summary>
    /// Facts for a support request, read while the dialog is built and not refreshed at later
    /// openings.
    /// </summary>
    private static Panel Identity() => new(Plate.Well)
    {
        Spacing = 0,
        StretchChildren = true,
        Children =
        [
            Fact("SupportKey", GameManager.User.SupportKey),
            Fact("TolvanId", GameManager.User.PaymentUserId),
            Fact("AppVersion", Application.Version),
        ],
    };

    /// <summary>
    /// The caption grows and so pushes the value to the far end of the row. The value is set as
    /// literal text, while the caption is given as a key.
    /// </summary>
    private static Row Fact(string key, string value) =>
        [new Label(TextStyle.Hint, key).Left().Grow(), new Label(TextStyle.Small) { Text = value }.Literal()];

    private static Row Links() =>
    [
        Link("Button_Terms", Pages.Terms),
        Link("Button_Privacy", Pages.Privacy),
        Link("Button_Imprint", Pages.Imprint),
        Link("Button_EngineLegal", Pages.Licences),
    ];

    private static LinkButton Link(string key, string page)
    {
        var link = new LinkButton(key);
        link.Clicked.Add(() => WebPages.Open(page));
        return link;
    }

    /// <summary>
    /// Name and avatar stay blank here; ShowPlayer fills them at each opening and after a change.
    /// </summary>
    private ListRow Profile() => [_avatar, new Section { _name, Pair(_nameButton, _avatarButton) }];

    private ListRow VolumeRow() => [new Label(TextStyle.Strong, "Settings_MusicVolume"), _volume.Grow()];

    private Card AccountCard() => new()
    {
        StretchChildren = true,
        Children =
        [
            new Label(TextStyle.Heading, "Settings_premium_header").Left(),
            Pair(_transferButton, _boosterLogButton),
            Pair(_consentButton, _deleteButton),
        ],
    };
}
