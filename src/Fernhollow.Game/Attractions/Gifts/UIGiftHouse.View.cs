/*
 * Builds the gift house screen: a scrolling column of shelves above a row of buttons, with the
 * chest laid over it. Shelf gives each offer the same form, a picture, a title, a detail and its
 * actions, and follows the orientation together with InColumn. The nodes held in fields and
 * properties are those that Initialize wires or UpdateUI changes later.
 */
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Game.Attractions.Gifts;

public sealed partial class UIGiftHouse
{
    private const float ButtonWidth = 470;
    private const int LongestCode = 32;

    private readonly ProgressBar _videoProgress = new(), _loginProgress = new();
    /// <summary>
    /// Takes the login button's place until enough days are reached; UpdateUI shows one or the
    /// other.
    /// </summary>
    private readonly Label _loginPlaceholder = InColumn(new Label(TextStyle.Hint, "gifthouse_login_placeholder"));
    private readonly TextButton _socialButton = new TextButton("gifthouse_social_button", ButtonStyle.Blue).Compact();
    private readonly ChestAnimation _chest = new ChestAnimation().At(Anchor.Center).Hidden();
    /// <summary>
    /// Assigned in Build and used in OnOpened, which hides the shelf when adverts are disabled.
    /// Build has to run first.
    /// </summary>
    private Node _videoGroup = null!;

    /// <summary>
    /// Has no text of its own, because UpdateUI writes either the ready caption or the remaining
    /// wait.
    /// </summary>
    public TextButton SendButton { get; } = Action();

    public TextButton InviteButton { get; } = Action();

    public TextButton VideoButton { get; } = Action("gifthouse_ads_button", KitArt.Video);

    public TextButton LoginButton { get; } = Action("gifthouse_login_button");

    public TextButton CodeButton { get; } = Action("gifthouse_code_button");

    public TextField CodeField { get; } = new("gifthouse_code_placeholder") { CharacterLimit = LongestCode };

    public TextButton CrossPromoButton { get; } = new TextButton("CrossPromotion_Header", ButtonStyle.Blue).Compact();

    protected override Node Build()
    {
        // The amounts are put into the titles once, when the screen is built, so the config must
        // be loaded by then.
        var login = "gifthouse_login_title".TranslateFormatted(Config.GifthouseLoginCoins);
        var invite = "gifthouse_invite_title".TranslateFormatted(Config.GifthouseReferralCoins);
        _videoGroup = Shelf("video", "gifthouse_ads_title".TranslateFormatted(Config.GifthouseVideoCoins), _videoProgress, VideoButton);
        var dialog = new Dialog("GiftHouse", DialogSize.Large)
        {
            new ScrollArea
            {
                Shelf("code", "gifthouse_code_title".Translate(), CodeField, CodeButton),
                Shelf("login", login, _loginProgress, LoginButton, _loginPlaceholder),
                Shelf("send", "gifthouse_send_title".Translate(), Hint("gifthouse_send_hint"), SendButton),
                _videoGroup,
                Shelf("invite", invite, Hint("gifthouse_invite_hint"), InviteButton),
            },
            new ButtonRow { CrossPromoButton, _socialButton },
        };
        // The chest comes after the dialog so that it is drawn in front of it.
        return new Node { dialog, _chest }.Fill();
    }

    private static TextButton Action(string? key = null, Sprite? icon = null) => InColumn(new TextButton(key, icon: icon).Compact());

    private static Label Hint(string key) => new Label(TextStyle.Hint, key).Left();

    /// <summary>What stands in a column at the right in landscape is as wide as the text above it in portrait.</summary>
    private static T InColumn<T>(T node) where T : Node => Landscape ? node.Wide(ButtonWidth) : node;

    /// <summary>
    /// In landscape the actions join the row to the right of the text; in portrait they go into the
    /// text's own column, below the detail. The title must come in already translated, as it is set
    /// as plain text.
    /// </summary>
    private static ListRow Shelf(string picture, string title, Node detail, params Node[] actions)
    {
        var facts = new Section { Spacing = Gap.Tiny, Children = [new Label(TextStyle.Strong) { Text = title }.Left(), detail] };
        var shelf = new ListRow { new Image(Art.Get($"GiftHouse/{picture}")).Sized(Landscape ? 210 : 170), facts };
        (Landscape ? (Node)shelf : facts).With(actions);
        return shelf;
    }
}
