using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Core.Backend;

// The one-second timer, and the time that passes while the game is paused.
public sealed partial class BackendCoreModule
{
    private const int SecondsPerYear = 365 * 24 * 60 * 60;

    // Frame times are rounded, which must not cost a whole tick.
    private const double TickTolerance = 1e-4;

    // Clocks are corrected by a second or two now and then, and the server forgives a field action as much.
    private static readonly TimeSpan LeastClockJump = TimeSpan.FromSeconds(3);

    private readonly TimeChecks _timeChecks = new();
    private bool _savedAtPause;

    /// <summary>The device's clock and the game time in the last frame that was played.</summary>
    private (DateTime Date, double Played) _lastSeen = (Time.FrameDate, Time.Now);

    /// <summary>The time that the game has missed and not made up for, since it was too short.</summary>
    private TimeSpan _behind;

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
    public void CheckForNewDay() => Update();

    /// <summary>Makes up for the time that has passed unseen, as every frame does by itself.</summary>
    public void CheckForTimeChanged() => Update();

    /// <summary>Announces a pause that the engine did not see: that of a browser's tab.</summary>
    public void CheckForWebGLTimeChanged(DateTime sessionStart, DateTime sessionEnd)
    {
        Log.Warning($"Time passed: {(long)(sessionStart - sessionEnd).TotalSeconds}s");
        CatchUp(sessionEnd, sessionStart, sessionStart - sessionEnd);
    }

    /// <summary>Compares the device's clock with the game's, which stands still in a minimised window and in sleep.</summary>
    public void Update()
    {
        if (PauseStatus)
        {
            return;
        }

        var ((date, played), now) = (_lastSeen, Time.FrameDate);
        _lastSeen = (now, Time.Now);

        // Short pauses add up, as do the fractions of a second that the long ones leave.
        var missed = _behind + (now - date) - TimeSpan.FromSeconds(Time.Now - played);
        _behind = missed < TimeSpan.Zero ? TimeSpan.Zero
            : missed < LeastClockJump ? missed
            : TimeSpan.FromTicks(missed.Ticks % TimeSpan.TicksPerSecond);
        CatchUp(date + FernDateTime.Offset, now + FernDateTime.Offset, missed);
        _savedAtPause = false;
    }

    /// <summary>An answer written before its question was sent tells of a clock that was set ahead, which looks like sleep.</summary>
    internal void CompareClocks(DateTime asked, DateTime answered)
    {
        if (IsLoaded && answered != default && answered < asked + FernDateTime.Offset - LeastClockJump)
        {
            AskServerForTime();
        }
    }

    protected override void OnApplicationPause(bool paused)
    {
        PauseStatus = paused;
        if (paused && IsLoaded)
        {
            Save();
            _savedAtPause = true;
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

    private static void AskServerForTime()
    {
        if (!IsReloading)
        {
            GameManager.Instance.ReloadScene(save: true);
        }
    }

    /// <summary>Decides between an absence, a clock that was set back and a new day, and tells everything.</summary>
    /// <param name="missed">The time between the dates in which the game was not running; negative if the clock was set back.</param>
    private void CatchUp(DateTime from, DateTime until, TimeSpan missed)
    {
        if (missed <= -LeastClockJump)
        {
            AskServerForTime();
            return;
        }

        if (missed >= LeastClockJump)
        {
            // First of all, since a long absence ends in a fresh start.
            if (IsLoaded && !_savedAtPause)
            {
                SendFieldBulks();
                Save();
            }

            var seconds = int.CreateSaturating(missed.TotalSeconds);
            if (seconds >= SecondsPerYear)
            {
                OnOneYearPassed?.Invoke(seconds);
                return;
            }

            Log.Info($"Paused: time passed for {seconds}");
            OnTimePassed?.Invoke(seconds);
        }

        if (IsLoaded && from.Date < until.Date)
        {
            OnNewDay?.Invoke();
        }
    }

    // A frame that took several seconds counts them all, so that countdowns keep time with the clock.
    private IEnumerator<Wait> CountSeconds()
    {
        for (var counted = Time.Now; ;)
        {
            yield return Wait.Frame;
            if ((int)(Time.Now - counted + TickTolerance) is > 0 and var seconds)
            {
                counted += seconds;
                _timeChecks.Advance(seconds);
            }
        }
    }
}
