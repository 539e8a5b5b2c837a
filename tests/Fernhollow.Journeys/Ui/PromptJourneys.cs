/*
 * Drives the popups by clicks, from a purchase that costs too much to a reused question and two
 * information boxes, and checks how a new number is put into a price text. Each popup journey
 * starts its own game after the tutorial, in the layout that the theory hands over. Later steps
 * build on what earlier clicks left behind, so their order matters.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Prompts;

namespace Fernhollow.Journeys.Ui;

public class PromptJourneys
{
    [Theory, BothLayouts]
    public void A_price_above_the_balance_leads_to_more_and_is_paid_once_there_is_enough(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var (coins, bought) = (game.Coins, 0);
        var button = game.Add(new CurrencyButton { SortingOrder = SortingOrders.Popups - 1 });
        button.SetButton(() => bought++, CurrencyIds.Money, coins + 1);

        game.Click(button);
        var question = game.Screen<UINotEnoughMoney>();
        game.Snapshot(nameof(UINotEnoughMoney));
        game.Click(question.AcceptButton);
        game.WaitUntilClosed<UINotEnoughMoney>();
        Assert.Equal((coins, 0), (game.Coins, bought));

        // Accepting the question has led to a further popup, which has to go before the button
        // beneath it is clicked again.
        GameManager.PopUpModule.CurrentPopup!.OnClickClose();
        // With 100 coins the price is 101, so one more makes the balance equal to the price, which
        // has to be enough. The coin is lent for the click and then taken back.
        game.User.Money[CurrencyIds.Money]++;
        game.Click(button);
        game.User.Money[CurrencyIds.Money]--;
        Assert.Equal(1, bought);
    }

    [Theory, BothLayouts]
    public void A_question_shows_its_latest_error_and_forgets_its_last_use(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var accepted = 0;
        var plain = new SimplePopupData { HeaderTranslationTag = "CloseApp_Header", DescriptionTranslationTag = "CloseApp_Description" };
        var question = game.Open<UISimplePopup>(plain with
        {
            Price = 25,
            PriceCurrency = CurrencyIds.Premium,
            AcceptAction = () => accepted++,
            CloseOnDecline = true,
        });

        game.Click("25", question);
        question.SetErrorText("First trouble");
        question.SetErrorText("That did not work.");
        game.Step();
        Assert.False(game.Shows("First trouble"));
        game.Snapshot(nameof(UISimplePopup));
        game.Click(question.DeclineButton);
        game.WaitUntilClosed<UISimplePopup>();

        // The same popup object comes back, so a price, an action or a decline button left from
        // its first use would show here. The count stays at 1 if the second acceptance no longer
        // runs the first action.
        Assert.Same(question, game.Open<UISimplePopup>(plain));
        Assert.Equal(("OK", false), (question.AcceptButton.Text, question.DeclineButton.Active));
        game.Click(question.AcceptButton);
        game.WaitUntilClosed<UISimplePopup>();
        Assert.Equal(1, accepted);
    }

    [Theory, BothLayouts]
    public void Information_closes_with_either_button(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var answers = new List<string>();
        game.Open<UIInfoPopup>(new InfoPopupData
        {
            HeaderText = "A visitor",
            DescriptionText = "A hedgehog has moved in under the hedge.",
            OkayButtonText = "Welcome",
            CancelButtonText = "Later",
            OkayButtonMethod = () => answers.Add("okay"),
        });
        game.Snapshot(nameof(UIInfoPopup));
        game.Click("Welcome");
        game.WaitUntilClosed<UIInfoPopup>();
        Assert.Equal(["okay"], answers);

        var help = game.Open<UIInfoText>(new InfoTextPopupData { TranslationKey = "fff_text" });
        game.Snapshot(nameof(UIInfoText));
        game.Click("Close", help);
        game.WaitUntilClosed<UIInfoText>();
    }

    /// <summary>
    /// The number goes as one piece with its separators. Replacing each run of digits would turn
    /// "1.234,56 €" into "7.7,7 €". The currency sign stays on its side.
    /// </summary>
    [Theory]
    [InlineData("4,99 €", "7 €")]
    [InlineData("1.234,56 €", "7 €")]
    [InlineData("$1,234,567.89", "$7")]
    [InlineData("1\u00a0234,56 kr.", "7 kr.")]
    [InlineData("¥120", "¥7")]
    public void A_price_text_gets_its_new_number_once(string price, string expected) =>
        Assert.Equal(expected, CurrencyHelper.ReplaceText(price, "7"));
}
