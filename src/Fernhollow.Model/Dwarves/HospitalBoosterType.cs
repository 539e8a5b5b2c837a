namespace Fernhollow.Model.Dwarves;

/// <summary>What a hospital booster improves.</summary>
public enum HospitalBoosterType
{
    RewardXp = 0,
    HealerXp = 1,
    RewardSc = 2,
    Speed = 3,
}
