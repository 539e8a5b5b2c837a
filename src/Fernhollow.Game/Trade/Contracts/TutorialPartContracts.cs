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
        _picker = picker;
        Repeat(ProductDialog, elseAfter: StartDialog);
    }

    public void OnGoodsChosen() => MoveOnFrom(ProductDialog);

    public void OnPeopleOffered(UIUserSelection selection)
    {
        _selection = selection;
        Repeat(ReceiverDialog, elseAfter: PointAtReceiver);
    }

    public void OnPeopleClosed() => MoveOnFrom(ReceiverDialog);

    protected override void EndDialog() => Hint(Page("Tutorial_Contract_12_04"));

    // A screen that was dropped in the middle of its step has to be explained again.
    private void Repeat(Action step, Action elseAfter)
    {
        if (IsAt(step))
        {
            step();
        }
        else
        {
            MoveOnFrom(elseAfter);
        }
    }

    private void StartDialog()
    {
        Screen.OnTutorialActive();
        Say(Page("Tutorial_Contract_12_01", AtThisStep(() => Manager.HighlightMe(Screen.Form.ProductButton))));
    }

    private void ProductDialog()
    {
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
