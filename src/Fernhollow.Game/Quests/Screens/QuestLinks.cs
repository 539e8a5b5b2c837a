/*
 * Opens the detail screen for a quest's config row: a normal quest in UIQuestDetail, a special one
 * in UISpecialQuestDetail, which also needs the type to look the quest up.
 */
using Fernhollow.Game.Core;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests.Screens;

/// <summary>The way from something locked to the quest that unlocks it.</summary>
public static class QuestLinks
{
    public static void OpenDetail(this DataQuest quest) =>
        GameManager.OpenPopup<UIQuestDetail>(new QuestDetailPopupData { QuestId = quest.Id, QuestLineId = quest.QuestLine });

    public static void OpenDetail(this DataSpecialQuests quest) => GameManager.OpenPopup<UISpecialQuestDetail>(
        new QuestDetailPopupData { QuestId = quest.Id, QuestLineId = quest.QuestLine, SpecialQuestType = quest.Type });
}
