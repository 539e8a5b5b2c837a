namespace Fernhollow.Foundation.Await;

/// <summary>An awaitable that already has its value.</summary>
public readonly struct CompletedAwaitable<T>(T value) : IAwaitable<T>, IAwaiter<T>
{
    public bool IsCompleted => true;

    public IAwaiter<T> GetAwaiter() => this;

    public void OnCompleted(Action? continuation) => continuation?.Invoke();

    public T GetResult() => value;
}

/// <summary>An awaitable that has already failed.</summary>
public readonly struct FaultedAwaitable<T>(Exception exception) : IAwaitable<T>, IAwaiter<T>
{
    public bool IsCompleted => true;

    public IAwaiter<T> GetAwaiter() => this;

    public void OnCompleted(Action? continuation) => continuation?.Invoke();

    public T GetResult() => throw exception;
}

/// <summary>An awaitable with nothing to wait for.</summary>
public readonly struct NullAwaitable : IAwaitable, IAwaiter
{
    public bool IsCompleted => true;

    public IAwaiter GetAwaiter() => this;

    public void OnCompleted(Action? continuation) => continuation?.Invoke();

    public void GetResult() { }
}
