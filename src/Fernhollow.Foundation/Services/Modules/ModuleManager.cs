namespace Fernhollow.Foundation.Services.Modules;

/// <summary>The registry of modules that their own creators hand in, one for each type.</summary>
public static class ModuleManager
{
    private static readonly PerHost<OrderedDictionary<Type, IModule>> s_modules = new();

    /// <summary>Whether modules talk to development endpoints.</summary>
    public static bool IsDevMode { get; set; }

    private static OrderedDictionary<Type, IModule> Modules => s_modules.Value;

    /// <summary>Stores the module under <typeparamref name="T"/>; a failure is only logged.</summary>
    public static T RegisterModule<T>(T module) where T : class, IModule
    {
        try
        {
            Modules.Add(typeof(T), module);
            module.OnRegister();
        }
        catch (Exception exception)
        {
            Log.Warning($"Module cannot be registered! {exception}");
        }
        return module;
    }

    /// <summary>The module stored under exactly that type.</summary>
    public static T? GetModule<T>() where T : class, IModule => Modules.TryGetValue(typeof(T), out var module) ? (T)module : null;

    public static void OnFinishLoading()
    {
        foreach (var module in Modules.Values)
        {
            module.OnGameInitialized();
        }
    }

    /// <summary>Disposes the modules, the last registered first.</summary>
    public static void UnregisterAllModules()
    {
        foreach (var (type, module) in Modules.Reverse())
        {
            module.Dispose();
            Modules.Remove(type);
        }
        Modules.Clear();
    }
}
