/*
 * Plays through the life of the piggybank: it fills, is bought with its bonus, given away free,
 * refused, cancelled, or paid for while the answer is late. Saver prepares the player before the
 * game starts, and from then on the journeys press the real buttons and read the outcome from the
 * gem count and from PiggybankManager. A purchase runs from the Buy button to PayInStore, so
 * AnswerPaymentsAfter has to be in place before the payment is answered. A paid box raises the
 * level by one.
 */
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Quests;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Premium;

public sealed class PiggybankJourneys
{
    private static PiggybankManager Bank => PiggybankManager.Instance;

    [Theory, BothLayouts]
    public void A_harvest_fills_the_bank_whose_box_is_bought_with_its_bonus(bool landscape)
    {
        // At 59 coins with a drop chance of 100, the one harvest below completes the box. The
        // later gain of 72 gems is 60 coins plus the 20% bonus.
        using var game = Play.AfterTutorial(
            Saver(box: 3, coins: 59), landscape, data: data => data.With("premium/Tuning", json => json["PiggybankCoinsDropchance"] = 100));
        var gems = game.Premium;
        game.Grow(game.Fields[0]);
        game.Wait(1.5);
        game.Snapshot(nameof(PiggybankInfo));
        game.Click(PiggybankInfo.Instance);
        var screen = game.Screen<UIPiggybank>();
        game.AssertShows("Open it now for 20% more!");
        game.Snapshot(nameof(UIPiggybank));

        game.Click("Buy", screen);
        game.PayInStore();
        game.SitThroughReward();
        game.ClickText("okay", game.Screen<UIInfoPopup>());
        game.WaitUntilClosed<UIInfoPopup>();
        Assert.False(Buy(game).Interactable);
        game.Snapshot($"{nameof(UIPiggybank)}-cooldown");
        game.Open<UIPiggybankInformation>();
        game.Snapshot(nameof(UIPiggybankInformation));

        // The restart makes the checks below read what was saved rather than what the screens
        // still held in memory.
        game.Restart();
        Assert.Equal((gems + 72, 4, 5), (game.Premium, Bank.Level, Bank.Coins));
        Assert.NotNull(Bank.PiggybankLockedTimer);
    }

    [Fact]
    public void A_box_paid_for_just_before_the_game_is_killed_pays_what_was_prepared()
    {
        using var game = Play.AfterTutorial(Saver(box: 3, coins: 40));
        var gems = game.Premium;
        Bank.AddCoins(20);
        Bank.TryToStartOffer();
        // The end of the bonus is kept so that a second start, two seconds later, can be shown to
        // leave it where it was.
        var bonusEnd = Bank.PiggybankOfferTimer;
        game.Wait(2);
        Bank.TryToStartOffer();
        Assert.Equal(Assert.NotNull(bonusEnd), Bank.PiggybankOfferTimer);
        game.Click("Buy", game.Open<UIPiggybank>());
        game.PayInStore();

        game.RestartHost();
        game.Clock.Advance(TimeSpan.FromDays(2));
        // This has to stand before Start, so that the payment's answer is still 12 seconds away
        // when the player presses Buy again.
        AnswerPaymentsAfter(game, seconds: 12);
        game.Start();

        // The player does not know that the receipt is on its way.
        game.AllowErrors("offer_not_ready");
        game.Click("Buy", game.Open<UIPiggybank>());
        game.DismissError();
        // The level changes only once the late answer is in, so the limit of 30 seconds leaves
        // room for the 12 seconds of delay.
        game.WaitUntil(() => Bank.Level == 4, seconds: 30);

        Assert.Equal(gems + 72, game.Premium);
    }

