namespace Fernhollow.Model.Park;

/// <summary>The kinds of contest; the three mini kinds only give a bonus.</summary>
public enum ParkContestType
{
    park = 0,
    garden = 1,
    guild = 2,
    monsterplant = 3,
    friendship = 4,
    booster = 5,
    minibiome = 6,
    minicustomer = 7,
    minimonsterplant = 8,
    cashback = 9,
}
