/*
 * Lays out the dialog that sells a storage level: balances on top, the stock's picture beside its
 * present and next capacity, and two buy buttons below. The labels and buttons are built once, and
 * OnOpened refills them for whichever stock the popup data names.
 */
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Garden.Storage;

public sealed partial class UIStorageUpgrade
{
    private readonly Dialog _dialog = new("Header_UpgradeStorage");
    private readonly CurrencyInfoPart _balances = new();
    private readonly StockIcon _icon = new(Landscape ? 320 : 260);
    /// <summary>
    /// Both are fields because OnOpened rewrites them, while the captions above them are fixed
    /// keys.
    /// </summary>
    private readonly Label _prevSize = new Label(TextStyle.Amount).OneLine(), _nextSize = new Label(TextStyle.Amount).OneLine();

    public CurrencyButton BuyButton { get; } = new();

    public CurrencyButton BuyPremiumButton { get; } = new();

    protected override Node Build() => _dialog.With(
        _balances,
        new Split
        {
            new Spotlight(Landscape ? 520 : 420) { _icon },
            new Section
            {
                new Label(TextStyle.Body, "StorageUpgrade_Description"),
                new Row
                {
                    Spacing = Gap.Medium,
                    Children =
                    [
                        SizeCard("StorageUpgrade_Now", _prevSize, Plate.Card),
                        new Icon(IconSize.Small, KitArt.Right),
                        SizeCard("StorageUpgrade_Next", _nextSize, Plate.CardSelected),
                    ],
                },
            },
        },
        new ButtonRow { BuyButton, BuyPremiumButton });

    /// <summary>
    /// Puts a caption over a capacity; the plate alone sets the next size apart from the present
    /// one.
    /// </summary>
    private static Panel SizeCard(string key, Label size, Plate plate) =>
        new Panel(plate) { new Label(TextStyle.Hint, key), size }.Wide(360);
}
