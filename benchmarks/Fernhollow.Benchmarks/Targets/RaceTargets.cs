/*
 * Starts a snail race and measures its slow frames against the reference frame. The race is set up
 * by clicking through the game as a player would, and timing begins once the boost button is
 * active. Each race frame is followed by a reference frame, so that a busy machine slows both, and
 * the 99th percentile of the one is divided by the median of the other.
 */
using System.Diagnostics;
using Fernhollow.Benchmarks.Drawing;
using Fernhollow.Engine.Drawing;
using Fernhollow.Journeys.Attractions;
using Fernhollow.Journeys.Fixture;
using Fernhollow.Model.Core;
using SkiaSharp;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>The racecourse, where nearly every pixel moves in every frame.</summary>
internal static class RaceTargets
{
    private const int SettlingFrames = 600, CountedFrames = 2000, Limit = 6;
    private static readonly TimeSpan s_frameTime = TimeSpan.FromSeconds(1.0 / 60);

    public static IEnumerable<Result> Measure()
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
        game.WaitUntil(() => course.Lanes[0].Team.BoostButton.Active);

        using var reference = new ReferenceFrame();
        using var renderer = new Renderer();
        using var kept = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        using var bare = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        // ToList runs all 2600 pairs in order before the slice drops the first 600, so the
        // settling frames are really played and only their times are thrown away.
        var frames = Enumerable.Range(0, SettlingFrames + CountedFrames)
            .Select(_ => (Race: Milliseconds(Frame), Reference: Milliseconds(() => reference.DrawStraight(bare.Canvas))))
            .ToList()[SettlingFrames..];
        // Index 1980 of 2000 in rising order, which leaves nineteen dearer frames out of account.
        var dear = frames.Select(frame => frame.Race).Order().ElementAt(CountedFrames * 99 / 100);
        var yardstick = Sampling.Median(frames.Select(frame => frame.Reference));
        yield return Result.Ratio("running race, 99 frames of 100, against the reference frame", dear, yardstick, Limit);

        void Frame()
        {
            game.Step(s_frameTime);
            renderer.DrawChanges(game.Host, kept.Canvas);
        }
    }

    private static double Milliseconds(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
