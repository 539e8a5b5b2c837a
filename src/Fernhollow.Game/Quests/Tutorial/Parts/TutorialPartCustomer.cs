/*
 * Leads the player from the first customer's arrival to a first sale. StartDialog brings her in,
 * speaks and later points at her; OnOrderShown enters the order step, which points at the sell
 * button or, if products are lacking, sends the player back with the script rewound. The poll
 * begun in StartDialog runs through both steps and completes the lesson once a customer has been
 * served. CompletePart then schedules the closing talk, whose last page tries to start the Level
 * lesson.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Trade;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>The first customer walks in, and the player sells to her.</summary>
public sealed class TutorialPartCustomer : BaseTutorialPart
{
    private const int PauseSeconds = 5, QuestTextSeconds = 3, RaisedBubble = 400;

    private UICustomer? _screen;

    /// <summary>
    /// Each read builds a new array, by which AtThisStep tells one attempt from the next. The
    /// delegates in it still compare equal to the method names, so IsAt and Reach recognise a step
    /// in any of them.
    /// </summary>
    protected override Action[] Steps => [StartDialog, CustomerUIOpenDialog];

    private static bool HasServed => GameManager.User.CustomersServed > 0;

    public void OnOrderShown() => Reach(CustomerUIOpenDialog);

    public override void CheckAlreadyCompleted()
    {
        if (!Complete && HasServed)
        {
            // Not CompletePart, which would schedule the closing talk for a player who has long
            // since sold something.
            MarkComplete();
        }
    }

    public override bool CheckCompletion()
    {
        if (!Complete && HasServed)
        {
            CompletePart();
        }

        return Complete;
    }

    public override void CompletePart()
    {
        // Not wrapped in AtThisStep, since the lesson is already complete when this falls due and
        // the action would be dropped.
        Later(PauseSeconds, () => InTheGarden(EndDialog));
        base.CompletePart();
    }

    private static void EndAction()
    {
        Manager.TryToStartTutorialPart(TutorialStep.Level);
        Later(1, () => MainUI.Instance.ShowQuestText(QuestTextSeconds));
    }

    private static TutorialDialog OrderPage(string key, Action? then = null) => Page(key, then).ClearOfLowerHalf();

    private void StartDialog()
    {
        CustomerManager.Instance.ShowFirstCustomer();
        InTheGarden(AtThisStep(() =>
        {
            Say(Page("Tutorial_01_10"));
            Later(PauseSeconds, AtThisStep(CustomerDialog));
        }));
        Poll(CheckCompletion);
    }

    private void CustomerDialog()
    {
        if (!TutorialManager.IsQuiet)
        {
            Later(1, AtThisStep(CustomerDialog));
            return;
        }

        // Bound before the page is shown: its action runs on the click, and a hint made then would
        // belong to whatever step is current.
        var hint = AtThisStep(CustomerHint);
        Say(Page("Tutorial_Customer_01_11_new", () => Later(PauseSeconds, hint)) with { SpeechbubbleHeight = RaisedBubble });
    }

    private void CustomerHint()
    {
        if (CustomerManager.Instance.GetCustomerDataByIndex(0) is { } first)
        {
            Manager.HighlightMe(first.CustomerObject);
        }
        else
        {
            Later(1, AtThisStep(CustomerHint));
        }
    }

    private void CustomerUIOpenDialog()
    {
        Manager.HideHighlight();
        if (GameManager.PopUpModule.GetPopupOfType<UICustomer>() is not { } screen)
        {
            // Rewinds to the first step without running it, so the next OnOrderShown finds this
            // step as the following one and advances into it. The poll goes on, as the lesson
            // still counts as running.
            InitializePart();
            return;
        }

        _screen = screen;
        screen.OnTutorialActive();
        if (screen.CheckForProducts())
        {
            Say(OrderPage("Tutorial_Customer_01_12", AtThisStep(() => Manager.HighlightMe(screen.GetSellButton()))));
        }
        else
        {
            Say(OrderPage("Tutorial_Customer_01_12_1"), OrderPage("Tutorial_Customer_01_12_2", Reset));
        }
    }

    /// <summary>Sends the player back to the garden for more; the next look at an order takes the lesson up again.</summary>
    private void Reset()
    {
        InitializePart();
        _screen?.OnClickClose();
    }

    private void EndDialog()
    {
        Hint(
            PageTo(Hazel, "Tutorial_Customer_01_15_new"),
            PageBy(Hazel, "Tutorial_Customer_01_16_new"),
            PageTo(Hazel, "Tutorial_Customer_01_17_new"),
            PageBy(Hazel, "Tutorial_Customer_01_18_new", EndAction));
        CustomerManager.Instance.ShowAllCustomer();
        // Null if the sale came about without the order step having found its screen.
        _screen?.OnTutorialComplete();
    }
}
