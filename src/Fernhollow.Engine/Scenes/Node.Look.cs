namespace Fernhollow.Engine.Scenes;

// How a node and its branch are drawn and hit.
public partial class Node
{
    /// <summary>The opacity of the whole branch.</summary>
    public float Alpha { get; set => Change(ref field, value); } = 1;

    /// <summary>Draws the whole branch without colour.</summary>
    public bool GreyScale { get; set => Change(ref field, value); }

    /// <summary>Cuts the children off at this node's edge, for drawing and hits alike.</summary>
    public bool ClipsChildren { get; set => Change(ref field, value); }

    /// <summary>Lifts the branch out of sibling order: higher orders are drawn later and hit first. The scene itself has 0.</summary>
    public int? SortingOrder { get; set => Change(ref field, value); }

    /// <summary>
    /// A promise that the node is painted opaquely but for a margin of this width. What lower sorting orders have behind it is not drawn.
    /// </summary>
    public float? OpaqueWithin { get; set => Change(ref field, value); }

    /// <summary>Whether the pointer stops at this node. Pictures and texts let it through unless this is set.</summary>
    public bool HitTarget { get; set; }

    /// <summary>False lets the pointer pass through the whole branch.</summary>
    public bool BlocksHits { get; set; } = true;

    /// <summary>False locks every control in the branch: see <see cref="InteractableInScene"/>.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (Change(ref field, value))
            {
                FindAll<Node>().ForEach(static node => node.OnAvailabilityChanged());
            }
        }
    } = true;

    /// <summary>
    /// Frees the branch from its ancestors' <see cref="Alpha"/>, <see cref="BlocksHits"/> and <see cref="Interactable"/>.
    /// </summary>
    public bool IgnoreParentGroups { get; set => Change(ref field, value); }

    public bool InteractableInScene => Interactable && (IgnoreParentGroups || Parent is null || Parent.InteractableInScene);

    /// <summary>Whether a point about the pivot lies on the node.</summary>
    public virtual bool Contains(Vector2 local) => Rect.Contains(local);

    /// <summary>Paints the node itself, below its children.</summary>
    protected internal virtual void Draw(Painter painter) { }

    /// <summary>The node was shown, hidden, locked or unlocked, itself or through an ancestor.</summary>
    private protected virtual void OnAvailabilityChanged() { }

    /// <summary>Asks for a new frame to be drawn; one in which nothing asked is skipped.</summary>
    protected void Redraw()
    {
        if (ActiveInScene)
        {
            GameHost.Current.NeedsDraw = true;
        }
    }

    /// <summary>Sets a field that shows, and redraws if that changed it.</summary>
    protected bool Change<T>(ref T value, T next)
    {
        if (EqualityComparer<T>.Default.Equals(value, next))
        {
            return false;
        }

        value = next;
        Redraw();
        return true;
    }
}
