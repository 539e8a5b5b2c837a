using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>Fenno brings the first quest, and the player looks at what it asks for. Its end opens the storage.</summary>
public sealed class TutorialPartQuest : BaseTutorialPart
{
    private UIQuestDetail? _questDetail;

    protected override Action[] Steps => [() => InTheGarden(AtThisStep(StartDialog)), QuestDetailDialog];

    public override void CompletePart()
    {
        _questDetail?.OnTutorialComplete();

        // Unlocked first, so that the one save holds both: a lesson saved as done without its storage would shut that for good.
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Storage);
        base.CompletePart();
    }

    protected override bool CanStart() => FeatureManager.IsUnlocked(FeatureType.Quest);

    private void StartDialog() => Say(
        PageBy(Fenno, "Tutorial_Quest_03_01_new"),
        PageTo(Fenno, "Tutorial_Quest_03_02_new", AtThisStep(() => Manager.HighlightMe(MainUI.Instance.QuestButton))));

    private void QuestDetailDialog()
    {
        Manager.HideHighlight();
        if (GameManager.PopUpModule.GetPopupOfType<UIQuestDetail>() is not { } screen)
        {
            // The book has opened instead; the lesson goes on when the player picks a quest from it.
            InitializePart();
            Manager.HighlightMe(MainUI.Instance.QuestButton);
            return;
        }

        _questDetail = screen;
        screen.OnTutorialActive();
        Later(1, AtThisStep(() =>
        {
            Manager.HighlightMe(screen.GetProductRect());
            Say(
                PageBy(Fenno, "Tutorial_Quest_03_03_new").ClearOfLowerHalf(),
                PageTo(Fenno, "Tutorial_Quest_03_04_new", QuestDetailAction).ClearOfLowerHalf());
        }));
    }

    private void QuestDetailAction()
    {
        NextStep();
        _questDetail?.OnClickClose();
    }
}
