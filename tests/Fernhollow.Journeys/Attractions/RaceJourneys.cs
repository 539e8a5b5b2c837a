/*
 * Plays snail racing from the licence to the prize, a race whose finish the server refuses, and
 * the raising of a snail with cards and coins. The race tests choose a track, harness snail 1 with
 * dwarf 1 and let the simulated clock carry the race. Snails.RunningRace is the client's record of
 * a race not yet collected; it is set after the start and is null once the result has been taken.
 */
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Model.Attractions.Snails;

namespace Fernhollow.Journeys.Attractions;

public sealed class RaceJourneys
{
    private static SubModule_Snails Snails => SubModule_Snails.Instance;

    [Theory, BothLayouts]
    public void A_licence_is_earned_and_a_race_that_outlasts_a_restart_pays_the_distance_shown(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.Prosper(), landscape);
        var house = game.Visit<UISnailraceOverview>(FeatureType.SnailRaceHouse);
        game.Snapshot("UISnailraceOverview-licence");
        game.Click(house.QuestButton);
        game.SolveShownQuest();

        game.Visit<UISnailraceOverview>(FeatureType.SnailRaceHouse);
        game.Snapshot(nameof(UISnailraceOverview));
        var course = game.ChooseTrack(1);
        // Without a team the race cannot be started; harnessing one is what frees the button.
        Assert.False(course.StartButton.Interactable);
        game.Harness(course.Lanes[0].Team, snailId: 1, dwarfId: 1);
        game.Snapshot("UISnailrace-ready");
        game.Click(course.StartButton);
        game.WaitUntil(() => game.Shows("GO"));
        var race = Snails.RunningRace!;
        // Read after the start and before the boost, so the check below sees exactly one
        // ProductAmount go in between.
        var stock = game.Stock(Snails.RunningRace!.ProductId);
        game.WaitUntil(() => course.Lanes[0].Team.BoostButton.Active);
        game.Click(course.Lanes[0].Team.BoostButton);
        game.WaitUntil(() => course.Lanes[0].Distance >= race.Speed);
        Assert.Equal(stock - race.ProductAmount, game.Stock(race.ProductId));

        game.Restart(away: TimeSpan.FromSeconds(55));
        course = game.Visit<UISnailrace>(FeatureType.SnailRaceHouse);
        game.Snapshot(nameof(UISnailrace));
        // Read before the race is paid, so that the reward shows up as the difference at the end.
        var coins = game.Coins;
        game.WaitUntil(() => game.Shows("Snailrace_GoalReached".Translate()), seconds: 60);
        game.Wait(0.6);
        game.Snapshot("UISnailrace-goal");
        // The speed is 10 × 1.2 + 1 = 13 metres a minute, so three minutes give 39 and the boost
        // 13 more, 52 in all. An upper limit of 51 proves that the goal is announced while the
        // snail is still running.
        Assert.InRange(course.Lanes[0].Distance, course.Data.RaceTrackLevel.MinDistanceForWin, 51);
        game.Wait(TimeSpan.FromMinutes(2));
        var result = game.Screen<UISnailraceFinish>();
        game.Snapshot(nameof(UISnailraceFinish));

        // Toffee's 10 m a minute, a fifth more on his favourite track, one for the dwarf; three minutes and a boost.
        Assert.Equal((52, 52f, coins + result.Data.SCReward), (course.Lanes[0].Distance, result.Data.Distance, game.Coins));
        game.Click("Okay", result);
        // The win has raised the track by one level.
        game.AssertShows("Buttercup Lane LVL 2", game.Screen<UISnailraceOverview>());

        // The same team stands ready, and the last race's boost is forgotten.
        course = game.ChooseTrack(1);
        game.Click(course.StartButton);
        game.Wait(5);
        // A boost carried over from the last race would show here at once as distance.
        Assert.Equal(0, course.Lanes[0].Distance);
    }

    [Fact]
    public void A_race_whose_finish_failed_is_collected_on_the_next_visit()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.Prosper();
            player.OwnRacers(1);
        });
        game.Visit(FeatureType.SnailRaceHouse);
        var course = game.ChooseTrack(1);
        game.Harness(course.Lanes[0].Team, snailId: 1, dwarfId: 1);
        game.Click(course.StartButton);
        game.Wait(4);
        // The refusal is set while the race runs, so it meets the finish that the client asks for
        // when the time is up.
        game.Network.Refuse(ApiCalls_Snails.FinishRace.Path, "not_ready_yet");
        game.Wait(TimeSpan.FromMinutes(4));
        game.DismissError();
        game.Network.Restore();
        game.Click(course.CityButton);
        game.WaitUntilClosed<UISnailrace>();

        // The visit must open the result directly, not the track or the overview, and so collect
        // the race that was left over.
        game.Visit<UISnailraceFinish>(FeatureType.SnailRaceHouse);
        Assert.Null(Snails.RunningRace);
    }

    [Theory, BothLayouts]
    public void Copies_and_coins_raise_a_snail(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.Prosper();
                // Owning each snail in the configuration fills the house, which makes the snapshot
                // worth looking at.
                player.OwnRacers([.. player.Config.Snails.Keys]);
            },
            landscape);
        var house = game.Visit<UISnailHouse>(FeatureType.SnailHouse);
        game.Snapshot(nameof(UISnailHouse));
        var coins = game.Coins;
        game.Click(game.Find<SnailHouseEntry>(row => row.SnailId == 1).LevelUpButton);
        game.WaitUntil(() => Snails.GetSnailLevel(1) == 2);
        game.Click("0/2", house);

        game.AssertShows("Collect more cards of Toffee first!");
        // The coins were read before the first raise, so 2400 is its price alone; the second
        // attempt, without cards, costs nothing.
        Assert.Equal(coins - 2400, game.Coins);

        // A roster that arrives late reaches a house that is open already.
        game.OnServer(player => player.Grant(new RewardItem(RewardType.Snail, 1, 1)));
        // The card was granted on the server only. Asking for the overview brings it to the
        // client, and the open house must redraw itself.
        Snails.GetSnailOverview();
        game.WaitUntil(() => game.Shows("1/2"));
    }
}
