namespace Fernhollow.Game.Core;

/// <summary>A component of which the main scene has exactly one.</summary>
/// <remarks>
/// Managers, sub-modules and screens die together on a reload, so they may subscribe to each other's instance events and never unsubscribe.
/// A subscriber that dies sooner, or listens to a static event, unsubscribes in <see cref="SceneObject.WhenDestroyed"/>.
/// </remarks>
public abstract class Manager<TSelf> : Component where TSelf : Manager<TSelf>
{
    private static TSelf? s_instance;

    // Set on construction, so that the first creation callback of a scene already finds every manager.
    protected Manager() => s_instance = (TSelf)this;

    public static TSelf Instance => s_instance
        ?? throw new InvalidOperationException($"The scene has no {typeof(TSelf).Name}: {nameof(MainScene)} lists all managers.");

    /// <summary>Whether the present scene has this manager.</summary>
    public static bool HasInstance => s_instance.Exists();
}

/// <summary>The manager of a feature: it starts with the game, in the order of the main scene, and takes part in every save.</summary>
public abstract class SaveLoadManager<TSelf> : Manager<TSelf>, ISaveLoad where TSelf : SaveLoadManager<TSelf>
{
    /// <inheritdoc/>
    public virtual void Initialize() { }

    /// <summary>The game starts for a player who has a save game; unless overridden, just as for a new one.</summary>
    public virtual void Load() => Initialize();

    /// <inheritdoc/>
    public virtual void Save() { }

    protected sealed override void OnStart()
    {
        GameManager.AddISaveLoad(this);
        OnSceneStarted();
    }

    /// <summary>The scene's first frame: every manager and service exists, but no sub-module and no player yet.</summary>
    protected virtual void OnSceneStarted() { }
}
