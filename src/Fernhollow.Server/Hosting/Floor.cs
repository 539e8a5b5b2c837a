using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;

namespace Fernhollow.Server.Hosting;

/// <summary>Where requests are served: a few at a time, one of each sender, and sooner for whoever has had less of it lately.</summary>
/// <param name="much">Whoever was served for so long lately leaves the floor to the others in between.</param>
/// <remarks>Waiting holds no thread, and whoever hangs up meanwhile is passed over.</remarks>
internal sealed class Floor(int places, TimeSpan much)
{
    private const int RestPerWork = 3;

    /// <summary>What it takes to send an answer, which happens once the floor is left.</summary>
    private static readonly TimeSpan s_perKilobyte = TimeSpan.FromMicroseconds(25);

    // In the order of their arrival, but the modest each as much later as they were served lately. So everybody's turn comes.
    private readonly PriorityQueue<TaskCompletionSource, long> _modest = new(), _greedy = new();
    private int _free = places;

    // Of all who were served lately, the one who has had least.
    private Share? _lightest;
    private long _restEnds;
    private bool _willWake;

    // Where nobody counts as modest, the rest is for those on the other floors.
    private bool IsSomebodyModestAbout => much == TimeSpan.Zero || _lightest?.Lately < much;

    /// <param name="share">What the sender has had of this floor.</param>
    /// <param name="gone">Tells that the sender has hung up.</param>
    public async Task<Reply> Serve(Share share, Func<Reply> work, CancellationToken gone)
    {
        await share.TakeTurn(gone);
        try
        {
            await Enter(share.Lately);
            var (start, kilobytes) = (Stopwatch.GetTimestamp(), 0);
            try
            {
                gone.ThrowIfCancellationRequested();
                var reply = work();
                kilobytes = reply.Body.Length >> 10;
                return reply;
            }
            finally
            {
                Leave(share, Stopwatch.GetElapsedTime(start) + kilobytes * s_perKilobyte);
            }
        }
        finally
        {
            share.EndTurn();
        }
    }

    private static long After(TimeSpan time) => Stopwatch.GetTimestamp() + (long)(time.TotalSeconds * Stopwatch.Frequency);

    private Task Enter(TimeSpan lately)
    {
        var place = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        lock (_modest)
        {
            if (lately < much)
            {
                _modest.Enqueue(place, After(lately));
            }
            else
            {
                _greedy.Enqueue(place, After(TimeSpan.Zero));
            }

            LetIn();
        }

        return place.Task;
    }

    private void Leave(Share share, TimeSpan work)
    {
        lock (_modest)
        {
            share.Add(work);
            _lightest = _lightest is { IsAbout: true } other && other.Lately < share.Lately ? other : share;

            // Nobody needs a rest from one who waits for each answer.
            if (share.Lately >= much && (share.HasMore || _greedy.Count > 0) && IsSomebodyModestAbout)
            {
                _restEnds = After(RestPerWork * work);
            }

            _free++;
            LetIn();
        }
    }

    private void LetIn()
    {
        var rest = Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), _restEnds);
        while (_free > 0 && Next(isResting: rest > TimeSpan.Zero) is { } queue)
        {
            _free--;
            queue.Dequeue().SetResult();
        }

        if (_free > 0 && _greedy.Count > 0 && !_willWake)
        {
            _willWake = true;
            Task.Delay(rest).ContinueWith(_ => Wake(), TaskScheduler.Default);
        }
    }

    private PriorityQueue<TaskCompletionSource, long>? Next(bool isResting)
    {
        var isModest = _modest.TryPeek(out _, out var modest);
        var isGreedy = _greedy.TryPeek(out _, out var greedy) && !isResting;
        return isGreedy && !(isModest && modest < greedy) ? _greedy : isModest ? _modest : null;
    }

    private void Wake()
    {
        lock (_modest)
        {
            _willWake = false;
            LetIn();
        }
    }
}

/// <summary>What one sender has had of a <see cref="Floor"/>.</summary>
[SuppressMessage("Design", "CA1001", Justification = "Nobody asks the semaphore for the handle that it would dispose.")]
internal sealed class Share
{
    private static readonly TimeSpan s_halfLife = TimeSpan.FromSeconds(10);

    // Somebody who plays clicks sooner than that.
    private static readonly TimeSpan s_longestPause = TimeSpan.FromSeconds(10);

    private readonly SemaphoreSlim _turn = new(1);
    private int _waiting;
    private TimeSpan _had;
    private long _at;

    public bool HasMore => _waiting > 0;

    /// <summary>Whether the sender was served so lately that their next request may come at any moment.</summary>
    public bool IsAbout => Stopwatch.GetElapsedTime(_at) < s_longestPause;

    /// <summary>The time for which the sender was served, of which half is forgotten every few seconds.</summary>
    public TimeSpan Lately => _had * Math.Pow(0.5, Stopwatch.GetElapsedTime(_at) / s_halfLife);

    /// <summary>Waits until no other request of this sender is served.</summary>
    public async Task TakeTurn(CancellationToken gone)
    {
        Interlocked.Increment(ref _waiting);
        try
        {
            await _turn.WaitAsync(gone);
        }
        finally
        {
            Interlocked.Decrement(ref _waiting);
        }
    }

    public void EndTurn() => _turn.Release();

    public void Add(TimeSpan work) => (_had, _at) = (Lately + work, Stopwatch.GetTimestamp());
}
