/*
 * Plays the pair-matching game through its own screens, on a simulated clock and with a server
 * that can be arranged or told to refuse. Most tests build a player with Start, go in through
 * Enter, and then turn cards with Miss and Match. Both helpers look at Layout, the client's own
 * list of what lies under each card, so a miss or a pair is chosen on purpose and not by luck.
 * Layout and Tries ask the live singleton at each use, so a test that compares before and after
 * keeps the old array in a local. The last two tests leave the board alone and watch which news
 * and gift windows open, and when.
 */
using Fernhollow.Game.Attractions.Pairs;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Journeys.Park;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Attractions;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Core;
using Fernhollow.Server.Premium;

namespace Fernhollow.Journeys.Attractions;

public sealed class PairGameJourneys
{
    /// <summary>
    /// Position i here belongs to board.Cards[i]; Miss and Match depend on the two running in the
    /// same order.
    /// </summary>
    private static PairRewardType[] Layout => PairGameManager.Instance.Pairs;
    private static int Tries => SubModule_PairGame.Instance.PairGameData.TriesLeft;

    [Theory, BothLayouts]
    public void A_miss_turns_back_and_pairs_pay_until_the_board_is_cleared_across_a_restart(bool landscape)
    {
        using var game = Start(landscape);
        var board = Enter(game);
        var layout = Layout;
        var coins = game.Coins;
        Miss(game, board);
        // Match skips cards that are face up, so a missed card still lying open would leave it
        // with one click instead of two.
        game.WaitUntil(() => !board.Cards.Any(card => card.IsTurned));
        Match(game, board, PairRewardType.SoftCurrency);
        // A fresh board has 15 tries; the miss and the match took one each, which leaves 13.
        Assert.Equal((coins + 600, 13), (game.Coins, Tries));
        game.Click(board.RewardButton);
        game.Screen<UIPairGameRewards>();
        game.Snapshot(nameof(UIPairGameRewards));
        game.Click("Close", game.Screen<UIPairGameRewards>());
        game.WaitUntilClosed<UIPairGameRewards>();
        // One half of a pair is turned and left so, to see whether a half-made move survives the
        // restart.
        var picked = Array.IndexOf(layout, PairRewardType.Deco1);
        game.Click(board.Cards[picked]);

        game.Restart();
        game.Wait(8);
        // The news was read on the way in, so it must not open a second time after the restart.
        Assert.False(game.IsOpen<UIContestNews>());
        board = game.Visit<UIPairGame>(FeatureType.FairHouse);
        game.Snapshot(nameof(UIPairGame));
        Assert.Equal(layout, Layout);
        Assert.Equal((true, 17), (board.Cards[picked].IsTurned, board.Cards.Count(card => card.Enabled)));
        // The first card of this pair is still face up, so Match clicks its partner alone.
        Match(game, board, PairRewardType.Deco1);
        // Coins and Deco1 are matched by now; the remaining kinds clear the board.
        Enum.GetValues<PairRewardType>().Except([PairRewardType.SoftCurrency, PairRewardType.Deco1]).ToList()
            .ForEach(kind => Match(game, board, kind));
        game.AssertShows("pairgame_win_header".Translate());
        Assert.Equal(1, game.OnServer(player => player.Counted(Deed.PairGames)));
    }

    [Fact]
    public void A_board_is_played_on_over_midnight_and_the_next_opening_brings_the_new_one()
    {
        using var game = Start();
        var board = Enter(game);
        var layout = Layout;
        // Midnight passes while the board is open. The client goes on with the old layout, so
        // Match still finds its pair.
        game.Wait(TimeSpan.FromHours(15));
        Match(game, board, PairRewardType.SoftCurrency);
        game.Click("Close", board);
        game.WaitUntilClosed<UIPairGame>();

        game.Visit<UIPairGame>(FeatureType.FairHouse);
        game.Settle();
        Assert.Equal(15, Tries);
        // The arrays are compared card by card, so this asks for a new arrangement and not just a
        // new object.
        Assert.NotEqual(layout, Layout);
        Match(game, board, PairRewardType.SoftCurrency);
    }

    [Fact]
    public void A_refused_flip_frees_the_board_and_further_tries_are_bought_by_hand_and_then_unasked()
    {
        using var game = Start();
        // With a single try left, the first miss that the server accepts uses up the board's tries
        // and brings the offer.
        game.Restart(player => player.State<PairBoard>().TriesLeft = 1);
        var board = Enter(game);
        var gems = game.User.Money[CurrencyIds.Premium];
        game.Network.Refuse(ApiCalls_PairGame.Flip.Path, "pairgame_invalid_cards");
        Miss(game, board);
        game.DismissError();
        game.Network.Restore();
        // A refused flip must unlock the cards again, or the next Miss would wait for card 0 in
        // vain.
        Assert.All(board.Cards, card => Assert.True(card.IsUsable));

        Miss(game, board);
        var offer = game.Screen<UIPairGameMoreTries>();
        game.Snapshot(nameof(UIPairGameMoreTries));
        // The toggle is set before accepting, so the miss that follows needs no second offer to be
        // answered. The six gems and the one try left are the sum after both misses.
        game.Click(offer.Toggle);
        game.Click(offer.AcceptButton);
        game.WaitUntilClosed<UIPairGameMoreTries>();
        Miss(game, board);
        Assert.Equal((gems - 6, 1), (game.User.Money[CurrencyIds.Premium], Tries));
    }

