namespace Fernhollow.Foundation.Await;

/// <summary>Lets a routine wait for an awaitable: <c>yield return awaitable.AsYield();</c>.</summary>
public class AwaitYieldInstruction(IAwaiter awaiter)
{
    public bool KeepWaiting => !awaiter.IsCompleted;

    public static implicit operator Wait(AwaitYieldInstruction instruction) => Wait.Until(() => !instruction.KeepWaiting);
}

/// <summary>Lets a routine wait for an awaitable and then read its value.</summary>
public sealed class AwaitYieldInstruction<T> : AwaitYieldInstruction
{
    private readonly IAwaiter<T> _awaiter;

    public AwaitYieldInstruction(IAwaiter<T> awaiter) : base(awaiter) => _awaiter = awaiter;

    public T GetResult() => _awaiter.GetResult();
}
