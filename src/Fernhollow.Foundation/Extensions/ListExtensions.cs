using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Collections;
using Range = Fernhollow.Foundation.Collections.Range;

namespace Fernhollow.Foundation.Extensions;

/// <summary>Segments, searches and in-place changes of lists.</summary>
public static partial class ListExtensions
{
    public static ListSegment<T> GetSegment<T>(this IList<T> list) => new(list);

    public static ListSegment<T> GetSegment<T>(this IList<T> list, int start) => new(list, start, (list?.Count ?? 0) - start);

    public static ListSegment<T> GetSegment<T>(this IList<T> list, int start, int count) => new(list, start, count);

    public static ListSegment<T> GetSegment<T>(this IList<T> list, Range range) => new(list, range);

    public static ListDrain<T> Drain<T>(this IList<T> list, Predicate<T> drainFilter) => new(list, drainFilter);

    /// <summary>The index of an element with that key in a list sorted by it, or the complement of where it would go.</summary>
    public static int BinarySearchBy<T, TKey>(
        this IReadOnlyList<T> list, TKey value, Func<T, TKey> keySelector, IComparer<TKey>? comparer = null)
    {
        comparer ??= Comparer<TKey>.Default;
        var (low, high) = (0, list.Count - 1);
        while (low <= high)
        {
            var middle = low + (high - low) / 2;
            var order = comparer.Compare(keySelector(list[middle]), value);
            if (order == 0)
            {
                return middle;
            }

            (low, high) = order < 0 ? (middle + 1, high) : (low, middle - 1);
        }
        return ~low;
    }

    public static int IndexOf<T>(this IReadOnlyList<T> list, T value, IEqualityComparer<T>? comparer = null)
    {
        comparer ??= EqualityComparer<T>.Default;
        for (var i = 0; i < list.Count; i++)
        {
            if (comparer.Equals(list[i], value))
            {
                return i;
            }
        }
        return -1;
    }

    public static bool TryGet<T>(this IReadOnlyList<T> list, int index, [MaybeNullWhen(false)] out T element)
    {
        ArgumentNullException.ThrowIfNull(list);
        var exists = index >= 0 && index < list.Count;
        element = exists ? list[index] : default;
        return exists;
    }

    public static void Swap<T>(this IList<T> list, int a, int b) => (list[a], list[b]) = (list[b], list[a]);

    public static IList<T>? NullIfEmpty<T>(this IList<T>? list) => list is { Count: > 0 } ? list : null;

    /// <summary>Gives every existing slot a new element; adds none.</summary>
    public static List<T> Initialize<T>(this List<T> list) where T : new() => list.Initialize(_ => new T());

    public static List<T> Initialize<T>(this List<T> list, Func<int, T> create) => list.ForEach((_, i) => list[i] = create(i));

    /// <summary>Visits each element with its index, also the elements that the action appends.</summary>
    public static List<T> ForEach<T>(this List<T> list, Action<T, int> action)
    {
        for (var i = 0; i < list.Count; i++)
        {
            action(list[i], i);
        }

        return list;
    }

    public static void Reverse<T>(this IList<T> list) => list.Reverse(0, list?.Count ?? 0);

    public static void Reverse<T>(this IList<T>? list, int start, int count)
    {
        ArgumentNullException.ThrowIfNull(list);
        if (list.IsReadOnly)
        {
            throw new NotSupportedException("The list is read-only and cannot be reversed.");
        }

        if (start < 0 || start >= list.Count)
        {
            throw new ArgumentOutOfRangeException(nameof(start), "Start index is outside the boundaries of the list.");
        }

        if (count < 0 || list.Count - start < count)
        {
            throw new ArgumentOutOfRangeException(nameof(count), "Count is outside the boundaries of the list.");
        }

        for (var (low, high) = (start, start + count - 1); low < high; low++, high--)
        {
            list.Swap(low, high);
        }
    }
}
