namespace Fernhollow.Model.Core;

/// <summary>The needs that the user record alone answers, alike on both sides.</summary>
public static class UserNeeds
{
    /// <summary>How much of such a need the player has.</summary>
    public static long Held(this User user, NeedItem need) => need.Type switch
    {
        NeededType.Product or NeededType.Currency when need.Id >= CurrencyIds.First => user.Money.GetValueOrDefault(need.Id),
        NeededType.Product or NeededType.Currency => user.Products.GetValueOrDefault(need.Id)?.Amount ?? 0,
        NeededType.Drops => user.DropInventory.GetValueOrDefault(need.DropType ?? 0)?.StoredDrops.GetValueOrDefault(need.Id)?.Amount ?? 0,
        NeededType.PremiumPlantLicense => user.PlantLicense.Contains(need.Id) ? 1 : 0,
        NeededType.Level => user.Level,
        _ => throw new ArgumentOutOfRangeException(nameof(need), need.Type, "A feature keeps this kind."),
    };
}
