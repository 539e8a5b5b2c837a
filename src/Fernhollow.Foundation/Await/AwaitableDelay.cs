using Fernhollow.Foundation.Extensions;

namespace Fernhollow.Foundation.Await;

/// <summary>Serves all delays from one sorted list, in which requests that fall due together share a signal.</summary>
public sealed class AwaitableDelay : Component, IUpdate
{
    private static AwaitableDelay? s_instance;

    private readonly List<(double Due, ManualSignalAwaitable Signal)> _delays = [];

    public static AwaitableDelay Instance => s_instance.Exists()
        ? s_instance
        : s_instance = Scene.Root.Add(new Node(nameof(AwaitableDelay)) { KeepAcrossScenes = true }).Add(new AwaitableDelay());

    public IAwaitable Delay(float delay, float tolerance = 0)
    {
        var due = Time.Now + delay;
        var position = _delays.BinarySearchBy(due, static entry => entry.Due);
        if (position >= 0)
        {
            return _delays[position].Signal;
        }

        position = ~position;
        if (_delays.TryGet(position, out var later) && later.Due - due < tolerance)
        {
            return later.Signal;
        }

        if (_delays.TryGet(position - 1, out var earlier) && due - earlier.Due < tolerance)
        {
            return earlier.Signal;
        }

        var signal = new ManualSignalAwaitable();
        _delays.Insert(position, (due, signal));
        return signal;
    }

    public void Update()
    {
        // Each entry leaves before it is signalled: a listener that asks for another delay must not be given this spent one.
        while (_delays is [var first, ..] && first.Due < Time.Now)
        {
            _delays.RemoveAt(0);
            Log.Guard(first.Signal, static signal => signal.Signal());
        }
    }
}
