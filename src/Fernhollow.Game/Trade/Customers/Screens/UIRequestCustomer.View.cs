/*
 * Lays out the dialog that calls a customer: a card with a price and a card with a video side by
 * side, above a row with the time until the next arrival. Offer builds both cards to one pattern,
 * and the buttons and timer labels are fields because opening the screen and its countdown fill
 * them.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Trade.Customers.Screens;

public sealed partial class UIRequestCustomer
{
    private readonly Dialog _dialog = new("Header_RequestCustomer", DialogSize.Small);
    private readonly Label _timerHeader = new Label(TextStyle.Body).OneLine();
    private readonly Label _timer = new Label(TextStyle.Heading).OneLine();
    private readonly CurrencyButton _premiumButton = new() { Name = "Call for gems" };
    private readonly BaseButton _videoButton = new("Video");
    /// <summary>
    /// Kept so that Unlock can hide the whole card when adverts are disabled, and so that Offer can
    /// tell it from the paid card.
    /// </summary>
    private readonly Card _videoOffer = new();

    protected override Node Build()
    {
        _videoButton.Icon.Sprite = KitArt.Video;
        _videoButton.Icon.Active = true;
        return _dialog.With(
            new Label(TextStyle.Body, "Description_RequestCustomer"),
            new Row
            {
                Spacing = Gap.Medium,
                Children =
                [
                    Offer(new Card { Plate = Plate.CardSpecial }, "Customer_Painter", "RequestCustomer_Premium", _premiumButton),
                    Offer(_videoOffer, "Customer_Fisher", "RequestCustomer_Video", _videoButton),
                ],
            },
            new Row { Spacing = Gap.Small, Children = [new Icon(IconSize.Small, KitArt.Clock), _timerHeader, _timer] });
    }

    /// <summary>
    /// Any card other than _videoOffer gets the special portrait. The width is chosen when the
    /// dialog is built: 560 in landscape, 448 otherwise.
    /// </summary>
    private Card Offer(Card card, string picture, string textKey, Node button) => card.With(
        new CustomerPortrait(360).Show(SpriteService.GetSprite(SpriteAtlasName.CustomerAtlas, picture), special: card != _videoOffer),
        new Label(TextStyle.Small, textKey).Stretch().High(120),
        button).Wide(Landscape ? 560 : 448);
}
