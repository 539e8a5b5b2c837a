/*
 * Tests the collection types and list extensions: SlotMap with its generation-checked keys, Drain,
 * segments, Range and ListPool. Where a feature accepts several kinds of list, one loop runs the
 * same checks over each kind. The last test puts slot map, pool, segment and drain together to
 * show that loops over them allocate nothing after a first pass. It alone uses the shared
 * ListPool<int>.Instance; the other pool test makes its own.
 */
using System.Collections.ObjectModel;
using Fernhollow.Foundation.Collections;
using Fernhollow.Foundation.Extensions;
using Fernhollow.Foundation.Pooling;
using Range = Fernhollow.Foundation.Collections.Range;

namespace Fernhollow.Foundation.Tests.Collections;

public class CollectionTests
{
    [Fact]
    public void A_reused_slot_refuses_its_old_key_and_growth_keeps_the_others()
    {
        var map = new SlotMap<string>();
        var keys = "abcde".Select(letter => map.Insert($"{letter}")).ToList();
        map.Remove(keys[2]);
        map.Remove(keys[0]);
        // Slot 0 was freed last and is taken first. Its new generation, 1, is what makes the old
        // key with the same index fail below. The factory gets the finished key, so a value can
        // contain its own index.
        var reused = map.InsertWithKey(key => $"at {key.Index}");

        Assert.Equal("SlotMapKey: { Index: 0, Generation: 1, IsValid: True }", reused.ToString());
        Assert.False(map.Remove(keys[0]));
        Assert.Throws<KeyNotFoundException>(() => map[keys[0]]);
        Assert.All([default, new SlotMapKey(-1, 0x80000000), new SlotMapKey(2, 1)], key => Assert.False(map.ContainsKey(key)));
        // Values come in slot order and skip slot 2, which is still free. The next insert fills
        // that slot, and only then does the map grow to index 5.
        Assert.Equal(["at 0", "b", "d", "e"], map.Values.ToArray());
        Assert.Equal([2, 5], new[] { map.Insert("f").Index, map.Insert("g").Index });
    }

    [Fact]
    public void A_slot_map_notices_changes_under_an_enumerator_and_survives_a_failing_factory()
    {
        var map = new SlotMap<int>();
        map.Insert(1);
        // A factory that throws must leave no half-made entry behind: the map still has its one
        // value.
        Assert.Throws<FormatException>(() => map.InsertWithKey(_ => throw new FormatException()));
        Assert.Equal(1, Assert.Single(map).Value);

        var keys = map.Keys.GetEnumerator();
        // The default key is in no slot, but even this Remove ends a running enumeration.
        map.Remove(default);
        Assert.Equal("Collection was modified during iteration", Assert.Throws<Exception>(() => keys.MoveNext()).Message);
    }

    /// <summary>
    /// The number taken is how far the drain is enumerated. With 1, just the 2 is handed out and
    /// removed, so 4 and 6 stay; 9 is more than the three even numbers and drains them all.
    /// </summary>
    [Theory]
    [InlineData(0, new[] { 1, 2, 3, 4, 5, 6 })]
    [InlineData(1, new[] { 1, 3, 4, 5, 6 })]
    [InlineData(9, new[] { 1, 3, 5 })]
    public void A_drain_removes_only_what_it_handed_out(int taken, int[] left)
    {
        int[] numbers = [1, 2, 3, 4, 5, 6];
        foreach (var list in new IList<int>[] { numbers.ToList(), new Collection<int>([.. numbers]) })
        {
            Assert.Equal(numbers.Except(left), list.Drain(number => number % 2 == 0).Take(taken).ToList());
            Assert.Equal(left, list);
        }

        var table = numbers.ToDictionary(number => number);
        // The list is thrown away, but ToList is needed to enumerate the drain, as elements leave
        // the table only when handed out.
        _ = table.Drain(pair => pair.Key % 2 == 0).Take(taken).ToList();
        Assert.Equal(left, table.Keys);
    }

    [Fact]
    public void A_failing_filter_loses_no_element_and_a_drain_runs_once()
    {
        List<int> list = [1, 2, 3, 4, 5];
        // The 2 has been handed out when the filter throws at 4. The gap it left must be closed
        // without losing 4, 5 or anything before them.
        IEnumerable<int> drain = list.Drain(number => number == 4 ? throw new FormatException() : number == 2);

        Assert.Throws<FormatException>(() => drain.ToList());
        Assert.Equal([1, 3, 4, 5], list);
        Assert.Throws<InvalidOperationException>(() => drain.GetEnumerator());
    }

