namespace Fernhollow.Foundation.Await;

/// <summary>A routine as an awaitable. If its host stops it, it has no outcome: use <see cref="TryCancel"/> for one.</summary>
public sealed class AwaitableCoroutine : IAwaitable, IAwaiter
{
    private readonly BasicAwaiter<ValueTuple> _outcome = new();
    private readonly SceneObject _host;
    private readonly Routine _routine;

    private AwaitableCoroutine(SceneObject host, IEnumerator<Wait> routine)
    {
        _host = host;
        _routine = host.StartRoutine(Run(routine), Fail);
    }

    public bool IsCompleted => _outcome.IsCompleted || _host.IsDestroyed;

    public static AwaitableCoroutine Start(SceneObject host, IEnumerator<Wait> routine) => new(host, routine);

    public bool TryCancel()
    {
        if (IsCompleted)
        {
            return false;
        }

        _routine.Stop();
        return _outcome.TryFail(new OperationCanceledException());
    }

    public IAwaiter GetAwaiter() => this;

    public void OnCompleted(Action continuation) => _outcome.OnCompleted(continuation);

    public void GetResult() => _outcome.GetResult();

    private IEnumerator<Wait> Run(IEnumerator<Wait> routine)
    {
        yield return Wait.For(routine);
        _outcome.TryComplete(default);
    }

    private void Fail(Exception exception)
    {
        // With the outcome already set, it was a continuation that threw.
        if (!_outcome.TryFail(exception))
        {
            Log.Exception(exception);
        }
    }
}
