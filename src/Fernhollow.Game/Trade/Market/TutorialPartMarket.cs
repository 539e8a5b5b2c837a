using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Trade.Market;

/// <summary>Shows where goods are sold and where they are bought.</summary>
public sealed class TutorialPartMarket : ScreenLesson<UIMarket>
{
    protected override Action[] Steps => [StartDialog, NewOfferDialog];

    protected override void EndDialog() => Hint(Page("Tutorial_Market_09_03", Screen.OnClickClose));

    private void StartDialog()
    {
        Screen.OnTutorialActive();
        Say(Page("Tutorial_Market_09_01", PointAt(UIMarket.CreateTab)));
    }

    private void NewOfferDialog()
    {
        Manager.HideHighlight();
        Say(Page("Tutorial_Market_09_02", PointAt(UIMarket.SearchTab)));
    }

    // A player who has strayed to that very tab cannot click it again, and is shown the other.
    private Action PointAt(int tab) => AtThisStep(() => Manager.HighlightMe(
        Screen.TabSystem.GetTabEntry(Screen.TabSystem.TabIndex == tab ? UIMarket.CreateTab + UIMarket.SearchTab - tab : tab)));
}
