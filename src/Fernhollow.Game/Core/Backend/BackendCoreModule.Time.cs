using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Core.Backend;

// The one-second timer, and the time that passes while the game is paused.
public sealed partial class BackendCoreModule
{
    private const int SecondsPerYear = 365 * 24 * 60 * 60;
    private const int FirstPlausibleYear = 2000;

    // Frame times are rounded, which must not cost a whole tick.
    private const double TickTolerance = 1e-4;

    // Clocks are corrected by a second or two now and then.
    private static readonly TimeSpan LeastClockJump = TimeSpan.FromSeconds(5);

    private readonly TimeChecks _timeChecks = new();
    private DateTime _sessionStart;
    private DateTime? _pausedAt;
    private (DateTime Date, double Real) _lastTick;

    /// <summary>The game resumed after this many seconds, in which the engine's time stood still.</summary>
    public event Action<int>? OnTimePassed;

    /// <summary>Raised in place of <see cref="OnTimePassed"/> after a year or more.</summary>
    public event Action<int>? OnOneYearPassed;

    public event Action? OnNewDay;

    public bool PauseStatus { get; private set; }

    public IReadOnlyList<TimeCheck> TimeCheckList => _timeChecks.All;

    /// <summary>Calls the action on that tick of the one-second timer, which runs once the save game has loaded.</summary>
    public void AddTimeCheck(Action action, int timeToWait, bool repeat) => _timeChecks.Add(action, timeToWait, repeat);

    public void RemoveTimeCheck(Action action) => _timeChecks.Remove(check => check.Action == action);

    /// <summary>Removes the checks that call a method of the target. A lambda that captures a local is not among them.</summary>
    public void RemoveAllTimeChecksFromObject(object target) => _timeChecks.Remove(check => check.Action.Target == target);

    /// <summary>Announces a new day, once.</summary>
    public void CheckForNewDay()
    {
        if (_sessionStart.Date < FernDateTime.UtcNow.Date)
        {
            _sessionStart = FernDateTime.UtcNow;
            OnNewDay?.Invoke();
        }
    }

    /// <summary>Announces a pause that the engine did not see: that of a browser's tab.</summary>
    public void CheckForWebGLTimeChanged(DateTime sessionStart, DateTime sessionEnd)
    {
        Log.Warning($"Time passed: {(long)(sessionStart - sessionEnd).TotalSeconds}s");
        AnnounceAbsence(sessionEnd, sessionStart);
    }

    protected override void OnApplicationPause(bool paused)
    {
        PauseStatus = paused;
        if (!paused)
        {
            _sessionStart = FernDateTime.UtcNow;
            _lastTick = (_sessionStart, Time.Real);
            CheckForTimeChanged();
            return;
        }

        // During the start too: what has arrived by then grows old just the same.
        _pausedAt = FernDateTime.UtcNow;
        if (IsLoaded)
        {
            Save();
        }
    }

    // A phone would pause here, and a window can stay open for days before it closes and saves.
    protected override void OnApplicationFocus(bool focused)
    {
        if (!focused && IsLoaded && !IsDisposed)
        {
            Save();
        }
    }

    private void CheckForTimeChanged()
    {
        if (_pausedAt is { } pausedAt)
        {
            _pausedAt = null;
            AnnounceAbsence(pausedAt, _sessionStart);
        }
    }

    private void AnnounceAbsence(DateTime from, DateTime until)
    {
        if (from.Year < FirstPlausibleYear || until.Year < FirstPlausibleYear)
        {
            return;
        }

        if (until < from - MostClockError)
        {
            // The device's clock was set back, so only the server can tell the time.
            GameManager.Instance.ReloadScene(save: true);
            return;
        }

        var seconds = int.CreateSaturating(Math.Max(0, (until - from).TotalSeconds));
        if (seconds >= SecondsPerYear)
        {
            OnOneYearPassed?.Invoke(seconds);
            return;
        }

        Log.Info($"Paused: time passed for {seconds}");
        OnTimePassed?.Invoke(seconds);
        if (from.Date < until.Date)
        {
            OnNewDay?.Invoke();
        }
    }

    // A frame that took several seconds counts them all, so that countdowns keep time with the clock.
    private IEnumerator<Wait> CountSeconds()
    {
        _lastTick = (FernDateTime.UtcNow, Time.Real);
        for (var counted = Time.Now; ;)
        {
            yield return Wait.Frame;
            if ((int)(Time.Now - counted + TickTolerance) is > 0 and var seconds)
            {
                counted += seconds;
                _timeChecks.Advance(seconds);
                CheckForSleep();

                // A window may stay open across midnight without ever being paused.
                CheckForNewDay();
            }
        }
    }

    // On many systems the engine's time stands still while the computer sleeps: a pause that nobody announced.
    private void CheckForSleep()
    {
        var (now, real) = (FernDateTime.UtcNow, Time.Real);
        var expected = _lastTick.Date.AddSeconds(real - _lastTick.Real);
        _lastTick = (now, real);
        if ((now - expected).Duration() >= LeastClockJump)
        {
            _sessionStart = now;
            SendFieldBulks();
            AnnounceAbsence(expected, now);
        }
    }
}
