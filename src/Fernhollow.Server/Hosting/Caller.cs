using System.Diagnostics;

namespace Fernhollow.Server.Hosting;

/// <summary>What the door remembers of one sender.</summary>
internal sealed class Caller
{
    // More than the games of a whole class of pupils ever have under way.
    private const int MostInside = 64;

    private static readonly TimeSpan s_timeForRation = TimeSpan.FromSeconds(20), s_timeForRefusal = TimeSpan.FromMilliseconds(100);

    // No game waits much longer, and another one of the household may be refused too.
    private static readonly TimeSpan s_longestWaitForRefusal = TimeSpan.FromSeconds(5);

    private int _inside;
    private Debt _rations, _refusals;

    public Share Calls { get; } = new();
    public Share SlowCalls { get; } = new();

    public bool IsForgettable => _inside == 0 && _rations.Left == TimeSpan.Zero && Calls.Lately < s_timeForRefusal;

    public bool TryEnter()
    {
        if (_inside >= MostInside)
        {
            return false;
        }

        _inside++;
        return true;
    }

    public void Leave() => _inside--;

    public bool TryTakeRation() => _rations.TryAdd(s_timeForRation, HttpHost.RationedBurst * s_timeForRation);

    /// <summary>How long a refused request waits for its answer.</summary>
    /// <remarks>Told at once, the sender could ask again thousands of times a second.</remarks>
    public TimeSpan CountRefusal()
    {
        _refusals.TryAdd(s_timeForRefusal, s_longestWaitForRefusal);
        return _refusals.Left;
    }

    /// <summary>Time that somebody has taken in advance, and that passes by itself.</summary>
    private struct Debt
    {
        private long _paidAt;

        public readonly TimeSpan Left =>
            Stopwatch.GetTimestamp() is var now && now < _paidAt ? Stopwatch.GetElapsedTime(now, _paidAt) : TimeSpan.Zero;

        public bool TryAdd(TimeSpan time, TimeSpan most)
        {
            var left = Left + time;
            if (left > most)
            {
                return false;
            }

            _paidAt = Stopwatch.GetTimestamp() + (long)(left.TotalSeconds * Stopwatch.Frequency);
            return true;
        }
    }
}
