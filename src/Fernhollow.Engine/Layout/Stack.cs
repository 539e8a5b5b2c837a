namespace Fernhollow.Engine.Layout;

/// <summary>Children on top of each other, in a node as large as the largest. A child placed with <c>At</c> keeps its place.</summary>
public class Stack(string? name = null) : LayoutGroup(name)
{
    protected override LayoutSize Measure(Axis axis) => Largest(axis);

    protected override void Arrange(Axis axis)
    {
        for (var i = 0; i < Items.Count; i++)
        {
            var item = Items[i];
            var size = SizeWithin(item, axis, Room(axis));
            item.TakeSize(axis, size);

            var (first, last) = axis == Axis.Horizontal ? (Padding.Left, Padding.Right) : (Padding.Bottom, Padding.Top);
            var aligned = item.AnchorMin == Anchor.Center ? (Room(axis) - size) * axis.Of(Alignment - Anchor.Center) : 0;
            item.AnchorOffset = axis.With(item.AnchorOffset, float.Lerp(first, -last, axis.Of(item.AnchorMin)) + aligned);
        }
    }
}
