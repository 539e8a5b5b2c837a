namespace Fernhollow.Foundation.Await;

/// <summary>Attaches continuations to awaitables and combines them.</summary>
public static partial class Awaitable
{
    /// <summary>Runs the continuation on success or the handler on failure; a failure that arrives later is also logged.</summary>
    public static void Await(this IAwaitable awaitable, Action continuation, Action<Exception>? errorHandler = null)
    {
        ArgumentNullException.ThrowIfNull(awaitable);
        ArgumentNullException.ThrowIfNull(continuation);
        var awaiter = Require(awaitable.GetAwaiter());
        var onFailure = awaiter.IsCompleted ? errorHandler : Log.Exception + errorHandler;
        WhenCompleted(awaiter, () => { awaiter.GetResult(); return default(ValueTuple); }, _ => continuation(), onFailure);
    }

    public static void Await<T>(this IAwaitable<T> awaitable, Action continuation, Action<Exception>? errorHandler = null)
    {
        ArgumentNullException.ThrowIfNull(awaitable);
        ArgumentNullException.ThrowIfNull(continuation);
        awaitable.Await(_ => continuation(), errorHandler);
    }

    public static void Await<T>(this IAwaitable<T> awaitable, Action<T> continuation, Action<Exception>? errorHandler = null)
    {
        ArgumentNullException.ThrowIfNull(awaitable);
        ArgumentNullException.ThrowIfNull(continuation);
        var awaiter = Require(awaitable.GetAwaiter());
        WhenCompleted(awaiter, awaiter.GetResult, continuation, errorHandler);
    }

    /// <summary>Starts a second awaitable when the first has succeeded and takes its outcome; the selector must not throw.</summary>
    public static IAwaitable<T> Then<T>(this IAwaitable awaitable, Func<IAwaitable<T>> selector)
    {
        var result = new SyncOneshot<T>();
        awaitable.Await(() => selector().Await(result.SetResult, result.SetFailed), result.SetFailed);
        return result;
    }

    public static IAwaitable<TOut> Then<TIn, TOut>(this IAwaitable<TIn> awaitable, Func<TIn, IAwaitable<TOut>> selector)
    {
        var result = new SyncOneshot<TOut>();
        awaitable.Await(value => selector(value).Await(result.SetResult, result.SetFailed), result.SetFailed);
        return result;
    }

    public static IAwaitable<TOut> Select<TIn, TOut>(this IAwaitable<TIn> awaitable, Func<TIn, TOut> selector) =>
        new Select<TIn, TOut>(awaitable, selector);

    public static IAwaitable All(params IAwaitable[] members) => new AllAwaitable(members);

    public static IAwaitable<IReadOnlyList<T>> All<T>(params IAwaitable<T>[] members) => new AllAwaitable<T>(members);

    public static IAwaitable<(T1, T2)> All<T1, T2>(IAwaitable<T1> a1, IAwaitable<T2> a2) => new AllAwaitable<T1, T2>(a1, a2);

    /// <summary>The task's outcome; continuations run on the thread that finishes the task, and their failures are logged.</summary>
    public static IAwaitable<T> AsAwaitable<T>(this Task<T> task)
    {
        var result = new SyncOneshot<T>();
        var awaiter = task.ConfigureAwait(false).GetAwaiter();
        if (awaiter.IsCompleted)
        {
            Forward();
        }
        else
        {
            awaiter.OnCompleted(Forward);
        }

        return result;

        void Forward()
        {
            try
            {
                Deliver(awaiter.GetResult, result.SetResult, result.SetFailed);
            }
            catch (Exception exception)
            {
                // On a pool thread there is no caller to throw to: it would end the process.
                Log.Exception(exception);
            }
        }
    }

    private static TAwaiter Require<TAwaiter>(TAwaiter? awaiter) =>
        awaiter ?? throw new NullReferenceException("The created awaiter must not be null");

    private static void WhenCompleted<T>(IAwaiter awaiter, Func<T> getResult, Action<T> continuation, Action<Exception>? errorHandler)
    {
        if (awaiter.IsCompleted)
        {
            Deliver(getResult, continuation, errorHandler);
        }
        else
        {
            awaiter.OnCompleted(() => Deliver(getResult, continuation, errorHandler));
        }
    }

    private static void Deliver<T>(Func<T> getResult, Action<T> continuation, Action<Exception>? errorHandler)
    {
        T result;
        try
        {
            result = getResult();
        }
        catch (Exception exception)
        {
            errorHandler?.Invoke(exception);
            return;
        }
        // Outside the guard: a continuation's own failure is not a failure of the awaited work.
        continuation(result);
    }
}
