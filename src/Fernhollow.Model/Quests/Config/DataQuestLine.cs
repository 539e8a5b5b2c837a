/*
 * Describes where a quest line begins and what must be met before QuestRules lets it start.
 */
namespace Fernhollow.Model.Quests.Config;

/// <summary>A chain of quests and what opens it.</summary>
public sealed class DataQuestLine
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    /// <summary>
    /// QuestRules walks the line from here; null yields an empty list of quests.
    /// </summary>
    public int? StartQuestId { get; init; }
    public int Icon { get; init; }
    public int? NeededQuest { get; init; }
    public int? MinLevel { get; init; }
    public int? ReleaseFeature { get; init; }

    public static string NameKey(int questLine) => $"QuestLineName_{questLine}";
}
