using System.Collections;

namespace Fernhollow.Foundation.Extensions;

/// <summary>Small questions about sequences.</summary>
public static class EnumerableExtensions
{
    /// <summary>Each element with its successor.</summary>
    public static IEnumerable<(T First, T Second)> Pairwise<T>(this IEnumerable<T> source)
    {
        using var elements = source.GetEnumerator();
        if (!elements.MoveNext())
        {
            yield break;
        }

        for (var previous = elements.Current; elements.MoveNext(); previous = elements.Current)
        {
            yield return (previous, elements.Current);
        }
    }

    /// <summary>Like LINQ's method (hence not an extension), but it also knows read-only collections and gives -1 for no count.</summary>
    public static bool TryGetNonEnumeratedCount<T>(IEnumerable<T> source, out int count)
    {
        if (!TryGetNonEnumeratedCount((IEnumerable)source, out count))
        {
            count = (source as ICollection<T>)?.Count ?? (source as IReadOnlyCollection<T>)?.Count ?? -1;
        }

        return count >= 0;
    }

    public static bool TryGetNonEnumeratedCount(IEnumerable source, out int count)
    {
        if (source is null)
        {
            throw new ArgumentNullException(nameof(source), "Underlying collection must not be null");
        }

        count = (source as ICollection)?.Count ?? -1;
        return count >= 0;
    }
}
