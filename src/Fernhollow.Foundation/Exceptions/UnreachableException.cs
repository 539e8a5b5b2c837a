namespace Fernhollow.Foundation.Exceptions;

/// <summary>Thrown from a branch that the code's own invariants rule out.</summary>
public sealed class UnreachableException() : Exception("entered unreachable code");
