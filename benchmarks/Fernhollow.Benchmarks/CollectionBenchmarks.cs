/*
 * Sums integers through a list segment, a slot map's values, and the drains of a pooled list and a
 * dictionary. The constructor loads the slot map once, whereas the two drain benchmarks refill
 * their collection inside the measured method, so that the refill counts towards their time and
 * memory. Each benchmark returns its sum, which keeps the loop from being discarded as unused
 * work.
 */
using BenchmarkDotNet.Attributes;
using Fernhollow.Foundation.Collections;
using Fernhollow.Foundation.Extensions;
using Fernhollow.Foundation.Pooling;

namespace Fernhollow.Benchmarks;

/// <summary>One pass over a thousand numbers through each collection that promises not to allocate.</summary>
[MemoryDiagnoser]
public class CollectionBenchmarks
{
    private readonly List<int> _numbers = [.. Enumerable.Range(0, 1000)];
    private readonly Dictionary<int, int> _table = [];
    private readonly SlotMap<int> _slots = new();

    public CollectionBenchmarks() => _numbers.ForEach(number => _slots.Insert(number));

    [Benchmark]
    public int Segment()
    {
        var sum = 0;
        foreach (var number in _numbers.GetSegment())
        {
            sum += number;
        }

        return sum;
    }

    [Benchmark]
    public int SlotMapValues()
    {
        var sum = 0;
        foreach (var number in _slots.Values)
        {
            sum += number;
        }

        return sum;
    }

    [Benchmark]
    public int PooledListDrain()
    {
        using var handle = ListPool<int>.Instance.GetAuto(_numbers.Count, out var list);
        list.AddRange(_numbers);
        var sum = 0;
        foreach (var number in list.Drain(static number => number % 2 == 0))
        {
            sum += number;
        }

        return sum;
    }

    [Benchmark]
    public int DictionaryDrain()
    {
        foreach (var number in _numbers)
        {
            // Writing through the indexer works whether or not the key is left from the previous
            // run, where Add would throw on a duplicate.
            _table[number] = number;
        }

        var sum = 0;
        foreach (var pair in _table.Drain(static pair => pair.Key % 2 == 0))
        {
            sum += pair.Value;
        }

        return sum;
    }
}
