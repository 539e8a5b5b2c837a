namespace Fernhollow.Model.Dwarves.Config;

/// <summary>One favour of a chain; the favours of a chain share their lowest level.</summary>
public sealed class DataDwarvenFavour
{
    public int Id { get; init; }
    public int MinLevel { get; init; }
    public int? CooldownHours { get; init; }
    public int? DurationHours { get; init; }
    public int? WaitHours { get; init; }
    public int? NeededHC { get; init; }
    public string? NeededOffer { get; init; }
    public int? NeededProduct { get; init; }
    public int? NeededProductAmount { get; init; }
    public int? NeededLicense { get; init; }
    public bool NeededVideo { get; init; }
    public int? NeededLevel { get; init; }
    public int? RewardHC { get; init; }
    public int? RewardSC { get; init; }
    public int? RewardProduct { get; init; }
    public int? RewardProductAmount { get; init; }
    public int? RewardWeedProtectionDays { get; init; }
    public int? RewardAphidProtectionDays { get; init; }
    public int? RewardDwarf { get; init; }
    public int? RewardSnail { get; init; }
    public int? RewardBee { get; init; }
}
