namespace Fernhollow.Game.Core.Timing.Processes;

/// <summary>A countdown of whole seconds on the process clock, such as the growth of a field.</summary>
/// <remarks>Construct it, subscribe, hand it to <see cref="Processor.AddProcess"/>, then <see cref="Start"/> it.</remarks>
public abstract class Process : IProcessable
{
    private static int s_lastIdentifier;

    private DateTime _endTime;
    private bool _paused;

    protected Process(int duration)
    {
        Duration = duration;
        StartTime = Now;
        _endTime = StartTime.AddSeconds(duration);
        if (UseDebugMessages)
        {
            EventStarted += _ => Log.Info($"Started Process: {Identifier}");
            EventRefreshed += _ => Log.Info($"Refresh Process... {Identifier} | Remaining time: {Remaining}s");
            EventEnded += _ => Log.Info($"Finished Process: {Identifier}");
        }
    }

    public event ProcessEvent? EventStarted;

    public event ProcessEvent? EventRefreshed;

    public event ProcessEvent? EventAborted;

    public event ProcessEvent? EventEnded;

    public event ProcessTimeEvent? EventTimeReduced;

    /// <summary>Makes the processes constructed from now on log their events.</summary>
    public static bool UseDebugMessages { get; set; }

    /// <summary>Zero until <see cref="SetId"/> is called.</summary>
    public int Identifier { get; private set; }

    public int Duration { get; }

    public bool HasStarted { get; private set; }

    public bool HasEnded { get; private set; }

    public DateTime StartTime { get; set; }

    /// <summary>The zero date until the process has started.</summary>
    public DateTime EndTime
    {
        get => HasStarted ? _endTime : default;
        set
        {
            _endTime = value;
            if (IsOpenEnd)
            {
                FireRefreshed();
            }
        }
    }

    /// <summary>Started, and its end not yet announced.</summary>
    public bool IsOpenEnd => HasStarted && !HasEnded;

    public bool IsRunning => IsOpenEnd && Now < _endTime;

    public bool IsPaused => IsRunning && _paused;

    /// <summary>The time is up and the next tick ends the process.</summary>
    public bool IsTimeOver => IsOpenEnd && Remaining <= 0;

    /// <summary>The seconds left, or -1 when the process is not running.</summary>
    public float Remaining => IsRunning ? (float)(_endTime - Now).TotalSeconds : -1;

    /// <summary>The share of the duration that has passed, or 0 when the process is not running.</summary>
    public float Normalized => IsRunning ? (Duration - Remaining) / Duration : 0;

    /// <summary>The seconds from start to end, with every shortening counted.</summary>
    public float AbsoluteTime => (float)(EndTime - StartTime).TotalSeconds;

    private static DateTime Now => ProcessModule.GetNow();

    /// <summary>Gives the process an identifier that no other has, unless it has one.</summary>
    public void SetId()
    {
        if (Identifier == 0)
        {
            Identifier = ++s_lastIdentifier;
        }
    }

    /// <summary>Starts the full duration; a running process keeps its end.</summary>
    public void Start()
    {
        if (!IsRunning)
        {
            StartTime = Now;
            EndTime = StartTime.AddSeconds(Duration);
            HasStarted = true;
            HasEnded = false;
        }

        FireStarted();
    }

    /// <summary>Starts a process whose times were restored, keeping them.</summary>
    public void StartResumed()
    {
        if (IsRunning)
        {
            return;
        }

        HasStarted = true;
        HasEnded = Now > _endTime;
        FireStarted();
    }

    public void Tick()
    {
        if (IsPaused || !IsOpenEnd)
        {
            return;
        }

        if (IsTimeOver)
        {
            HasEnded = true;
            FireEnded();
        }
        else
        {
            FireRefreshed();
        }
    }

    /// <summary>Shortens a running process, at most to now; negative seconds lengthen it.</summary>
    public void ReduceTime(float seconds)
    {
        if (!IsRunning)
        {
            return;
        }

        var end = _endTime.AddSeconds(-seconds);
        if (Now <= end)
        {
            EndTime = end;
            FireTimeReduced(seconds);
        }
        else
        {
            EndTime = Now;
        }

        FireRefreshed();
    }

    /// <summary>Jumps ahead, starting the process if need be, and ticks it at once.</summary>
    public void Skip(float seconds)
    {
        if (HasStarted)
        {
            EndTime = _endTime.AddSeconds(-seconds);
        }
        else
        {
            HasStarted = true;
            StartTime = Now;
            EndTime = StartTime.AddSeconds(Duration - seconds);
        }

        Tick();
    }

    /// <summary>Repeats the events that brought the process to its state, for a late subscriber.</summary>
    public void InvokeBaseEvents()
    {
        if (!HasStarted)
        {
            return;
        }

        FireStarted();
        (HasEnded ? EventEnded : EventRefreshed)?.Invoke(this);
    }

    /// <summary>Takes the remaining time away; unless it leaves its processor, the process still ends at the next tick.</summary>
    public void Abort()
    {
        if (!IsRunning)
        {
            throw new ProcessException($"Cannot abort {GetType().Name}({Identifier}) because it isn't running!");
        }

        EndTime = StartTime;
        FireAborted();
    }

    /// <summary>Silences the ticks; the countdown itself goes on.</summary>
    public void Pause() => _paused = true;

    public void Resume()
    {
        if (IsPaused)
        {
            _paused = false;
        }
    }

    public void FireStarted() => EventStarted?.Invoke(this);

    public void FireRefreshed() => EventRefreshed?.Invoke(this);

    public void FireAborted() => EventAborted?.Invoke(this);

    public void FireEnded() => EventEnded?.Invoke(this);

    public void FireTimeReduced(float seconds) => EventTimeReduced?.Invoke(this, seconds);

    public override string ToString() =>
        $"{GetType().FullName}(Id = {Identifier}, Start = {StartTime}, End = {EndTime}, RemainingSeconds = {Remaining})";
}
