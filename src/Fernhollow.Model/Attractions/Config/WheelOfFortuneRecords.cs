using Fernhollow.Model.Core;

namespace Fernhollow.Model.Attractions.Config;

/// <summary>A prize of the wheel and its weight.</summary>
public sealed class DataWheelOfFortuneItem
{
    public int Id { get; init; }
    public int RewardLevel { get; init; }
    public RewardType ItemType { get; init; }
    public string ItemId { get; init; } = "";
    public int ItemAmount { get; init; }
    public float Probability { get; init; }
}

/// <summary>The prizes and spins for a range of player levels.</summary>
public sealed class DataWheelOfFortuneLevel
{
    public int Id { get; init; }
    public int RewardLevel { get; init; }
    public int MinLevel { get; init; }
    public int MaxLevel { get; init; }
    public int FreeSpinsPerDay { get; init; }
    public int VideoSpinsPerDay { get; init; }
}
