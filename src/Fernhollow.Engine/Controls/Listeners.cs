namespace Fernhollow.Engine.Controls;

/// <summary>Callbacks in the order added. A call runs those it began with, whatever they change; a failure is only logged.</summary>
public abstract class ListenerList<TListener> where TListener : Delegate
{
    private TListener[] _listeners = [];

    private protected ReadOnlySpan<TListener> Snapshot => _listeners;

    public void Add(TListener listener) => _listeners = [.. _listeners, listener];

    public void Remove(TListener listener) => _listeners = Array.FindAll(_listeners, other => !other.Equals(listener));

    /// <summary>Replaces all listeners by one, or by none.</summary>
    public void Set(TListener? listener) => _listeners = listener is null ? [] : [listener];
}

/// <summary>The listeners of an event that carries nothing.</summary>
public sealed class Listeners : ListenerList<Action>
{
    public void Invoke()
    {
        foreach (var listener in Snapshot)
        {
            Log.Guard(listener, static call => call());
        }
    }
}

/// <summary>The listeners of an event that carries a value.</summary>
public sealed class Listeners<T> : ListenerList<Action<T>>
{
    public void Invoke(T value)
    {
        foreach (var listener in Snapshot)
        {
            Log.Guard((listener, value), static call => call.listener(call.value));
        }
    }
}
