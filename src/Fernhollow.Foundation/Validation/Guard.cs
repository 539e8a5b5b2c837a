namespace Fernhollow.Foundation.Validation;

/// <summary>Starts a chain of argument checks that throws at the first failure.</summary>
public static class Guard
{
    public static Guard<T> That<T>(T value, string name) =>
        new(value, name ?? throw new ArgumentNullException(nameof(name), "Guard value name must not be null"));
}

/// <summary>A named value that throws the error of a constraint it fails.</summary>
public readonly struct Guard<T> : IValidator<Guard<T>, T>
{
    private readonly string _name;

    internal Guard(T value, string name) => (Value, _name) = (value, name);

    public T Value { get; }

    public Guard<T> Check<TCon>(TCon constraint) where TCon : IConstraint<T> =>
        constraint.Check(Value, _name) is { } error ? throw error : this;
}
