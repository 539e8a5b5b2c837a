using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend;

/// <summary>A feature's end of the wire, as the backend sees it.</summary>
public interface ISubModule
{
    /// <summary>Whether it has what it needs to run; the loading bar waits for this.</summary>
    bool Initialized { get; }

    void OnRegister();
}

/// <summary>A feature's end of the wire: it posts the feature's calls, books their answers and raises its events.</summary>
/// <remarks>
/// Let handlers capture what they need of their request, never a field: a second request may be posted before the first is answered.
/// Raise a fail event as <c>error => OnSomethingFail?.Invoke(error)</c>, so that it reaches those who listen by then.
/// Where only one request of a kind may be under way, ask <see cref="BackendCoreModule.IsPending"/> first.
/// </remarks>
public abstract class SubModule<TSelf> : ISubModule
    where TSelf : SubModule<TSelf>
{
    private static TSelf? s_instance;

    public static TSelf Instance => s_instance
        ?? throw new InvalidOperationException($"{typeof(TSelf).Name} is not registered: {nameof(GameManager)} lists all sub-modules.");

    /// <summary>Whether the present scene has registered this sub-module.</summary>
    public static bool HasInstance => s_instance is { Backend.IsDisposed: false };

    public bool Initialized { get; protected set; }

    protected BackendCoreModule Backend { get; } = BackendCoreModule.Module;

    protected User User => Backend.ActualUser;

    void ISubModule.OnRegister()
    {
        s_instance = (TSelf)this;
        OnRegister();
    }

    /// <summary>Ready at once, unless overridden to set <see cref="Initialized"/> when an overview has arrived.</summary>
    protected virtual void OnRegister() => Initialized = true;

    /// <inheritdoc cref="BackendCoreModule.Post"/>
    protected void Post<TRequest, TAnswer>(
        Call<TRequest, TAnswer> call, TRequest request, Action<TAnswer>? answered = null, Action<string>? failed = null)
        where TRequest : class
        where TAnswer : class => Backend.Post(call, request, answered, failed);

    /// <summary>Posts a call without payload.</summary>
    protected void Post<TAnswer>(Call<None, TAnswer> call, Action<TAnswer>? answered = null, Action<string>? failed = null)
        where TAnswer : class => Backend.Post(call, None.Value, answered, failed);
}
