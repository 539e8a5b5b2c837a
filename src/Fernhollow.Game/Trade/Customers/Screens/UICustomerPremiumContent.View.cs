/*
 * Creates and arranges the controls for a visitor's offer. The constructor calls Build once, and
 * the other half of the class refills the same controls for each offer, so nothing here depends on
 * a particular visitor.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Trade.Customers.Screens;

public sealed partial class UICustomerPremiumContent
{
    private const float TileSide = 220;

    /// <summary>
    /// The side is chosen when the content is created, 600 in landscape and 340 otherwise, and is
    /// not read again.
    /// </summary>
    private readonly CustomerPortrait _portrait = new(GameSettings.Current.Landscape ? 600 : 340);
    private readonly Label _header = new(TextStyle.Heading);
    private readonly Label _support = new(TextStyle.Small, "ClientOffer_Support");
    private readonly Label _timer = new Label(TextStyle.Small).OneLine();
    private readonly Label _paymentInfo = new(TextStyle.Hint, "premiumshop_paymentinfo");
    private readonly Grid _rewards = new() { Spacing = Gap.Small, AlignLastRow = true, StretchesAcross = true };
    private readonly IconButton _previewButton = new IconButton(KitArt.Info, side: 110).Named("Preview");
    private readonly CurrencyButton _buyButton = new() { Name = "Buy" };
    /// <summary>
    /// Sits on the buy button and is shown or hidden together with _oldPrice, as both make sense
    /// only for a reduced offer.
    /// </summary>
    private readonly Badge _discount = new();
    private readonly Label _oldPrice = new(TextStyle.Hint);

    public BaseButton SkipButton { get; } = new("ClientOffer_Decline", ButtonStyle.Red);

    private void Build() => this.With(
        new Split
        {
            _portrait,
            new Section
            {
                new Row { Spacing = Gap.Medium, Children = [_header, _previewButton] },
                _support,
                new Panel(Plate.Well) { _rewards },
                _timer,
                _oldPrice,
            },
        },
        new ButtonRow { SkipButton, _buyButton.With(_discount) },
        _paymentInfo);
}
