using System.Runtime.CompilerServices;

namespace Fernhollow.Foundation.Await;

/// <summary>Work that finishes later; its continuations run inside the call that completes it.</summary>
public interface IAwaitable
{
    IAwaiter GetAwaiter();
}

/// <summary>Work that finishes later with a value.</summary>
public interface IAwaitable<out T> : IAwaitable
{
    new IAwaiter<T> GetAwaiter();

    IAwaiter IAwaitable.GetAwaiter() => GetAwaiter();
}

/// <summary>Watches an awaitable; a continuation added after completion need not run, so ask <see cref="IsCompleted"/> first.</summary>
public interface IAwaiter : INotifyCompletion
{
    bool IsCompleted { get; }

    /// <summary>Throws the awaitable's failure, if it failed.</summary>
    void GetResult();
}

/// <summary>Watches an awaitable that has a value.</summary>
public interface IAwaiter<out T> : IAwaiter
{
    new T GetResult();

    void IAwaiter.GetResult() => GetResult();
}
