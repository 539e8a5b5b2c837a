namespace Fernhollow.Model.Garden.Config;

/// <summary>One level of the summer storm, with the price of reaching it.</summary>
public sealed class DataSummerStormLevel
{
    public int Id { get; init; }
    public int Level { get; init; }

    /// <summary>Minutes of growing time that a storm takes away.</summary>
    public int TimeReduction { get; init; }

    public int Price { get; init; }
    public int Currency { get; init; }
}
