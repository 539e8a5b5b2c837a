/*
 * Keeps released lists sorted by capacity and lends the smallest that fits. The inherited Get and
 * GetAuto reach the same set through TryGet, which takes the middle list because no size is known.
 */
using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Extensions;

namespace Fernhollow.Foundation.Pooling;

/// <summary>Lends lists by best-fitting capacity, so that large lists stay available for large requests.</summary>
public sealed class ListPool<T> : ObjectPool<List<T>>
{
    private readonly List<(int Capacity, List<T> List)> _set = [];

    public static ListPool<T> Instance { get; } = new();

    /// <summary>
    /// If all lists are too small, Min picks the largest: with capacities 4, 16 and 64, size 10
    /// gets 16 and size 100 gets 64.
    /// </summary>
    public List<T> Get(int size) => _set.Count == 0 ? new List<T>(size) : Take(Math.Min(PositionOf(size), _set.Count - 1));

    public PooledObjectHandle GetAuto(int size, out List<T> item) => CreateHandle(item = Get(size));

    public override bool TryGet([MaybeNullWhen(false)] out List<T> value)
    {
        value = _set.Count == 0 ? null : Take(_set.Count / 2);
        return value is not null;
    }

    public override void Release(List<T> element)
    {
        element.Clear();
        _set.Insert(PositionOf(element.Capacity), (element.Capacity, element));
    }

    protected override List<T> CreateInstance() => [];

    private int PositionOf(int capacity)
    {
        var position = _set.BinarySearchBy(capacity, static entry => entry.Capacity);
        // A negative result is the complement of the insertion index, which keeps the set sorted.
        return position < 0 ? ~position : position;
    }

    private List<T> Take(int position)
    {
        var list = _set[position].List;
        _set.RemoveAt(position);
        return list;
    }
}
