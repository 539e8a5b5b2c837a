namespace Fernhollow.Server.Testing.Runner;

/// <summary>Marks tests whose story is not kept, because chance writes it or it would fill a book.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class UntoldAttribute : Attribute;
