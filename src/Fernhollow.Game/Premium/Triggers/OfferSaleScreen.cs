using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Triggers;

/// <summary>A speech bubble that sells one offer on the spot, and closes when it is bought or its time is up.</summary>
public abstract class OfferSaleScreen<TData>(string figure, ButtonStyle priceStyle) : Screen<TData> where TData : class, IPopupData
{
    private DateTime? _end;

    protected OfferBubble Bubble { get; } = new(figure);

    /// <summary>Whether a purchase from this opening is awaited or done.</summary>
    protected bool Bought { get; private set; }

    protected override Node Build() => Bubble;

    protected override void Initialize()
    {
        Bubble.CloseButton.Clicked.Add(OnClickClose);
        Bubble.CloseButton.Sounds(SoundName.ButtonClose);
        Add(new SecondTicker(ShowTimer));
    }

    protected sealed override void OnOpened()
    {
        Bought = false;
        Fill();
    }

    protected abstract void Fill();

    /// <summary>Shows the price and the countdown.</summary>
    protected void SetShopOffer(PremiumOffer offer, DateTime? end = null)
    {
        var sale = new OfferSale(offer);
        if (!sale.CanBeBought)
        {
            OnClickClose();
            return;
        }

        sale.Label(Bubble.Button, () => Buy(sale), priceStyle);
        if (sale.Discount is { } percent)
        {
            Bubble.ShowDiscount($"-{percent}%", sale.OldPrice);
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

    protected void AwaitPurchase(bool showOverlay = true)
    {
        Bought = true;
        AwaitAnswer(showOverlay);
    }

    /// <returns>Whether the answer was this screen's.</returns>
    protected bool EndPurchase(bool bought)
    {
        if (!IsAwaiting)
        {
            return false;
        }

        Bought = bought;
        StopAwaiting();
        if (bought)
        {
            OnClickClose();
        }

        return true;
    }

    private void Buy(OfferSale sale)
    {
        if (sale.Buy(bought => EndPurchase(bought)))
        {
            AwaitPurchase(showOverlay: !sale.IsForMoney);
        }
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
