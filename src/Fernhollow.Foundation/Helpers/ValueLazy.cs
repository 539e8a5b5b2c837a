namespace Fernhollow.Foundation.Helpers;

/// <summary>A value computed on first use; copies do not share the result, so keep it in one non-readonly field.</summary>
public struct ValueLazy<T>
{
    private Func<T> _factory;
    private T _value;
    private Exception _exception;
    private State _state;

    private enum State { Invalid, Pending, Running, HasValue, HasException }

    public readonly bool IsValid => _state != State.Invalid;

    public T Value
    {
        get
        {
            if (_state == State.Pending)
            {
                RunFactory();
            }

            return _state switch
            {
                State.HasValue => _value,
                State.HasException => throw new Exception("Exception occured in ValueLazy factory", _exception),
                State.Running => throw new InvalidOperationException("Attempted to access ValueLazy Value from its own factory"),
                _ => throw new InvalidOperationException("Cannot get value from invalid ValueLazy"),
            };
        }
    }

    public static ValueLazy<T> FromResult(T value) => new() { _value = value, _state = State.HasValue };

    public static ValueLazy<T> FromException(Exception exception) => new() { _exception = exception, _state = State.HasException };

    public static ValueLazy<T> FromFactory(Func<T> factory) => new() { _factory = factory, _state = State.Pending };

    private void RunFactory()
    {
        _state = State.Running;
        try
        {
            this = FromResult(_factory());
        }
        catch (Exception exception)
        {
            this = FromException(exception);
        }
    }
}
