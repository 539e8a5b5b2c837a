using Fernhollow.Game.Premium.Shop;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Offers;

/// <summary>Writes how much of a product an offer gives.</summary>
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

    private static bool IsDaysOfCustomers(PremiumProduct product, int minutes) =>
        minutes % MinutesPerDay == 0
        && Enum.Parse<AccountUpgrades>(product.Entries[0], ignoreCase: true) is AccountUpgrades.NoCustomerCooldown;
}
