/*
 * Drives every uninitialized service through its start-up routine in order of priority, while a
 * loading screen shows message and progress. InitializeLocation starts Run, which waits for one
 * StartService after another and finally tells all services and the subscribers that everything is
 * ready. An exception ends the run and goes to Fail, which uses the service noted in _starting to
 * tell a failed service from other errors. Showing and hiding the screen is left to callers and
 * subclasses, apart from the hiding after registration.
 */
using Fernhollow.Foundation.Localization;

namespace Fernhollow.Foundation.Services;

/// <summary>Runs the services' start-up routines one after another and shows their combined progress.</summary>
public class LoadingService : Component, IService
{
    // Most steps of a start-up routine only wait for the next frame, so frames should come as fast as they can.
    private const int FpsWhileLoading = 1000;
    private const int DefaultFps = 30;

    /// <summary>
    /// Whether the latest run was the first half of a split one; it decides where the next run's
    /// bar begins.
    /// </summary>
    private bool _splitLoading;
    /// <summary>
    /// Set only while a service's routine runs, and left set when that routine throws, so that Fail
    /// can name the culprit.
    /// </summary>
    private IInitializeableService? _starting;

    /// <summary>Raised once, at the end of the next successful run.</summary>
    public event Action? EventEverythingInitialized;

    public event Action? EventInitializationFailed;

    public event Action<IInitializeableService>? EventServiceInitialized;

    public ILoadingScreen? DefaultLoadingScreen { get; init; }

    public int FpsTargetMobile { get; init; } = DefaultFps;

    public ILoadingScreen? CurrentLoadingScreen { get; set; }

    public virtual int FpsTarget { get; set; } = DefaultFps;

    public bool EveryThingInitialized { get; private set; }

    public virtual void OnRegister()
    {
        FpsTarget = FpsTargetMobile;
        CurrentLoadingScreen = DefaultLoadingScreen ?? CurrentLoadingScreen;
    }

    public virtual void OnAllRegistered()
    {
        CurrentLoadingScreen?.Hide();
        CurrentLoadingScreen?.LoadingScreenTip = "";
    }

    public virtual void OnBeforeSceneChanged() => ShowLoadingScreen();

    /// <summary>Starts a run. A split one fills the first half of the bar, and the run after it the second half.</summary>
    public void InitializeLocation(bool splitLoading)
    {
        // A call with true fills 0 to 0.5, the following call with false 0.5 to 1, and a further
        // one with false 0 to 1 again. The field must be read here before it is overwritten below.
        var (barStart, barLength) = splitLoading ? (0, 0.5f) : _splitLoading ? (0.5f, 0.5f) : (0f, 1f);
        StartRoutine(Run(barStart, barLength), Fail);
        _splitLoading = splitLoading;
    }

    public void StopLoading() => StopAllRoutines();

    public virtual void ShowLoadingScreen()
    {
        CurrentLoadingScreen?.Show();
        // Between the halves of a split load the bar stays where the first half left it.
        if (!_splitLoading)
        {
            CurrentLoadingScreen?.Progress = 0;
        }

        SetLoadingScreenTip(forceReload: true);
    }

    public virtual void HideLoadingScreen()
    {
        CurrentLoadingScreen?.Message = "";
        CurrentLoadingScreen?.Hide();
    }

    public void SetLoadingScreenTip(bool forceReload)
    {
        if (CurrentLoadingScreen is { } screen
            && (forceReload || string.IsNullOrEmpty(screen.LoadingScreenTip))
            && GetLoadingScreenTip() is { Length: > 0 } tip)
        {
            screen.LoadingScreenTip = tip;
        }
    }

    public virtual string? GetLoadingScreenTip() => null;

    protected virtual void OnPreInitialization() => Application.TargetFrameRate = FpsWhileLoading;

    protected virtual void OnPostInitialization() => Application.TargetFrameRate = FpsTarget;

    protected virtual void OnError(Exception e) { }

    protected virtual void OnServiceInitialized(IInitializeableService service)
    {
        if (service is LocalizationService)
        {
            CurrentLoadingScreen?.InitLoca();
        }
    }

    private IEnumerator<Wait> Run(float barStart, float barLength)
    {
        yield return Wait.Frame;
        OnPreInitialization();
        EveryThingInitialized = false;
        // The sort is stable, so services of equal priority start in the order in which the
        // registry returns them.
        var services = ServiceManager.GetServices<IInitializeableService>().OrderBy(service => service.Priority).ToList();
        var pending = services.FindAll(service => !service.IsInitialized);
        CurrentLoadingScreen?.Progress = barStart;

        foreach (var (done, service) in pending.Index())
        {
            // With four services on a full bar, the third starts at 0.5 and owns 0.25; at half its
            // own progress the bar shows 0.625.
            yield return Wait.For(StartService(service, barStart + barLength * done / pending.Count, barLength / pending.Count));
            OnServiceInitialized(service);
            EventServiceInitialized?.Invoke(service);
        }

        // Goes to all services, also to those initialized in an earlier run and skipped above.
        services.ForEach(service => service.OnEverythingInitialized());
        EveryThingInitialized = true;
        OnPostInitialization();
        // The subscribers are removed before they are called, so a handler that subscribes again
        // is kept for the next run.
        Interlocked.Exchange(ref EventEverythingInitialized, null)?.Invoke();
    }

    private IEnumerator<Wait> StartService(IInitializeableService service, float barStart, float barLength)
    {
        _starting = service;
        var steps = service.Initialize();
        // Steps the routine by hand so that progress and message are refreshed after every step.
        // The last pass, when nothing is left, shows the final values for one more frame.
        for (var more = true; more;)
        {
            more = steps.MoveNext();
            CurrentLoadingScreen?.Progress = barStart + barLength * service.Progress;
            CurrentLoadingScreen?.Message = service.InitializeMessage;
            yield return more ? steps.Current : Wait.Frame;
        }
        _starting = null;
    }

    private void Fail(Exception exception)
    {
        // No service was starting, so the error came from the run itself or a handler. It is only
        // logged, and EventInitializationFailed is not raised.
        if (_starting is null)
        {
            Log.Exception(exception);
            return;
        }

        ServiceLogger.Log(this, $"{_starting.GetType().Name}: \"{exception.Message}{exception.StackTrace}\"", ServiceLogger.LogTypes.Error);
        _starting = null;
        OnError(exception);
        EventInitializationFailed?.Invoke();
    }
}
