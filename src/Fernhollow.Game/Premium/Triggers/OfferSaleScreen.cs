using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Triggers;

/// <summary>A speech bubble that sells one offer on the spot, and closes when it is bought or its time is up.</summary>
public abstract class OfferSaleScreen<TData>(string figure, ButtonStyle priceStyle) : Screen<TData> where TData : class, IPopupData
{
    private string? _package;
    private DateTime? _end;

    protected OfferBubble Bubble { get; } = new(figure);

    /// <summary>Whether a purchase from this opening is awaited or done.</summary>
    protected bool Bought { get; private set; }

    private static PaymentManager Payment => PaymentManager.Instance;

    // A screen that was dropped meanwhile still has the please-wait overlay to take down.
    private bool ExpectsAnswer => IsAwaiting || (Bought && ActiveInScene);

    protected override Node Build() => Bubble;

    protected override void Initialize()
    {
        Bubble.CloseButton.Clicked.Add(OnClickClose);
        Bubble.CloseButton.Sounds(SoundName.ButtonClose);
        Payment.EventPaymentSuccess += package => Finish(package == _package);
        Payment.EventPaymentFailed += _ => Fail();
        SubModule_Premium.Instance.OnBuy += (_, _, _) => Finish();
        SubModule_Premium.Instance.OnBuyToInventory += (_, _) => Finish();
        SubModule_Premium.Instance.OnBuyFail += _ => Fail();
        Add(new SecondTicker(ShowTimer));
    }

    protected sealed override void OnOpened()
    {
        (Bought, _package) = (false, null);
        Fill();
    }

    protected abstract void Fill();

    /// <summary>Shows the price and the countdown.</summary>
    protected void SetShopOffer(PremiumOffer offer, DateTime? end = null)
    {
        if (offer.PaymentPackage is null)
        {
            SellForCurrency(offer);
        }
        else
        {
            SellForMoney(offer);
        }

        // The catalogue may have been replaced since the offer's time began.
        PremiumShopManager.Instance.StillRuns(offer);
        CountDownTo(offer.DurationMinutes > 0 ? end ?? offer.EndDate : null);
    }

    protected void CountDownTo(DateTime? end)
    {
        _end = end;
        Bubble.Countdown.Active = end is not null;
        ShowTimer();
    }

    protected void AwaitPurchase()
    {
        Bought = true;
        AwaitAnswer();
    }

    /// <returns>Whether the answer was this screen's.</returns>
    protected bool Finish(bool fits = true)
    {
        if (!fits || !ExpectsAnswer)
        {
            return false;
        }

        StopAwaiting();
        OnClickClose();
        return true;
    }

    /// <inheritdoc cref="Finish"/>
    protected bool Fail()
    {
        if (!ExpectsAnswer)
        {
            return false;
        }

        Bought = false;
        StopAwaiting();
        return true;
    }

    private void SellForCurrency(PremiumOffer offer)
    {
        var price = offer.PriceOf(offer.FirstTier);
        if (price.Discount > 0)
        {
            Bubble.ShowDiscount($"-{price.Discount}%", CurrencyHelper.GetAmountFormated(price.Listed));
        }

        Bubble.Button.SetButton(Buy, price.Currency, price.Due, priceStyle);

        void Buy()
        {
            AwaitPurchase();
            Payment.BuyPremiumOffer(offer.Id, price.Currency, offer.FirstTier);
        }
    }

    private void SellForMoney(PremiumOffer offer)
    {
        _package = offer.PackageName;
        if (offer.StorePrice is not { } price)
        {
            OnClickClose();
            return;
        }

        if (offer.Discount is { } discount)
        {
            Bubble.ShowDiscount($"-{discount}%", price.Before(discount));
        }

        Bubble.Button.Text = price.Text;
        Bubble.Button.CurrencyIcon.Active = false;
        Bubble.Button.SetButton(ButtonStyle.Green, () =>
        {
            (Bought, Interactable) = (true, false);
            Payment.Purchase(offer);
        });
    }

    // A purchase under way keeps the screen.
    private void ShowTimer()
    {
        if (_end is not { } end)
        {
            return;
        }

        Bubble.Timer.Text = OfferTexts.TimeLeft(end);
        if (end <= FernDateTime.UtcNow && !Bought)
        {
            OnClickClose();
        }
    }
}
