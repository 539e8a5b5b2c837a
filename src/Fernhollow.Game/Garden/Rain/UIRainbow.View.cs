/*
 * Declares the controls of the storm shop and arranges them in two sections, one for buying a
 * storm in either of two currencies, the other for upgrading it or visiting friends. Prices,
 * changing texts and click actions are not set here: Refresh fills them in from the config and the
 * player's state.
 */
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Garden.Rain;

public sealed partial class UIRainbow
{
    private readonly CurrencyInfoPart _currencies = new();
    private readonly Label _description = new(TextStyle.Heading), _timer = new(TextStyle.Hint);
    /// <summary>
    /// The time saved at the current level and at the next one; at the top level the second label
    /// says that the maximum is reached.
    /// </summary>
    private readonly Label _actualReduction = new(TextStyle.Strong), _nextReduction = new(TextStyle.Strong) { Color = Palette.Plenty };
    private readonly TextButton _moneyButton = new TextButton().Named("Storm for rainbow coins");
    private readonly TextButton _premiumButton = new TextButton(style: ButtonStyle.Blue).Named("Storm for gems");
    private readonly CurrencyButton _upgradeButton = new CurrencyButton().Compact().Named("Upgrade");
    /// <summary>
    /// Its text and action depend on whether the friends feature is unlocked, which
    /// SetupVisitButton decides.
    /// </summary>
    private readonly TextButton _visitButton = new TextButton().Compact().Named("Visit");

    protected override Node Build() => new Dialog("Header_Rainbow", DialogSize.Large)
    {
        _currencies,
        new Split
        {
            new Section
            {
                // The orientation is read while the node is being built, here and in Illustration.
                new Image(Art.Get("Weather/rainbow")).High(Landscape ? 480 : 300),
                new Label(TextStyle.Body, "Rainbow_DescriptionHeader"),
                _description,
                new ButtonRow { _moneyButton, _premiumButton },
                _timer,
            },
            new Section
            {
                new Card
                {
                    new Label(TextStyle.Heading, "Rainbow_UpgradeHeader"),
                    Illustration("Weather/stronger"),
                    new Row { Spacing = Gap.Medium, Children = [_actualReduction, new Icon(IconSize.Tiny, KitArt.Right), _nextReduction] },
                    _upgradeButton,
                },
                new ListRow { Illustration("IconAtlas/Feature_Relationships", IconSize.Medium), FriendsHint(), _visitButton },
            },
        },
    }.WithRibbon(Palette.Blue);

    // Portrait has no room for them.
    private static Icon Illustration(string address, IconSize size = IconSize.Large) => new(size, Art.Get(address)) { Active = Landscape };

    private static Label FriendsHint() => new Label(TextStyle.Small, "Rainbow_FriendDescription").Left().Grow();
}
