using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Screens;

/// <summary>The quest that a detail screen opens on.</summary>
public sealed record QuestDetailPopupData : IPopupData
{
    /// <summary>The line of a daily quest.</summary>
    public const int Daily = -1;

    public int QuestId { get; init; }
    public int QuestLineId { get; init; }
    public SpecialQuestType SpecialQuestType { get; init; }
}
