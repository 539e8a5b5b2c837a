namespace Fernhollow.Model.Quests;

/// <summary>The features that have a quest line of their own.</summary>
public enum SpecialQuestType
{
    None = 0,
    Monster = 1,
    Honey = 2,
    Snail = 3,
    SnailProduction = 4,
    Animal = 5,
    Herb = 6,
}
