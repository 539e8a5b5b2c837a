using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>What an <see cref="OfferEntry"/> is filled with.</summary>
public interface IOfferEntryData
{
    ShopStyle ShopStyle { get; }
}

/// <summary>One price tier of an offer.</summary>
/// <param name="CheckIfBought">Shows only the first tier of a protection that the player has never bought.</param>
public sealed record OfferEntryDataPremiumOffer(PremiumOffer PremiumOffer, int AmountKey, ShopStyle ShopStyle, bool CheckIfBought = false)
    : IOfferEntryData;

/// <summary>A package of the store.</summary>
public sealed record OfferEntryDataPayment(DataPaymentPackage PaymentPackage, ShopStyle ShopStyle = ShopStyle.Premium) : IOfferEntryData;
