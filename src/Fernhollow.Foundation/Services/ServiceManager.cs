namespace Fernhollow.Foundation.Services;

/// <summary>The registry that creates one instance of each service, runs its life cycle and finds it by class or interface.</summary>
public static class ServiceManager
{
    private const string RootName = "SERVICES";

    private static readonly PerHost<Registry> s_registry = new();

    /// <summary>Raised once, by the next <see cref="OnRegisteredAll"/>.</summary>
    public static event Action? EventAllRegistered
    {
        add => Current.AllRegistered += value;
        remove => Current.AllRegistered -= value;
    }

    /// <summary>Raised once, by the next <see cref="UnRegisterAll"/>.</summary>
    public static event Action? EventAllUnregistered
    {
        add => Current.AllUnregistered += value;
        remove => Current.AllUnregistered -= value;
    }

    private static Registry Current => s_registry.Value;

    /// <summary>Creates and registers the service. A component of that type, or of a subclass, in the scene is taken instead.</summary>
    public static T Register<T>() where T : class, IService, new()
    {
        if (Current.Services.TryGetValue(typeof(T), out var existing))
        {
            Log.Warning($"[Services] - Service {typeof(T).Name} already registered!");
            return (T)existing;
        }

        var service = SceneInstance.FindOrCreate<T>(RootName);
        Current.Services.Add(typeof(T), service);
        Current.OpenGroup.Add(service);
        service.OnRegister();
        return service;
    }

    public static T GetService<T>() where T : class =>
        Find<T>() ?? throw new MissingReferenceException($"Service {typeof(T).Name} NOT registered!");

    public static List<T> GetServices<T>() where T : class => [.. Current.Services.Values.OfType<T>()];

    public static bool HasService<T>() where T : class => Find<T>() is not null;

    /// <summary>The service registered as that type, else the first that is one, else null.</summary>
    public static T? Find<T>() where T : class =>
        Current.Services.TryGetValue(typeof(T), out var service) ? (T)service : Current.Services.Values.OfType<T>().FirstOrDefault();

    /// <summary>Closes the group of services registered since the last call.</summary>
    public static void OnRegisteredAll()
    {
        Log.Info("<color=#f48c42><b>[ Services ] - everything registered</b></color>");
        Current.OpenGroup.ForEach(static service => service.OnAllRegistered());
        Interlocked.Exchange(ref Current.AllRegistered, null)?.Invoke();
        Current.OpenGroup.Clear();
    }

    public static void UnRegisterAll()
    {
        foreach (var service in Current.Services.Values)
        {
            ((service as Component)?.Node ?? service as Node)?.Destroy();
            service.OnUnRegister();
        }

        Current.Services.Clear();
        Interlocked.Exchange(ref Current.AllUnregistered, null)?.Invoke();
    }

    private sealed class Registry
    {
        public readonly OrderedDictionary<Type, IService> Services = [];
        public readonly List<IService> OpenGroup = [];
        public Action? AllRegistered;
        public Action? AllUnregistered;
    }
}
