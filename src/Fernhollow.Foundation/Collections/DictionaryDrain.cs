using System.Collections;
using Fernhollow.Foundation.Pooling;

namespace Fernhollow.Foundation.Collections;

/// <summary>A one-shot enumeration whose handed-out pairs leave the dictionary when the enumeration is disposed.</summary>
public struct DictionaryDrain<TKey, TValue>(Dictionary<TKey, TValue> dictionary, Predicate<KeyValuePair<TKey, TValue>> drainFilter)
    : IEnumerable<KeyValuePair<TKey, TValue>> where TKey : notnull
{
    private Enumerator? _enumerator = new Enumerator(dictionary, drainFilter);

    public Enumerator GetEnumerator() => DrainEnumerator.TakeOnce(ref _enumerator);

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Notes the drained keys in a pooled list and removes them on disposal.</summary>
    public struct Enumerator : IEnumerator<KeyValuePair<TKey, TValue>>
    {
        private readonly Dictionary<TKey, TValue> _dictionary;
        private readonly Predicate<KeyValuePair<TKey, TValue>> _drainFilter;
        private Dictionary<TKey, TValue>.Enumerator _iterator;
        private ListPool<TKey>.PooledObjectHandle _removeListHandle;
        private List<TKey>? _removeList;

        internal Enumerator(Dictionary<TKey, TValue> dictionary, Predicate<KeyValuePair<TKey, TValue>> drainFilter)
        {
            _dictionary = dictionary;
            _drainFilter = drainFilter;
            _iterator = dictionary.GetEnumerator();
            _removeListHandle = ListPool<TKey>.Instance.GetAuto(dictionary.Count, out _removeList);
        }

        public KeyValuePair<TKey, TValue> Current => _iterator.Current;

        object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (_removeList is not null && _iterator.MoveNext())
            {
                if (!_drainFilter(Current))
                {
                    continue;
                }

                _removeList.Add(Current.Key);
                return true;
            }
            return false;
        }

        public readonly void Reset() => throw new NotSupportedException();

        public void Dispose()
        {
            if (_removeList is null)
            {
                return;
            }

            try
            {
                foreach (var key in _removeList)
                {
                    _dictionary.Remove(key);
                }
            }
            finally
            {
                _removeList = null;
                _removeListHandle.Dispose();
            }
        }
    }
}
