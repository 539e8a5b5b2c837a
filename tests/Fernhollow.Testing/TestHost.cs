using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Xunit.Sdk;

namespace Fernhollow.Testing;

/// <summary>The engine without a window, on a virtual clock with a pointer that a test moves. A logged error fails the test.</summary>
public partial class TestHost : IDisposable
{
    public static readonly TimeSpan FrameTime = TimeSpan.FromMilliseconds(20);

    public static readonly DateTimeOffset StartTime = new(2026, 5, 4, 10, 0, 0, TimeSpan.Zero);

    // A long wait begins and ends in real frames, so that animations finish, and strides through the rest.
    private static readonly TimeSpan FineStretch = TimeSpan.FromSeconds(2), ShortestStride = TimeSpan.FromSeconds(0.5);
    private const int MostStrides = 400;
    private const int MostFramesOfAnswers = 1000;

    private readonly ConcurrentQueue<LogEntry> _errors = new();
    private readonly List<string> _allowedErrors = [];
    private readonly HashSet<Task> _overdueTransfers = [];
    private readonly string _scratchFolder = Path.Combine(Path.GetTempPath(), $"fernhollow-test-{Guid.NewGuid():N}");

    /// <param name="configure">Changes the defaults: a profile of its own, seeded chance, a new fake clock and 1280 × 720 pixels.</param>
    public TestHost(Func<HostOptions, HostOptions>? configure = null)
    {
        var options = new HostOptions
        {
            ProfileFolder = _scratchFolder,
            Clock = new DeviceClock(StartTime),
            Random = Dice,

            // Long waits are strode through.
            LongestFrame = TimeSpan.MaxValue,
        };
        options = configure?.Invoke(options) ?? options;
        Clock = options.Clock as DeviceClock ?? throw new ArgumentException("The clock must be a fake one.", nameof(configure));
        Host = new GameHost(options);
        Log.Written += Collect;
    }

    public GameHost Host { get; private set; }

    public DeviceClock Clock { get; }

    /// <summary>The host's chance.</summary>
    public Dice Dice { get; } = new();

    public Node Root => Host.Root;

    public HeadlessPlatform Platform => (HeadlessPlatform)Host.Options.Platform;

    /// <summary>Everything logged so far, allowed errors included.</summary>
    public ConcurrentQueue<LogEntry> Logged { get; } = new();

    /// <summary>The real time that a frame waits for a request, so that answers take no virtual time. Zero lets them hang.</summary>
    public TimeSpan NetworkPatience { get; set; } = TimeSpan.FromSeconds(30);

    /// <summary>While this holds, a long wait goes frame by frame: for work that would pile up or time out in strides.</summary>
    protected virtual bool IsBusy => false;

    /// <summary>Puts a node or component into the scene and runs a frame, so that it is started and laid out.</summary>
    public T Add<T>(T item) where T : SceneObject
    {
        Root.Add(item);
        Step();
        return item;
    }