    [Fact]
    public void A_full_free_box_reads_as_full_and_can_be_tried_again_after_a_failure()
    {
        using var game = Play.AfterTutorial(Saver(box: 5, coins: 30));
        var gems = game.Premium;
        game.Open<UIPiggybank>();
        game.AssertShows("Full to the snout! Your 30 gems are free to take.");
        game.AllowErrors("not_available");
        game.Network.Refuse("api/piggybank/free", "not_available");
        game.Click(Buy(game));
        game.DismissError();
        game.Network.Restore();

        // The second try must succeed on the same screen, and it pays the plain 30 coins as 30
        // gems with no bonus on top.
        game.Click(Buy(game));
        game.Screen<UIInfoPopup>();
        Assert.Equal(gems + 30, game.Premium);
    }

    [Fact]
    public void A_box_that_could_not_be_prepared_or_was_cancelled_in_the_store_can_be_tried_again()
    {
        using var game = Play.AfterTutorial(Saver(box: 1, coins: 30));
        var screen = game.Open<UIPiggybank>();
        game.AllowErrors("not_available");
        game.Network.Refuse("api/piggybank/prepare", "not_available");
        game.Click("Buy", screen);
        game.DismissError();
        game.Network.Restore();

        game.Click("Buy", screen);
        game.ClickText("Cancel", game.Screen<UILocalStore>());
        game.WaitUntilClosed<UILocalStore>();
        game.WaitUntil(() => Buy(game).Interactable);
        Assert.Equal((1, 30), (Bank.Level, Bank.Coins));
    }

    [Fact]
    public void A_box_that_was_paid_for_is_not_offered_again_while_the_word_of_it_is_on_its_way()
    {
        using var game = Play.AfterTutorial(Saver(box: 3, coins: 60));
        var gems = game.Premium;
        var screen = game.Open<UIPiggybank>();
        // News is loaded at intervals. Waiting for the second load and then 26 seconds puts the
        // purchase shortly before the third, which thus arrives while the payment's answer is
        // still held back for 8 seconds.
        WaitForNews(game, 2);
        game.Wait(26);
        game.Click("Buy", screen);
        AnswerPaymentsAfter(game, seconds: 8);
        game.PayInStore();
        WaitForNews(game, 3);
        Assert.False(Buy(game).Interactable);

        game.WaitUntil(() => Bank.Level == 4, seconds: 30);
        Assert.Equal(gems + 72, game.Premium);
    }

    [Fact]
    public void The_coins_of_a_box_that_was_paid_out_do_not_come_back()
    {
        using var game = Play.AfterTutorial(Saver(box: 1, coins: 60));

        // Only the user's level goes up, while the saved blob still says level 1 with 60 coins.
        // The bank must drop those stale coins and begin the next box with 5.
        game.Restart(player => player.User.PiggybankLevel++);

        Assert.Equal(5, Bank.Coins);
    }

    private static void AnswerPaymentsAfter(Play game, double seconds)
    {
        game.DelayAnswers(() => 0);
        // The server is asked at once and so has dealt with the payment; only the content of its
        // answer reaches the game late.
        game.Network.Intercept("mobile/directPay", (_, askServer) =>
        {
            var answer = askServer();
            answer.Content = new LateContent(answer.Content, game.Clock, TimeSpan.FromSeconds(seconds));
            return answer;
        });
    }

    private static void WaitForNews(Play game, int count)
    {
        // The count covers the recorded calls as a whole, not those since this method began, and
        // must match exactly. A count that has already been passed would run into the time limit.
        game.WaitUntil(() => game.Network.Calls.Count(call => call == ApiCalls_Notification.LoadNotifications.Path) == count, seconds: 40);
        game.Settle();
    }

    private static Button Buy(Play game) => game.Find<Button>(button => button.Name == "Buy");

    /// <summary>
    /// The level is written both to the user and to the bank's own blob. They have to agree, or the
    /// bank discards the coins given here.
    /// </summary>
    private static Action<Player> Saver(int box, int coins) => player =>
    {
        player.StandAt(8);
        player.User.PiggybankLevel = box;
        player.Blobs[PiggybankManager.BlobKey] = Wire.ToObject(new PiggybankSaveData(coins, null) { Level = box });
    };
}
