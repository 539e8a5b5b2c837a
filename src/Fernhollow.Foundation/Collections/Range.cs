using System.Collections;

namespace Fernhollow.Foundation.Collections;

/// <summary>A half-open interval of integers that is also the read-only list of them.</summary>
public readonly record struct Range : IList<int>, IReadOnlyList<int>
{
    public Range(int startInclusive, int endExclusive)
    {
        if (endExclusive < startInclusive)
        {
            throw new ArgumentException("endExclusive must be equal to or greater than startInclusive", nameof(endExclusive));
        }

        StartInclusive = startInclusive;
        EndExclusive = endExclusive;
        Count = checked(endExclusive - startInclusive);
    }

    public int StartInclusive { get; }

    public int EndExclusive { get; }

    public int Count { get; }

    public bool IsReadOnly => true;

    public int this[int index] =>
        index < 0 ? throw new ArgumentOutOfRangeException(nameof(index), index, "Index must at least be zero")
        : index >= Count ? throw new ArgumentOutOfRangeException(nameof(index), index, "Index exceeded Count")
        : StartInclusive + index;

    int IList<int>.this[int index] { get => this[index]; set => throw ReadOnly(); }

    public void Deconstruct(out int startInclusive, out int endExclusive) =>
        (startInclusive, endExclusive) = (StartInclusive, EndExclusive);

    public bool Contains(int item) => StartInclusive <= item && item < EndExclusive;

    public int IndexOf(int item) => Contains(item) ? item - StartInclusive : -1;

    public void CopyTo(int[] array, int arrayIndex)
    {
        foreach (var item in this)
        {
            array[arrayIndex++] = item;
        }
    }

    public Enumerator GetEnumerator() => new(this);

    public override int GetHashCode() => unchecked(StartInclusive * 397) ^ EndExclusive;

    public override string ToString() => FormattableString.Invariant($"Range({StartInclusive}..{EndExclusive})");

    IEnumerator<int> IEnumerable<int>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    void ICollection<int>.Add(int item) => throw ReadOnly();
    void ICollection<int>.Clear() => throw ReadOnly();
    bool ICollection<int>.Remove(int item) => throw ReadOnly();
    void IList<int>.Insert(int index, int item) => throw ReadOnly();
    void IList<int>.RemoveAt(int index) => throw ReadOnly();

    private static NotSupportedException ReadOnly() => new("Range is readonly");

    /// <summary>Counts through a range without allocating.</summary>
    public struct Enumerator(Range range) : IEnumerator<int>
    {
        private int _offset = -1;

        public readonly int Current =>
            _offset < 0 ? throw new InvalidOperationException("Attempted to use Enumerator.Current before calling MoveNext")
            : _offset >= range.Count ? throw new InvalidOperationException("Attempted to use Enumerator.Current after it was exhausted")
            : range.StartInclusive + _offset;

        readonly object IEnumerator.Current => Current;

        public bool MoveNext() => _offset < range.Count && ++_offset < range.Count;

        public void Reset() => _offset = -1;

        public readonly void Dispose() { }
    }
}
