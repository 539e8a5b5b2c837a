/*
 * Wraps a BasicAwaiter so that a second outcome, which TryComplete and TryFail refuse by returning
 * false, throws an InvalidOperationException.
 */
namespace Fernhollow.Foundation.Await;

/// <summary>A promise that its producer resolves exactly once.</summary>
public sealed class SyncOneshot<T> : IAwaitable<T>
{
    private readonly BasicAwaiter<T> _awaiter = new();

    public IAwaiter<T> GetAwaiter() => _awaiter;

    /// <summary>
    /// Continuations already registered run inside this call, before it returns.
    /// </summary>
    public void SetResult(T result) => RequireFirst(_awaiter.TryComplete(result));

    public void SetFailed(Exception exception) => RequireFirst(_awaiter.TryFail(exception));

    private static void RequireFirst(bool wasFirst)
    {
        if (!wasFirst)
        {
            throw new InvalidOperationException("Attempted to set oneshot result multiple times");
        }
    }
}
