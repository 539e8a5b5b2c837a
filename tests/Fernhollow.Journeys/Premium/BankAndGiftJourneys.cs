/*
 * Plays the bank screen and the daily gift window in a running game and checks what the player
 * sees and owns afterwards. A test seeds the stored player before the start, then clicks through
 * the windows and moves the clock with Restart or Wait. The gift tests make a gift due through
 * OweGift, and a collected gift is left through CloseGift, which expects the collect click to have
 * happened already.
 */
using Fernhollow.Game.Premium.Bank;
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Services;
using Fernhollow.Server.Core;
using Fernhollow.Server.Premium;

namespace Fernhollow.Journeys.Premium;

public sealed class BankAndGiftJourneys
{
    private const long Billion = 1_000_000_000;

    [Theory, BothLayouts]
    public void The_bank_pays_its_bonus_counts_billionaire_coins_and_ends_a_special_offer_after_a_day(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.StandAt(8, 3009);
                (player.User.Money[CurrencyIds.Money], player.User.Money[CurrencyIds.Premium]) = (Billion, 30);
            },
            landscape);
        game.Click("Bank", MainUI.Instance);
        var bank = game.Screen<UIBank>();
        game.Snapshot(nameof(UIBank));

        Exchange(game.Find<ExchangeEntry>(entry => entry.Name == "Exchange 2").Button);
        // The purchase takes 20 of the 30 gems and adds 2200 coins. The balance therefore stays
        // above a billion, the amount the next exchange draws on.
        Assert.Equal((Billion + 2200, 10), (game.Coins, game.Premium));
        Exchange(game.Find<Button>(button => button.Name == "Billionaire"));
        game.AssertShows("00001");
        // The special offer has to be seen here first, or its absence after 24 hours would prove
        // nothing.
        Assert.Single(game.FindAll<ExchangeEntry_Special>());

        game.Restart(away: TimeSpan.FromHours(24));
        game.Open<UIBank>();
        Assert.Empty(game.FindAll<ExchangeEntry_Special>());

        void Exchange(Node button)
        {
            // The list is scrolled and stepped before the click so that the button lies at its
            // final place. The bank is the window found before the restart, so Exchange can only
            // be used until then.
            bank.Find<ScrollView>()?.CenterOn(button);
            game.Step(2);
            game.Click(button);
            game.Click(game.Screen<UISimplePopup>().AcceptButton);
            game.WaitUntilClosed<UISimplePopup>();
        }
    }

    [Theory, BothLayouts]
    public void The_daily_gift_is_collected_once_a_day_and_a_video_doubles_it(bool landscape)
    {
        using var game = Play.AfterTutorial(player => OweGift(player, daysCollected: 2), landscape);
        var (coins, gems) = (game.Coins, game.Premium);
        game.Screen<UIDailyLogin>();
        game.Snapshot(nameof(UIDailyLogin));

        game.ClickText("Button_Collect_DailyLoginBonus");
        CloseGift(game);
        Assert.Equal(gems + 2, game.Premium);

        // No time passes in this restart, so the gift already taken must not be offered again on
        // the same day.
        game.Restart();
        Assert.False(game.IsOpen<UIDailyLogin>());

        game.Restart(away: TimeSpan.FromDays(2));
        game.Screen<UIDailyLogin>();
        game.ClickText("Button_CollectVideo_DailyLoginBonus");
        game.WatchVideo();
        CloseGift(game);
        // Coins are compared with the amount before the first gift. That gift is thereby held to
        // gems alone, and the 800 come from the doubled second one.
        Assert.Equal(coins + 800, game.Coins);
    }

    [Fact]
    public void Midnight_brings_the_next_gift_to_a_window_that_stays_open()
    {
        using var game = Play.AfterTutorial(player => OweGift(player, daysCollected: 6));
        var now = game.Clock.GetUtcNow().UtcDateTime;
        // Lands 20 seconds before the next UTC midnight: from 15:00:00 the game is away for
        // 8:59:40. Opening the window and collecting must fit into those 20 seconds, and the wait
        // of 40 then crosses into the new day.
        game.Restart(away: now.Date.AddDays(1).AddSeconds(-20) - now);
        game.Screen<UIDailyLogin>();
        game.ClickText("Button_Collect_DailyLoginBonus");

        // Left on the screen overnight.
        game.Wait(40);
        CloseGift(game);

        // Six days were stored and the click takes the seventh, so the gift of the new day starts
        // the count at 0 again.
        Assert.Equal(0, game.Screen<UIDailyLogin>().Data.LastDayCollected);
    }

    [Fact]
    public void A_refused_gift_lets_the_player_leave()
    {
        using var game = Play.AfterTutorial(player => OweGift(player, daysCollected: 0));
        var gift = game.Screen<UIDailyLogin>();
        game.Network.Refuse("api/dailylogin/collect", "not_available");

        game.ClickText("Button_Collect_DailyLoginBonus");
        game.DismissError();
        game.Click("Close", gift);

        game.WaitUntilClosed<UIDailyLogin>();
    }

    [Fact]
    public void A_hand_that_moves_while_the_game_loads_does_not_put_the_gift_off()
    {
        using var game = new Play();
        game.StorePlayer(player => OweGift(player, daysCollected: 0));
        game.Launch();
        // The pointer jumps between x 0 and x 100, so it really moves between passes. The loop has
        // no limit of its own and ends only when the game is playing.
        for (var step = 0; !game.IsPlaying; step++)
        {
            game.MoveTo(new Vector2(100 * (step % 2), 0));
        }

        Assert.True(game.IsOpen<UIDailyLogin>());
    }

    /// <summary>
    /// A default LastDailyGift makes a gift due at the start, and daysCollected picks which day of
    /// the series it is.
    /// </summary>
    private static void OweGift(Player player, int daysCollected)
    {
        var state = player.State<PremiumState>();
        (player.User.Level, state.DaysCollected, state.LastDailyGift) = (5, daysCollected, default);
    }

    private static void CloseGift(Play game)
    {
        game.Wait(1.5);
        game.ClickText("Button_Close_DailyLoginBonus");
        game.WaitUntilClosed<UIDailyLogin>();
    }
}
