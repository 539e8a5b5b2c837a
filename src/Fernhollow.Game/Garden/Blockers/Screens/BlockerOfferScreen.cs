using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>Sells a camper's goods, whereupon he takes his tent off the field.</summary>
public abstract partial class BlockerOfferScreen(string fieldHeaderKey, string fieldDescriptionKey) : Screen<EventPopupData>
{
    // The offer whose purchase this screen waits for.
    private PremiumOffer? _bought;

    protected abstract int GardenId { get; }

    protected abstract bool IsMonsterGarden { get; }

    /// <summary>The offer of the tent that was clicked.</summary>
    protected abstract string? OfferId { get; }

    /// <summary>The ground that the tent leaves free.</summary>
    protected abstract Sprite? FieldSprite { get; }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        var catalogue = SubModule_Premium.Instance;
        catalogue.OnBuy += (offerId, _, _) => HandleBuy(offerId);
        catalogue.OnBuyFail += HandleFail;
        PaymentManager.Instance.EventPaymentFailed += HandleFail;
    }

    protected override void OnOpened()
    {
        _bought = null;
        if (OfferId is not { } offerId || SubModule_Premium.Instance.GetOffer(offerId) is not { } offer || !TryShowPrice(offer))
        {
            OnClickClose();
            return;
        }

        (_headline.Text, _description.Text) = OfferTexts.Pitch(offer, days: IsMonsterGarden ? null : offer.Products[0].Amount);
        _offerIcon.Sprite = offer.IconSprite;
        _fieldIcon.Sprite = FieldSprite;
        _goods.Show(offer.Rewards()
            .Select(good => RewardData.GetRewardData(good.Type, $"{good.Id}", (int)good.Amount)).OfType<RewardData>());
    }

    protected override void OnClosing() => TutorialManager.Instance.HideHighlight();

    protected abstract void ClearField();

    /// <summary>The server has taken away a tent that was paid for with money.</summary>
    protected void HandlePayment() => HandleBuy(_bought?.Id);

    protected void HandleFail(string message)
    {
        if (_bought is not null)
        {
            EndPurchase();
        }
    }

    private bool TryShowPrice(PremiumOffer offer)
    {
        if (offer.PaymentPackage is null)
        {
            var price = offer.PriceOf(offer.FirstTier);
            _buyButton.SetButton(() => Buy(offer), price.Currency, price.Due, ButtonStyle.Green);
            ShowDiscount(price.Discount > 0 ? price.Discount : null, $"{price.Listed}", SpriteService.IconOf(price.Currency));
            return true;
        }

        if (offer.StorePrice is not { } storePrice)
        {
            return false;
        }

        _buyButton.SetButton(ButtonStyle.Green, () => Purchase(offer));
        _buyButton.Text = storePrice.Text;
        _buyButton.CurrencyIcon.Active = false;
        ShowDiscount(offer.Discount, storePrice.Before(offer.Discount ?? 0), currency: null);
        return true;
    }

    private void ShowDiscount(int? percent, string? oldPrice, Sprite? currency)
    {
        _discount.Label.Text = $"-{percent}%";
        _discount.Active = percent is not null;
        _oldPriceIcon.Sprite = currency;
        _oldPriceIcon.Active = percent is not null && currency is not null;
        _oldPrice.Show(percent is null ? null : oldPrice);
    }

    private void Buy(PremiumOffer offer)
    {
        // The manager would drop this purchase without an answer.
        if (SubModule_Premium.Instance.IsBuying)
        {
            return;
        }

        _bought = offer;
        AwaitAnswer();
        PaymentManager.Instance.BuyPremiumOffer(
            offer.Id, offer.PriceOf(offer.FirstTier).Currency, offer.FirstTier,
            fieldId: Data.FieldId, gardenId: GardenId, isMonsterGarden: IsMonsterGarden);
    }

    private void Purchase(PremiumOffer offer)
    {
        _bought = offer;
        Interactable = false;
        PaymentManager.Instance.Purchase(offer, GardenId, Data.FieldId, IsMonsterGarden);
    }

    private void HandleBuy(string? offerId)
    {
        // Dropped for another screen while it waited, it must still clear the tent and take down the overlay.
        if ((ActiveInScene || IsAwaiting) && _bought is not null && _bought.Id == offerId)
        {
            EndPurchase();
            ClearField();
            OnClickClose();
        }
    }

    private void EndPurchase()
    {
        _bought = null;
        StopAwaiting();
    }
}
