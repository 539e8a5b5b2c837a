/*
 * Lays out the dialog for using a kept offer: its icon and remaining time on one side, the held
 * and chosen amounts on the other. The other part of the class fills the texts, adds the amount
 * buttons and keeps the field and the day count in step.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Premium.Inventory;

public sealed partial class UIInventoryItem
{
    private readonly Dialog _dialog = new Dialog().WithRibbon(Palette.Blue);
    private readonly Icon _icon = new(IconSize.Huge);
    private readonly Label _timeLeft = new Label(TextStyle.Strong).OneLine();
    private readonly Label _held = new(TextStyle.Heading), _days = new(TextStyle.Heading);
    /// <summary>
    /// Limits typing to four digits. The number held is a separate limit, applied in Choose.
    /// </summary>
    private readonly TextField _amountField = new TextField().ForAmounts(digits: 4).Named("Amount");
    /// <summary>
    /// Empty here, as Initialize adds the steps and the two buttons for everything and nothing.
    /// </summary>
    private readonly AmountButtons _amountButtons = new();
    private readonly BaseButton _shopButton = new("Button_Inventory_Buy", ButtonStyle.Gold);
    private readonly BaseButton _useButton = new("Button_Inventory_Use", ButtonStyle.Green);

    protected override Node Build() => _dialog.With(
        new Split
        {
            new Column { new Spotlight { _icon }, new Pill { new Icon(IconSize.Tiny, KitArt.Clock), _timeLeft } },
            new Section
            {
                Line("Description_Inventory_AvailableAmount", _held),
                Line("Description_Inventory_ChosenAmount", _amountField),
                _amountButtons,
                Line("Description_Inventory_Time", _days),
            },
        },
        new ButtonRow { _shopButton, _useButton });

    private static ListRow Line(string key, Node value) => new() { new Label(TextStyle.Body, key).Left().Grow(), value };
}
