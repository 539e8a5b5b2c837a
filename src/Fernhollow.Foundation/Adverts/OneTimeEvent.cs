namespace Fernhollow.Foundation.Adverts;

/// <summary>An event that remembers that it fired: a listener who comes later is called at once.</summary>
public sealed class OneTimeEvent<T>
{
    private Action<T>? _listeners;
    private Action<Action<T>>? _replay;

    public void Handle(Action<T> handler)
    {
        if (_replay is null)
        {
            _listeners += handler;
        }
        else
        {
            _replay(handler);
        }
    }

    public void Invoke(T value)
    {
        _replay = handler => handler(value);
        Interlocked.Exchange(ref _listeners, null)?.Invoke(value);
    }

    /// <summary>Forgets the listeners, but not that the event has fired.</summary>
    public void Clear() => _listeners = null;
}

/// <summary>A <see cref="OneTimeEvent{T}"/> without a value.</summary>
public sealed class OneTimeEvent
{
    private readonly OneTimeEvent<ValueTuple> _event = new();

    public void Handle(Action handler) => _event.Handle(_ => handler());

    public void Invoke() => _event.Invoke(default);

    public void Clear() => _event.Clear();
}

/// <summary>A <see cref="OneTimeEvent{T}"/> with two values.</summary>
public sealed class OneTimeEvent<T, TSecond>
{
    private readonly OneTimeEvent<(T First, TSecond Second)> _event = new();

    public void Handle(Action<T, TSecond> handler) => _event.Handle(values => handler(values.First, values.Second));

    public void Invoke(T first, TSecond second) => _event.Invoke((first, second));

    public void Clear() => _event.Clear();
}
