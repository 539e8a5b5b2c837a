using System.Collections;

namespace Fernhollow.Foundation.Collections;

/// <summary>A read-only view of a run of a list's elements that copies nothing.</summary>
public readonly struct ListSegment<T> : IList<T>, IReadOnlyList<T>, IEquatable<ListSegment<T>>
{
    private const string NegativeStart = "Range start must at least be zero";
    private const string EndOutOfBounds = "Range end must not exceed list bounds";

    private readonly IList<T>? _list;
    private readonly Range _range;

    public ListSegment(IList<T> list) : this(list, 0, list?.Count ?? 0)
    {
    }

    public ListSegment(IList<T>? list, int start, int count)
    {
        ArgumentNullException.ThrowIfNull(list);
        if (start < 0)
        {
            throw new ArgumentOutOfRangeException(nameof(start), start, NegativeStart);
        }

        if (count < 0)
        {
            throw new ArgumentOutOfRangeException(nameof(count), count, "Count must at least be zero");
        }

        if (count > list.Count - start)
        {
            throw new ArgumentOutOfRangeException(nameof(count), start + count, EndOutOfBounds);
        }

        _list = list;
        _range = new Range(start, start + count);
    }

    public ListSegment(IList<T> list, Range range)
    {
        ArgumentNullException.ThrowIfNull(list);
        if (range.StartInclusive < 0)
        {
            throw new ArgumentOutOfRangeException(nameof(range), range.StartInclusive, NegativeStart);
        }

        if (range.EndExclusive > list.Count)
        {
            throw new ArgumentOutOfRangeException(nameof(range), range.EndExclusive, EndOutOfBounds);
        }

        (_list, _range) = (list, range);
    }

    public bool IsValid => _list is not null;

    public IList<T> List => _list ?? throw Invalid();

    public Range Range => IsValid ? _range : throw Invalid();

    public int Count => Range.Count;

    public bool IsReadOnly => true;

    public T this[int index] => List[_range[index]];

    T IList<T>.this[int index] { get => this[index]; set => throw ReadOnly(); }

    public static implicit operator ListSegment<T>(T[] array) => new(array);

    public static implicit operator ListSegment<T>(List<T> list) => new(list);

    public static implicit operator ListSegment<T>(ArraySegment<T> segment) => new(segment.Array, segment.Offset, segment.Count);

    public static explicit operator ArraySegment<T>(ListSegment<T> segment) => segment.List switch
    {
        T[] array => new ArraySegment<T>(array, segment._range.StartInclusive, segment.Count),
        ArraySegment<T> outer => outer.Slice(segment._range.StartInclusive, segment.Count),
        _ => throw new InvalidCastException(),
    };

    public static bool operator ==(ListSegment<T> left, ListSegment<T> right) => left.Equals(right);

    public static bool operator !=(ListSegment<T> left, ListSegment<T> right) => !left.Equals(right);

    public bool Contains(T item) => IndexOf(item) >= 0;

    public int IndexOf(T item)
    {
        for (var i = 0; i < Count; i++)
        {
            if (EqualityComparer<T>.Default.Equals(item, this[i]))
            {
                return i;
            }
        }
        return -1;
    }

    public void CopyTo(T[] destArray, int arrayIndex)
    {
        var source = List;
        ArgumentNullException.ThrowIfNull(destArray);
        if (arrayIndex < 0)
        {
            throw new ArgumentOutOfRangeException(nameof(arrayIndex), "Value must not be negative.");
        }

        if (destArray.Length - arrayIndex < Count)
        {
            throw new ArgumentException("Destination array was not long enough. Check array length and array index.");
        }

        switch (source)
        {
            case T[] array:
                Array.Copy(array, _range.StartInclusive, destArray, arrayIndex, Count);
                break;
            case List<T> list:
                list.CopyTo(_range.StartInclusive, destArray, arrayIndex, Count);
                break;
            default:
                foreach (var item in this)
                {
                    destArray[arrayIndex++] = item;
                }

                break;
        }
    }

    public T[] ToArray()
    {
        var array = Count == 0 ? Array.Empty<T>() : new T[Count];
        CopyTo(array, 0);
        return array;
    }

    public List<T> ToList() => new(this);

    public Enumerator GetEnumerator() => new(List, _range);

    public bool Equals(ListSegment<T> other) => _range == other._range && Equals(_list, other._list);

    public override bool Equals(object? obj) => obj is ListSegment<T> other && Equals(other);

    public override int GetHashCode() => unchecked((_list?.GetHashCode() ?? 0) * 397) ^ _range.GetHashCode();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    void ICollection<T>.Add(T item) => throw ReadOnly();
    void ICollection<T>.Clear() => throw ReadOnly();
    bool ICollection<T>.Remove(T item) => throw ReadOnly();
    void IList<T>.Insert(int index, T item) => throw ReadOnly();
    void IList<T>.RemoveAt(int index) => throw ReadOnly();

    private static NotSupportedException ReadOnly() => new("ListSegment is readonly");

    private static InvalidOperationException Invalid() =>
        new("The underlying ListSegment was created via the default constructor and is therefore invalid");

    /// <summary>Reads a segment through its list's indexer without allocating.</summary>
    public struct Enumerator(IList<T> list, Range range) : IEnumerator<T>
    {
        private Range.Enumerator _indexes = range.GetEnumerator();

        public readonly T Current => list[_indexes.Current];

        readonly object? IEnumerator.Current => Current;

        public bool MoveNext() => _indexes.MoveNext();

        public void Reset() => _indexes.Reset();

        public readonly void Dispose() { }
    }
}
