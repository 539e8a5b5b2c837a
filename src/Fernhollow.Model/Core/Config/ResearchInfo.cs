namespace Fernhollow.Model.Core.Config;

/// <summary>A product at one research level: how long it grows, and what the step to the next level takes.</summary>
public sealed class ResearchInfo
{
    /// <summary>The growing time in seconds.</summary>
    public float Duration { get; init; }

    public int Price { get; init; }
    public int InstantPrice { get; init; }

    /// <summary>The research time in seconds.</summary>
    public int UpgradeDuration { get; init; }

    public int Currency { get; init; }
    public int InstantCurrency { get; init; }
    public int Seeds { get; init; }
}
