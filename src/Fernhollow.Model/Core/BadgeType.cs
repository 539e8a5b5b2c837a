namespace Fernhollow.Model.Core;

/// <summary>What a badge is earned for.</summary>
public enum BadgeType
{
    MonsterQuests = 0,
    BiomeQuests = 1,
    DwarfLevel = 2,
    SnailLevel = 3,
    DonationScore = 4,
    HCDonated = 5,
    EventXP = 6,
}
