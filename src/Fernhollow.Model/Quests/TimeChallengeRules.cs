namespace Fernhollow.Model.Quests;

/// <summary>The terms of the Baron's wager.</summary>
public static class TimeChallengeRules
{
    public const int NeededQuestId = 3002;
    public const int NeededCoins = 5000;
    public const int CustomRewardId = 2;
}
