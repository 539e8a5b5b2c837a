using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Ui.Hud;

// The storage button in each kind of garden, and the note about a full storage.
public sealed partial class MainUI
{
    private const int DonationTipLevel = 3;

    private bool _storageEmpty;

    private static GardenType ActiveGarden => GardenManager.Instance.ActiveGardenType;

    private static int SelectedProduct => FieldManager.SelectedProduct?.Id ?? ConfigManager.Config.Products.Keys.First();

    /// <summary>Shows the selected product and its stock.</summary>
    public static void RefreshStorageButton()
    {
        if (ActiveGarden == GardenType.Herb)
        {
            var herbId = FieldManager.SelectedHerbId;
            RefreshStorageButtonHerb(herbId, GameManager.SubmoduleDwarfHealer.UserHerbs.GetValueOrDefault(herbId));
        }
        else if (ActiveGarden is not (GardenType.SnailProduction or GardenType.Monster or GardenType.Bee))
        {
            var id = SelectedProduct;
            Instance.ShowStock(ConfigManager.Config.Products[id].ProductIcon, User.Products.GetValueOrDefault(id), id);
        }
    }

    /// <summary>Shows the selected herb and its stock.</summary>
    public static void RefreshStorageButtonHerb(int herbId, Item? stock)
    {
        var herb = ConfigManager.Config.Herbs[herbId];
        Instance.ShowStock(herb.ProductIcon, stock, herb.StorageToUse);
    }

    /// <summary>Shows a contest's crop, which has no storage to open.</summary>
    public static void RefreshStorageButtonContest(Model.Park.Config.DataGardenContest crop)
    {
        (Instance.QuestBubble.AvatarButton.Enabled, Instance.StorageButton.Enabled) = (true, false);
        Instance.StorageButton.Show(crop.ProductIcon);
        Instance.MarkStorage(empty: false);
    }

    public static void RefreshStorageButtonSnailProduction(int productId)
    {
        (Instance.QuestBubble.AvatarButton.Enabled, Instance.StorageButton.Enabled) = (false, true);
        Instance.StorageButton.Show(ConfigManager.Config.Products[productId].ProductIcon);
        Instance.MarkStorage(empty: false);
    }

    /// <summary>Shows the selected monster plant or honey, which has no storage to fill.</summary>
    public static void RefreshStorageButtonCrop(Sprite? icon)
    {
        (Instance.QuestBubble.AvatarButton.Enabled, Instance.StorageButton.Enabled) = (true, true);
        Instance.StorageButton.Show(icon);
        Instance.MarkStorage(empty: false);
    }

    /// <summary>A harvest does not fit. While the note is up, further calls are dropped.</summary>
    public void StorageFull(int productId)
    {
        var taught = Lessons.IsStorageComplete;
        var donates = taught && ConfigManager.Config.ShowDonateTip && User.Level >= DonationTipLevel;
        ShowStorageNote(
            ConfigManager.Config.Products[productId].ProductIcon,
            !taught ? "StorageNote_StorageFull_Pre_Tutorial" : donates ? "StorageNote_StorageFull_Donate" : "StorageNote_StorageFull",
            taught ? () => OpenStorageUpgrade(productId) : null,
            donates ? () => DonationManager.OpenDonation(productId) : null);
    }

    public void HerbStorageFull(int herbId) => ShowStorageNote(
        ConfigManager.Config.Herbs[herbId].ProductIcon,
        "StorageNote_StorageFull",
        () => OpenStorageUpgrade(herbId, StorageUpgradeType.Herb),
        ConfigManager.Config.ShowDonateTip
            ? () => GameManager.OpenPopup<UIDeleteProducts>(
                new StoreDetailPopupData { ProductId = herbId, DeleteType = StorageDeleteType.Herb })
            : null,
        donateKey: "StorageNote_Discard");

    /// <summary>A flying product has landed on the storage button.</summary>
    public void OnStorageButtonReached()
    {
        StorageParticleSystem.Play();
        StorageFillbarParticleSystem.Play();
        PulseStorage();
    }

    private void PulseStorage()
    {
        // The lesson has the button bouncing.
        if (!Lessons.IsStorageRunning)
        {
            StorageAnimation.Play(HudButton.PulseClip);
        }
    }

    private void ShowStorageNote(Sprite? icon, string textKey, Action? upgrade, Action? donate, string donateKey = "StorageNote_Donate")
    {
        if (!_storageNote.Active)
        {
            _storageNote.UpgradeButton.Interactable = Lessons.IsCustomerComplete;
            _storageNote.Show(icon, textKey, upgrade, donate, donateKey);
        }
    }

    private void ShowStock(Sprite? icon, Item? stock, int storageId)
    {
        (QuestBubble.AvatarButton.Enabled, StorageButton.Enabled) = (true, true);
        if (stock is { Amount: not 0 })
        {
            var storage = ConfigManager.Config.OrderedStorage[storageId].GetValueOrDefault(stock.Level);
            StorageButton.Show(icon, storage is null ? 1 : (float)stock.TotalAmount / storage.Capacity);
        }
        else
        {
            StorageButton.Show(icon, fill: null);
            PulseStorage();
        }

        MarkStorage(empty: stock is not { Amount: not 0 });
    }

    private void MarkStorage(bool empty)
    {
        _storageEmpty = empty;
        if (FeatureManager.IsUnlocked(FeatureType.Storage))
        {
            StorageButton.SetButtonStyle(empty ? ButtonStyle.Red : ButtonStyle.Green);
            InputManager.Instance.CursorProductBubble.Plate = empty ? Plate.Chip(Palette.Red) : Plate.Pill;
        }
    }
}
