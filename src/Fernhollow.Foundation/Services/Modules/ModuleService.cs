/*
 * Finds or creates one module when the service registers, and passes registration, completed
 * registration and removal on to it. Subclasses add their own steps in the protected hooks, whose
 * place before or after the module's call is fixed here.
 */
namespace Fernhollow.Foundation.Services.Modules;

/// <summary>A service that wraps one module and leads it through the service's own life cycle.</summary>
public abstract class ModuleService<T> : Component, IService where T : class, IModule, new()
{
    private const string RootName = "MODULES";

    private T? _module;

    public T Module => _module ?? throw new MissingReferenceException($"Service {GetType().Name} NOT registered!");

    public void OnRegister()
    {
        // Must come first, since Module throws until this field is set and the hooks below may use
        // it.
        _module = SceneInstance.FindOrCreate<T>(RootName);
        PreRegisterModule();
        _module.OnRegister();
        OnRegisterService();
    }

    public void OnUnRegister()
    {
        // The hook runs before the disposal, so a subclass can still use the module in it.
        OnUnRegisterService();
        Module.Dispose();
    }

    public void OnAllRegistered()
    {
        // The module hears first, so the subclass hook meets one that already knows the game is
        // initialized.
        Module.OnGameInitialized();
        OnAllServicesRegistered();
    }

    public virtual void OnBeforeSceneChanged() { }

    public virtual void OnAfterSceneChanged()
    {
        if (_module is null or SceneObject { IsDestroyed: true })
        {
            ServiceLogger.LogFormatedError(this, "During Scene Transition your Module Object required for {0} was destroyed. "
                + "Keep its node across scenes.", GetType().FullName);
        }
    }

    public virtual void OnSceneReady() { }

    /// <summary>The module exists but has not heard of its registration yet.</summary>
    protected virtual void PreRegisterModule() { }

    protected virtual void OnRegisterService() { }

    protected virtual void OnUnRegisterService() { }

    protected virtual void OnAllServicesRegistered() { }
}
