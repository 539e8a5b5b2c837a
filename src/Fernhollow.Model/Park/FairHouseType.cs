namespace Fernhollow.Model.Park;

/// <summary>What a fair holds.</summary>
public enum FairHouseType
{
    Calendar = 0,
    Pairs = 1,
}
