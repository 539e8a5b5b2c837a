/*
 * Measures the engine, the server, a scrolling list, the full garden and the choir, and yields
 * each figure as a Result with its limit. The public methods are iterators: nothing is set up
 * until the caller asks for the first result, and code after a yield waits until the next is asked
 * for. Timing is left to Sampling, which returns times in the order of the pieces passed in,
 * however it shuffles their turns. Garden and Choir run settling frames first, then set a step and
 * redraw of the game against a reference frame on a separate surface.
 */
using Fernhollow.Benchmarks.Drawing;
using Fernhollow.Engine.Drawing;
using Fernhollow.Journeys.Fixture;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;
using SkiaSharp;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>The targets that need no window. Frames are drawn on Skia's software surface.</summary>
internal static class HeadlessTargets
{
    /// <summary>
    /// At 60 frames a second, 300 settling frames are five seconds of game time. ListRounds is odd
    /// so that one round lies in the middle: 7 / 2 gives index 3, with three rounds on either side.
    /// </summary>
    private const int SettlingFrames = 300, CountedFrames = 1200, ListRounds = 7, ScrolledFrames = 60;

    private static readonly TimeSpan s_frameTime = TimeSpan.FromSeconds(1.0 / 60), s_listRound = TimeSpan.FromSeconds(0.25);

    public static IEnumerable<Result> Engine()
    {
        var frames = new FrameBenchmarks();
        frames.SetUp();
        var times = Sampling.InTurns(frames.ThroughTheEngine, frames.StraightOnTheCanvas);
        yield return Result.Ratio("reference frame: through the engine, against bare Skia", times[0], times[1], 1.15);
        yield return Allocation("its allocation", frames.ThroughTheEngine, 0);
        // Reached only when the caller asks for more after the last result, so the sequence has to
        // be enumerated to its end.
        frames.CleanUp();
    }

    public static IEnumerable<Result> Server()
    {
        var (alone, crowd) = (new ServerBenchmarks(), new ServerBenchmarks());
        Task.WaitAll(alone.StartWithOnePlayer(), crowd.StartWithACrowd());
        // Each call is waited for inside its piece, so that the time covers the whole call and not
        // just its start.
        var times = Sampling.InTurns(
            () => alone.BareCommit().Wait(), () => alone.SignedCall().Wait(), () => crowd.SignedCall().Wait());
        Task.WaitAll(alone.Stop(), crowd.Stop());
        yield return Result.Ratio("signed call, against a bare commit", times[1], times[0], 3);
        yield return Result.Ratio("signed call among 10,000 players, against one", times[2], times[1], 1.2);
    }

    // A process runs one host at a time, so the lists take turns by rounds.
    public static IEnumerable<Result> List()
    {
        var rounds = Enumerable.Range(0, ListRounds).Select(_ => (Long: Scroll(10_000), Short: Scroll(100))).ToList();
        // Sorting by the ratio, and not taking a median of each list, keeps two times from the
        // same round together, so that the load of the machine at that moment weighs on both.
        var (longList, shortList) = rounds.OrderBy(round => round.Long / round.Short).ElementAt(ListRounds / 2);
        yield return Result.Ratio($"scrolling 10,000 rows for {ScrolledFrames} frames, against 100", longList, shortList, 1.1);
    }

    public static IEnumerable<Result> Garden()
    {
        using var game = Play.AfterTutorial(BusyGarden.Arrange);
        using var reference = new ReferenceFrame();
        using var renderer = new Renderer();
        using var surface = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        using var kept = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        game.WaitUntilCustomersStand();
        // An empty field would make the frames cheaper than the target claims, so the run stops
        // here instead of reporting a flattering figure.
        if (game.Fields.Any(field => field.FieldState == FieldState.Empty))
        {
            throw new InvalidOperationException("The garden is not full.");
        }

        // The first blink or wave of each figure reads its drawing, once in the life of the process.
        for (var frame = 0; frame < SettlingFrames; frame++)
        {
            Frame();
        }

        // Measured before the greeting below, so that the dialog has no part in the idle figure.
        yield return Allocation("idle garden, allocation", Frame, 1024);

        game.Greet(game.Customers[^1]);
        game.Snapshot("measured-frame");

        // What is repainted differs from frame to frame, and a median would hide the dear ones.
        var times = Sampling.MeansInTurns(Frame, () => reference.DrawStraight(surface.Canvas));
        yield return Result.Ratio("full garden, five customers and a dialog, against the reference frame", times[0], times[1], 1);

        // Moves the game by a fixed sixtieth of a second, however long the drawing took, so that
        // runs are comparable. The canvas must be the same one each time, as only changes are
        // painted over what it already holds.
        void Frame()
        {
            game.Step(s_frameTime);
            renderer.DrawChanges(game.Host, kept.Canvas);
        }
    }

    public static IEnumerable<Result> Choir()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.OpenChoirHouses();
            player.OwnChoir(ChoirVerbs.MonsterGarden, Enumerable.Range(1, ChoirGarden.FieldCount));
            player.Grant(new RewardItem(RewardType.Dirigent, 1, 1));
        });
        using var reference = new ReferenceFrame();
        using var renderer = new Renderer();
        using var surface = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        using var kept = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        game.EnterChoir(ChoirVerbs.MonsterGarden);
        game.TurnCrop();
        for (var frame = 0; frame < SettlingFrames; frame++)
        {
            Frame();
        }

        var times = Sampling.MeansInTurns(Frame, () => reference.DrawStraight(surface.Canvas));
        yield return Result.Ratio("twelve singing dwarfs and their conductor, against the reference frame", times[0], times[1], 3);

        void Frame()
        {
            game.Step(s_frameTime);
            renderer.DrawChanges(game.Host, kept.Canvas);
        }
    }

    private static Result Allocation(string what, Action frame, int limit) =>
        new(what, $"mean of {CountedFrames} frames", Sampling.BytesPerFrame(frame, CountedFrames), limit, "B");

    private static double Scroll(int rows)
    {
        var list = new ScrollingBenchmarks { Rows = rows };
        // The clock is looked at before a turn and not during it, so there is at least one sample
        // for the median even if 60 frames outlast the quarter second.
        var times = Sampling.Sample([ScrollAWhile], s_listRound)[0];
        list.Stop();
        return Sampling.Median(times);

        // Only some frames refill a row, so the median of single frames would miss that.
        void ScrollAWhile()
        {
            for (var frame = 0; frame < ScrolledFrames; frame++)
            {
                list.ScrollOneFrame();
            }
        }
    }
}
