using System.Collections.Concurrent;
using Fernhollow.Engine.Audio;

namespace Fernhollow.Engine.Scenes;

/// <summary>
/// One run of the engine. It needs no window: whoever owns it calls <see cref="Tick"/> once a frame and draws if they wish.
/// </summary>
public sealed class GameHost : IDisposable
{
    private static GameHost? s_current;

    private readonly FramePhase<IUpdate> _updates = new(static member => member.Update());
    private readonly FramePhase<IAnimate> _animations = new(static member => member.Animate(Time.Delta));
    private readonly FramePhase<ILateUpdate> _lateUpdates = new(static member => member.LateUpdate());
    private readonly Queue<SceneObject> _starting = new();
    private readonly Queue<SceneObject> _dying = new();
    private readonly ConcurrentQueue<Action> _posted = new();
    private readonly long _startedAt;
    private int _threadId = Environment.CurrentManagedThreadId;
    private long _lastTick;

    public GameHost(HostOptions options)
    {
        if (s_current is not null)
        {
            throw new InvalidOperationException("A process runs one host at a time.");
        }

        s_current = this;
        Options = options;
        _startedAt = _lastTick = options.Clock.GetTimestamp();
        FrameDate = options.Clock.GetUtcNow().UtcDateTime;
        DataFolder = Directory.CreateDirectory(Path.Combine(options.ProfileFolder, "data")).FullName;
        Settings = new StoredSettings(Path.Combine(options.ProfileFolder, "settings.json"));
        ProtectedStorage = new StoredSettings(Path.Combine(options.ProfileFolder, "protected.json"));
        Web = new WebClient(options.Http);
        Root = Node.CreateRoot();
        Viewport = new Viewport(Root, options.PixelWidth, options.PixelHeight);
    }

    public static GameHost Current => s_current ?? throw new InvalidOperationException("No host is running.");

    public static bool IsRunning => s_current is not null;

    public HostOptions Options { get; }

    public Node Root { get; }

    public Viewport Viewport { get; }

    public Mixer Mixer { get; } = new();

    public InputQueue Input { get; } = new();

    public bool IsPaused { get; private set; }

    public bool HasFocus { get; private set; } = true;

    public bool QuitRequested { get; internal set; }

    public int TargetFrameRate { get; internal set; } = 60;

    /// <summary>Whether anything changed since the last drawn frame.</summary>
    public bool NeedsDraw { get; set; } = true;

    public bool IsMainThread => Environment.CurrentManagedThreadId == _threadId;

    /// <summary>How many web requests have been sent and not yet handed their answer.</summary>
    public int PendingRequests => Web.Pending;

    /// <summary>The network's work on those requests, for an owner that wants to wait for it between frames.</summary>
    public IEnumerable<Task> Transfers => Web.Transfers;

    internal TimeSpan GameTime { get; private set; }

    internal TimeSpan RealTime => Options.Clock.GetElapsedTime(_startedAt);

    internal DateTime FrameDate { get; private set; }

    internal float Delta { get; private set; }

    internal long Frame { get; private set; }

    internal Random Random => Options.Random;

    internal string DataFolder { get; }

    internal StoredSettings Settings { get; }

    internal StoredSettings ProtectedStorage { get; }

    internal WebClient Web { get; }

    internal LayoutQueue Layout { get; } = new();

    internal RasterAllowance RasterAllowance { get; } = new();

    internal RasterOrders RasterOrders { get; } = new();

    internal RoutineScheduler Routines { get; } = new();

    internal TweenRunner Tweens { get; } = new();

    internal Dictionary<string, Func<Node>> Scenes { get; } = [];

    internal string? SceneName { get; private set; }

    internal string? NextScene { get; set; }

    /// <summary>Runs one frame. While the application is paused frames still run if asked for, but no game time passes.</summary>
    public void Tick()
    {
        if (!NeedsDraw)
        {
            RasterAllowance.Rest(Frame);
            RasterOrders.Rest(Frame);
        }

        AdvanceClock();
        Mixer.PassTime(Delta);
        while (_posted.TryDequeue(out var action))
        {
            Log.Guard(action, static posted => posted());
        }

        Web.CollectAnswers();
        StartNewObjects();
        Input.Dispatch();
        StartNewObjects();
        _updates.Run();
        Routines.Resume(RoutinePhase.Update);
        StartNewObjects();
        _animations.Run();
        Tweens.Advance();
        _lateUpdates.Run();
        Layout.Run();
        Routines.Resume(RoutinePhase.EndOfFrame);
        while (_dying.TryDequeue(out var doomed))
        {
            doomed.DestroyNow();
        }

        LoadNextScene();

        // Once more, so that nothing is drawn out of place.
        Layout.Run();
    }

    /// <summary>Brings the layout up to date, for drawing after a change that was made between frames.</summary>
    public void LayOut() => Layout.Run();

    /// <summary>Runs an action at the start of the next frame. Any thread may call this.</summary>
    public void Post(Action action) => _posted.Enqueue(action);

    /// <summary>Makes the calling thread the main one. The thread that ran the frames so far must have stopped.</summary>
    public void MoveToThisThread() => _threadId = Environment.CurrentManagedThreadId;

    public void SetPaused(bool paused)
    {
        if (paused == IsPaused)
        {
            return;
        }

        IsPaused = Mixer.IsPaused = paused;
        _lastTick = Options.Clock.GetTimestamp();
        NeedsDraw = true;
        RunningObjects().ForEach(member => member.NotifyPause(paused));
    }

    public void SetFocus(bool focused)
    {
        if (focused != HasFocus)
        {
            HasFocus = focused;
            RunningObjects().ForEach(member => member.NotifyFocus(focused));
        }
    }

    /// <summary>Tells everything that the application ends. The owner may go on ticking, to let last requests finish.</summary>
    public void Quit()
    {
        QuitRequested = true;
        RunningObjects().ForEach(static member => member.NotifyQuit());
    }

    public void Dispose()
    {
        if (s_current == this)
        {
            Root.DestroyNow();
            Web.Dispose();
            s_current = null;
        }
    }

    internal void Enlist(SceneObject member, bool needsStart)
    {
        if (needsStart)
        {
            _starting.Enqueue(member);
        }

        _updates.Enlist(member);
        _animations.Enlist(member);
        _lateUpdates.Enlist(member);
    }

    internal void DestroyLater(SceneObject member) => _dying.Enqueue(member);

    private List<SceneObject> RunningObjects() => Root.FindAll<SceneObject>();

    private void AdvanceClock()
    {
        var now = Options.Clock.GetTimestamp();
        var elapsed = IsPaused ? TimeSpan.Zero : Options.Clock.GetElapsedTime(_lastTick, now);
        _lastTick = now;
        FrameDate = Options.Clock.GetUtcNow().UtcDateTime;

        // On some systems the clock that frames are timed by goes on while the computer sleeps.
        elapsed = elapsed > Options.LongestFrame ? TimeSpan.Zero : elapsed;
        GameTime += elapsed;
        Delta = (float)elapsed.TotalSeconds;
        Frame++;
    }

    private void StartNewObjects()
    {
        while (_starting.TryDequeue(out var member))
        {
            member.Start();
        }
    }

    private void LoadNextScene()
    {
        while (NextScene is { } name)
        {
            NextScene = null;
            foreach (var node in Root.Where(static node => !node.KeepAcrossScenes))
            {
                node.DestroyNow();
            }

            SceneName = name;
            Root.Add(Scenes[name]());
        }
    }
}
