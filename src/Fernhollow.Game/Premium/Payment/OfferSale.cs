using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

/// <summary>One tier of an offer on sale, for money or for a currency of the game: its price, its discount and its purchase.</summary>
/// <param name="Tier">The amount key of the tier.</param>
public sealed record OfferSale(PremiumOffer Offer, int Tier)
{
    /// <summary>The only tier of an offer that is sold with a single button.</summary>
    public OfferSale(PremiumOffer offer) : this(offer, offer.Prices.Keys.FirstOrDefault(1))
    {
    }

    public bool IsForMoney => Offer.PaymentPackage is not null;

    /// <summary>False if the store does not sell its package.</summary>
    public bool CanBeBought => !IsForMoney || StorePrice is not null;

    public bool IsFree => !IsForMoney && Price.Due <= 0;

    /// <summary>In percent.</summary>
    public int? Discount => IsForMoney ? Offer.Discount : Price.Discount > 0 ? Price.Discount : null;

    /// <summary>The price before the discount, if there is any.</summary>
    public string? OldPrice => Discount is not { } percent ? null
        : IsForMoney ? StorePrice?.Before(percent)
        : CurrencyHelper.GetAmountFormated(Price.Listed);

    /// <summary>The currency of the game that it is sold for.</summary>
    public int? Currency => IsForMoney ? null : Price.Currency;

    private OfferPrice Price => Offer.PriceOf(Tier);

    private StorePrice? StorePrice => field ??= Offer.StorePrice;

    /// <summary>Prices a button, which is green if it asks for money.</summary>
    public void Label(CurrencyButton button, Action buy, ButtonStyle currencyStyle = ButtonStyle.Green)
    {
        if (IsForMoney)
        {
            SetPayment(button, buy);
        }
        else
        {
            button.SetButton(buy, Price.Currency, Price.Due, currencyStyle);
        }
    }

    /// <summary>Buys it, unless another purchase is under way.</summary>
    /// <param name="ended">Hears later whether it was bought.</param>
    /// <param name="tent">The tent that leaves with it.</param>
    /// <param name="entry">The entry to refill afterwards, and to show a refusal on.</param>
    /// <returns>Whether it has started; only then is there an end to wait for.</returns>
    public bool Buy(Action<bool>? ended = null, TentPlace? tent = null, OfferEntry? entry = null) => IsForMoney
        ? PaymentManager.Instance.Purchase(Offer.PackageName, tent, ended)
        : PaymentManager.Instance.BuyPremiumOffer(Offer.Id, Price.Currency, Tier, entry, tent, ended);

    private void SetPayment(CurrencyButton button, Action buy)
    {
        button.SetButton(ButtonStyle.Green, buy);
        button.Text = StorePrice?.Text ?? "ClientOffer_NoPrice".Translate();
        button.CurrencyIcon.Active = false;
    }
}
