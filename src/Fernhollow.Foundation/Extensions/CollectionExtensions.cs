namespace Fernhollow.Foundation.Extensions;

/// <summary>Small questions about collections.</summary>
public static class CollectionExtensions
{
    public static bool IsEmpty<T>(this IReadOnlyCollection<T> collection) => collection.Count == 0;
}
