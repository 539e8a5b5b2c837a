using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium.Config;

/// <summary>The price curve for skipping a feature's waiting time.</summary>
public sealed class DataTimeBasedPrice
{
    public int Id { get; init; }
    public FeatureType Feature { get; init; }

    /// <summary>The power to which the remaining minutes are raised.</summary>
    public float Constant { get; init; }

    public int MaxCap { get; init; }
    public int PriceReduction { get; init; }
}
