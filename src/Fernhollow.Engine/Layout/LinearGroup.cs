/*
 * Lays out children in one line, with Row and Column fixing the starting direction. Across the
 * line each child is sized and aligned by itself. Along it, ArrangeAlong starts from the preferred
 * sizes, lets HandOut or TakeBack adjust them in _sizes, and then places the children one after
 * another. What remains unused or missing shifts the whole line according to the alignment.
 */
namespace Fernhollow.Engine.Layout;

/// <summary>Children side by side, from left to right.</summary>
public class Row(string? name = null) : LinearGroup(Axis.Horizontal, name);

/// <summary>Children one below the other.</summary>
public class Column(string? name = null) : LinearGroup(Axis.Vertical, name);

/// <summary>Children in one line. Spare room goes to those that grow; missing room is taken from them first, then from the rest.</summary>
public class LinearGroup(Axis direction, string? name = null) : LayoutGroup(name)
{
    private const float Negligible = 0.01f;

    /// <summary>
    /// Runs parallel to Items by index and is refilled by each pass along the direction.
    /// </summary>
    private readonly List<float> _sizes = [];

    public Axis Direction { get; set => ChangeLayout(ref field, value); } = direction;

    private float Gaps => Spacing * Math.Max(0, Items.Count - 1);

    protected internal override bool GrowsAlong(Axis axis) => axis == Direction;

    protected override LayoutSize Measure(Axis axis)
    {
        if (axis != Direction)
        {
            return Largest(axis);
        }

        var total = new LayoutSize(Gaps, Gaps);
        for (var i = 0; i < Items.Count; i++)
        {
            var (min, preferred, flexible) = Items[i].Wanted(axis);
            // Lengths add up, but growth is the greatest, not the sum: children with 1 and 2 make
            // the group ask for 2.
            total = new LayoutSize(total.Min + min, total.Preferred + preferred, Math.Max(total.Flexible, flexible));
        }

        return total;
    }

    protected override void Arrange(Axis axis)
    {
        if (axis == Direction)
        {
            ArrangeAlong();
            return;
        }

        for (var i = 0; i < Items.Count; i++)
        {
            var size = SizeWithin(Items[i], axis, Room(axis));
            Place(Items[i], axis, StartOffset(axis, size), size);
        }
    }

    private void ArrangeAlong()
    {
        var spare = Room(Direction) - Gaps;
        _sizes.Clear();
        for (var i = 0; i < Items.Count; i++)
        {
            _sizes.Add(Items[i].Wanted(Direction).Preferred);
            spare -= _sizes[i];
        }

        // Rounding must not squeeze a text that fits exactly, or it would wrap.
        spare = spare > -Negligible ? HandOut(spare) : -TakeBack(TakeBack(-spare, growing: true), growing: false);
        // Spare is negative if room is still missing. Centered in a room of 300, 60 spare starts
        // the line at 30, and 20 missing starts it at -10, before padding.
        var offset = StartOffset(Direction, Room(Direction) - spare);
        for (var i = 0; i < Items.Count; i++)
        {
            Place(Items[i], Direction, offset, _sizes[i]);
            offset += _sizes[i] + Spacing;
        }
    }

    /// <returns>The room that nobody took.</returns>
    private float HandOut(float spare)
    {
        // What an item cannot take for its maximum goes round again.
        for (var round = 0; round < Items.Count && spare > Negligible; round++)
        {
            var weights = 0f;
            for (var i = 0; i < Items.Count; i++)
            {
                // Items at their maximum drop out, so that the others share what is left.
                weights += Headroom(i) > Negligible ? Items[i].Wanted(Direction).Flexible : 0;
            }

            if (weights == 0)
            {
                break;
            }

            var unit = spare / weights;
            for (var i = 0; i < Items.Count; i++)
            {
                // With 90 spare and weights 1 and 2, the shares are 30 and 60. If the second has
                // headroom for only 20, the other 40 go to the first in the next round.
                var share = Math.Min(unit * Items[i].Wanted(Direction).Flexible, Headroom(i));
                _sizes[i] += share;
                spare -= share;
            }
        }

        return spare;

        // Reads the current sizes, so it shrinks as shares are added.
        float Headroom(int i) => Math.Max(0, Items[i].MaxSize(Direction) - _sizes[i]);
    }

    /// <returns>The room that is still missing.</returns>
    private float TakeBack(float missing, bool growing)
    {
        var slack = 0f;
        for (var i = 0; i < Items.Count; i++)
        {
            slack += Slack(i);
        }

        var taken = Math.Min(missing, slack);
        // Without slack nothing is taken, and the loop is skipped before it could divide by zero.
        for (var i = 0; taken > 0 && i < Items.Count; i++)
        {
            // Each item loses the same fraction of its slack: 30 missing from slacks of 40 and 20
            // takes 20 and 10. None falls below its minimum, as taken is at most slack.
            _sizes[i] -= Slack(i) * taken / slack;
        }

        return missing - taken;

        float Slack(int i)
        {
            var wanted = Items[i].Wanted(Direction);
            var isGrowing = wanted.Flexible > 0;
            // Items of the other kind count as having no slack, which keeps the two calls apart.
            return isGrowing == growing ? _sizes[i] - wanted.Min : 0;
        }
    }
}
