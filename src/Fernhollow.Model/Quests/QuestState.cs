namespace Fernhollow.Model.Quests;

/// <summary>Where a quest stands for a player.</summary>
public enum QuestState
{
    /// <summary>The configuration has no such quest.</summary>
    Default = 0,
    QuestLineNotStarted = 1,
    Finished = 2,
    Active = 3,
    LockedByQuest = 4,
    LockedByLevel = 5,
    LockedByDate = 6,
}
