using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Challenge;

/// <summary>The save blob of the time challenge.</summary>
public sealed class TimeChallenge
{
    /// <summary>The end of the running period; null until the player accepts.</summary>
    public DateTime? EndDate { get; set; }

    /// <summary>The coins earned since the player accepted.</summary>
    public long AmountCollected { get; set; }
    public long AmountNeeded { get; set; } = TimeChallengeRules.NeededCoins;
    public bool Complete { get; set; }
    public bool RewardCollected { get; set; }
}
