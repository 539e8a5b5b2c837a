using System.Collections;

namespace Fernhollow.Foundation.Collections;

/// <summary>A one-shot enumeration that takes the elements it hands out from a list and keeps the order of the rest.</summary>
public struct ListDrain<T>(IList<T> list, Predicate<T> drainFilter) : IEnumerable<T>
{
    private Enumerator? _enumerator = new Enumerator(list, drainFilter);

    public Enumerator GetEnumerator() => DrainEnumerator.TakeOnce(ref _enumerator);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Moves kept elements down over the hole that the drained ones leave; disposing closes the hole.</summary>
    public struct Enumerator(IList<T> list, Predicate<T> drainFilter) : IEnumerator<T>
    {
        private int _next;
        private int _holeSize;

        public T Current { get; private set; } = default!;

        readonly object? IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (_next < list.Count)
            {
                var element = list[_next];
                // The position moves only after the filter has answered, so a filter that throws loses nothing.
                var drained = drainFilter(element);
                if (drained)
                {
                    _next++;
                    _holeSize++;
                    Current = element;
                    return true;
                }
                list[_next++ - _holeSize] = element;
            }
            Current = default!;
            return false;
        }

        public readonly void Reset() => throw new NotSupportedException();

        public void Dispose()
        {
            if (_holeSize == 0)
            {
                return;
            }

            if (list is List<T> growable)
            {
                growable.RemoveRange(_next - _holeSize, _holeSize);
            }
            else
            {
                CloseHoleByHand();
            }

            _holeSize = 0;
        }

        private readonly void CloseHoleByHand()
        {
            for (var i = _next; i < list.Count; i++)
            {
                list[i - _holeSize] = list[i];
            }

            for (var i = 0; i < _holeSize; i++)
            {
                list.RemoveAt(list.Count - 1);
            }
        }
    }
}