    [Fact]
    public void A_segment_counts_from_its_own_start_over_any_kind_of_list()
    {
        char[] letters = ['a', 'b', 'a', 'd'];
        foreach (var list in new IList<char>[] { letters, letters.ToList(), new Collection<char>(letters) })
        {
            // Start 1 and length 2 cover b and a. Indexes count from the segment's start, so a is
            // found at 1, and index 2 is out of range although the list goes on.
            var segment = list.GetSegment(1, 2);
            Assert.Equal("ba", new string(segment.ToArray()));
            Assert.Equal(1, segment.IndexOf('a'));
            // A Range excludes its end, so 1 to 3 is the same stretch as start 1 with length 2.
            Assert.True(segment == list.GetSegment(new Range(1, 3)));
            Assert.Throws<ArgumentOutOfRangeException>(() => segment[2]);
            // Start plus length overflows an int here, and must be refused instead of wrapping
            // round to a sum that passes.
            Assert.Throws<ArgumentOutOfRangeException>(() => list.GetSegment(1, int.MaxValue));
        }

        // Start 1 inside a segment that begins at 1 gives offset 2 in the underlying array.
        Assert.Equal(2, ((ArraySegment<char>)new ArraySegment<char>(letters, 1, 3).GetSegment(1)).Offset);
        Assert.Throws<InvalidOperationException>(() => default(ListSegment<char>).Count);
        Assert.Equal([int.MinValue, int.MinValue + 1], new Range(int.MinValue, int.MinValue + 2).ToArray());
    }

    [Fact]
    public void Ranges_and_segments_refuse_every_change()
    {
        Action<IList<int>>[] changes =
        [
            list => list.Add(1), list => list.Clear(), list => list.Remove(1), list => list.Insert(0, 1), list => list.RemoveAt(0),
            list => list[0] = 1,
        ];
        foreach (var list in new IList<int>[] { new Range(1, 3), new[] { 1, 2 }.GetSegment(0, 2) })
        {
            Assert.All(changes, change => Assert.Throws<NotSupportedException>(() => change(list)));
        }
    }

    /// <summary>
    /// The pool has capacities 4, 8 and 16. A size of 5 gets 8, the smallest that is enough; 20 is
    /// more than any of them and gets the largest, 16.
    /// </summary>
    [Theory]
    [InlineData(8, 8)]
    [InlineData(5, 8)]
    [InlineData(20, 16)]
    public void The_list_pool_lends_the_best_fit_empty_and_takes_it_back_once(int size, int capacity)
    {
        var pool = new ListPool<int>();
        // Each list goes back with one element in it, so a count of 0 later shows that it was
        // emptied.
        Array.ForEach([16, 4, 8], pooled => pool.Release(new List<int>(pooled) { 1 }));

        var handle = pool.GetAuto(size, out var list);
        Assert.Equal((capacity, 0), (list.Capacity, list.Count));
        handle.Dispose();
        // If the second Dispose released the list again, both Get calls below would lend out the
        // same one.
        handle.Dispose();
        Assert.Same(list, pool.Get(size));
        Assert.NotSame(list, pool.Get(size));
    }

    [Fact]
    public void Loops_allocate_nothing_once_warm()
    {
        var map = new SlotMap<int>();
        var table = new Dictionary<int, int>();
        map.Insert(1);
        // The warm-up pass makes the one-time allocations, such as the table's storage and the
        // cached delegates. It leaves list and table empty, so the measured pass does the same
        // work.
        Pass();
        var before = GC.GetAllocatedBytesForCurrentThread();
        var sum = Pass();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // The single value 1 is added three times: from the segment, from the drained list and
        // from the drained table.
        Assert.Equal(3, sum);

        int Pass()
        {
            using var handle = ListPool<int>.Instance.GetAuto(4, out var list);
            var total = 0;
            foreach (var value in map.Values)
            {
                list.Add(value);
            }

            foreach (var value in list.GetSegment())
            {
                total += table[value] = value;
            }

            foreach (var value in list.Drain(static _ => true))
            {
                total += value;
            }

            foreach (var pair in table.Drain(static _ => true))
            {
                total += pair.Value;
            }

            return total;
        }
    }
}
