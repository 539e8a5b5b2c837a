namespace Fernhollow.Model.Premium.Config;

/// <summary>One level of the piggy bank.</summary>
public sealed class DataPiggybankLevel
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int Capacity { get; init; }
    public int DiscountBonus { get; init; }

    /// <summary>The minutes for which the bonus runs.</summary>
    public int DiscountTime { get; init; }
    public bool Free { get; init; }
    public int StartAmount { get; init; }
    public int Cooldown { get; init; }
}
