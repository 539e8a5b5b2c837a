namespace Fernhollow.Foundation.Ui.Popups;

// The layers and their blockers.
public sealed partial class PopupModule
{
    private readonly Dictionary<int, PopupLayer> _layers = [];

    /// <summary>Raised with a new layer that got a sorting order of its own.</summary>
    public event Action<PopupLayer>? EventNewCanvasCreated;

    /// <summary>The parent of all layers; the module's own node unless another is set.</summary>
    public Node PopupRoot { get => field ?? Node; set; }

    public Func<Node> LayerBlockerPrefab { get; set; } = InvisibleBlocker;

    /// <summary>Gives each layer above 0 the root's sorting order plus its number, so that other things can lie between layers.</summary>
    public bool UseCanvasSorting { get; set; }

    public static Node InvisibleBlocker() => new("Blocker") { HitTarget = true };

    /// <summary>Makes sure that the layer exists and, if required, that it blocks; a blocker that is up stays up.</summary>
    public PopupLayer ShowLayerBlocker(int layer, bool requireClickBlocker)
    {
        var shown = _layers.GetValueOrDefault(layer) ?? CreateLayer(layer);
        shown.Blocker.Active |= requireClickBlocker;
        return shown;
    }

    private void HideLayerBlocker(int layer) => _layers.GetValueOrDefault(layer)?.Blocker.Active = false;

    private PopupLayer CreateLayer(int number)
    {
        var above = _layers.Values.Where(other => other.Number > number).MinBy(other => other.Number);
        var layer = _layers[number] = PopupRoot.Add(new PopupLayer(number, LayerBlockerPrefab()));
        layer.SiblingIndex = above?.SiblingIndex ?? layer.SiblingIndex;
        if (UseCanvasSorting && number > 0)
        {
            layer.SortingOrder = SortingOrderOf(PopupRoot) + number;
            EventNewCanvasCreated?.Invoke(layer);
        }

        return layer;
    }

    private static int SortingOrderOf(Node? node) => node is null ? 0 : node.SortingOrder ?? SortingOrderOf(node.Parent);

    private void AdoptExistingLayers()
    {
        foreach (var layer in PopupRoot.FindAll<PopupLayer>().Where(layer => _layers.TryAdd(layer.Number, layer)))
        {
            layer.Blocker.Active = false;
        }
    }
}
