using Fernhollow.Foundation.Services;

namespace Fernhollow.Game.Core.Loading;

/// <summary>Holds the services' start-up, right after the translations, until the player is known.</summary>
public sealed class ForceAwaitUserLoadService : IInitializeableService
{
    public bool IsInitialized { get; private set; }

    public float Progress => 0;

    public string InitializeMessage => "Forced Waiting for User Load Service...";

    public GameInitializingPriorities Priority => GameInitializingPriorities.LocalizationService + 1;

    public IEnumerator<Wait> Initialize()
    {
        yield return Wait.Until(() => !string.IsNullOrEmpty(GameManager.User.Id));
        IsInitialized = true;
    }
}
