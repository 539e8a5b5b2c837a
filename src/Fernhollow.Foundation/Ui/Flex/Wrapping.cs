using Fernhollow.Foundation.Pooling;
using Range = Fernhollow.Foundation.Collections.Range;

namespace Fernhollow.Foundation.Ui.Flex;

/// <summary>Whether each row takes all it can, or all breaks are chosen together for the most even rows.</summary>
public enum WrappingStyle { Simple, KnuthPlass }

/// <summary>The elements of one row, and how far they grow from their least size (0) towards their preferred one (1).</summary>
public readonly record struct FlexRow(Range Range, float ExpansionFactor);

/// <summary>Breaks a sequence of elements into rows, as words are broken into lines.</summary>
public static class Wrapping
{
    public static List<FlexRow> WrapSimple(float target, IReadOnlyList<LayoutSize> layout, float spacing)
    {
        List<FlexRow> rows = [];
        WrapSimpleNoAlloc(target, layout, spacing, rows);
        return rows;
    }

    /// <summary>Appends rows that each take as many elements as fit at their preferred size.</summary>
    public static void WrapSimpleNoAlloc(float target, IReadOnlyList<LayoutSize> layout, float spacing, List<FlexRow> ranges)
    {
        for (var start = 0; start < layout.Count; start = ranges[^1].Range.EndExclusive)
        {
            ranges.Add(FindRow(start, target, layout, spacing));
        }
    }

    public static List<FlexRow> WrapKnuthPlass(
        float width, float tolerance, IReadOnlyList<LayoutSize> layout, float spacing, in Penalties penalties)
    {
        List<FlexRow> rows = [];
        WrapKnuthPlassNoAlloc(width, tolerance, layout, spacing, penalties, rows);
        return rows;
    }

    /// <summary>Appends the rows that cost least together. Only the last may leave a gap above the tolerance.</summary>
    public static void WrapKnuthPlassNoAlloc(
        float width, float tolerance, IReadOnlyList<LayoutSize> layout, float spacing, in Penalties penalties, List<FlexRow> ranges)
    {
        using var loan = ListPool<KPNode>.Instance.GetAuto(layout.Count + 1, out var nodes);
        nodes.Add(KPNode.Root);
        for (var end = 1; end <= layout.Count; end++)
        {
            if (BestBreak(nodes, end, width, tolerance, layout, spacing, penalties) is { } best)
            {
                nodes.Add(best);
            }
        }

        // Without a single break within the tolerance there would be no rows, and the elements would get no place at all.
        if (nodes.Count == 1)
        {
            WrapSimpleNoAlloc(width, layout, spacing, ranges);
            return;
        }

        var (first, rowEnd) = (ranges.Count, layout.Count);
        for (var node = nodes[^1]; node.Parent >= 0; node = nodes[node.Parent])
        {
            var start = nodes[node.Parent].ElementIndex;
            ranges.Add(new FlexRow(new Range(start, rowEnd), node.ExpansionFactor));
            rowEnd = start;
        }

        ranges.Reverse(first, ranges.Count - first);
    }

    /// <summary>How far content can grow from its least towards its preferred length within a room.</summary>
    internal static float Expansion(float room, float min, float preferred) =>
        min == preferred ? 0 : Math.Clamp((room - min) / (preferred - min), 0, 1);

    private static FlexRow FindRow(int start, float width, IReadOnlyList<LayoutSize> layout, float spacing)
    {
        var (used, end) = (layout[start].Preferred, start + 1);
        if (used > width)
        {
            return new FlexRow(new Range(start, end), Expansion(width, layout[start].Min, used));
        }

        for (; end < layout.Count; end++)
        {
            used += layout[end].Preferred + spacing;
            if (used > width)
            {
                break;
            }
        }

        return new FlexRow(new Range(start, end), 1);
    }

    private static KPNode? BestBreak(
        List<KPNode> nodes, int end, float width, float tolerance, IReadOnlyList<LayoutSize> layout, float spacing, in Penalties penalties)
    {
        KPNode? best = null;
        var min = -spacing;
        var preferred = -spacing;
        var isFlexible = false;
        var start = end;
        var isLast = end == layout.Count;
        for (var parent = nodes.Count - 1; parent >= 0; parent--)
        {
            while (start > nodes[parent].ElementIndex)
            {
                var size = layout[--start];
                min += size.Min + spacing;
                preferred += size.Preferred + spacing;
                isFlexible |= size.Flexible > 0;
            }

            if (end - start > 1 && min >= width)
            {
                break;
            }

            var used = isFlexible ? width : Math.Min(preferred, width);
            var cost = nodes[parent].Cost + penalties.Calculate(width, used, preferred, end, used - preferred, isLast);
            if ((isLast || isFlexible || preferred + tolerance >= width) && (best is null || cost < best.Value.Cost))
            {
                best = new KPNode(parent, end, preferred < width ? 1 : Expansion(width, min, preferred), cost);
            }
        }

        return best;
    }

    /// <summary>A possible break before an element, with the cheapest chain of rows that leads to it.</summary>
    public readonly record struct KPNode(int Parent, int ElementIndex, float ExpansionFactor, float Cost)
    {
        public static KPNode Root => new(-1, 0, 0, 0);

        /// <summary>Logs breaks as a Graphviz graph, for tuning penalties.</summary>
        public static void LogGraph(IReadOnlyList<KPNode> nodes)
        {
            var edges = nodes.Where(node => node.Parent >= 0).Select(node => FormattableString.Invariant(
                $"  {node.ElementIndex} -> {nodes[node.Parent].ElementIndex} [label=\"{node.Cost:F0} {node.ExpansionFactor:P0}\"];\n"));
            Log.Info($"digraph KPWrapping {{\n{string.Concat(edges)}}}");
        }
    }
}