    public void Step(int frames = 1)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            Step(FrameTime);
        }
    }

    /// <summary>Runs one frame of any length.</summary>
    public void Step(TimeSpan length)
    {
        AwaitTransfers();
        Clock.Advance(length);
        Host.Tick();
        ThrowOnErrors();
        CheckRepaintIfDue();
    }

    public void Wait(double seconds) => Wait(TimeSpan.FromSeconds(seconds));

    public void Wait(TimeSpan duration)
    {
        var stride = duration / MostStrides > ShortestStride ? duration / MostStrides : ShortestStride;
        for (var passed = TimeSpan.Zero; passed < duration;)
        {
            var left = duration - passed;
            var mayStride = passed >= FineStretch && left > FineStretch && !IsBusy;
            var step = mayStride ? Shorter(stride, left - FineStretch) : Shorter(FrameTime, left);
            Step(step);
            passed += step;
        }
    }

    /// <summary>Runs frames until a condition holds, and fails if that takes longer than a number of virtual seconds.</summary>
    public void WaitUntil(Func<bool> condition, double seconds = 30, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        if (!TryWaitUntil(condition, seconds))
        {
            throw Failure($"Still false after {seconds} s: {what}");
        }
    }

    /// <summary>
    /// Runs frames in which no time passes until the requests under way, and those that they lead to, are answered. What hangs is let be.
    /// </summary>
    public void AwaitAnswers()
    {
        for (var frame = 0; Host.Transfers.Except(_overdueTransfers).Any(); frame++)
        {
            if (frame == MostFramesOfAnswers)
            {
                throw Failure("Every answer leads to another request.");
            }

            Step(TimeSpan.Zero);
        }
    }

    /// <summary>Lets errors that contain a text pass from now on. They can still be read in <see cref="Logged"/>.</summary>
    public void AllowErrors(string containing) => _allowedErrors.Add(containing);

    public void Resize(int pixelWidth, int pixelHeight)
    {
        Host.Viewport.Resize(pixelWidth, pixelHeight);
        Step();
    }

    /// <summary>Replaces the host by an empty one with the same profile, clock and network, as a new start of the program does.</summary>
    public void RestartHost()
    {
        Host.Dispose();
        Host = new GameHost(Host.Options);
    }

    /// <summary>Replaces the host by one on another device, which keeps its files from one visit to the next.</summary>
    /// <param name="name">Empty for the device that the test began on.</param>
    public void SwitchProfile(string name)
    {
        Host.Dispose();
        Host = new GameHost(Host.Options with { ProfileFolder = Path.Combine(_scratchFolder, name) });
    }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        try
        {
            OnDisposing();
        }
        finally
        {
            _repaints.Dispose();
            Host.Dispose();
            OnDisposed();
            Log.Written -= Collect;
            if (Directory.Exists(_scratchFolder))
            {
                Directory.Delete(_scratchFolder, recursive: true);
            }
        }

        ThrowOnErrors();
    }

    /// <summary>Where a fixture makes its last checks, while the host still runs.</summary>
    protected virtual void OnDisposing() { }

    /// <summary>Where a fixture stops what it started beside the host.</summary>
    protected virtual void OnDisposed() { }

    private static TimeSpan Shorter(TimeSpan a, TimeSpan b) => a < b ? a : b;

    private static string OwnFrames(string? trace) =>
        string.Join('\n', (trace ?? "").Split('\n').Where(line => !line.Contains(" at System.") && !line.Contains(" at Xunit.")));

    private bool TryWaitUntil(Func<bool> condition, double seconds)
    {
        var deadline = Clock.GetUtcNow().AddSeconds(seconds);
        while (!condition())
        {
            if (Clock.GetUtcNow() >= deadline)
            {
                return false;
            }

            Step();
        }

        return true;
    }

    private XunitException Failure(string message) =>
        new($"{message}\nOn screen: {string.Join(" | ", ShownTexts())}\nLast in the log: {Logged.LastOrDefault().Message}");

    private void AwaitTransfers()
    {
        foreach (var transfer in Host.PendingRequests > 0 ? Host.Transfers.Except(_overdueTransfers).ToList() : [])
        {
            if (Task.WaitAny([transfer], NetworkPatience) < 0)
            {
                _overdueTransfers.Add(transfer);
            }
        }
    }

    private void Collect(LogEntry entry)
    {
        Logged.Enqueue(entry);
        if (entry.Type is LogType.Error or LogType.Exception)
        {
            _errors.Enqueue(entry);
        }
    }

    private void ThrowOnErrors()
    {
        var report = "";
        while (_errors.TryDequeue(out var error))
        {
            report += _allowedErrors.Exists(error.Message.Contains) ? "" : $"\n{error.Message}\n{OwnFrames(error.StackTrace)}";
        }

        if (report.Length > 0)
        {
            throw new XunitException($"Errors were logged:{report}");
        }
    }
}
