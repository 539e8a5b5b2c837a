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
        var awaiter = query.GetAwaiter();
        awaiter.OnCompleted(() =>
        {
            if (_isSettled)
            {
                return;
            }

            // Only the query's own failure is caught here, not what a waiter throws on receiving the value.
            (TValue Value, ICacheExpiration Expiration) result;
            try
            {
                result = awaiter.GetResult();
            }
            catch (Exception exception)
            {
                onFailure(exception);
                return;
            }

            onValue(result.Value, result.Expiration);
        });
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
