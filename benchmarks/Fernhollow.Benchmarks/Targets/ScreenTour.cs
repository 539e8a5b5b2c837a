using System.Diagnostics;
using Fernhollow.Engine.Device;
using Fernhollow.Engine.Scenes;
using Fernhollow.Game.Core;
using Fernhollow.Journeys.Tour;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>Opens every screen and place of the running game once, long enough to be drawn in full.</summary>
internal static class ScreenTour
{
    public const int RoundsInReport = 10;

    private const float SecondsOnShow = 0.5f, SecondsToClose = 0.25f, SecondsInPlace = 0.1f;

    /// <summary>After a place comes in, memory is tidied behind the loading screen, which is no screen's doing.</summary>
    private const float SecondsToSettle = 1.5f;

    private const int RestlessRate = 10_000;

    public static IEnumerator<Wait> Run(Action<Tour> report)
    {
        var tour = new Tour(Stop.Screens.Count, [], []);

        // With no rest between frames, the time from one to the next is what it cost. The game goes without for some seconds after a
        // change of the rate, so each stop has a rate of its own.
        var usualRate = Application.TargetFrameRate;
        foreach (var (index, stop) in Stop.All().Index())
        {
            Application.TargetFrameRate = RestlessRate + index;
            var (frame, end, worst) = (Stopwatch.StartNew(), Time.Real + SecondsOnShow, 0.0);
            stop.Open();
            while (Time.Real < end || !stop.HasArrived())
            {
                yield return Wait.Frame;
                worst = Math.Max(worst, frame.Elapsed.TotalMilliseconds);
                frame.Restart();
            }

            (stop.IsScreen ? tour.WorstFrames : tour.Places).TryAdd(stop.Name, worst);
            stop.Close();
            yield return Wait.Seconds(stop.IsScreen ? SecondsToClose : SecondsToSettle);
        }

        Application.TargetFrameRate = usualRate;
        report(tour);
    }

    /// <summary>Goes through town, park and a garden of every kind, again and again.</summary>
    /// <param name="report">Told after every tenth round, with the memory tidied, how many there have been.</param>
    public static IEnumerator<Wait> GoRound(Action<int> report)
    {
        for (var round = 1; ; round++)
        {
            foreach (var place in Stop.Places())
            {
                place.Open();
                yield return Wait.Until(place.HasArrived);
                yield return Wait.Seconds(SecondsInPlace);
                GameManager.PopUpModule.CloseAllPopups();
            }

            if (round % RoundsInReport == 0)
            {
                Application.TidyMemory();
                report(round);
            }
        }
    }
}

/// <summary>How many screens there are, and for each screen and each place the milliseconds of its worst frame.</summary>
internal sealed record Tour(int Screens, Dictionary<string, double> WorstFrames, Dictionary<string, double> Places)
{
    /// <summary>What each screen costs when nothing else held it up.</summary>
    public Tour BestOf(Tour other) => this with
    {
        WorstFrames = WorstFrames.ToDictionary(screen => screen.Key, screen => Math.Min(screen.Value, other.WorstFrames[screen.Key])),
    };
}
