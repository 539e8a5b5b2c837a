using System.Diagnostics;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>Times pieces of work in turns, so that a busy machine slows them alike.</summary>
internal static class Sampling
{
    /// <summary>Long enough for the runtime to have optimised the hot code.</summary>
    private static readonly TimeSpan s_warmUp = TimeSpan.FromSeconds(3), s_measuring = TimeSpan.FromSeconds(4);

    /// <summary>The median milliseconds of each piece.</summary>
    public static double[] InTurns(params Action[] pieces) => [.. SampleWarm(pieces).Select(Median)];

    /// <summary>The mean milliseconds of each piece.</summary>
    public static double[] MeansInTurns(params Action[] pieces) => [.. SampleWarm(pieces).Select(times => times.Average())];

    public static List<double>[] Sample(Action[] pieces, TimeSpan duration)
    {
        var samples = Array.ConvertAll(pieces, _ => new List<double>());
        var turns = pieces.Zip(samples).ToArray();
        for (var clock = Stopwatch.StartNew(); clock.Elapsed < duration;)
        {
            Random.Shared.Shuffle(turns);
            foreach (var (piece, times) in turns)
            {
                var start = Stopwatch.GetTimestamp();
                piece();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }

        return samples;
    }

    /// <summary>The mean bytes that this thread allocates for a frame.</summary>
    public static double BytesPerFrame(Action frame, int frames)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++)
        {
            frame();
        }

        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)frames;
    }

    public static double Median(IEnumerable<double> samples)
    {
        var sorted = samples.Order().ToList();
        return sorted[sorted.Count / 2];
    }

    public static List<double>[] SampleWarm(Action[] pieces)
    {
        Sample(pieces, s_warmUp);
        return Sample(pieces, s_measuring);
    }
}