    [Fact]
    public void The_cleared_board_pays_for_the_level_as_it_is_after_a_harvest_that_was_only_just_brought_in()
    {
        using var game = Start();
        var board = Enter(game);
        // The coin pair is left for last, so that the board is cleared only after the harvest
        // below.
        Enum.GetValues<PairRewardType>().Except([PairRewardType.SoftCurrency]).ToList().ForEach(kind => Match(game, board, kind));
        game.Click("Close", board);
        game.WaitUntilClosed<UIPairGame>();
        game.Work(game.Fields[..6]);
        game.Wait(40);
        // The same six fields are worked again after 40 seconds, and the board is opened straight
        // away, with no pause in which the harvest could settle first.
        game.Work(game.Fields[..6]);

        board = game.Open<UIPairGame>();
        Match(game, board, PairRewardType.SoftCurrency);
        game.AssertShows("pairgame_win_header".Translate());
    }

    [Theory, BothLayouts]
    public void A_beginner_hears_nothing_of_the_pair_game_and_between_fairs_the_house_lists_the_next(bool landscape)
    {
        using var game = Start(landscape, level: 8);
        game.Wait(8);
        Assert.False(game.IsOpen<UIContestNews>());

        // The next fair begins in two hours, and by the player's own time it is that day already.
        game.Restart(player => player.StandAt(14), away: TimeSpan.FromHours(60));
        game.Wait(6);
        // Windows that opened by themselves after the restart are cleared away before the fair
        // house is visited.
        GameManager.PopUpModule.CloseAllPopups();
        game.Wait(1);
        var house = game.Visit<UIFairHouse>(FeatureType.FairHouse);
        game.Snapshot(nameof(UIFairHouse));
        game.AssertShows("Fair_Calendar".Translate(), game.FindAll<ContestNotificationEntry>(house)[0]);
    }

    [Fact]
    public void On_a_fairs_first_day_the_gifts_come_first_and_the_rest_while_the_player_gardens()
    {
        using var game = Play.AsShipped(
            player =>
            {
                player.StandAt(14);
                player.KnowAllLessons();
                // The last gift lies a day back, so one is due at the start.
                player.State<PremiumState>().LastDailyGift = player.Now.AddDays(-1);
            },
            landscape: true,
            days: 4);
        var (start, opened) = (game.Clock.GetUtcNow(), new List<(string Name, double Minutes)>());
        // Windows are noted from here on, each with the minutes since the game was ready.
        GameManager.PopUpModule.EventPopupOpened += popup => opened.Add((popup.GetType().Name, (game.Clock.GetUtcNow() - start).TotalMinutes));
        // 140 looks of three seconds make seven minutes. Closing the windows at each look lets
        // whatever waits behind them come up.
        for (var look = 0; look < 7 * 20; look++)
        {
            GameManager.PopUpModule.CloseAllPopups();
            game.Wait(3);
        }

        // The joined list is the failure message and tells which windows came, and when.
        Assert.True(opened.Count(window => window.Minutes < 4) <= 2, string.Join(", ", opened));
        Assert.Contains(opened, window => window.Name == nameof(UIContestNews));
    }

    private static Play Start(bool landscape = true, int level = 14) => Play.AfterTutorial(
        player =>
        {
            player.StandAt(level);
            player.KnowAllLessons();
        },
        landscape,
        data: ContestVerbs.WithEarlyPairs);

    /// <summary>Goes where the day's first news lead.</summary>
    private static UIPairGame Enter(Play game)
    {
        // Answering the news with "fair_visit" leads to the board, so no separate visit is needed.
        game.ReadEventNews(answer: "fair_visit");
        return game.Screen<UIPairGame>();
    }

    /// <summary>
    /// Turns card 0 and the first card of another kind: with A, A, B in front, those are cards 0
    /// and 2. Card 0 must not be matched yet, or the wait for it does not end.
    /// </summary>
    private static void Miss(Play game, UIPairGame board)
    {
        game.WaitUntil(() => board.Cards[0].IsUsable);
        game.Click(board.Cards[0]);
        game.Click(board.Cards[Array.FindIndex(Layout, kind => kind != Layout[0])]);
        game.Settle();
    }

    /// <summary>
    /// Turns the cards of one kind that are still face down and clicks through the prize. ToList
    /// fixes the choice before the first click, since a click changes IsTurned. An Offer opens a
    /// booster where the other kinds open the reward window.
    /// </summary>
    private static void Match(Play game, UIPairGame board, PairRewardType kind)
    {
        board.Cards.Where((card, index) => Layout[index] == kind && !card.IsTurned).ToList().ForEach(game.Click);
        game.ClickThrough(kind is PairRewardType.Offer ? game.Screen<UIOpenBooster>() : game.Screen<UIRewardPopup>());
        game.Wait(1.2);
    }
}
