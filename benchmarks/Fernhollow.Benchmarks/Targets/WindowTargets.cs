/*
 * Starts the built game as a separate process and measures its start, memory, idle cost and
 * slowest screen openings, mostly against an empty window or the reference frame. The game reports
 * through marked lines on its standard output, which Probe prints and WatchedProgram.Await reads.
 * Await discards the lines it passes, so marks have to be awaited in the order in which they are
 * printed. Each public method makes a temporary profile with a prepared player, shares it among
 * its runs of the game and deletes it at the end.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using Fernhollow.Benchmarks.Drawing;
using Fernhollow.Engine.Scenes;
using Fernhollow.Foundation.Consent;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Journeys.Fixture;
using Fernhollow.Journeys.Tour;
using Fernhollow.Server.Hosting;
using Fernhollow.Testing;
using SkiaSharp;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>The targets of the real program in its window, beside a program that only opens one.</summary>
internal static class WindowTargets
{
    private const int Starts = 7, DearestOpening = 13;

    /// <summary>A machine may hold up any frame, but hardly the same screen's in each of these.</summary>
    private const int Tours = 3;

    /// <summary>Memory is read after every ten rounds. What the system counts goes up and down by some megabytes.</summary>
    private const int Readings = 8, ReadingsAtEachEnd = 3;

    /// <summary>In megabytes. Fifty rounds are more than an evening of play, and less than this nobody notices.</summary>
    private const int MostGained = 20;

    private static readonly TimeSpan s_settling = TimeSpan.FromSeconds(3), s_minimised = TimeSpan.FromSeconds(10);

    public static IEnumerable<Result> Start()
    {
        var profile = CreateProfile();

        // The first start fills the caches that a returning player has.
        var starts = Enumerable.Range(0, 1 + Starts).Select(_ => TimeStart(profile)).ToList()[1..];
        Directory.Delete(profile, recursive: true);
        var empty = Sampling.Median(starts.Select(start => start.Empty));
        yield return Result.Ratio("first frame, against an empty window's", Sampling.Median(starts.Select(start => start.Frame)), empty, 2);
        yield return Result.Ratio("garden loaded, against the same", Sampling.Median(starts.Select(start => start.Garden)), empty, 6);
    }

    public static IEnumerable<Result> Running()
    {
        // Stays open through the measurements below, so that both programs' memory is read at the
        // same moment.
        using var empty = WatchedProgram.EmptyWindow();
        empty.Await(Probe.FirstFrame);
        var profile = CreateProfile();
        Tour tour;
        using (var game = WatchedProgram.Game(profile, Probe.AllScreens))
        {
            tour = AwaitTour(game);
            var screens = $"{tour.WorstFrames.Count} of {tour.Screens} screens and {tour.Places.Count} places";
            var (held, yardstick) = (game.Megabytes, empty.Megabytes);
            yield return new(
                $"memory after {screens}, over the empty window", $"{held:0} MB against {yardstick:0} MB", held - yardstick, 240, "MB");
            // The probe prints its next mark only once the host is paused, which this minimising
            // is to bring about.
            Process.Start("xdotool", ["search", "--onlyvisible", "--name", "^Fernhollow$", "windowminimize"]).WaitForExit();
            game.Await(Probe.Minimised);
            // Leaves out the work of minimising itself, so that only the resting program is
            // measured.
            Thread.Sleep(s_settling);
            var before = game.ProcessorTime;
            Thread.Sleep(s_minimised);
            var used = game.ProcessorTime - before;
            // Processor time over elapsed time: 50 ms in 10 s is 0.5 %, and the limit of 1 %
            // allows 100 ms.
            yield return new(
                "minimised, share of a core", $"{used.TotalMilliseconds:0} ms in {s_minimised.Seconds} s", 100 * used / s_minimised, 1, "%");

            // The probe prints its count of drawn frames only as the application quits, so the
            // game must be closed before the line is awaited.
            game.Close();
            var drawn = int.Parse(game.Await(Probe.DrawnWhileMinimised), CultureInfo.InvariantCulture);
            yield return new("minimised, drawn", "", drawn, 0, "frames");
        }

        // Comes after the block above, so that the first game has ended before another may start
        // on the same profile.
        foreach (var result in Openings(tour, profile))
        {
            yield return result;
        }

        Directory.Delete(profile, recursive: true);
    }

    public static IEnumerable<Result> GoingRound()
    {
        var profile = CreateProfile();
        using (var game = WatchedProgram.Game(profile, Probe.Rounds))
        {
            var readings = Enumerable.Range(1, Readings).Select(ten =>
            {
                // Marks arrive for rounds 10, 20 and so on up to 80, each after the game has
                // tidied its memory. The tour of rounds has no end, so it is leaving the using
                // block that stops the game.
                game.Await($"{Probe.Round} {ten * ScreenTour.RoundsInReport}");
                return game.Megabytes;
            }).ToList();
            // The medians of the first and last three readings stand for rounds 20 and 70 if
            // memory grows steadily. That is why the gain is stated over (8 - 3) * 10 = 50 rounds.
            var (before, after) = (Sampling.Median(readings[..ReadingsAtEachEnd]), Sampling.Median(readings[^ReadingsAtEachEnd..]));
            var rounds = (Readings - ReadingsAtEachEnd) * ScreenTour.RoundsInReport;
            yield return new(
                $"memory gained in {rounds} rounds through town, park and gardens", $"{before:0} MB, then {after:0} MB", after - before, MostGained, "MB");
        }

        Directory.Delete(profile, recursive: true);
    }

    private static IEnumerable<Result> Openings(Tour tour, string profile)
    {
        using var host = new TestHost();
        using var frame = new ReferenceFrame();
        using var surface = SKSurface.Create(new SKImageInfo(ReferenceFrame.Width, ReferenceFrame.Height));
        var reference = Sampling.InTurns(() => frame.DrawStraight(surface.Canvas))[0];
        // Taken from the first tour alone, before repeats lower any of its times.
        var median = Sampling.Median(tour.WorstFrames.Values);
        // Tours again, at most twice, only while some screen is over the limit. With a reference
        // of 10 ms that is 130 ms: a screen that took 150 ms and then 40 ms keeps the 40 and
        // passes, while one that is slow each time stays over.
        for (var i = 1; i < Tours && tour.WorstFrames.Values.Max() > DearestOpening * reference; i++)
        {
            using var game = WatchedProgram.Game(profile, Probe.AllScreens);
            tour = tour.BestOf(AwaitTour(game));
        }

        var (name, worst) = tour.WorstFrames.MaxBy(screen => screen.Value);
        var slow = tour.WorstFrames.Where(screen => screen.Value > DearestOpening * reference).OrderByDescending(screen => screen.Value);
        // Goes to standard error, which keeps the table on standard output whole. Screens are
        // listed only if over the limit, places regardless.
        Console.Error.WriteLine(string.Join(", ", slow.Concat(tour.Places).Select(screen => $"{screen.Key} {screen.Value:0} ms")));
        yield return Result.Ratio($"worst frame of any first opening ({name}), against the reference", worst, reference, DearestOpening);
        yield return Result.Ratio("the same for the median screen", median, reference, DearestOpening);
    }

    private static Tour AwaitTour(WatchedProgram game) => JsonSerializer.Deserialize<Tour>(game.Await(Probe.Toured))!;

    private static (double Empty, double Frame, double Garden) TimeStart(string profile)
    {
        double empty;
        using (var window = WatchedProgram.EmptyWindow())
        {
            empty = window.MillisecondsUntil(Probe.FirstFrame);
        }

        using var game = WatchedProgram.Game(profile);
        // Both times count from the start of the same process. The tuple is evaluated from left to
        // right, as it must be: awaiting the garden first would swallow the line of the first
        // frame.
        return (empty, game.MillisecondsUntil(Probe.FirstFrame), game.MillisecondsUntil(Probe.GardenLoaded));
    }

    private static string CreateProfile()
    {
        var profile = Directory.CreateTempSubdirectory("fernhollow-measure-");
        // Host and server are needed only while the profile is being filled, and both are disposed
        // on return, before a game is started on the folder.
        using var host = new GameHost(new HostOptions { ProfileFolder = profile.FullName });
        using var server = new GameServer(new ServerOptions { DataFolder = profile.CreateSubdirectory("server").FullName });
        StoredConsent.Write(StoredConsent.CreateUniformGoogleConsentDictionary(ConsentStatus.GRANTED), gdprApplies: true);
        server.Transact(session =>
        {
            var (player, passphrase) = session.Players.Create();
            session.Players.Rename(player, Play.PlayerName);
            Play.PassFirstRun(player);
            BusyGarden.Arrange(player);
            Stop.Arrange(player);
            return Credentials.TryStore(player.Id, passphrase);
        });
        return profile.FullName;
    }
}
