namespace Fernhollow.Foundation.Services;

/// <summary>A service with a start-up routine, which the <see cref="LoadingService"/> runs in order of priority.</summary>
public interface IInitializeableService : IService
{
    bool IsInitialized { get; }

    /// <summary>How far the start-up routine has come, from 0 to 1.</summary>
    float Progress { get; }

    /// <summary>What the loading screen says meanwhile.</summary>
    string InitializeMessage { get; }

    GameInitializingPriorities Priority { get; }

    IEnumerator<Wait> Initialize();

    IEnumerator<Wait> Deinitialize()
    {
        yield break;
    }

    void OnEverythingInitialized() { }
}
