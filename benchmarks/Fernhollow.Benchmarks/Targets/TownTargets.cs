/*
 * Drags and then zooms the map of the town and reports the 99th percentile of its frames against
 * the median reference frame. Pan and Zoom steer by a frame counter that they share and that Frame
 * advances, during the warm-up too. The pointer is pressed for the whole of the panning and
 * released before the zooming.
 */
using System.Numerics;
using Fernhollow.Benchmarks.Drawing;
using Fernhollow.Engine.Drawing;
using Fernhollow.Journeys.Fixture;
using SkiaSharp;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>The dear frames of the town, with its names shown and a third of its buildings grey.</summary>
internal static class TownTargets
{
    private const int Level = 20, FramesForARound = 240, FramesForANotch = 12, NotchesEachWay = 5;

    private static readonly TimeSpan s_frameTime = TimeSpan.FromSeconds(1.0 / 60);
    private static readonly Vector2 s_dragReach = new(1000, 600);

    public static IEnumerable<Result> Measure()
    {
        using var game = Play.AfterTutorial(player => player.User.Level = Level);
        using var reference = new ReferenceFrame();
        using var renderer = new Renderer();
        using var surface = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        using var kept = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        var (city, input, frame) = (game.EnterTown(), game.Host.Input, 0);
        game.Click(city.ShowNamesButton);
        game.Wait(1);
        // A map without bounds is centred on the origin.
        city.Map.Focus = city.Map.Bounds?.Center ?? default;
        // The pointer goes to the origin before the press, since Pan's path starts from there and
        // the first drag should not jump.
        game.MoveTo(default);
        game.Press();
        yield return Dearest("panning", Pan, 8);

        game.Release();
        game.MoveTo(default);
        yield return Dearest("zooming", Zoom, 13);

        // A figure of eight, so that no frame stands still.
        void Pan()
        {
            // A round takes 240 frames. At frame 30 the turn is an eighth of a circle, which puts
            // the pointer at about (707, 600).
            var turn = MathF.Tau * frame / FramesForARound;
            input.MovePointer(s_dragReach * new Vector2(MathF.Sin(turn), MathF.Sin(2 * turn)));
        }

        void Zoom()
        {
            if (frame % FramesForANotch == 0)
            {
                // Five notches one way, then five back: frames 12 to 48 give 1, frames 60 to 108
                // give -1, and frame 120 gives 1 again.
                input.TurnWheel(new Vector2(0, frame / FramesForANotch / NotchesEachWay % 2 == 0 ? 1 : -1));
            }
        }

        Result Dearest(string what, Action steer, double limit)
        {
            var times = Sampling.SampleWarm([Frame, () => reference.DrawStraight(surface.Canvas)]);
            // Sampling runs for a set time, so the index follows from the number of samples: 990
            // for 1000 of them.
            var dear = times[0].Order().ElementAt(times[0].Count * 99 / 100);
            return Result.Ratio($"town, 99 of 100 frames of {what}, against the reference frame", dear, Sampling.Median(times[1]), limit);

            void Frame()
            {
                frame++;
                steer();
                game.Step(s_frameTime);
                renderer.DrawChanges(game.Host, kept.Canvas);
            }
        }
    }
}
