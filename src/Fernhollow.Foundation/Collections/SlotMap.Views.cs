using System.Collections;

namespace Fernhollow.Foundation.Collections;

public sealed partial class SlotMap<T>
{
    /// <summary>Visits the occupied slots in index order without allocating.</summary>
    public struct Enumerator(SlotMap<T> map) : IEnumerator<KeyValuePair<SlotMapKey, T>>
    {
        private readonly int _version = map._version;
        private int _index = NoSlot;

        public readonly KeyValuePair<SlotMapKey, T> Current => (uint)_index < map._slots.Length
            ? new(new SlotMapKey(_index, map._slots[_index].Generation), map._slots[_index].Value)
            : throw new Exception("Attempted get Current while enumerator was in an invalid state");

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            if (_version != map._version)
            {
                throw new Exception("Collection was modified during iteration");
            }

            while (++_index < map._slots.Length)
            {
                if (!map._slots[_index].IsEmpty)
                {
                    return true;
                }
            }
            return false;
        }

        public void Reset() => _index = NoSlot;

        public readonly void Dispose() { }
    }

    /// <summary>Visits one side of the map's pairs without allocating.</summary>
    public struct ViewEnumerator<TItem>(SlotMap<T> map, Func<KeyValuePair<SlotMapKey, T>, TItem> side) : IEnumerator<TItem>
    {
        private Enumerator _pairs = map.GetEnumerator();

        public readonly TItem Current => side(_pairs.Current);

        readonly object? IEnumerator.Current => Current;

        public bool MoveNext() => _pairs.MoveNext();

        public void Reset() => _pairs.Reset();

        public readonly void Dispose() { }
    }

    /// <summary>A live, read-only collection of one side of the map's pairs.</summary>
    public abstract class View<TItem>(SlotMap<T> map, Func<KeyValuePair<SlotMapKey, T>, TItem> side)
        : ICollection<TItem>, IReadOnlyCollection<TItem>
    {
        public int Count => Map.Count;

        public bool IsReadOnly => true;

        private protected SlotMap<T> Map { get; } = map;

        public abstract bool Contains(TItem item);

        public void CopyTo(TItem[] array, int arrayIndex) => SlotMap<T>.CopyTo(this, array, arrayIndex);

        public ViewEnumerator<TItem> GetEnumerator() => new(Map, side);

        IEnumerator<TItem> IEnumerable<TItem>.GetEnumerator() => GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
        void ICollection<TItem>.Add(TItem item) => throw ReadOnly();
        void ICollection<TItem>.Clear() => throw ReadOnly();
        bool ICollection<TItem>.Remove(TItem item) => throw ReadOnly();

        private static NotSupportedException ReadOnly() => new("This collection is read-only.");
    }

    /// <summary>The keys of a slot map.</summary>
    public sealed class KeyCollection(SlotMap<T> map) : View<SlotMapKey>(map, static pair => pair.Key)
    {
        public override bool Contains(SlotMapKey item) => Map.ContainsKey(item);
    }

    /// <summary>The values of a slot map.</summary>
    public sealed class ValueCollection(SlotMap<T> map) : View<T>(map, static pair => pair.Value)
    {
        public override bool Contains(T item)
        {
            foreach (var value in this)
            {
                if (EqualityComparer<T>.Default.Equals(value, item))
                {
                    return true;
                }
            }
            return false;
        }
    }
}
