using Fernhollow.Game.Core;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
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
        SubModule_Product.Instance.OnStorageUpgrade += HandleUpgradeStorage;
        SubModule_Product.Instance.OnStorageUpgradeFail += _ => StopAwaiting();
        var healer = Submodule_DwarfHealer.Instance;
        healer.OnUpgradeProduct += (id, currency, price) =>
            Celebrate(LogAction.Storage_Upgrade_Herb, id, healer.UserHerbs[id].Level, currency, price);
        healer.OnUpgradeProductFail += _ => StopAwaiting();
        healer.OnMedicineUpgrade += (id, currency, price) =>
            Celebrate(LogAction.Storage_Upgrade_Medicine, id, healer.UserMedicine[id].Level, currency, price);
        healer.OnMedicineUpgradeFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        var stock = Data.UpgradeType switch
        {
            StorageUpgradeType.Medicine => StockView.OfMedicine(Data.Id),
            StorageUpgradeType.Herb => StockView.OfHerb(Data.Id),
            StorageUpgradeType.Animal => StockView.OfAnimal(Data.Id),
            _ => StockView.OfProduct(Data.Id, Data.DropType),
        };
        BuyButton.Interactable = BuyPremiumButton.Interactable = true;
        _balances.Refresh();
        _icon.Show(stock.Picture);
        _prevSize.Text = _nextSize.Text = $"{stock.Capacity}";

        // A level's row holds the price of leaving it.
        if (stock.Row(stock.Held.Level) is { } row && stock.Row(row.Level + 1) is { } next)
        {
            _nextSize.Text = $"{next.Capacity}";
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

    private void Offer(CurrencyButton button, int currencyId, int price, ButtonStyle style) =>
        button.SetButton(() => UpgradeStorage(currencyId, price), currencyId, price, style);

    private void UpgradeStorage(int currencyId, int price)
    {
        AwaitAnswer(showOverlay: false);
        switch (Data.UpgradeType)
        {
            case StorageUpgradeType.Herb:
                Submodule_DwarfHealer.Instance.UpgradeProductStorage(Data.Id, currencyId, price);
                break;
            case StorageUpgradeType.Medicine:
                Submodule_DwarfHealer.Instance.UpgradeMedicineStorage(Data.Id, currencyId, price);
                break;
            default:
                SubModule_Product.Instance.UpgradeStorage(
                    Data.Id, currencyId, price, Data.DropType, Data.UpgradeType == StorageUpgradeType.Animal);
                break;
        }
    }

    private void HandleUpgradeStorage(int productId, int currencyId, int price, int? dropType, bool isAnimal)
    {
        var stock = isAnimal ? StockView.OfAnimal(productId) : StockView.OfProduct(productId, dropType);
        var action = dropType is not null ? LogAction.Storage_Upgrade_Drop
            : isAnimal ? LogAction.Storage_Upgrade_AnimalDrop
            : LogAction.Storage_Upgrade;
        Celebrate(action, productId, stock.Held.Level, currencyId, price);
        MainUI.RefreshStorageButton();
    }

    private void Celebrate(LogAction action, int id, int level, int currencyId, int price)
    {
        FlyingTextService.Instance.SpawnFlyingTextCongratulations("StorageUpgrade_FlyingHeader".Translate());
        StopAwaiting();
        GameManager.GameStats.LoggingHandler.Log(1, price, currencyId, action, $"{id}", $"{level}");
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(currencyId, price);
        OnClickClose();
    }
}
