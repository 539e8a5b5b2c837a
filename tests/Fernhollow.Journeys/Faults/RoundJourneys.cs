using System.Runtime.CompilerServices;
using Fernhollow.Game.Garden;
using Fernhollow.Journeys.Park;

namespace Fernhollow.Journeys.Faults;

/// <summary>Going about the whole game in one sitting leaves nothing behind. <c>FERNHOLLOW_ROUNDS</c> asks for more rounds.</summary>
[Long, Untold]
public sealed class RoundJourneys(ITestOutputHelper output)
{
    private const int WarmUps = 3;
    private const long MostGrowthBytes = 1 << 20;

    private static int Rounds => int.TryParse(Environment.GetEnvironmentVariable("FERNHOLLOW_ROUNDS"), out var rounds) ? rounds : 5;

    [Fact]
    public void Rounds_through_town_park_and_every_kind_of_garden_leave_memory_and_handlers_level()
    {
        using var game = Play.AfterTutorial(LateProfile.Arrange);

        // Until the queue at the fence is full.
        game.Restart(away: TimeSpan.FromHours(2));
        var before = MeasureAfter(WarmUps, game);
        var after = MeasureAfter(Rounds, game);
        output.WriteLine($"{Rounds} rounds: {before.Bytes} to {after.Bytes} bytes, {before.Megabytes} to {after.Megabytes} MB in all, "
            + $"{before.Handlers.Values.Sum()} to {after.Handlers.Values.Sum()} handlers");

        // A leak would add at least one in each round.
        Assert.DoesNotContain(
            after.Handlers.Select(each => (each.Key, Growth: each.Value - before.Handlers.GetValueOrDefault(each.Key))),
            each => each.Growth >= Rounds);
        Assert.InRange(after.Bytes - before.Bytes, long.MinValue, MostGrowthBytes);
    }

    private static (long Bytes, Dictionary<string, int> Handlers, long Megabytes) MeasureAfter(int rounds, Play game)
    {
        for (var round = 0; round < rounds; round++)
        {
            GoRound(game);
        }

        game.Logged.Clear();
        game.Network.Calls.Clear();
        var handlers = CountHandlers(game);
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        return (GC.GetTotalMemory(forceFullCollection: true), handlers, Environment.WorkingSet >> 20);
    }

    private static void GoRound(Play game)
    {
        game.EnterPark();
        game.CheckRepainting();
        game.LeavePark();
        foreach (var kind in GardenManager.Instance.Kinds.Reverse())
        {
            if (kind.FirstOwned is { } id)
            {
                GardenManager.Instance.Change(kind.Type, id);
                game.WaitUntil(() => GardenManager.Instance.ActiveKind == kind && game.IsPlaying);
                game.Wait(1);
                game.CheckRepainting();
            }
        }
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static Dictionary<string, int> CountHandlers(Play game) => new ObjectGraph(game.Host).HandlersByField;
}
