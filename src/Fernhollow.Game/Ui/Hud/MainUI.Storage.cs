using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Hud;

// The storage button in each kind of garden, and the note about a full storage.
public sealed partial class MainUI
{
    private const int DonationTipLevel = 3;

    private bool _lacksSeeds;
    private ShownStock _shownStock;

    /// <summary>Shows what is chosen for the garden in view, and its stock.</summary>
    public static void RefreshStorageButton() => Instance.ShowStock(Garden.ShownStock);

    // For changes in one kind of garden. Elsewhere they cannot be seen, since the button keeps to the garden in view.
    public static void RefreshStorageButtonContest() => RefreshStorageButton();
    public static void RefreshStorageButtonHerb() => RefreshStorageButton();
    public static void RefreshStorageButtonSnailProduction() => RefreshStorageButton();

    /// <summary>A harvest does not fit. While the note is up, further calls are dropped.</summary>
    public void StorageFull(int productId)
    {
        var taught = Lessons.IsStorageComplete;
        var givesAway = taught && ConfigManager.Config.ShowDonateTip && User.Level >= DonationTipLevel;
        var donates = givesAway && DonationManager.Instance.IsDonationAvailable();
        ShowStorageNote(
            ConfigManager.Config.Products[productId].ProductIcon,
            !taught ? "StorageNote_StorageFull_Pre_Tutorial" : donates ? "StorageNote_StorageFull_Donate" : "StorageNote_StorageFull",
            taught ? () => OpenStorageUpgrade(productId) : null,
            givesAway ? () => DonationManager.OpenDonation(productId) : null,
            donates ? "StorageNote_Donate" : "StorageNote_Discard");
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

    private void ShowStorageNote(Sprite? icon, string textKey, Action? upgrade, Action? donate, string donateKey)
    {
        if (!_storageNote.Active)
        {
            _storageNote.UpgradeButton.Interactable = Lessons.IsCustomerComplete;
            _storageNote.Show(icon, textKey, upgrade, donate, donateKey);
        }
    }

    private void ShowStock(ShownStock stock)
    {
        StorageButton.Enabled = Garden.Stock is not null;
        StorageButton.Show(stock);
        if (stock.LacksSeeds && stock != _shownStock)
        {
            PulseStorage();
        }

        _shownStock = stock;
        MarkStorage(stock.LacksSeeds);
    }

    private void MarkStorage(bool empty)
    {
        _lacksSeeds = empty;
        if (FeatureManager.IsUnlocked(FeatureType.Storage))
        {
            StorageButton.SetButtonStyle(empty ? ButtonStyle.Red : ButtonStyle.Green);
            InputManager.Instance.CursorProductBubble.Plate = empty ? Plate.Chip(Palette.Red) : Plate.Pill;
        }
    }
}
