namespace Fernhollow.Journeys.Runner;

/// <summary>Marks journeys whose story is not kept, because chance writes it or it would fill a book.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UntoldAttribute : Attribute;
