namespace Fernhollow.Model.Premium;

/// <summary>One offer of the premium shop.</summary>
// TODO(premium): the other members.
public sealed class PremiumOffer
{
    public string Name { get; init; } = "";
    public int Icon { get; init; }

    /// <summary>For each amount that can be bought, its price in each currency.</summary>
    public Dictionary<int, Dictionary<int, int>> Prices { get; init; } = [];
}
