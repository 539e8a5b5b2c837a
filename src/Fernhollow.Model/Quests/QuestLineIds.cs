namespace Fernhollow.Model.Quests;

/// <summary>The normal quest lines that the rules know by number.</summary>
public static class QuestLineIds
{
    public const int BiomeQuestLineId = 7;
    public const int HiddenQuestLineId = 8;
}
