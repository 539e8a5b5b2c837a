using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Trade.Contracts;

/// <summary>The player chooses the goods and the receiver of a contract; sending it is left to them.</summary>
public sealed class TutorialPartContracts : ScreenLesson<UIContract>
{
    protected override Action[] Steps => [StartDialog, ProductDialog, PointAtReceiver, ReceiverDialog];

    protected override void EndDialog() => Hint(Page("Tutorial_Contract_12_04"));

    private void StartDialog()
    {
        Screen.OnTutorialActive();
        Say(Page("Tutorial_Contract_12_01", AtThisStep(() => Manager.HighlightMe(Screen.Form.ProductButton))));
    }

    private void ProductDialog()
    {
        Manager.HideHighlight();
        if (GameManager.PopUpModule.GetPopupOfType<UIProductSelection>() is not { IsClosing: false } picker)
        {
            // A quick player has left the picker before it reported its list.
            InitializePart();
            Manager.HighlightMe(Screen.Form.ProductButton);
            return;
        }

        picker.OnTutorialActive();
        Screen.OnProductChosen();
        Say(Page("Tutorial_Contract_12_02"));
    }

    private void PointAtReceiver() => Manager.HighlightMe(Screen.SearchUserButton);

    private void ReceiverDialog()
    {
        Manager.HideHighlight();
        if (GameManager.PopUpModule.GetPopupOfType<UIUserSelection>() is { } selection)
        {
            selection.OnTutorialActive();

            // Only the loaded list tells whether there is anybody to pick, and so a way out.
            Manager.After(Wait.Until(() => selection.Interactable), AtThisStep(() => Say(selection.Users.Rows is []
                ? Page("Tutorial_Contract_12_03_b", selection.OnTutorialComplete)
                : Page("Tutorial_Contract_12_03_a"))));
        }
    }
}
