/*
 * Offers the extension named by the popup data, either with price buttons or with the level it
 * needs. A purchase starts the wait and calls ExtendPark; the outcome comes back through the
 * module's events, where success closes the screen and failure only ends the wait.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Park.Management;

/// <summary>Opens <see cref="UIBuyExtension"/>.</summary>
public sealed record BuyExtensionPopupData(int ExtensionId) : IPopupData;

/// <summary>Sells one more piece of land, or tells from which level on.</summary>
public sealed class UIBuyExtension : Screen<BuyExtensionPopupData>
{
    private readonly CurrencyInfoPart _balances = new();
    private readonly Label _cells = new(TextStyle.Amount), _blockedText = new(TextStyle.Heading);
    private readonly Row _blocked = new() { Spacing = Gap.Small };

    public PriceChoice Prices { get; } = new();

    protected override Node Build() => new Dialog("Header_BuyExtension")
    {
        _balances,
        new Split
        {
            new Spotlight(420) { new Icon(IconSize.Large, ParkArt.Land) },
            new Section { _cells, new Label(TextStyle.Body, "Description_BuyExtension") },
        },
        _blocked.With(new Icon(IconSize.Small, KitArt.Lock), _blockedText),
        Prices,
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCoinsAndGems();
        SubModule_Park.Instance.EventParkExtend += _ => CloseOnAnswer();
        SubModule_Park.Instance.EventParkExtendFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        var extension = ConfigManager.Config.ParkExtension[Data.ExtensionId];
        // The land gained in cells: 4 by 5 reads "+ 20".
        _cells.Text = $"+ {extension.WidthX * extension.WidthY}";
        _blockedText.Text = $"{"Text_BlockedExtensionLevel".Translate()} {extension.UnlockLevel}";
        // Reaching the unlock level is enough: for level 8, a player at 7 sees the lock row and
        // one at 8 sees the prices. Exactly one of the two is active.
        _blocked.Active = GameManager.User.Level < extension.UnlockLevel;
        Prices.Active = !_blocked.Active;
        Prices.Show(extension, (currency, price) =>
        {
            // Waiting begins before the request, so an answer raised during the call already finds
            // the screen waiting.
            AwaitAnswer(showOverlay: false);
            SubModule_Park.Instance.ExtendPark(extension.Id, currency, price);
        });
    }
}
