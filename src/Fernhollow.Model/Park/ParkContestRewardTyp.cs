namespace Fernhollow.Model.Park;

/// <summary>What a contest pays at a threshold.</summary>
public enum ParkContestRewardTyp
{
    SC = 0,
    XP = 1,
    Seeds = 2,
    HC = 3,
    Offer = 4,
    RB = 5,
    GuildXP = 6,
}
