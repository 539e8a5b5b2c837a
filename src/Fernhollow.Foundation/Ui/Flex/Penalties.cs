namespace Fernhollow.Foundation.Ui.Flex;

/// <summary>What the optimising line breaker dislikes in a row, and how much. Sets that differ very little are equal.</summary>
public readonly struct Penalties(
    float wrapPenalty, float gapPenalty, float overflowPenalty, float scaleDownPenalty, float forceExpandPenalty,
    float shortLastLineFraction, float shortLastLinePenalty, float lateWrappingEpsilon) : IEquatable<Penalties>
{
    private const float PerUnit = 0.01f, Tolerance = 0.01f, LargestEpsilon = 0.1f;

    public static Penalties Default { get; } = new(1, 5, 10, 1, 0, 0.25f, 10, -0.001f);

    /// <summary>The cost of any row.</summary>
    public float WrapPenalty { get; } = Math.Max(wrapPenalty, 0);

    /// <summary>Like the next three, the weight of a squared length that is counted in hundreds of units.</summary>
    public float GapPenalty { get; } = Math.Max(gapPenalty, 0);

    public float OverflowPenalty { get; } = Math.Max(overflowPenalty, 0);

    public float ScaleDownPenalty { get; } = Math.Max(scaleDownPenalty, 0);

    public float ForceExpandPenalty { get; } = Math.Max(forceExpandPenalty, 0);

    public float ShortLastLinePenalty { get; } = Math.Max(shortLastLinePenalty, 0);

    public float ShortLastLineFraction { get; } = Math.Clamp(shortLastLineFraction, 0, 1);

    /// <summary>A cost for each element before a break, which keeps the result from flickering between equal solutions.</summary>
    public float LateWrappingEpsilon { get; } = Math.Clamp(lateWrappingEpsilon, -LargestEpsilon, LargestEpsilon);

    public static bool operator ==(Penalties a, Penalties b) => a.Equals(b);

    public static bool operator !=(Penalties a, Penalties b) => !a.Equals(b);

    /// <summary>The cost of one row.</summary>
    public float Calculate(float targetSpace, float usedSpace, float preferredSize, int elementIndex, float forceExpand, bool lastLine) =>
        WrapPenalty
        + Excess(targetSpace - usedSpace) * GapPenalty
        + Excess(usedSpace - targetSpace) * OverflowPenalty
        + Excess(preferredSize - usedSpace) * ScaleDownPenalty
        + Excess(forceExpand) * ForceExpandPenalty
        + LateWrappingEpsilon * elementIndex
        + (lastLine && usedSpace / targetSpace < ShortLastLineFraction ? ShortLastLinePenalty : 0);

    public bool Equals(Penalties other) => Weights().Zip(other.Weights(), (a, b) => (a - b) * (a - b)).Sum() < Tolerance;

    public override bool Equals(object? obj) => obj is Penalties other && Equals(other);

    public override int GetHashCode() => Weights().Aggregate(0, (hash, weight) => unchecked(hash * 397) ^ weight.GetHashCode());

    private static float Excess(float length) => length > 0 ? length * PerUnit * (length * PerUnit) : 0;

    private float[] Weights() =>
    [
        WrapPenalty, GapPenalty, OverflowPenalty, ScaleDownPenalty, ForceExpandPenalty, ShortLastLineFraction, ShortLastLinePenalty,
        LateWrappingEpsilon,
    ];
}
