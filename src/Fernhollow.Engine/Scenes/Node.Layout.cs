namespace Fernhollow.Engine.Scenes;

// What a node tells the layout.
public partial class Node
{
    /// <summary>Says that the room this node wants, or the way it places its children, may have changed.</summary>
    public void InvalidateLayout()
    {
        // TODO(controls): queue the branch for the layout passes.
    }

    /// <summary>The width that the node's own content asks for.</summary>
    protected internal virtual LayoutSize MeasureWidth() => default;

    /// <summary>The height that the node's own content asks for at its present width.</summary>
    protected internal virtual LayoutSize MeasureHeight() => default;
}
