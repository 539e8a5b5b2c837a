namespace Fernhollow.Engine.Scenes;

/// <summary>The running host's tree of nodes, and the loading of named scenes into it.</summary>
public static class Scene
{
    // The pointer asks in every frame, which must not allocate.
    private static readonly List<(Node Node, int Order)> s_hits = [];

    /// <summary>The node that covers the canvas and holds everything else.</summary>
    public static Node Root => GameHost.Current.Root;

    /// <summary>The name of the scene that was loaded last.</summary>
    public static string? Name => GameHost.Current.SceneName;

    public static void Register(string name, Func<Node> build) => GameHost.Current.Scenes[name] = build;

    /// <summary>
    /// At the end of this frame, destroys everything but the nodes marked <see cref="Node.KeepAcrossScenes"/> and builds the named scene.
    /// </summary>
    public static void Load(string name) => GameHost.Current.NextScene =
        GameHost.Current.Scenes.ContainsKey(name) ? name : throw new ArgumentException($"There is no scene \"{name}\".", nameof(name));

    /// <summary>The first active node or component of a type.</summary>
    public static T? Find<T>() where T : class => Root.Find<T>();

    /// <summary>The hit targets under a world point, the frontmost first.</summary>
    public static List<Node> HitAll(Vector2 point)
    {
        var hits = new List<(Node Node, int Order)>();
        CollectHits(Root, point, default, hits);
        return [.. hits.OrderBy(hit => hit.Order).Select(hit => hit.Node).Reverse()];
    }

    /// <summary>The frontmost hit target under a world point.</summary>
    public static Node? HitFirst(Vector2 point)
    {
        CollectHits(Root, point, default, s_hits);
        (Node? Node, int Order) front = (null, int.MinValue);
        foreach (var hit in s_hits)
        {
            front = hit.Order >= front.Order ? hit : front;
        }

        s_hits.Clear();
        return front.Node;
    }

    private static void CollectHits(Node node, Vector2 pointInParent, HitScope scope, List<(Node, int)> hits)
    {
        if (!node.Active || !Matrix3x2.Invert(node.LocalToParent, out var toLocal))
        {
            return;
        }

        var point = Vector2.Transform(pointInParent, toLocal);
        scope = new HitScope(
            node.SortingOrder ?? scope.Order,
            Clipped: scope.Clipped && node.SortingOrder is null,
            PassThrough: !node.BlocksHits || (scope.PassThrough && !node.IgnoreParentGroups));
        if (node.HitTarget && !scope.Clipped && !scope.PassThrough && node.Contains(point))
        {
            hits.Add((node, scope.Order));
        }

        scope = scope with { Clipped = scope.Clipped || (node.ClipsChildren && !node.Rect.Contains(point)) };
        for (var i = 0; i < node.Children.Count; i++)
        {
            CollectHits(node.Children[i], point, scope, hits);
        }
    }

    private readonly record struct HitScope(int Order, bool Clipped, bool PassThrough);
}
