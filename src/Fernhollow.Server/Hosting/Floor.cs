using System.Diagnostics;

namespace Fernhollow.Server.Hosting;

/// <summary>Where requests are served, a few at a time, and first those of whoever has had least of it lately.</summary>
/// <remarks>Waiting holds no thread, and whoever hangs up meanwhile is passed over.</remarks>
internal sealed class Floor(int places)
{
    private const int RestPerWork = 3;

    // The games of a whole household need less for their start, and far less from then on.
    private static readonly TimeSpan s_much = TimeSpan.FromSeconds(0.5);

    private readonly PriorityQueue<TaskCompletionSource, TimeSpan> _waiting = new();
    private int _free = places;
    private long _restEnds;
    private bool _isResting;

    /// <param name="share">What the sender has had of this floor.</param>
    /// <param name="gone">Tells that the sender has hung up.</param>
    public async Task<T> Serve<T>(Share share, Func<T> work, CancellationToken gone)
    {
        await Enter(share.Lately);
        var start = Stopwatch.GetTimestamp();
        try
        {
            gone.ThrowIfCancellationRequested();
            return work();
        }
        finally
        {
            Leave(share, Stopwatch.GetElapsedTime(start));
        }
    }

    private Task Enter(TimeSpan lately)
    {
        lock (_waiting)
        {
            // Nobody needs a rest from one who waits for each answer.
            if (_free > 0 && _waiting.Count == 0)
            {
                _free--;
                return Task.CompletedTask;
            }

            var place = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            _waiting.Enqueue(place, lately);
            LetIn();
            return place.Task;
        }
    }

    private void Leave(Share share, TimeSpan work)
    {
        lock (_waiting)
        {
            share.Add(work);
            if (share.Lately > s_much)
            {
                _restEnds = Stopwatch.GetTimestamp() + (long)(RestPerWork * work.TotalSeconds * Stopwatch.Frequency);
            }

            _free++;
            LetIn();
        }
    }

    private void LetIn()
    {
        while (_free > 0 && _waiting.TryPeek(out var next, out var lately))
        {
            var now = Stopwatch.GetTimestamp();
            if (lately > s_much && now < _restEnds)
            {
                Rest(Stopwatch.GetElapsedTime(now, _restEnds));
                return;
            }

            _waiting.Dequeue();
            _free--;
            next.SetResult();
        }
    }

    // Whoever has had little comes in meanwhile.
    private void Rest(TimeSpan time)
    {
        if (!_isResting)
        {
            _isResting = true;
            Task.Delay(time).ContinueWith(_ => EndRest(), TaskScheduler.Default);
        }
    }

    private void EndRest()
    {
        lock (_waiting)
        {
            _isResting = false;
            LetIn();
        }
    }
}

/// <summary>What one sender has had of a <see cref="Floor"/>.</summary>
internal sealed class Share
{
    private static readonly TimeSpan s_halfLife = TimeSpan.FromSeconds(10);

    private TimeSpan _had;
    private long _at;

    /// <summary>The time for which the sender was served, of which half is forgotten every few seconds.</summary>
    public TimeSpan Lately => _had * Math.Pow(0.5, Stopwatch.GetElapsedTime(_at) / s_halfLife);

    public void Add(TimeSpan work) => (_had, _at) = (Lately + work, Stopwatch.GetTimestamp());
}
