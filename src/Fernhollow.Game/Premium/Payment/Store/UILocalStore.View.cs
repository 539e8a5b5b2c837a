/*
 * Lays out the local store's question, with the goods' picture beside their name, gems, companion
 * and price, and the notice that nothing is charged below them. The fields start without content;
 * UILocalStore fills them at each opening and hides the gem and companion rows when they don't
 * apply. The two buttons get their actions there too.
 */
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Payment.Store;

public sealed partial class UILocalStore
{
    private readonly Icon _picture = new(IconSize.Huge);
    private readonly Label _product = new(TextStyle.Heading);
    private readonly IconAmount _gems = new(CurrencyIds.Premium);
    private readonly Label _companion = new(TextStyle.Strong);
    private readonly Label _price = new(TextStyle.Hint);
    private readonly TextButton _cancelButton = new("Cancel", ButtonStyle.Red);
    private readonly TextButton _buyButton = new("LocalStore_Buy");

    protected override Node Build() => new Dialog("LocalStore_Header").WithRibbon(Palette.Blue).With(
        new Split
        {
            new Spotlight { _picture },
            new Section
            {
                _product,
                _gems,
                _companion,
                _price,
                new Panel(Plate.CardSelected)
                {
                    new Label(TextStyle.Heading, "LocalStore_NoCharge"),
                    new Label(TextStyle.Small, "LocalStore_Description"),
                },
            },
        },
        new ButtonRow { _cancelButton, _buyButton });
}
