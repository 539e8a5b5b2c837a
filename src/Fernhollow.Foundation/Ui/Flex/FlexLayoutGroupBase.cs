/*
 * Breaks children into rows along a main axis and places them along both axes. MakeWrapping fills
 * the rows, which MeasureRows, ArrangeMainAxis and ArrangeCrossAxis then read, so it has to run
 * before them and again when the room or the children change. The list of child sizes is shared
 * scratch space that holds one axis at a time, and each step refills it for the axis it works on.
 * Distribute and Line turn the room left over into gaps, growth and offsets.
 */
namespace Fernhollow.Foundation.Ui.Flex;

/// <summary>Children in rows that wrap like the words of a paragraph.</summary>
public abstract class FlexLayoutGroupBase : LayoutGroup
{
    private readonly Axis _main;
    /// <summary>
    /// Each row is a range of indices into Items, with the factor by which its children stand
    /// between their least and preferred length.
    /// </summary>
    private readonly List<FlexRow> _rows = [];
    /// <summary>
    /// Has the same indices as Items, and holds the axis that GetChildSizes was last called for.
    /// </summary>
    private readonly List<LayoutSize> _sizes = [];

    protected FlexLayoutGroupBase(Axis main)
    {
        _main = main;
        Alignment = Anchor.TopLeft;
    }

    /// <summary>The least gap between neighbours, along each axis.</summary>
    public new Vector2 Spacing { get; set => ChangeLayout(ref field, value); }

    /// <summary>The share of the room left over that widens the gaps.</summary>
    public Vector2 FlexSpacing { get; set => ChangeLayout(ref field, Vector2.Clamp(value, Vector2.Zero, Vector2.One)); }

    /// <summary>Where a child sits across a row that is broader: 0 at its start, 1 at its end.</summary>
    public float CrossAxisAlignment { get; set => ChangeLayout(ref field, Math.Clamp(value, 0, 1)); }

    /// <summary>
    /// Changes only the placing: the rows hold the same children, laid out from the far end.
    /// </summary>
    public bool ReverseMainAxis { get; set => ChangeLayout(ref field, value); }

    public bool ReverseCrossAxis { get; set => ChangeLayout(ref field, value); }

    /// <summary>Whether children may be given another width than they prefer.</summary>
    public bool ControlChildSizeWidth { get; set => ChangeLayout(ref field, value); }

    public bool ControlChildSizeHeight { get; set => ChangeLayout(ref field, value); }

    /// <summary>Whether children that grow share the width that is left over.</summary>
    public bool ChildForceExpandWidth { get; set => ChangeLayout(ref field, value); }

    public bool ChildForceExpandHeight { get; set => ChangeLayout(ref field, value); }

    public WrappingStyle WrappingStyle { get; set => ChangeLayout(ref field, value); }

    /// <summary>How early an optimised break may fall, as a share of the group's length.</summary>
    public float LineBreakTolerance { get; set => ChangeLayout(ref field, Math.Clamp(value, 0, 1)); } = 0.4f;

    public Penalties Penalties { get; set => ChangeLayout(ref field, value); } = Penalties.Default;

