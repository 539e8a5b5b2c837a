namespace Fernhollow.Engine.Layout;

/// <summary>A node that sizes and places its shown children, and that fits them unless it is sized or stretched itself.</summary>
/// <remarks>Children that are stretched by their anchors, such as a background made with <c>Fill()</c>, are left alone.</remarks>
public abstract class LayoutGroup(string? name = null) : Node(name)
{
    private readonly List<Node> _items = [];

    public float Spacing { get; set => ChangeLayout(ref field, value); }

    public Insets Padding { get; set => ChangeLayout(ref field, value); }

    /// <summary>The <see cref="Anchor"/> point that the children gather at when there is room to spare.</summary>
    public Vector2 Alignment { get; set => ChangeLayout(ref field, value); } = Anchor.Center;

    /// <summary>Stretches every child that has no size of its own across the group.</summary>
    public bool StretchChildren { get; set => ChangeLayout(ref field, value); }

    /// <summary>A frozen group keeps its size and leaves its children where they are, free to be animated.</summary>
    public bool Frozen { get; set => ChangeLayout(ref field, value); }

    /// <summary>The children that take part, in order; valid inside <see cref="Measure"/> and <see cref="Arrange"/>.</summary>
    protected IReadOnlyList<Node> Items => _items;

    /// <summary>Whether the children's <see cref="Node.Growth"/> counts along an axis.</summary>
    protected internal virtual bool GrowsAlong(Axis axis) => true;

    protected internal sealed override LayoutSize MeasureWidth() => MeasureWithPadding(Axis.Horizontal);

    protected internal sealed override LayoutSize MeasureHeight() => MeasureWithPadding(Axis.Vertical);

    /// <summary>The room that the items ask for together, without the padding.</summary>
    protected abstract LayoutSize Measure(Axis axis);

    /// <summary>Calls <see cref="Place"/> for every item. The horizontal pass comes first, before any height is known.</summary>
    protected abstract void Arrange(Axis axis);

    /// <summary>The length inside the padding.</summary>
    protected float Room(Axis axis) => Math.Max(0, axis.Of(Size) - axis.Of(Padding));

    /// <summary>Where content of a length starts, from the left or top edge, given the padding and the alignment.</summary>
    protected float StartOffset(Axis axis, float length) =>
        (axis == Axis.Horizontal ? Padding.Left : Padding.Top) + (Room(axis) - length) * axis.FromStart(Alignment);

    /// <summary>Sizes a child and puts it at an offset from the group's left or top edge.</summary>
    protected void Place(Node child, Axis axis, float offset, float size)
    {
        child.TakeSize(axis, size);
        var pivot = offset + size * axis.FromStart(child.Pivot);
        child.LocalPosition = axis.With(child.LocalPosition, axis == Axis.Horizontal ? Rect.Min.X + pivot : Rect.Max.Y - pivot);
    }

    /// <summary>The size of a child that has a length all to itself.</summary>
    protected float SizeWithin(Node child, Axis axis, float room)
    {
        var wanted = child.Wanted(axis);
        var stretches = wanted.Flexible > 0 || child.StretchesAcross || (StretchChildren && child.FixedSize(axis) is null);
        return Math.Max(wanted.Min, Math.Min(room, stretches ? child.MaxSize(axis) : wanted.Preferred));
    }

    /// <summary>The greatest wishes among the items.</summary>
    protected LayoutSize Largest(Axis axis)
    {
        LayoutSize most = default;
        foreach (var item in _items)
        {
            var (min, preferred, flexible) = item.Wanted(axis);
            most = new LayoutSize(Math.Max(most.Min, min), Math.Max(most.Preferred, preferred), Math.Max(most.Flexible, flexible));
        }

        return most;
    }

    private protected sealed override void ArrangeChildren(Axis axis)
    {
        if (!Frozen)
        {
            CollectItems();
            Arrange(axis);
        }
    }

    private LayoutSize MeasureWithPadding(Axis axis)
    {
        if (Frozen)
        {
            return new LayoutSize(axis.Of(Size), axis.Of(Size));
        }

        CollectItems();
        var (min, preferred, flexible) = Measure(axis);
        return new LayoutSize(min + axis.Of(Padding), preferred + axis.Of(Padding), flexible);
    }

    private void CollectItems()
    {
        _items.Clear();
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i].TakesPartInLayout)
            {
                _items.Add(Children[i]);
            }
        }
    }
}
