/*
 * Lays out the purchase of one product: picture and name beside the amount, with stock and prices
 * below it and the buy button at the foot. The fields are filled at opening and whenever the
 * amount changes.
 */
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Trade.Store;

public sealed partial class UIStoreDetail
{
    private readonly Dialog _dialog = new("StoreDetail_Header");
    private readonly StoreTile _tile = new(Landscape ? 360 : 220);
    /// <summary>
    /// Wraps the tile, so that a click on the picture closes the dialog.
    /// </summary>
    private readonly PlainButton _productButton = new();
    private readonly Label _name = new Label(TextStyle.Heading).OneLine(), _biome = new Label(TextStyle.Hint).OneLine();
    private readonly Label _offered = new Label(TextStyle.Heading).OneLine();
    /// <summary>
    /// The first is the configured price of one unit, the second what the chosen amount costs this
    /// player.
    /// </summary>
    private readonly CoinAmount _price = new(), _total = new();
    /// <summary>
    /// Shown only if the chosen amount exceeds the free storage.
    /// </summary>
    private readonly Label _noRoom = new(TextStyle.Hint, "StoreDetail_NoRoom");
    private readonly Label _freeLeft = new Label(TextStyle.Hint) { Color = Palette.Plenty }.OneLine();

    /// <summary>
    /// Public because the lesson reads the value and highlights the plus button.
    /// </summary>
    public NumberChoice Amount { get; } = new("StoreDetail_AmountText");

    public CurrencyButton BuyButton { get; } = new();

    protected override Node Build() => _dialog.With(
        new Split
        {
            new LinearGroup(Landscape ? Axis.Vertical : Axis.Horizontal)
            {
                Spacing = Gap.Medium,
                Children = [_productButton.With(_tile), new Column { _name, _biome }],
            }.AtLeast(480),
            new Section
            {
                Amount,
                new Card
                {
                    new FactRow("StoreDetail_StorageText", _offered),
                    new FactRow("Price", _price),
                    new FactRow("TotalPrice", _total),
                    _freeLeft,
                },
            },
        },
        _noRoom,
        new ButtonRow { BuyButton });
}
