/*
 * Presents a visitor's offer and starts its purchase. SetPremiumOffer first brings the visitor up
 * to date with the running offer, then fills the texts, the goods and the price, and starts a
 * routine that rewrites the remaining time every second. Buying goes through OfferSale, and
 * EventBuy tells the screen that a purchase is under way so that it can lock its close button.
 */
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

    /// <summary>A purchase has started.</summary>
    public event Action? EventBuy;

    private static PaymentManager Payment => PaymentManager.Instance;

    /// <summary>
    /// May change the visitor it is given: a running offer is written back into it. If either
    /// lookup gives null, the visitor keeps the offer it came with.
    /// </summary>
    public void SetPremiumOffer(CustomerDataPremiumOffer visitor)
    {
        // A new offer may have begun since the visitor came.
        if (Payment.ClientOffer is { } running && SubModule_Premium.Instance.GetOffer(running.PremiumOfferId) is { } current)
        {
            (visitor.ClientOffer, visitor.PremiumOffer) = (running, current);
        }

        var offer = visitor.PremiumOffer;
        // Takes the first key among the prices, or 1 if the offer has none. The preview and the
        // goods must share this key to show the same amounts.
        var amountKey = offer.Prices.Keys.FirstOrDefault(1);
        _portrait.Show(visitor.Portrait, special: true);
        _header.Text = offer.TranslatedName;
        _support.Active = offer.Id == OfferIds.SupportOfferId;
        var preview = new PremiumProductPreviewPopupData(offer.Products, amountKey, offer.TranslatedName);
        // The handler captures the preview of this offer, so it has to be given anew for each
        // visitor.
        _previewButton.Clicked.Set(() => GameManager.OpenPopup<UIPremiumOfferPreview>(preview));
        ShowGoods(offer, amountKey);
        // The previous offer's timer would otherwise go on writing its own end time into the same
        // label.
        StopAllRoutines();
        StartRoutine(RefreshTimer(visitor.ClientOffer.EndDate));

        ShowPrice(new OfferSale(offer));
    }

    private void ShowGoods(PremiumOffer offer, int amountKey)
    {
        _rewards.DestroyChildren();
        foreach (var product in offer.Products)
        {
            // A product can hold several entries and gets a tile for each: two products with 1 and
            // 3 entries give four tiles.
            for (var entry = 0; entry < product.Entries.Length; entry++)
            {
                _rewards.Add(new RewardEntry(TileSide)).SetToPremiumProduct(product, entry, amountKey);
            }
        }
    }

    private void ShowPrice(OfferSale sale)
    {
        _paymentInfo.Active = sale.IsForMoney;
        sale.Label(_buyButton, () => Buy(sale));
        _buyButton.Interactable = sale.CanBeBought;
        // A null old price means there is no reduction to show, so the badge and the old price
        // disappear together.
        _discount.Active = _oldPrice.Active = sale.OldPrice is not null;
        _discount.Label.Text = $"-{sale.Discount}%";
        var currency = sale.Currency is { } id ? $" {CurrencyHelper.SpriteTag(id)}" : "";
        _oldPrice.Text = "ClientOffer_OldPrice".TranslateFormatted(sale.OldPrice + currency);
    }

    private void Buy(OfferSale sale)
    {
        // The event is raised only if the sale reports that it went ahead; otherwise the screen's
        // close button stays usable.
        if (sale.Buy())
        {
            EventBuy?.Invoke();
        }
    }

    private IEnumerator<Wait> RefreshTimer(DateTime end)
    {
        // DateTime.MaxValue marks an offer without an end: the label is hidden and the loop below
        // is never entered.
        _timer.Active = end != DateTime.MaxValue;
        while (_timer.Active)
        {
            _timer.Text = $"{"ClientOffer_Timer".Translate()} {TimeHelper.GetTimeString(TimeType.DHMS, end)}";
            yield return Wait.Seconds(1);
        }
    }
}
