/*
 * Furnishes the largest park for a player of the top level, then times how it pans at two zooms
 * and how it zooms from end to end. Measure hands each movement to its local function Frames as a
 * steering action, which runs before every frame and outside the stopwatch. Each game frame is
 * followed by a reference frame, so that a busy machine slows both. The figure is the 99th
 * percentile of the game's frames over the median reference. The measurements share one game, view
 * and canvas, so each starts from where the one before left them.
 */
using System.Diagnostics;
using System.Numerics;
using Fernhollow.Benchmarks.Drawing;
using Fernhollow.Engine.Drawing;
using Fernhollow.Engine.Tiles;
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.World;
using Fernhollow.Journeys.Fixture;
using Fernhollow.Journeys.Park;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;
using Fernhollow.Server.Park;
using SkiaSharp;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>The largest park with all its land and 500 decorations, panned and zoomed on Skia's software surface.</summary>
internal static class ParkTargets
{
    /// <summary>
    /// The 1200 counted frames make five laps of 240 frames.
    /// </summary>
    private const int ParkId = 3, Decorations = 500, CountedFrames = 1200, PathEvery = 8;
    /// <summary>
    /// Nine notches, six frames apart, fall on frames 0 to 48 of a sweep. The rest of its 90 frames
    /// turn nothing.
    /// </summary>
    private const int FramesForALap = 240, FramesForANotch = 6, FramesForASweep = 90, NotchesInASweep = 9;
    private const float LapRadius = 1600;

    private static readonly TimeSpan s_frameTime = TimeSpan.FromSeconds(1.0 / 60);

    public static IEnumerable<Result> Measure()
    {
        using var game = Play.AfterTutorial(Furnish);
        using var reference = new ReferenceFrame();
        using var renderer = new Renderer();
        using var surface = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        using var kept = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        var view = ParkStage.Instance.View;
        ParkManager.Instance.EnterPark(ParkId);
        game.WaitForPark();
        game.Snapshot("measured-park", view);
        var middle = ParkWorld.Grid.ToPoint(game.ParkShown.Ground.Cells.Center);
        // The array is built before the loop changes the zoom, so its first entry keeps the zoom
        // at which the park opened.
        foreach (var (zoom, name) in new[] { (view.Zoom, "as it opens"), (view.MinZoom, "zoomed out") })
        {
            view.Zoom = zoom;
            yield return Frames($"panning the largest park {name}", 8, frame =>
            {
                var (sine, cosine) = MathF.SinCos(MathF.Tau * frame / FramesForALap);
                // An ellipse half as high as it is wide: frame 0 looks 1600 to the right of the
                // middle, and frame 60, a quarter of a lap on, 800 along the other axis.
                view.Focus = middle + (LapRadius * new Vector2(cosine, sine / 2));
                if (frame % FramesForALap == 0)
                {
                    // Each lap goes over ground that has yet to be painted, but for where it starts.
                    game.ParkShown.Ground.Map.Invalidate(game.ParkShown.Ground.Map.Area);
                    // Painted here, in the steering, so that refilling the whole view at the start
                    // of a lap is not charged to a timed frame.
                    renderer.DrawChanges(game.Host, kept.Canvas);
                }
            });
        }

        view.Focus = middle;
        yield return Frames("zooming it from end to end", 13, frame =>
        {
            // Even and odd sweeps turn opposite ways. Frame 102 is sweep 1, frame 12 within it: 12
            // is a multiple of 6 and 12 / 6 is below 9, so it turns by -1. Frame 144 is 54 within,
            // and 54 / 6 is 9, so it turns nothing.
            var (sweep, within) = Math.DivRem(frame, FramesForASweep);
            var turns = within % FramesForANotch == 0 && within / FramesForANotch < NotchesInASweep;
            view.ZoomBy(!turns ? 0 : sweep % 2 == 0 ? 1 : -1, new Vector2(300, -100));
        });

        // The first round lets the runtime optimise the hot code, and each figure read its drawing.
        Result Frames(string what, double limit, Action<int> steer)
        {
            List<double> frames = [], references = [];
            for (var frame = 0; frame < 2 * CountedFrames; frame++)
            {
                steer(frame);
                frames.Add(Milliseconds(() =>
                {
                    game.Step(s_frameTime);
                    renderer.DrawChanges(game.Host, kept.Canvas);
                }));
                references.Add(Milliseconds(() => reference.DrawStraight(surface.Canvas)));
            }

            // Skips the first round of game frames. Of the 1200 left, index 1188 in rising order
            // has eleven frames above it. The references need no skipping, as a median is hardly
            // moved by a slow start.
            var slow = frames.Skip(CountedFrames).Order().ElementAt(CountedFrames * 99 / 100);
            return Result.Ratio($"{what}, 99 frames of 100, against the reference frame", slow, Sampling.Median(references), limit);
        }
    }

    private static double Milliseconds(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    // One of every kind, and then small ones in turn until the number is reached.
    private static void Furnish(Player player)
    {
        var (config, parks) = (player.Config, player.Parks);
        player.StandAt(config.Levels.Count);
        parks.Add(ParkId);
        parks.State.Extensions.AddRange(
            config.ParkExtension.Values.Where(row => row is { ParkId: ParkId, IsBuyable: true }).Select(row => row.Id));
        var (site, kinds) = (parks.Site(ParkId), config.ParkDecoration.Values.OrderByDescending(kind => kind.Width * kind.Height).ToList());
        var small = kinds.FindAll(kind => kind.Width * kind.Height == 1);
        var cells = new GridRect(default, new(site.Land.Park.Width, site.Land.Park.Height)).Cells().ToArray();
        // Lays ways where the product of the coordinates is a multiple of eight: (2, 4) qualifies
        // and (3, 5) does not, while row 0 and column 0 qualify throughout. Cells on which the
        // land allows no way are left out.
        foreach (var (x, y) in cells.Where(cell => cell.X * cell.Y % PathEvery == 0 && site.Land.CanLay(cell.X, cell.Y)))
        {
            site.Layout.Cells.Add(site.Land.Untouched(x, y) with { Path = ParkLand.WayPath });
        }

        // Kinds come largest first, while there is most room. The range throws if there are more
        // than 500 kinds, and with fewer there must be at least one of a single cell.
        foreach (var kind in kinds.Concat(Enumerable.Range(0, Decorations - kinds.Count).Select(i => small[i % small.Count])))
        {
            player.Random.Shuffle(cells);
            // Candidates are made lazily, so cells are tried in shuffled order only up to the
            // first that fits. If none does, First throws and the park is not measured half
            // furnished.
            site.Layout.Decorations.Add(cells
                .Select(cell => new ParkDecoration(player.Session.NewId(), kind.Id, cell.X, cell.Y, cell.X % 2 == 0))
                .First(placed => site.Fits(ParkDecorationType.decoration, placed)));
        }
    }
}