    protected void MakeWrapping()
    {
        _rows.Clear();
        GetChildSizes(_main);
        switch (WrappingStyle)
        {
            case WrappingStyle.Simple:
                Wrapping.WrapSimpleNoAlloc(Room(_main), _sizes, _main.Of(Spacing), _rows);
                break;
            case WrappingStyle.KnuthPlass:
                // The share becomes a length: 0.4 of a group 500 long is 200.
                var tolerance = LineBreakTolerance * _main.Of(Size);
                Wrapping.WrapKnuthPlassNoAlloc(Room(_main), tolerance, _sizes, _main.Of(Spacing), Penalties, _rows);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(WrappingStyle), WrappingStyle, null);
        }
    }

    /// <summary>From one child a row to all children in one. Along its rows the group takes all the room that it can get.</summary>
    protected LayoutSize MeasureAbsolute(Axis axis)
    {
        GetChildSizes(axis);
        // With preferred sizes 30, 50 and 20, a spacing of 10 and sizes not controlled, the least
        // is 50, the largest child, and the preferred is 100 + 20 = 120.
        var (min, preferred) = (0f, Gaps(axis, _sizes.Count));
        foreach (var size in _sizes)
        {
            min = Math.Max(min, size.Min);
            preferred += size.Preferred;
        }

        return new LayoutSize(min, preferred, axis == _main ? 1 : 0);
    }

    /// <summary>The breadth of the present rows together, with their gaps.</summary>
    protected LayoutSize MeasureRows()
    {
        var total = TotalBreadth();
        var gaps = Gaps(_main.Across, _rows.Count);
        return new LayoutSize(total.Min + gaps, total.Preferred + gaps);
    }

    protected void ArrangeMainAxis()
    {
        GetChildSizes(_main);
        foreach (var (range, factor) in _rows)
        {
            var (length, flexible) = (0f, 0f);
            foreach (var i in range)
            {
                length += Expanded(_sizes[i], factor);
                flexible += _sizes[i].Flexible;
            }

            // Worked out for each row on its own, so the gaps may differ from row to row.
            var line = Distribute(_main, length, range.Count, flexible, ReverseMainAxis);
            foreach (var i in range)
            {
                var (offset, size) = line.Next(_sizes[i], factor);
                AlignChild(i, _main, offset, size);
            }
        }
    }

    protected void ArrangeCrossAxis()
    {
        var axis = _main.Across;
        // This also leaves the cross-axis sizes in the shared list, which the loops below read.
        var total = TotalBreadth();
        // One factor serves all rows, so they give way in the same proportion between their least
        // and preferred breadth.
        var factor = Wrapping.Expansion(Room(axis) - Gaps(axis, _rows.Count), total.Min, total.Preferred);
        var line = Distribute(axis, Expanded(total, factor), _rows.Count, total.Flexible, ReverseCrossAxis);
        foreach (var row in _rows)
        {
            var (offset, breadth) = line.Next(Breadth(row), factor);
            foreach (var i in row.Range)
            {
                // A child that grows fills the row, others stop at their preferred size, and none
                // goes below its least. In a row 50 broad, a child that prefers 30 gets 30 and, at
                // an alignment of 0.5, sits 10 in.
                var size = Math.Max(_sizes[i].Min, _sizes[i].Flexible > 0 ? breadth : Math.Min(breadth, _sizes[i].Preferred));
                AlignChild(i, axis, offset + CrossAxisAlignment * (breadth - size), size);
            }
        }
    }

    /// <summary>
    /// Factor 0 gives the least size and 1 the preferred; from 20 to 60, a factor of 0.25 gives 30.
    /// </summary>
    private static float Expanded(LayoutSize size, float factor) => float.Lerp(size.Min, size.Preferred, factor);

    private bool Controls(Axis axis) => axis == Axis.Horizontal ? ControlChildSizeWidth : ControlChildSizeHeight;

    /// <summary>
    /// The lower bound keeps an empty group from getting a negative gap.
    /// </summary>
    private float Gaps(Axis axis, int count) => axis.Of(Spacing) * Math.Max(0, count - 1);

    private void GetChildSizes(Axis axis)
    {
        var expands = axis == Axis.Horizontal ? ChildForceExpandWidth : ChildForceExpandHeight;
        _sizes.Clear();
        for (var i = 0; i < Items.Count; i++)
        {
            var (min, preferred, flexible) = Items[i].Wanted(axis);
            // Where the group does not control the size, the least equals the preferred, so no
            // factor can shrink the child in the reckoning.
            _sizes.Add(new LayoutSize(Controls(axis) ? min : preferred, preferred, expands ? flexible : 0));
        }
    }

    /// <summary>
    /// A row is as broad as its broadest child, while the growth shares add up, so one growing
    /// child is enough to let the row grow. The shared list must hold the cross axis.
    /// </summary>
    private LayoutSize Breadth(FlexRow row)
    {
        LayoutSize most = default;
        foreach (var i in row.Range)
        {
            var (min, preferred, flexible) = _sizes[i];
            most = new LayoutSize(Math.Max(most.Min, min), Math.Max(most.Preferred, preferred), most.Flexible + flexible);
        }

        return most;
    }

    /// <summary>
    /// Refills the shared list for the cross axis and adds up the rows without their gaps, which
    /// callers account for themselves.
    /// </summary>
    private LayoutSize TotalBreadth()
    {
        GetChildSizes(_main.Across);
        LayoutSize total = default;
        foreach (var row in _rows)
        {
            var (min, preferred, flexible) = Breadth(row);
            total = new LayoutSize(total.Min + min, total.Preferred + preferred, total.Flexible + flexible);
        }

        return total;
    }

    /// <summary>Hands the room left over to the gaps first, and the rest to whatever grows.</summary>
    private Line Distribute(Axis axis, float length, int count, float flexible, bool reverse)
    {
        var (gaps, spacing) = (Math.Max(0, count - 1), axis.Of(Spacing));
        // With room 200, length 120, three items and spacing 10, 60 is left over, or 30 a gap; a
        // flex spacing of 0.5 adds 15, which makes each gap 25. The 30 that remain go to growth,
        // 15 a share if there are two shares.
        spacing += gaps > 0 ? (Room(axis) - length - gaps * spacing) / gaps * axis.Of(FlexSpacing) : 0;
        var flexUnit = flexible > 0 ? (Room(axis) - length - gaps * spacing) / flexible : 0;
        var used = length + gaps * spacing + flexUnit * flexible;
        // A reversed line starts at the far end of the used stretch and is handed out backwards.
        return new Line(StartOffset(axis, used) + (reverse ? used : 0), spacing, flexUnit, reverse);
    }

    private void AlignChild(int index, Axis axis, float offset, float room)
    {
        // An uncontrolled child keeps its preferred size and is aligned within its place: 50 in a
        // place of 80, centred, starts 15 in.
        var size = Controls(axis) ? room : _sizes[index].Preferred;
        Place(Items[index], axis, offset + (room - size) * axis.FromStart(Alignment), size);
    }

    /// <summary>Hands out the places along a line, one after another.</summary>
    private struct Line(float offset, float spacing, float flexUnit, bool reverse)
    {
        /// <summary>
        /// Each call moves the line on, so it has to be kept in one variable and asked in row
        /// order; a copy would hand out the same place twice.
        /// </summary>
        public (float Offset, float Size) Next(LayoutSize wanted, float factor)
        {
            var size = Expanded(wanted, factor) + wanted.Flexible * flexUnit;
            var start = reverse ? offset - size : offset;
            // Reversed from offset 100, a size of 30 with a spacing of 10 starts at 70, and the
            // next item ends at 60.
            offset += reverse ? -size - spacing : size + spacing;
            return (start, size);
        }
    }
}
