namespace Fernhollow.Foundation.Validation;

/// <summary>A condition on a value that answers with the error describing its failure, or null.</summary>
public interface IConstraint<in T>
{
    Exception? Check(T value, string name);
}
