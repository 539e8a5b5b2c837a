/*
 * Shows a normal or daily quest and listens to both sub-modules for the server's answer, which it
 * passes to the base class. It also moves the quest lessons along when the first quest is opened
 * or a normal quest is completed.
 */
using Fernhollow.Game.Quests.Daily;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Tutorial;

namespace Fernhollow.Game.Quests.Screens;

/// <summary>The screen of a normal quest line or of a daily quest.</summary>
public sealed class UIQuestDetail : QuestScreen
{
    protected override QuestPage PageOf(QuestDetailPopupData data) =>
        data.QuestLineId == QuestDetailPopupData.Daily ? new DailyQuestPage(data.QuestId) : new LineQuestPage(data.QuestId);

    protected override void Initialize()
    {
        base.Initialize();
        SubModule_Quest.Instance.OnQuestComplete += questId =>
        {
            // The lookup gives null when there is no such lesson, and the step is then skipped.
            Lesson(TutorialStep.QuestFinish)?.NextStep();
            HandleComplete(questId);
        };
        SubModule_Quest.Instance.OnQuestCompleteFail += HandleCompleteFail;
        SubModule_DailyQuest.Instance.OnQuestComplete += HandleComplete;
        SubModule_DailyQuest.Instance.OnQuestCompleteFail += HandleCompleteFail;
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        if (Quest is LineQuestPage && Quest.Id == LineQuestPage.First?.Id)
        {
            AdvanceLessons();
        }
    }

    private static ITutorialPart? Lesson(TutorialStep step) => TutorialManager.Instance.TutorialParts.GetValueOrDefault(step);

    private static void AdvanceLessons()
    {
        // The first match wins: an unfinished introduction goes before the hand-in lesson. That
        // lesson is started if it has not been, and once started moves on only when the first
        // quest is ready or there is none. Otherwise nothing happens.
        switch (Lesson(TutorialStep.Quest), Lesson(TutorialStep.QuestFinish))
        {
            case ({ Complete: false } introduction, _):
                introduction.NextStep();
                break;
            case (_, { Complete: false, Started: false }):
                TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.QuestFinish);
                break;
            case (_, { Complete: false } handIn) when LineQuestPage.First is null or { IsReady: true }:
                handIn.NextStep();
                break;
        }
    }
}
