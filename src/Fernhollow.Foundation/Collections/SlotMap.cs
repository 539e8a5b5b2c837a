using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Fernhollow.Foundation.Collections;

/// <summary>Stores values under keys of its own choosing, in constant time, and recognises the keys of removed values.</summary>
public sealed partial class SlotMap<T> : IDictionary<SlotMapKey, T>, IReadOnlyDictionary<SlotMapKey, T>
{
    private const int DefaultCapacity = 4;
    private const int NoSlot = -1;
    private const string AddRefused = "Arbitrary Add method is not supported.";

    private Slot[] _slots;
    private int _freeHead = NoSlot;
    private int _version;

    public SlotMap(int capacity = DefaultCapacity)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(capacity);
        _slots = new Slot[capacity];
        Keys = new KeyCollection(this);
        Values = new ValueCollection(this);
    }

    public int Count { get; private set; }

    public bool IsReadOnly => false;

    public KeyCollection Keys { get; }

    public ValueCollection Values { get; }

    ICollection<SlotMapKey> IDictionary<SlotMapKey, T>.Keys => Keys;
    ICollection<T> IDictionary<SlotMapKey, T>.Values => Values;
    IEnumerable<SlotMapKey> IReadOnlyDictionary<SlotMapKey, T>.Keys => Keys;
    IEnumerable<T> IReadOnlyDictionary<SlotMapKey, T>.Values => Values;

    public T this[SlotMapKey key]
    {
        get => TryGetValue(key, out var value) ? value : throw new KeyNotFoundException();
        set => throw new NotSupportedException("Arbitrary indexer-set is not supported");
    }

    public SlotMapKey Insert(T value)
    {
        var key = NextKey();
        if (_freeHead != NoSlot)
        {
            _freeHead = _slots[key.Index].NextFree;
        }

        _slots[key.Index] = new Slot { Value = value, Generation = key.Generation };
        _version++;
        Count++;
        return key;
    }

    /// <summary>Stores a value that needs to know its own key; the factory must not change the map.</summary>
    public SlotMapKey InsertWithKey(Func<SlotMapKey, T> factory) => Insert(factory(NextKey()));

    public bool Remove(SlotMapKey key)
    {
        _version++;
        if (!ContainsKey(key))
        {
            return false;
        }

        _slots[key.Index] = new Slot { NextFree = _freeHead, Generation = unchecked(key.Generation + 1) & ~SlotMapKey.OccupiedBit };
        _freeHead = key.Index;
        Count--;
        return true;
    }

    public bool ContainsKey(SlotMapKey key) =>
        (uint)key.Index < _slots.Length && !_slots[key.Index].IsEmpty && _slots[key.Index].Generation == key.Generation;

    public bool TryGetValue(SlotMapKey key, [MaybeNullWhen(false)] out T value)
    {
        var found = ContainsKey(key);
        value = found ? _slots[key.Index].Value : default;
        return found;
    }

    public bool Contains(KeyValuePair<SlotMapKey, T> item) =>
        TryGetValue(item.Key, out var value) && EqualityComparer<T>.Default.Equals(value, item.Value);

    /// <summary>Empties the map and restarts its generations, so keys from before may match later values.</summary>
    public void Clear()
    {
        Array.Clear(_slots);
        _freeHead = NoSlot;
        Count = 0;
    }

    public void CopyTo(KeyValuePair<SlotMapKey, T>[] array, int arrayIndex) => CopyTo(this, array, arrayIndex);

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<KeyValuePair<SlotMapKey, T>> IEnumerable<KeyValuePair<SlotMapKey, T>>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    void IDictionary<SlotMapKey, T>.Add(SlotMapKey key, T value) => throw new NotSupportedException(AddRefused);
    void ICollection<KeyValuePair<SlotMapKey, T>>.Add(KeyValuePair<SlotMapKey, T> item) => throw new NotSupportedException(AddRefused);

    bool ICollection<KeyValuePair<SlotMapKey, T>>.Remove(KeyValuePair<SlotMapKey, T> item) =>
        throw new NotSupportedException("Arbitrary Remove method is not supported.");

    [SuppressMessage("Performance", "CA1859", Justification = "The views of keys and values call it too.")]
    private static void CopyTo<TItem>(IReadOnlyCollection<TItem> items, TItem[] array, int arrayIndex)
    {
        ArgumentNullException.ThrowIfNull(array);
        ArgumentOutOfRangeException.ThrowIfNegative(arrayIndex);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(arrayIndex, array.Length);
        if (array.Length - arrayIndex < items.Count)
        {
            throw new ArgumentException("The number of elements in the source collection is greater than the available space "
                + "from arrayIndex to the end of the destination array.");
        }

        foreach (var item in items)
        {
            array[arrayIndex++] = item;
        }
    }

    private SlotMapKey NextKey()
    {
        // With no slot on the free list, the first Count slots are all taken.
        var index = _freeHead == NoSlot ? Count : _freeHead;
        if (index == _slots.Length)
        {
            Array.Resize(ref _slots, _slots.Length * 2);
        }

        return new SlotMapKey(index, _slots[index].Generation | SlotMapKey.OccupiedBit);
    }

    private struct Slot
    {
        public T Value;
        public int NextFree;
        public uint Generation;

        public readonly bool IsEmpty => (Generation & SlotMapKey.OccupiedBit) == 0;
    }
}
