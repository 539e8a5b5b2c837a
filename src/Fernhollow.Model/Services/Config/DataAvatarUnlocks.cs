namespace Fernhollow.Model.Services.Config;

/// <summary>What unlocks an avatar.</summary>
public sealed class DataAvatarUnlocks
{
    public int Id { get; init; }
    public int Avatar { get; init; }
    public bool AlwaysAvailable { get; init; }

    /// <summary>The level that is left, so the player sees it as one higher.</summary>
    public int? LevelUnlock { get; init; }

    public int? AchievementUnlock { get; init; }
    public int? QuestUnlock { get; init; }
    public int? BeeQuestUnlock { get; init; }
    public int? SnailQuestUnlock { get; init; }
}
