using Fernhollow.Model.Core;

namespace Fernhollow.Model.Community.Config;

/// <summary>A feature that is opened or improved by donating goods.</summary>
public sealed class DataDonation
{
    public int Id { get; init; }
    public int Icon { get; init; }
    public FeatureType Feature { get; init; }
    public int? ReleaseFeature { get; init; }
}

/// <summary>One level of a donation.</summary>
public sealed class DataDonationLevel
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int UnlockLevel { get; init; }

    /// <summary>The donation that the level belongs to.</summary>
    public int Type { get; init; }

    public int NeededScore { get; init; }
    public int Biome { get; init; }
    public int? RewardTrophy { get; init; }
    public int PriceHc { get; init; }
    public int CurrencyHc { get; init; }
}
