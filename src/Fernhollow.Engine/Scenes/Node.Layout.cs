namespace Fernhollow.Engine.Scenes;

// What a node tells the layout. Along each axis a node is stretched by its anchors, or has the size that code gave it,
// or takes what its group hands out, or else fits its content.
public partial class Node
{
    private const int MostRebuildRounds = 4;

    private Stale _stale = Stale.All;
    private LayoutSize _wantedWidth, _wantedHeight;
    private bool _isBeingResized;

    [Flags]
    private enum Stale { MeasureX = 1, ArrangeX = 2, MeasureY = 4, ArrangeY = 8, All = 15 }

    /// <summary>The width that code gave the node, which holds inside a group too. Null hands it back to the layout.</summary>
    public float? FixedWidth { get; set => ChangeLayout(ref field, value); }

    public float? FixedHeight { get; set => ChangeLayout(ref field, value); }

    public float MinWidth { get; set => ChangeLayout(ref field, value); }

    public float MinHeight { get; set => ChangeLayout(ref field, value); }

    public float MaxWidth { get; set => ChangeLayout(ref field, value); } = float.PositiveInfinity;

    public float MaxHeight { get; set => ChangeLayout(ref field, value); } = float.PositiveInfinity;

    /// <summary>The node's share of the room left over along its row or column. Such nodes are also the first to give way.</summary>
    public float Growth { get; set => ChangeLayout(ref field, value); }

    /// <summary>Makes the node as wide as its column, or as high as its row.</summary>
    public bool StretchesAcross { get; set => ChangeLayout(ref field, value); }

    /// <summary>Keeps the node out of its group's layout, as anchors that lie apart also do.</summary>
    public bool IgnoresLayout
    {
        get;
        set
        {
            if (ChangeLayout(ref field, value))
            {
                NotifyPlacingChanged();
            }
        }
    }

    internal bool IsQueuedForLayout { get; set; }

    /// <summary>Where a stack's padding and alignment put the anchors, so that <see cref="Position"/> stays the view's own.</summary>
    internal Vector2 AnchorOffset { get; set => Change(ref field, value); }

    internal bool TakesPartInLayout => Active && !IgnoresLayout && AnchorMin == AnchorMax;

    private bool IsArranged => Parent is LayoutGroup { Frozen: false } && TakesPartInLayout;

    /// <summary>Says that the room this node wants, or the way it places its children, may have changed.</summary>
    public void InvalidateLayout()
    {
        _stale = Stale.All;
        if (IsArranged)
        {
            Parent!.InvalidateLayout();
        }
        else
        {
            QueueLayout();
        }
    }

    /// <summary>Lays out this branch and the groups around it at once, shown or not, for code that reads the result.</summary>
    public void RebuildLayout()
    {
        for (var round = 0; round < MostRebuildRounds; round++)
        {
            if (!(RebuildAncestors() | RebuildBranch()))
            {
                return;
            }
        }
    }

    /// <summary>The room that the node asks for: its content's wish within the limits set on it.</summary>
    public LayoutSize Wanted(Axis axis)
    {
        ref var wanted = ref axis == Axis.Horizontal ? ref _wantedWidth : ref _wantedHeight;
        if (Refresh(axis == Axis.Horizontal ? Stale.MeasureX : Stale.MeasureY))
        {
            wanted = FixedSize(axis) is { } size ? new LayoutSize(size, size) : MeasureWithinLimits(axis);
        }

        return Growth > 0 && Parent is LayoutGroup group && group.GrowsAlong(axis) ? wanted with { Flexible = Growth } : wanted;
    }

    /// <summary>The width that the node's own content asks for.</summary>
    protected internal virtual LayoutSize MeasureWidth() => default;

    /// <summary>The height that the node's own content asks for at its present width.</summary>
    protected internal virtual LayoutSize MeasureHeight() => default;

    /// <summary>Sets a field that bears on the layout.</summary>
    protected bool ChangeLayout<T>(ref T value, T next)
    {
        var changed = Change(ref value, next);
        if (changed)
        {
            InvalidateLayout();
        }

        return changed;
    }

    internal float? FixedSize(Axis axis) => axis == Axis.Horizontal ? FixedWidth : FixedHeight;

    internal float MaxSize(Axis axis) => axis == Axis.Horizontal ? MaxWidth : MaxHeight;

    /// <summary>The four passes: widths are measured and handed out, then heights, which may depend on them.</summary>
    internal bool RunLayout()
    {
        if (_stale == 0 || IsArranged)
        {
            return false;
        }

        Fit(Axis.Horizontal);
        Fit(Axis.Vertical);
        return true;
    }

    /// <summary>Gives the node a size without fixing it, and lets it place its own children along that axis.</summary>
    internal void TakeSize(Axis axis, float size)
    {
        _isBeingResized = true;
        SetSizeDelta(axis.With(SizeDelta, size - axis.Of(AnchorSpan)));
        _isBeingResized = false;
        ArrangeIfStale(axis);
    }

    private protected virtual void ArrangeChildren(Axis axis) { }

    private void Fit(Axis axis)
    {
        var wanted = Wanted(axis);
        if (IsStretched(axis))
        {
            ArrangeIfStale(axis);
        }
        else
        {
            TakeSize(axis, wanted.Preferred);
        }
    }

    private void ArrangeIfStale(Axis axis)
    {
        if (Refresh(axis == Axis.Horizontal ? Stale.ArrangeX : Stale.ArrangeY))
        {
            ArrangeChildren(axis);
        }
    }

    private LayoutSize MeasureWithinLimits(Axis axis)
    {
        var (content, least) = axis == Axis.Horizontal ? (MeasureWidth(), MinWidth) : (MeasureHeight(), MinHeight);
        var min = Math.Max(least, Math.Min(content.Min, MaxSize(axis)));
        return new LayoutSize(min, Math.Max(min, Math.Min(content.Preferred, MaxSize(axis))), content.Flexible);
    }

    private bool IsStretched(Axis axis) => axis.Of(AnchorMin) != axis.Of(AnchorMax);

    private bool Refresh(Stale step)
    {
        var wasStale = (_stale & step) != 0;
        _stale &= ~step;
        return wasStale;
    }

    private void NotifyResized(bool widthChanged)
    {
        if (_isBeingResized)
        {
            _stale |= widthChanged ? Stale.ArrangeX | Stale.MeasureY | Stale.ArrangeY : Stale.ArrangeY;
        }
        else
        {
            InvalidateLayout();
        }
    }

    /// <summary>The node may have joined or left its group's layout.</summary>
    private void NotifyPlacingChanged()
    {
        AnchorOffset = default;
        InvalidateLayout();
        (Parent as LayoutGroup)?.InvalidateLayout();
    }

    private void QueueLayout()
    {
        if (ActiveInScene && _stale != 0 && !IsArranged)
        {
            GameHost.Current.Layout.Add(this);
        }
    }

    private bool RebuildAncestors() => Parent is { } parent && parent.RebuildAncestors() | parent.RunLayout();

    private bool RebuildBranch()
    {
        var ran = RunLayout();
        for (var i = 0; i < _children.Count; i++)
        {
            ran |= _children[i].Active && _children[i].RebuildBranch();
        }

        return ran;
    }
}
