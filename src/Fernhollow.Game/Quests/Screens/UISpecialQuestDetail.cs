/*
 * Looks up a special quest by id and type, and hears the answers for all special lines through
 * QuestManager; HandleComplete ignores quests that were not handed in here.
 */
using Fernhollow.Game.Quests.Pages;

namespace Fernhollow.Game.Quests.Screens;

/// <summary>The screen of a quest line that a feature owns.</summary>
public sealed class UISpecialQuestDetail : QuestScreen
{
    protected override QuestPage PageOf(QuestDetailPopupData data) =>
        new SpecialQuestPage(QuestManager.Instance.GetSpecialQuestData(data.QuestId, data.SpecialQuestType), data.SpecialQuestType);

    protected override void Initialize()
    {
        base.Initialize();
        QuestManager.Instance.OnSpecialQuestComplete += HandleComplete;
        QuestManager.Instance.OnSpecialQuestCompleteFail += HandleCompleteFail;
    }
}
