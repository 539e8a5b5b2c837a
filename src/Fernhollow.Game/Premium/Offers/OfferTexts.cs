using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Offers;

/// <summary>Writes what an offer gives, and for how long it runs.</summary>
public static class OfferTexts
{
    private const int MinutesPerDay = 1440;

    /// <summary>The amount with its unit, for the kinds where a bare number says too little; null for the others.</summary>
    public static string? Extent(PremiumProduct product, int amount) => product.Type switch
    {
        PremiumProductType.AccountUpgrades when IsDaysOfCustomers(product, amount) => $"+ {Days(amount / MinutesPerDay)}",
        PremiumProductType.AccountUpgrades => PremiumShopManager.GetAccountUpgradeString(product.Entries[0], amount),
        PremiumProductType.GardenEvents => $"+ {Days(amount)}",
        PremiumProductType.BoostField => $"+ {amount} {"boostfields".Translate()}",
        _ => null,
    };

    public static string Days(int count) => $"{count} {(count == 1 ? "Day" : "Days").Translate()}";

    /// <summary>The words that sell an offer; one of a single product is described by that product.</summary>
    /// <param name="days">How long a single product lasts; without it the offer's own words are used.</param>
    public static (string Headline, string Description) Pitch(PremiumOffer offer, int? days) =>
        offer.Products is [{ Name: var name }] && days is { } count
            ? ($"+ {Days(count)} {$"PremiumOffer_{name}".Translate()}", $"PremiumOffer_Description_{name}".Translate())
            : ($"PremiumOffer_Headline_{offer.Name}".Translate(), offer.Description);

    // This form has no days, so the very first moment of a whole one would read as nothing.
    public static string TimeLeft(DateTime end) => TimeHelper.GetTimeString(TimeType.DHMSSmall, end.AddTicks(-1));

    private static bool IsDaysOfCustomers(PremiumProduct product, int minutes) =>
        minutes % MinutesPerDay == 0
        && Enum.Parse<AccountUpgrades>(product.Entries[0], ignoreCase: true) is AccountUpgrades.NoCustomerCooldown;
}
