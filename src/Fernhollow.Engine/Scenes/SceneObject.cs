using System.Diagnostics.CodeAnalysis;

namespace Fernhollow.Engine.Scenes;

/// <summary>The life cycle that nodes and components share.</summary>
/// <remarks>
/// <list type="number">
/// <item><see cref="OnCreate"/> runs once, inside the call that joins the object to the scene, shown or not. Parents come first.</item>
/// <item><see cref="OnEnable"/> and <see cref="OnDisable"/> run inside the call that shows or hides it, also through an ancestor.</item>
/// <item><see cref="OnStart"/> runs once, in the frame after the first enabling and before the first update.</item>
/// <item><see cref="OnDestroy"/> runs once, at the end of the frame that destroyed it.</item>
/// </list>
/// Work for every frame comes from <see cref="IUpdate"/> and its kin. An exception in any callback is logged and ends only that callback.
/// </remarks>
public abstract class SceneObject
{
    private List<Routine>? _routines;
    private Action? _whenDestroyed;

    /// <summary>Whether the object is in the scene, shown and enabled.</summary>
    public bool IsRunning { get; private set; }

    public bool IsDestroyed { get; private set; }

    internal bool IsCreated { get; private set; }

    internal bool IsStarted { get; private set; }

    private protected abstract bool ShouldRun { get; }

    private protected abstract bool CanHostRoutines { get; }

    /// <summary>Runs the steps up to their first wait at once and the rest on later frames, until the node is hidden.</summary>
    /// <param name="onFailure">Takes the exception that ends the routine, in place of the log.</param>
    /// <returns>The routine; on a hidden node it has not run and is already over.</returns>
    public Routine StartRoutine(IEnumerator<Wait> steps, Action<Exception>? onFailure = null)
    {
        var routine = new Routine(steps, onFailure);
        if (!CanHostRoutines)
        {
            routine.Stop();
            return routine;
        }

        _routines ??= [];
        _routines.RemoveAll(static r => !r.IsRunning);
        _routines.Add(routine);
        GameHost.Current.Routines.Start(routine);
        return routine;
    }

    /// <summary>Calls the action after a wait, unless the node is hidden first.</summary>
    public Routine After(Wait wait, Action action)
    {
        return StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return wait;
            action();
        }
    }

    public Routine After(float seconds, Action action) => After(Wait.Seconds(seconds), action);

    public void StopAllRoutines()
    {
        _routines?.ForEach(static routine => routine.Stop());
        _routines?.Clear();
    }

    /// <summary>Ties a clean-up, such as the end of a subscription, to this object's life.</summary>
    public void WhenDestroyed(Action cleanUp) => _whenDestroyed += cleanUp;

    /// <summary>Destroys the object at the end of this frame.</summary>
    public void Destroy()
    {
        if (IsCreated && !IsDestroyed)
        {
            GameHost.Current.DestroyLater(this);
        }
        else
        {
            DestroyNow();
        }
    }

    public abstract void DestroyNow();

    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    protected virtual void OnStart() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>The application was paused or resumed. Every running object also hears one resume when it starts.</summary>
    protected virtual void OnApplicationPause(bool paused) { }

    /// <summary>The window gained or lost the keyboard. The game goes on either way.</summary>
    protected virtual void OnApplicationFocus(bool focused) { }

    protected virtual void OnApplicationQuit() { }

    internal void Create()
    {
        if (!IsCreated && !IsDestroyed)
        {
            IsCreated = true;
            Log.Guard(this, static self => self.OnCreate());
        }
    }

    internal void SyncRunning()
    {
        var run = IsCreated && ShouldRun;
        if (run == IsRunning)
        {
            return;
        }

        IsRunning = run;
        if (run)
        {
            GameHost.Current.Enlist(this, needsStart: !IsStarted);
            Log.Guard(this, static self => self.OnEnable());
        }
        else
        {
            Log.Guard(this, static self => self.OnDisable());
        }
    }

    internal void Start()
    {
        if (IsRunning && !IsStarted)
        {
            IsStarted = true;
            NotifyPause(false);
            Log.Guard(this, static self => self.OnStart());
        }
    }

    internal void NotifyPause(bool paused) => Log.Guard((Self: this, paused), static call => call.Self.OnApplicationPause(call.paused));

    internal void NotifyFocus(bool focused) =>
        Log.Guard((Self: this, focused), static call => call.Self.OnApplicationFocus(call.focused));

    internal void NotifyQuit() => Log.Guard(this, static self => self.OnApplicationQuit());

    internal void Finish()
    {
        if (IsDestroyed)
        {
            return;
        }

        IsDestroyed = true;
        StopAllRoutines();
        if (IsCreated)
        {
            Log.Guard(this, static self => self.OnDestroy());
        }

        Log.Guard(_whenDestroyed, static cleanUp => cleanUp?.Invoke());
        _whenDestroyed = null;
    }
}

/// <summary>Lets a destroyed object test as absent.</summary>
public static class SceneObjectExtensions
{
    public static bool Exists([NotNullWhen(true)] this SceneObject? sceneObject) => sceneObject is { IsDestroyed: false };
}
