namespace Fernhollow.Foundation.Services;

/// <summary>A long-lived facility in the <see cref="ServiceManager"/>; it implements the calls that it cares about.</summary>
public interface IService
{
    /// <summary>The service is stored and may look up itself and those registered before it.</summary>
    void OnRegister() { }

    void OnUnRegister() { }

    /// <summary>Every service of its registration group can now be looked up.</summary>
    void OnAllRegistered() { }

    // The registry raises none of the scene hooks: they are for a game that changes scenes under living services.
    void OnBeforeSceneChanged() { }

    void OnAfterSceneChanged() { }

    void OnSceneReady() { }
}
