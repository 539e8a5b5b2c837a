using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend;

/// <summary>The single channel to the game server, and the owner of the player's record, the sub-modules and the timer.</summary>
public sealed partial class BackendCoreModule : Component, IUpdate
{
    private static BackendCoreModule? s_module;

    private readonly OrderedDictionary<Type, ISubModule> _subModules = [];
    private readonly RequestQueue _queue;
    private ISubModule? _lastNotReady;

    public BackendCoreModule()
    {
        s_module = this;
        _queue = new RequestQueue(this);
        OnTimePassed += _timeChecks.Advance;
    }

    /// <summary>A call was refused with a key for the error screen.</summary>
    public event Action<string>? OnError;

    /// <summary>Something failed that the running game cannot do without.</summary>
    public event Action<string>? OnCriticalError;

    public event Action<string>? OnNeedReload;
    public event Action<string>? OnAccountBanned;

    /// <summary>Offline mode started (true) or ended.</summary>
    public event Action<bool>? OnConnectionChanged;

    /// <summary>Maintenance started (true) or ended.</summary>
    public event Action<bool>? OnMaintenanceChanged;

    public static BackendCoreModule Module => s_module ?? throw new InvalidOperationException("The scene has no backend.");

    public string ApiKey { get; private set; } = "";

    /// <summary>The server's address, ending in a slash.</summary>
    public string BaseUrl { get; private set; } = "";

    public IBackendModuleCompressor Compressor { get; } = new BackendModuleGZipCompressor();
    public SubModule_Player SubModulePlayer => SubModule_Player.Instance;
    public bool Offline => _queue.Offline;
    public bool Maintenance => _queue.Maintenance;

    /// <summary>Whether every request has had its answer; a reload or a quit that must not lose any waits for this.</summary>
    public bool IsIdle => _queue.IsIdle;

    /// <summary>Whether the scene is being left, after which nothing is sent and no handler runs.</summary>
    public bool IsDisposed { get; private set; }

    /// <summary>Whether the game still runs, but waits only for the last answers before it starts afresh.</summary>
    internal static bool IsReloading => GameManager.HasInstance && GameManager.Instance.IsReloading;

    /// <summary>Whether the start still waits for a sub-module's first answer.</summary>
    internal bool IsStarting => !_subModules.Values.All(subModule => subModule.Initialized);

    /// <summary>Names the server and registers the player's sub-module; this comes before every request and other sub-module.</summary>
    public void SetApiKey(string apiKey, string baseUrl)
    {
        (ApiKey, BaseUrl) = (apiKey, baseUrl);
        RegisterSubModule<SubModule_Player>();
    }

    public T RegisterSubModule<T>()
        where T : ISubModule, new()
    {
        var subModule = new T();
        try
        {
            _subModules.Add(typeof(T), subModule);
            subModule.OnRegister();
        }
        catch (Exception exception)
        {
            Log.Error($"Module cannot be registered! {exception}");
        }

        return subModule;
    }

    /// <summary>The share of sub-modules that are ready, counted in their order up to the first that is not.</summary>
    public float SubModulesReady()
    {
        var ready = _subModules.Values.TakeWhile(subModule => subModule.Initialized).Count();
        if (_subModules.Values.ElementAtOrDefault(ready) is { } waiting && waiting != _lastNotReady)
        {
            _lastNotReady = waiting;
            Log.Info($"{waiting.GetType().Name} is not ready");
        }

        return (float)ready / Math.Max(_subModules.Count, 1);
    }

    /// <summary>Signs a call and queues it. Handlers always run on a later frame; the fail handler gets an error key.</summary>
    public void Post<TRequest, TAnswer>(
        Call<TRequest, TAnswer> call, TRequest request, Action<TAnswer>? answered = null, Action<string>? failed = null)
        where TRequest : class
        where TAnswer : class =>
        PostForText(call, request, answered is null ? null : json => answered(Wire.Read<TAnswer>(json)), failed);

    /// <summary>As <see cref="Post"/>, but dropped without a word until the save game has loaded.</summary>
    public void UpdateData<TRequest, TAnswer>(
        Call<TRequest, TAnswer> call, TRequest request, Action<TAnswer>? answered = null, Action<string>? failed = null)
        where TRequest : class
        where TAnswer : class
    {
        if (IsLoaded)
        {
            Post(call, request, answered, failed);
        }
    }

    /// <summary>Whether a request of this call still waits for its answer.</summary>
    public bool IsPending<TRequest, TAnswer>(Call<TRequest, TAnswer> call)
        where TRequest : class
        where TAnswer : class => _queue.Holds(BaseUrl + call.Path);

    public void AddPostRequest(byte[] data, string url, Action<string>? successMethod, Action<string>? failMethod) =>
        AddRequest(new Request(url, data, successMethod, failMethod));

    public void AddGetRequest(string url, Action<string>? successMethod, Action<string>? failMethod, bool isRefresh = false) =>
        AddRequest(new Request(url, null, successMethod, failMethod) { IsRefresh = isRefresh });

    public void AddRequest(Request request) => _queue.Add(request);

    /// <inheritdoc cref="RequestQueue.RepeatReports"/>
    public void RepeatReports() => _queue.RepeatReports();

    public void RaiseError(string error) => OnError?.Invoke(error);

    public void RaiseCriticalError(string reason)
    {
        // The later answers of a start build on the earlier ones, above all on the configuration.
        if (IsStarting)
        {
            _queue.Close();
        }

        OnCriticalError?.Invoke(reason);
    }

    public void RaiseNeedReload(string reason) => OnNeedReload?.Invoke(reason);

    /// <summary>Drops the waiting requests and stops the timer, before the scene is loaded again.</summary>
    public void Dispose()
    {
        IsDisposed = true;
        _queue.Close();
        StopAllRoutines();
    }

    internal void RaiseAccountBanned(string error) => OnAccountBanned?.Invoke(error);

    internal void RaiseConnectionChanged() => Log.Guard(Offline, offline => OnConnectionChanged?.Invoke(offline));

    internal void RaiseMaintenanceChanged() => Log.Guard(Maintenance, maintenance => OnMaintenanceChanged?.Invoke(maintenance));

    /// <summary>Posts a call whose handler reads the answer's text itself.</summary>
    internal void PostForText<TRequest, TAnswer>(
        Call<TRequest, TAnswer> call, TRequest request, Action<string>? answered, Action<string>? failed)
        where TRequest : class
        where TAnswer : class
    {
        var payload = call.Payload(request);
        var body = JsonGenerator.GetData(payload, call.SignedText(payload));
        AddRequest(new Request(BaseUrl + call.Path, body, answered, failed) { IsRefresh = call.IsRefresh, IsReport = call.IsReport });
    }

    protected override void OnDestroy() => Dispose();
}
