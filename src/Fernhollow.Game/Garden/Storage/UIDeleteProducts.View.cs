/*
 * Lays out the dialog for throwing stock away: the picture on one side, the amounts on the other
 * and the delete button below. The text field, the slider and the two step buttons all set one
 * amount, which the logic in Choose keeps in step.
 */
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Garden.Storage;

public sealed partial class UIDeleteProducts
{
    private readonly Dialog _dialog = new("Header_DeleteProducts");
    private readonly StockIcon _icon = new(Landscape ? 320 : 260);
    private readonly Label _stored = new Label(TextStyle.Heading).OneLine();
    /// <summary>
    /// Holds every control that picks an amount, so that OnOpened can disable them together when
    /// nothing is free.
    /// </summary>
    private readonly Section _choice = new();

    public TextField InputField { get; } = new TextField().ForAmounts().Wide(320);

    /// <summary>
    /// Whole steps only, as the value is cast to int on its way to Choose.
    /// </summary>
    public KnobSlider Slider { get; } = new() { WholeNumbers = true };

    public TextButton DeleteButton { get; } = new("Button_DeleteProducts", ButtonStyle.Red, KitArt.Bin);

    protected override Node Build() => _dialog.With(
        new Split
        {
            new Spotlight(Landscape ? 520 : 420) { _icon },
            _choice.With(
                new ListRow { new Label(TextStyle.Body, "storedetail_storagetext").Left().Grow(), _stored }.AtLeast(height: 140),
                new ListRow { new Label(TextStyle.Body, "Amount").Left().Grow(), InputField },
                new Row
                {
                    Spacing = Gap.Medium,
                    Children =
                    [
                        new Store_ButtonPress(Slider, Store_ButtonPress.ButtonAction.Decrease),
                        new Column { Slider }.Grow(),
                        new Store_ButtonPress(Slider, Store_ButtonPress.ButtonAction.Increase),
                    ],
                }),
        },
        new ButtonRow { DeleteButton });
}
