namespace Fernhollow.Engine.Tiles;

/// <summary>A node that stands on cells of an isometric grid.</summary>
public interface IStandsOnGrid
{
    GridRect Footprint { get; }
}

/// <summary>Keeps its children, which stand on a grid, in order from back to front.</summary>
/// <remarks>
/// No single number orders long things rightly, so each child is put after all that lie behind it in the same columns of the screen.
/// </remarks>
public sealed class DepthSortedLayer : Node, ILateUpdate
{
    private bool _isSorted;

    /// <summary>To be called when a child's footprint has changed.</summary>
    public void Resort() => _isSorted = false;

    void ILateUpdate.LateUpdate()
    {
        if (_isSorted)
        {
            return;
        }

        var order = BackToFront();
        for (var i = 0; i < order.Count; i++)
        {
            if (Children[i] != order[i])
            {
                order[i].SiblingIndex = i;
            }
        }

        _isSorted = true;
    }

    protected override void OnChildrenChanged() => Resort();

    private List<Node> BackToFront()
    {
        var nodes = Children.OrderByDescending(static child => Extent.Of(child).Depth).ToArray();
        var extents = Array.ConvertAll(nodes, Extent.Of);
        var isTaken = new bool[nodes.Length];
        var order = new List<Node>(nodes.Length);
        for (var i = 0; i < nodes.Length; i++)
        {
            Take(i, i);
        }

        return order;

        void Take(int index, int firstOpen)
        {
            if (isTaken[index])
            {
                return;
            }

            isTaken[index] = true;
            for (var other = firstOpen; other < nodes.Length; other++)
            {
                if (extents[other].IsBehind(extents[index]))
                {
                    Take(other, firstOpen);
                }
            }

            order.Add(nodes[index]);
        }
    }

    private readonly record struct Extent(int MinX, int MinY, int EndX, int EndY)
    {
        public int Depth => MinX + MinY + EndX + EndY;

        public static Extent Of(Node node) =>
            (node as IStandsOnGrid)?.Footprint is { Origin: var min, End: var end } ? new Extent(min.X, min.Y, end.X, end.Y) : default;

        public bool IsBehind(Extent other) => (MinX >= other.EndX || MinY >= other.EndY)
            && MinX - EndY < other.EndX - other.MinY && other.MinX - other.EndY < EndX - MinY;
    }
}
