namespace Fernhollow.Foundation.Validation;

/// <summary>A named value on which constraints are chained.</summary>
public interface IValidator<TSelf, TData> where TSelf : IValidator<TSelf, TData>
{
    TData Value { get; }

    TSelf Check<TCon>(TCon constraint) where TCon : IConstraint<TData>;
}
