namespace Fernhollow.Model.Park;

/// <summary>Whether a mini contest adds to coins or to experience.</summary>
public enum MiniEventRewardType
{
    sc = 0,
    xp = 1,
}
