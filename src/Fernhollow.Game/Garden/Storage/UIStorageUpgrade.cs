/*
 * Shows what the next storage level of a stock holds and sells it for either of two currencies.
 * OnOpened reads the stock through its StorageKind and gives each button its price. A click sends
 * the request and waits; the answer arrives through the handlers that Initialize registers with
 * all kinds. Success is logged and paid for locally before the screen closes, and a refusal only
 * ends the wait.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Storage;

/// <summary>Sells the next storage level of one stock, for either of its two prices.</summary>
public sealed partial class UIStorageUpgrade : Screen<UpgradeStorageData>
{
    /// <summary>
    /// Looked up on each use, since the data may name another kind at the next opening.
    /// </summary>
    private StorageKind Kind => StorageKind.Of(Data.UpgradeType);

    /// <summary>Tells the player that there is no room for a harvest's drops, and offers to make some.</summary>
    public static void OfferRoomForDrops(int productId, int dropType) => GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
    {
        HeaderTranslationTag = "header_drop_inventory_full",
        DescriptionTranslationTag = "description_drop_inventory_full",
        AcceptTranslationTag = "storageupgrade_flyingheader",
        DeclineTranslationTag = "transfer_back",
        CloseOnAccept = true,
        CloseOnDecline = true,
        AcceptAction = () => GameManager.OpenPopup<UIStorageUpgrade>(new UpgradeStorageData { Id = productId, DropType = dropType }),
    });

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        foreach (var kind in StorageKind.All)
        {
            // Registered once for all kinds, because the kind to be shown is known only when the
            // screen opens.
            kind.WhenUpgraded(HandleUpgradeStorage, _ => StopAwaiting());
        }
    }

    protected override void OnOpened()
    {
        var stock = Kind.View(Data.Id, Data.DropType);
        // Undoes the disabling that a fully upgraded stock leaves behind.
        BuyButton.Interactable = BuyPremiumButton.Interactable = true;
        _balances.Refresh();
        _icon.Show(stock.Picture);
        // Both cards start with the present capacity, so they stay equal if there is no next
        // level.
        _prevSize.Text = _nextSize.Text = CurrencyHelper.GetAmountFormated(stock.Capacity);

        // A level's row holds the price of leaving it.
        if (stock.Row(stock.Held.Level) is { } row && stock.Row(row.Level + 1) is { } next)
        {
            // At level 3, the price comes from row 3 and the new capacity from row 4. Without a
            // row 4 the stock counts as fully upgraded.
            _nextSize.Text = CurrencyHelper.GetAmountFormated(next.Capacity);
            Offer(BuyButton, row.Currency, row.UpgradeCost, ButtonStyle.Blue);
            Offer(BuyPremiumButton, row.PremiumCurrency, row.PremiumUpgradeCost, ButtonStyle.Gold);
            BuyPremiumButton.Text = $"{row.PremiumUpgradeCost}";
        }
        else
        {
            BuyButton.Text = BuyPremiumButton.Text = "Storage_SlotFullyUpgraded".Translate();
            BuyButton.Icon.Active = BuyPremiumButton.Icon.Active = BuyButton.Interactable = BuyPremiumButton.Interactable = false;
        }
    }

    /// <summary>
    /// The click handler captures this currency and price, so the request carries the figures the
    /// button was given.
    /// </summary>
    private void Offer(CurrencyButton button, int currencyId, int price, ButtonStyle style) =>
        button.SetButton(() => UpgradeStorage(currencyId, price), currencyId, price, style);

    private void UpgradeStorage(int currencyId, int price)
    {
        // The wait starts before the request goes out, so that the answer's StopAwaiting always
        // has a wait to end.
        AwaitAnswer(showOverlay: false);
        Kind.Upgrade(Data.Id, Data.DropType, currencyId, price);
    }

    /// <summary>
    /// Runs once a kind reports success, with the new level already read. The price leaves the
    /// local balance here and not at the click, so a refused upgrade costs nothing and needs no
    /// refund.
    /// </summary>
    private void HandleUpgradeStorage(LogAction action, int id, int level, int currencyId, int price)
    {
        FlyingTextService.Instance.SpawnFlyingTextCongratulations("StorageUpgrade_FlyingHeader".Translate());
        StopAwaiting();
        GameManager.GameStats.LoggingHandler.Log(1, price, currencyId, action, $"{id}", $"{level}");
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(currencyId, price);
        MainUI.RefreshStorageButton();
        OnClickClose();
    }
}
