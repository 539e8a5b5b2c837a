namespace Fernhollow.Server.Testing.Runner;

/// <summary>Marks journeys that take many seconds. They are begun first, so that no process is left to run one alone at the end.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class LongAttribute : Attribute;
