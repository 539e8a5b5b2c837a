/*
 * Shows a purchase that already lies in the inventory and offers to use it at once. Use sends the
 * whole bought amount to SubModule_Inventory, whose events close the screen or end the wait.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Inventory;

/// <summary>What was just bought into the inventory.</summary>
public sealed record BoughtSelectionPopupData(InventoryItem Item, PremiumOffer PremiumOffer) : IPopupData;

/// <summary>Asks whether to use a purchase now or to keep it.</summary>
public sealed partial class UIBoughtSelection : Screen<BoughtSelectionPopupData>
{
    protected override void Initialize()
    {
        AddCloseButtonSound();
        _inventoryButton.Clicked.Add(OnClickClose);
        _useButton.Clicked.Add(Use);
        SubModule_Inventory.Instance.OnUse += (_, _, _, _) => CloseOnAnswer();
        // After a failure the screen stays open, so the player can try again or keep the item.
        SubModule_Inventory.Instance.OnUseFail += _ => StopAwaiting();
    }

    protected override void OnOpened() =>
        (_icon.Sprite, _name.Text, _amount.Text) =
            (Data.PremiumOffer.IconSprite, Data.PremiumOffer.TranslatedName, $"x {Data.Item.Amount}");

    /// <summary>
    /// Runs for either choice, and does nothing when no shop is open.
    /// </summary>
    protected override void OnClosing() => UIPremiumShop.Opened?.ActivateButtons();

    private void Use()
    {
        AwaitAnswer(showOverlay: false);
        SubModule_Inventory.Instance.Use(Data.Item.Type, Data.Item.ItemId, Data.Item.Amount);
    }
}
