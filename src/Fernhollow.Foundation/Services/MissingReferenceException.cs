namespace Fernhollow.Foundation.Services;

/// <summary>Something that the caller relies on, such as a registered service, is not there.</summary>
public sealed class MissingReferenceException(string message) : Exception(message);
