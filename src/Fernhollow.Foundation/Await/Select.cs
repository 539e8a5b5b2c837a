namespace Fernhollow.Foundation.Await;

/// <summary>An awaitable's outcome with its value passed through a selector, anew on every read.</summary>
public sealed class Select<TIn, TOut>(IAwaitable<TIn> source, Func<TIn, TOut> selector) : IAwaitable<TOut>, IAwaiter<TOut>
{
    private readonly IAwaiter<TIn> _inner = source.GetAwaiter();

    public bool IsCompleted => _inner.IsCompleted;

    public IAwaiter<TOut> GetAwaiter() => this;

    public void OnCompleted(Action continuation) => _inner.OnCompleted(continuation);

    public TOut GetResult() => selector(_inner.GetResult());

    void IAwaiter.GetResult() => ((IAwaiter)_inner).GetResult();
}
