using Fernhollow.Foundation.Await;

namespace Fernhollow.Foundation.Files.Caching;

/// <summary>The query that is filling one cache entry, and the promise that all its callers share.</summary>
internal sealed class PendingValue<TValue>
{
    private readonly SyncOneshot<TValue> _channel = new();
    private bool _isSettled;

    public IAwaitable<TValue> Result => _channel;

    /// <summary>Reports the query's outcome to the cache, unless the cache has settled this promise by then.</summary>
    public void Follow(IAwaitable<(TValue, ICacheExpiration)> query, Action<TValue, ICacheExpiration> onValue, Action<Exception> onFailure)
    {
        query.Await(result => UnlessSettled(() => onValue(result.Item1, result.Item2)), failure => UnlessSettled(() => onFailure(failure)));

        void UnlessSettled(Action report)
        {
            if (!_isSettled)
            {
                report();
            }
        }
    }

    public void Complete(TValue value)
    {
        _isSettled = true;
        _channel.SetResult(value);
    }

    public void Fail(Exception exception)
    {
        _isSettled = true;
        _channel.SetFailed(exception);
    }

    /// <summary>Fails the waiters; what they throw in turn is no concern of the caller who displaced them.</summary>
    public void Cancel(string reason)
    {
        try
        {
            Fail(new OperationCanceledException(reason));
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
