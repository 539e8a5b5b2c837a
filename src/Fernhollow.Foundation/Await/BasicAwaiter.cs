/*
 * Stores one outcome, a value or a failure, which TryComplete or TryFail sets through TrySettle;
 * continuations queued by OnCompleted run inside that call and can read it with GetResult.
 */
using System.Runtime.ExceptionServices;

namespace Fernhollow.Foundation.Await;

/// <summary>An awaiter that is completed by hand; the first outcome wins.</summary>
public sealed class BasicAwaiter<T> : IAwaiter<T>
{
    private ActionList _continuation;
    private (T Result, Exception? Failure) _outcome;

    public bool IsCompleted { get; private set; }

    public bool TryComplete(T result) => TrySettle((result, null));

    public bool TryFail(Exception ex) => TrySettle(_outcome with { Failure = ex });

    public void OnCompleted(Action continuation) => _continuation += continuation;

    public T GetResult()
    {
        if (!IsCompleted)
        {
            throw new InvalidOperationException("Attempted to get result before awaitable completed");
        }

        if (_outcome.Failure is not null)
        {
            // Rethrows the stored exception with its original stack trace kept.
            ExceptionDispatchInfo.Throw(_outcome.Failure);
        }

        return _outcome.Result;
    }

    private bool TrySettle((T Result, Exception? Failure) outcome)
    {
        if (IsCompleted)
        {
            return false;
        }

        // Outcome and flag are set before the continuations run, because GetResult throws until
        // IsCompleted is true.
        _outcome = outcome;
        IsCompleted = true;
        _continuation.Invoke();
        return true;
    }
}
