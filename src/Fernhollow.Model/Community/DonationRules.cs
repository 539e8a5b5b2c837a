using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Community;

/// <summary>What donated goods are worth.</summary>
public static class DonationRules
{
    private const int DropFactor = 2;

    /// <summary>The points for one unit, from the storage or from the inventory of a kind of drop.</summary>
    public static int DonationPoints(this DataProduct product, int? dropType) =>
        product.DonationScore * (dropType is null ? 1 : DropFactor);
}
