namespace Fernhollow.Game.Quests.Tutorial;

/// <summary>The lessons. Save games hold their numbers, so new ones go at the end.</summary>
public enum TutorialStep
{
    Plant, Water, Harvest, Customer, Storage, Quest, Store, Rainbow, Research, Market, Friends, Museum, Contracts, Highscores, Donation,
    PremiumShop, Settings, Park, QuestFinish, DailyLogin, Level,
}

/// <summary>The save blob of the tutorial: the completed lessons, in the order of their completion.</summary>
public sealed record TutorialSaveData(List<int>? TutorialSteps);
