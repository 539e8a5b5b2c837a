using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Trade.Store;

public sealed partial class UIStoreDetail
{
    private readonly Dialog _dialog = new("StoreDetail_Header");
    private readonly StoreTile _tile = new(Landscape ? 360 : 220);
    private readonly PlainButton _productButton = new();
    private readonly Label _name = new Label(TextStyle.Heading).OneLine(), _biome = new Label(TextStyle.Hint).OneLine();
    private readonly Label _offered = new Label(TextStyle.Amount).OneLine();
    private readonly IconAmount _price = new(CurrencyIds.Money, size: IconSize.Tiny), _total = new(CurrencyIds.Money, size: IconSize.Tiny);
    private readonly Label _noRoom = new(TextStyle.Hint, "StoreDetail_NoRoom");
    private readonly Label _freeLeft = new Label(TextStyle.Hint) { Color = Palette.Plenty }.OneLine();
    private readonly Section _choice = new() { Spacing = Gap.Small };

    public TextField AmountInputField { get; } = new TextField().ForAmounts(digits: 4).Wide(280);

    public KnobSlider AmountSlider { get; } = new() { WholeNumbers = true };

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
                _choice.With(
                    Fact("StoreDetail_AmountText", AmountInputField),
                    new Row
                    {
                        Spacing = Gap.Medium,
                        Children =
                        [
                            new Store_ButtonPress(AmountSlider, Store_ButtonPress.ButtonAction.Decrease),
                            new Column { AmountSlider }.Grow(),
                            new Store_ButtonPress(AmountSlider, Store_ButtonPress.ButtonAction.Increase),
                        ],
                    }),
                new Card { Fact("StoreDetail_StorageText", _offered), Fact("Price", _price), Fact("TotalPrice", _total), _freeLeft },
            },
        },
        _noRoom,
        new ButtonRow { BuyButton });

    private static Row Fact(string key, Node value) => new Row { new Label(TextStyle.Body, key).Left().Grow(), value }.Stretch();
}
