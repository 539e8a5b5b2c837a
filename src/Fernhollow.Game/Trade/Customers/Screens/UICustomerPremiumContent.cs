using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>The visitor's offer: its goods, the time that is left and its price, in money or in a currency of the game.</summary>
public sealed partial class UICustomerPremiumContent : Section
{
    public UICustomerPremiumContent() => Build();

    /// <summary>A purchase for money is about to start.</summary>
    public event Action? EventBuy;

    private static PaymentManager Payment => PaymentManager.Instance;

    public void SetPremiumOffer(CustomerDataPremiumOffer visitor)
    {
        // A new offer may have begun since the visitor came.
        if (Payment.ClientOffer is { } running && SubModule_Premium.Instance.GetOffer(running.PremiumOfferId) is { } current)
        {
            (visitor.ClientOffer, visitor.PremiumOffer) = (running, current);
        }

        var offer = visitor.PremiumOffer;
        var amountKey = offer.Prices.Keys.FirstOrDefault(1);
        _portrait.Show(visitor.Portrait, special: true);
        _header.Text = offer.TranslatedName;
        _support.Active = offer.Id == OfferIds.SupportOfferId;
        var preview = new PremiumProductPreviewPopupData(offer.Products, amountKey, offer.TranslatedName);
        _previewButton.Clicked.Set(() => GameManager.OpenPopup<UIPremiumOfferPreview>(preview));
        ShowGoods(offer, amountKey);
        StopAllRoutines();
        StartRoutine(RefreshTimer(visitor.ClientOffer.EndDate));

        _paymentInfo.Active = offer.PaymentPackage is not null;
        if (offer.PaymentPackage is null)
        {
            SellForCurrency(offer, amountKey);
        }
        else
        {
            SellForMoney(offer);
        }
    }

    private void ShowGoods(PremiumOffer offer, int amountKey)
    {
        _rewards.DestroyChildren();
        foreach (var product in offer.Products)
        {
            for (var entry = 0; entry < product.Entries.Length; entry++)
            {
                _rewards.Add(new RewardEntry(TileSide)).SetToPremiumProduct(product, entry, amountKey);
            }
        }
    }

    private void SellForCurrency(PremiumOffer offer, int amountKey)
    {
        var price = offer.PriceOf(amountKey);
        _buyButton.SetButton(
            () => Payment.BuyPremiumOffer(offer.Id, price.Currency, amountKey), price.Currency, price.Due, ButtonStyle.Green);
        _buyButton.Interactable = true;
        var listed = $"{CurrencyHelper.GetAmountFormated(price.Listed)} {CurrencyHelper.SpriteTag(price.Currency)}";
        ShowDiscount(price.Discount, price.Discount > 0 ? listed : null);
    }

    private void SellForMoney(PremiumOffer offer)
    {
        var package = PaymentManager.GetPaymentPackageName(offer.PaymentPackage);
        var price = Payment.GetStorePrice(package);
        _buyButton.CurrencyIcon.Active = false;
        _buyButton.Interactable = price is not null;
        _buyButton.Text = price?.Text ?? "ClientOffer_NoPrice".Translate();
        _buyButton.SetButton(ButtonStyle.Green, () =>
        {
            EventBuy?.Invoke();
            Payment.Purchase(package, offer.Id);
        });
        ShowDiscount(offer.Discount, offer.Discount is { } percent ? price?.Before(percent) : null);
    }

    private void ShowDiscount(int? percent, string? oldPrice)
    {
        _discount.Active = _oldPrice.Active = oldPrice is not null;
        _discount.Label.Text = $"-{percent}%";
        _oldPrice.Text = "ClientOffer_OldPrice".TranslateFormatted(oldPrice ?? "");
    }

    private IEnumerator<Wait> RefreshTimer(DateTime end)
    {
        for (_timer.Active = end != DateTime.MaxValue; _timer.Active;)
        {
            _timer.Text = $"{"ClientOffer_Timer".Translate()} {TimeHelper.GetTimeString(TimeType.DHMS, end)}";
            yield return Wait.Seconds(1);
        }
    }
}
