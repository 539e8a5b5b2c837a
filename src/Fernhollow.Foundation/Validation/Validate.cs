namespace Fernhollow.Foundation.Validation;

/// <summary>Starts a chain of checks that remembers its first failure instead of throwing it.</summary>
public static class Validate
{
    public static Validate<T> That<T>(T value, string name) =>
        new(value, name ?? throw new ArgumentNullException(nameof(name), "Validate value name must not be null"), null);
}

/// <summary>A named value with the error of the first constraint it failed.</summary>
public readonly struct Validate<T> : IValidator<Validate<T>, T>
{
    private readonly string _name;

    internal Validate(T value, string name, Exception? exception) => (Value, _name, Exception) = (value, name, exception);

    public T Value { get; }

    public Exception? Exception { get; }

    public Validate<T> Check<TCon>(TCon constraint) where TCon : IConstraint<T> =>
        Exception is null ? new Validate<T>(Value, _name, constraint.Check(Value, _name)) : this;
}
