namespace Fernhollow.Model.Premium;

/// <summary>One of the things that a premium offer holds.</summary>
// TODO(premium): the other members.
public sealed class PremiumProduct
{
    public PremiumProductType Type { get; init; }

    /// <summary>The ids of what is granted, or names for currencies, account upgrades and garden events.</summary>
    public string[] Entries { get; init; } = [];

    public int Icon { get; init; }
    public int Amount { get; init; }
}
