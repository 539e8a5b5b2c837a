using Fernhollow.Game.Core;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>An achievement group with its steps, in rising order.</summary>
public sealed record AchievementEntryData(int Id, List<DataAchievement> Achievements)
{
    public DataAchievementGroup Group => ConfigManager.Config.AchievementGroups[Id];

    public IEnumerable<DataAchievement> Collectable =>
        Achievements.Where(step => RecordOf(step) is { Finished: not null, Collected: false });

    /// <summary>The first step that is still to be finished or collected, or else the last.</summary>
    public DataAchievement Current =>
        Achievements.Find(step => RecordOf(step) is { Finished: null } or { Collected: false }) ?? Achievements[^1];

    public static Achievement? RecordOf(DataAchievement step) =>
        GameManager.SaveModule.SubModulePlayer.Achievements.GetValueOrDefault(step.Id);
}
