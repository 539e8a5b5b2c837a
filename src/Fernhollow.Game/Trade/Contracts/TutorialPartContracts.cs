/*
 * Guides the player through a first contract, from the product button to the goods, then to the
 * search button and the receiver. The two pickers report when they open, which stores them and
 * reaches their step, and again when the choice is made or the list is closed, which moves the
 * lesson on. A closing hint leaves the sending to the player.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Trade.Contracts;

/// <summary>The player chooses the goods and the receiver of a contract; sending it is left to them.</summary>
public sealed class TutorialPartContracts : ScreenLesson<UIContract>
{
    private UIProductSelection? _picker;
    private UIUserSelection? _selection;

    protected override Action[] Steps => [StartDialog, ProductDialog, PointAtReceiver, ReceiverDialog];

    public void OnGoodsOffered(UIProductSelection picker)
    {
        // Stored before the step is reached, because ProductDialog reads it to tell the picker
        // that the lesson is running.
        _picker = picker;
        Reach(ProductDialog);
    }

    public void OnGoodsChosen() => MoveOnFrom(ProductDialog);

    public void OnPeopleOffered(UIUserSelection selection)
    {
        _selection = selection;
        Reach(ReceiverDialog);
    }

    public void OnPeopleClosed() => MoveOnFrom(ReceiverDialog);

    protected override void EndDialog() => Hint(Page("Tutorial_Contract_12_04"));

    private void StartDialog()
    {
        Screen.OnTutorialActive();
        Say(Page("Tutorial_Contract_12_01", AtThisStep(() => Manager.HighlightMe(Screen.Form.ProductButton))));
    }

    private void ProductDialog()
    {
        // The highlight from StartDialog still marks the product button on the contract screen, so
        // it is cleared before the picker is explained.
        Manager.HideHighlight();
        _picker?.OnTutorialActive();
        Say(Page("Tutorial_Contract_12_02"));
    }

    private void PointAtReceiver()
    {
        Screen.OnProductChosen();
        Manager.HighlightMe(Screen.SearchUserButton);
    }

    private void ReceiverDialog()
    {
        Manager.HideHighlight();
        // Without a stored selection nothing is said here; the step then waits for OnPeopleClosed.
        if (_selection is { } selection)
        {
            selection.OnTutorialActive();

            // Only the loaded list tells whether there is anybody to pick, and so a way out.
            Manager.After(Wait.Until(() => selection.Interactable), AtThisStep(() => Say(selection.Users.Rows is []
                ? Page("Tutorial_Contract_12_03_b", selection.OnTutorialComplete)
                : Page("Tutorial_Contract_12_03_a"))));
        }
    }
}
