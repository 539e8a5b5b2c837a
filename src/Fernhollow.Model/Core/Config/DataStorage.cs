namespace Fernhollow.Model.Core.Config;

/// <summary>One level of a product's storage, with the prices of upgrading from it to the next.</summary>
public sealed class DataStorage
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int Product { get; init; }
    public int Capacity { get; init; }
    public int UpgradeCost { get; init; }
    public int Currency { get; init; }
    public int PremiumUpgradeCost { get; init; }
    public int PremiumCurrency { get; init; }
}
