/*
 * Lets the player pick an amount between 0 and what is held, and sends it to the inventory.
 * Buttons go through SetAmount, which also rewrites the field, while typing goes straight to
 * Choose. Both keep _amount, the day text and the use button in line. A ticker refreshes the
 * remaining time, and a purchase into the inventory runs OnOpened again.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Inventory;

/// <summary>An offer of the inventory, and the end of the effect that is running.</summary>
public sealed record InventoryItemPopupData(string PremiumOfferId, DateTime EndTime, InventoryItemType ItemType = InventoryItemType.Offer)
    : IPopupData;

/// <summary>Lets the player choose how many days of a kept offer to use.</summary>
public sealed partial class UIInventoryItem : Screen<InventoryItemPopupData>
{
    private static readonly int[] s_steps = [5, 10, 50];

    private int _amount;

    private static SubModule_Inventory Items => SubModule_Inventory.Instance;
    /// <summary>
    /// Read afresh from the inventory at each use, so it follows the server's latest answer.
    /// </summary>
    private int Held => Items.GetInventoryItemAmount(Data.ItemType, Data.PremiumOfferId);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        foreach (var step in s_steps)
        {
            _amountButtons.AddButton(() => SetAmount(_amount + step), $"+ {step}");
        }

        _amountButtons.AddButton(() => SetAmount(Held), "AmountButtons_AddAll".Translate());
        _amountButtons.AddButton(() => SetAmount(0), "AmountButtons_Reset".Translate());
        // Text that is no number, such as an empty field, counts as 0. The field is not rewritten
        // here, which would disturb the typing.
        _amountField.ValueChanged.Add(text => Choose(int.TryParse(text, out var typed) ? typed : 0));
        // Writes the accepted amount back. With 12 held, a typed 50 stays visible until editing
        // ends and then becomes 12.
        _amountField.EditEnded.Add(_ => SetAmount(_amount));
        _useButton.Clicked.Add(Use);
        _shopButton.Clicked.Add(() => UIPremiumShop.Open(UIPremiumShop.GeneralTab));
        Add(new SecondTicker(RefreshTimer));

        Items.OnUse += (_, _, _, _) => CloseOnAnswer();
        Items.OnUseFail += _ => StopAwaiting();
        // Brings the held amount up to date after a purchase, which also sets the chosen amount
        // back to 0.
        SubModule_Premium.Instance.OnBuyToInventory += (_, _) => OnOpened();
    }

    protected override void OnOpened()
    {
        var offer = SubModule_Premium.Instance.KnownOffer(Data.PremiumOfferId);
        _dialog.Title.Text = offer.TranslatedName;
        _icon.Sprite = offer.IconSprite;
        _held.Text = $"{Held}";
        SetAmount(0);
        RefreshTimer();
    }

    private void SetAmount(int amount)
    {
        Choose(amount);
        // Set without notification, since the field's ValueChanged would call Choose a second
        // time.
        _amountField.SetTextWithoutNotify($"{_amount}");
    }

    private void Choose(int amount)
    {
        // With 12 held, pressing + 10 and then + 5 gives 12. With none held the result is 0, and
        // the use button stays off.
        _amount = Math.Clamp(amount, 0, Held);
        _days.Text = OfferTexts.Days(_amount);
        _useButton.Interactable = _amount > 0;
    }

    private void RefreshTimer() => _timeLeft.Text = Data.EndTime > FernDateTime.UtcNow
        ? TimeHelper.GetTimeString(TimeType.OnlyThree, Data.EndTime)
        : "InventoryItem_NotActive".Translate();

    private void Use()
    {
        AwaitAnswer(showOverlay: false);
        Items.Use(Data.ItemType, Data.PremiumOfferId, _amount);
    }
}
