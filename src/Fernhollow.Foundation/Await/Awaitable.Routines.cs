namespace Fernhollow.Foundation.Await;

// Where awaitables meet the engine's time and routines.
public static partial class Awaitable
{
    /// <summary>Completes after that many seconds of game time, give or take the tolerance.</summary>
    public static IAwaitable Delay(float delay, float tolerance = 0) => AwaitableDelay.Instance.Delay(delay, tolerance);

    public static AwaitableCoroutine StartAwaitableCoroutine(this SceneObject host, IEnumerator<Wait> routine) =>
        AwaitableCoroutine.Start(host, routine);

    public static AwaitYieldInstruction AsYield(this IAwaitable awaitable) => new(awaitable.GetAwaiter());

    public static AwaitYieldInstruction<T> AsYield<T>(this IAwaitable<T> awaitable) => new(awaitable.GetAwaiter());

    /// <summary>Completes when one of the engine's waits, such as that for a web request, is over; it never fails.</summary>
    public static IAwaitable AsAwaitable(this Wait operation)
    {
        var signal = new ManualSignalAwaitable();
        AwaitableDelay.Instance.After(operation, signal.Signal);
        return signal;
    }
}
