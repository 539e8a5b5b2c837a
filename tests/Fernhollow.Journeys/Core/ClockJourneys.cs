/*
 * Moves the computer's clock between starts or in the middle of play and checks that fields,
 * customers, purchases and harvests survive it. Journeys that restart jump by some hours, start,
 * quit, and jump back by the same amount, so that whatever the wrong time left in storage meets
 * the right time again. Those that jump in play wait for the reload that follows and then compare
 * the game with what it held before.
 */
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Park.Contests;
using Fernhollow.Server.Trade;

namespace Fernhollow.Journeys.Core;

/// <summary>Computers whose clocks are wrong, and put right.</summary>
public sealed class ClockJourneys
{
    private const int Carrot = 1;

    [Theory]
    [InlineData(8)]
    [InlineData(370 * 24)]
    public void A_start_with_the_clock_ahead_does_not_starve_the_garden_afterwards(int hours)
    {
        using var game = Play.AfterTutorial();
        game.Quit();
        game.Clock.Jump(TimeSpan.FromHours(hours));
        game.Start();
        // The field is worked under the wrong time. If that moment were kept as it is, the field
        // would need hours or a year more once the clock is right, instead of the 1 to 30 seconds
        // checked below.
        game.Work(game.Fields[0]);
        game.Wait(5);
        game.Quit();

        game.Clock.Jump(TimeSpan.FromHours(-hours));
        game.Start();
        Assert.InRange(game.Fields[0].GetRemainingProductionTime(), 1, 30);
        // Asks for the time until the next customer. A missing arrival counts as 0 and passes,
        // while one in the past or more than five minutes away fails.
        var nextCustomer = game.OnServer(player => player.State<CustomerBook>().Gardens.Values.Single().NextArrival - player.Now);
        Assert.InRange(nextCustomer?.TotalMinutes ?? 0, 0, 5);
        var carrots = game.Stock(Carrot);
        game.WaitUntilRipe();
        game.Work(game.Fields[0]);
        Assert.True(game.Stock(Carrot) > carrots);
    }

    [Theory]
    [InlineData(370 * 24)]
    [InlineData(-7)]
    [InlineData(-370 * 24)]
    [InlineData(-50 * 365 * 24)]
    public void A_start_with_a_wrong_clock_costs_nothing_that_was_bought_or_earned(int hours)
    {
        using var game = Play.AsShipped(
            player =>
            {
                player.StandAt(level: 25);
                // The longest jump ahead goes far beyond these seven days, so a start that trusted
                // the clock would end the protection.
                player.AddProtection(FieldBlockedState.BlockedWeed, TimeSpan.FromDays(7));
                // The contest has to be still running, so that its points can be lost by a start
                // that takes it for over.
                player.Contests.Progress.AddPoints(player.Config.ParkContest.Values.First(contest => contest.End > player.Now).Id, 5);
            },
            landscape: true, days: 1);
        var before = game.OnServer(Belongings);
        game.Quit();
        game.Clock.Jump(TimeSpan.FromHours(hours));
        game.Start();
        // Quitting under the wrong clock gives that start the chance to store any damage before
        // the clock is put right.
        game.Quit();

        game.Clock.Jump(TimeSpan.FromHours(-hours));
        game.Start();
        Assert.Equal(before, game.OnServer(Belongings));

        // Compares the exact end of the protection, not the time left, so the result does not
        // depend on when it is asked.
        static (DateTime, int) Belongings(Player player) =>
            (player.Gardens.Protections[FieldBlockedState.BlockedWeed], player.Contests.Progress.Sum(contest => contest.Points));
    }

    [Theory]
    [InlineData(-4)]
    [InlineData(-100)]
    [InlineData(-3600)]
    public void A_clock_that_is_set_back_in_play_costs_no_harvest(int seconds)
    {
        using var game = Play.AfterTutorial();
        game.Work(game.Fields[0]);
        game.WaitUntilRipe();
        // Sends the sowing ahead, so that the harvest below is the work still under way when the
        // clock jumps.
        game.SendBatch();
        game.Work(game.Fields[0]);
        var carrots = game.Stock(Carrot);
        game.Clock.Jump(TimeSpan.FromSeconds(seconds));
        game.WaitForReload();
        // After the reload the field must be empty and the carrots still there: the harvest is
        // neither undone nor lost.
        Assert.Equal((carrots, FieldState.Empty), (game.Stock(Carrot), game.Fields[0].FieldState));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Sleep_costs_nothing_even_if_the_network_comes_back_late(bool isSeen)
    {
        using var game = Play.AfterTutorial(player => player.StandAt(level: 10));
        game.Work(game.Fields[0]);
        game.WaitUntilRipe();
        game.SendBatch();
        game.Work(game.Fields[0]);
        PiggybankManager.Instance.AddCoins(7);
        var earned = (game.Stock(Carrot), PiggybankManager.Instance.Coins);
        game.AllowErrors("Request error");
        game.Network.Intercept("", (_, _) => throw new HttpRequestException("No route to the host"));
        // With isSeen the platform reports the outage; without it the platform claims to be online
        // while the requests fail.
        game.Platform.IsReachable = !isSeen;

        game.Clock.Jump(TimeSpan.FromHours(1));
        game.Wait(12);
        game.Network.Restore();
        game.Platform.IsReachable = true;
        game.WaitForReload();
        Assert.Equal(earned, (game.Stock(Carrot), PiggybankManager.Instance.Coins));
    }

    [Fact]
    public void A_clock_that_is_set_ahead_of_a_distant_server_ripens_nothing()
    {
        using var game = new Play(remote: true);
        game.StorePlayer();
        game.Start();
        game.Work(game.Fields[0]);
        game.SendBatch();
        game.Clock.Jump(TimeSpan.FromMinutes(2));
        game.WaitForReload();
        // Two minutes ahead on this computer would be enough to ripen the field, but the reload
        // shows it unripe. The wait and the work after it prove that it still ripens in its own
        // time.
        Assert.Equal(FieldState.Dry, game.Fields[0].FieldState);
        game.WaitUntilRipe();
        game.Work(game.Fields[0]);
    }
}
