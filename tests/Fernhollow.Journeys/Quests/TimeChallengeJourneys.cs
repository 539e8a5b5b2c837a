/*
 * Plays the Baron's wager: a sum of coins to be earned before a deadline, with gems as the prize.
 * The player is arranged with StandAt, which marks the wager as won, so each journey has to call
 * Wager afterwards with the state it needs. Earn books money on server and client, and the dialog
 * pages show which stage the wager has reached.
 */
using Fernhollow.Game.Quests.Challenge;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Quests;
using Fernhollow.Server.Quests;

namespace Fernhollow.Journeys.Quests;

public sealed class TimeChallengeJourneys
{
    private static TimeChallenge Challenge => TimeChallengeManager.Instance.ActualTimeChallenge;

    [Fact]
    public void The_wager_follows_the_second_quest_and_pays_once()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2, TimeChallengeRules.NeededQuestId);
            player.Wager(new TimeChallenge());
            // Stock and two customers meet the needs of the second quest, so that it can be handed
            // in at once and start the wager.
            player.Stock.Add(1, 20);
            player.CountCustomerForQuests();
            player.CountCustomerForQuests();
        });
        var gems = game.Premium;
        game.Click(MainUI.Instance.QuestButton);
        game.Click("Quest_SolveButton", game.Screen<UIQuestDetail>());
        game.HearDialog(["Quest_2_End_Dialog", .. Pages("TimeChallenge_StartDialog", 5), .. Pages("Orlinda_Quest_Dialog", 2)]);
        game.WaitUntil(() => TutorialManager.IsQuiet);

        // One coin short of the goal. The gems and the payment that follow must not change the
        // count: only earned coins matter, and spending takes nothing back.
        Earn(game, 4999);
        Earn(game, 7, CurrencyIds.Premium);
        game.OnServer(player => player.Wallet.Pay(CurrencyIds.Money, 100));
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(CurrencyIds.Money, 100);
        game.Restart();
        game.HearDialog(Pages("TimeChallenge_Reminder", 2));
        Assert.Equal(4999, Challenge.AmountCollected);
        Earn(game, 1);
        // The coin beyond the goal must not end the wager a second time.
        Earn(game, 1);
        game.Network.Refuse("api/user/reward", "not_available");
        game.HearDialog(Pages("TimeChallenge_Ended", 2));
        game.DismissError();
        game.Wait(5);
        // After the refusal the prize is still open, but the ending is not told again.
        Assert.False(Challenge.RewardCollected || TutorialManager.Instance.SpeechbubbleActive());
        game.Network.Restore();
        // Nothing is clicked here. The game has to ask for the prize again by itself once the
        // server accepts.
        game.WaitUntil(() => Challenge.RewardCollected, seconds: 60);
        game.Restart();

        game.Wait(2);
        Assert.False(TutorialManager.Instance.SpeechbubbleActive());
        // The 7 gems earned on the way and the prize of 25, paid once in spite of the refusal and
        // the restart.
        Assert.Equal(gems + 7 + 25, game.Premium);
    }

    [Fact]
    public void Running_out_of_time_restarts_the_clock_and_keeps_the_coins()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2, 3003);
            player.Wager(new TimeChallenge { EndDate = player.Now.AddMinutes(4), AmountCollected = 300 });
        });

        game.HearDialog(Pages("TimeChallenge_TimeOver", 4));

        Assert.Equal(300, Challenge.AmountCollected);
        // The new deadline is a full day from now, not a day from the old one. Five seconds are
        // allowed for the run of the test.
        Assert.Equal(Time.UtcNow.AddHours(24), Challenge.EndDate.GetValueOrDefault(), TimeSpan.FromSeconds(5));
    }

    /// <summary>
    /// Builds the page keys with two digits from 1 on: a count of 2 gives TimeChallenge_Reminder_01
    /// and TimeChallenge_Reminder_02.
    /// </summary>
    private static string[] Pages(string key, int count) => [.. Enumerable.Range(1, count).Select(page => $"{key}_{page:00}")];

    /// <summary>
    /// Books the amount on both sides, because a sum known to only one of them would leave their
    /// books apart.
    /// </summary>
    private static void Earn(Play game, int amount, int currency = CurrencyIds.Money)
    {
        game.OnServer(player => player.Wallet.Add(currency, amount));
        GameManager.SaveModule.SubModulePlayer.AddCurrency(currency, amount);
    }
}
