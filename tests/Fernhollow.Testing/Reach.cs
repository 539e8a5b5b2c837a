namespace Fernhollow.Testing;

/// <summary>Works out whether, and where, the pointer can get at a node.</summary>
internal static class Reach
{
    private static readonly float[] Shares = [0.5f, 0.3f, 0.7f, 0.1f, 0.9f];

    /// <summary>What keeps a click from a node, in words; null when nothing does, and then the point to click.</summary>
    public static string? Obstacle(Node target, out Vector2 point)
    {
        var open = Points(target).Where(candidate => Hits(target, candidate)).Cast<Vector2?>().FirstOrDefault();
        point = open ?? default;
        return Lock(target) ?? (open is not null ? null
            : !Points(target).Any() ? "it is outside the window"
            : Scene.HitFirst(Points(target).First()) is not { } front ? "the pointer passes through it"
            : Scene.HitAll(Points(target).First()).Exists(hit => Serves(target, hit)) ? $"it is covered by {front}"
            : $"it takes no hits there, and the pointer lands on {front}");
    }

    public static bool IsOpenOrScrolledAway(Node target) =>
        Obstacle(target, out _) is null || (Lock(target) is null && ViewHiding(target) is { } view && PointOver(view) is not null);

    public static bool Hits(Node target, Vector2 point) => Scene.HitFirst(point) is { } hit && Serves(target, hit);

    /// <summary>A point at which the pointer is on the node or on anything inside it.</summary>
    public static Vector2? PointOver(Node node) =>
        Points(node).Where(point => Scene.HitFirst(point)?.IsWithin(node) == true).Cast<Vector2?>().FirstOrDefault();

    /// <summary>The outermost scroll view that has the node's middle beyond one of its ends.</summary>
    public static ScrollView? ViewHiding(Node target)
    {
        ScrollView? outermost = null;
        for (var view = target.Parent?.FindAbove<ScrollView>(); view is not null; view = view.Parent?.FindAbove<ScrollView>())
        {
            var away = view.Direction.Of(view.ToLocal(target.WorldCenter) - view.Rect.Center);
            outermost = Math.Abs(away) >= view.Direction.Of(view.Size) / 2 ? view : outermost;
        }

        return outermost;
    }

    private static string? Lock(Node target) => (target.FindAbove<Control>() ?? target) switch
    {
        _ when !target.ActiveInScene => "it is hidden",
        Control { Enabled: false } => "it is disabled",
        { Interactable: false } => "it is not interactable",
        Control { InteractableInScene: false } => "a group above it is locked",
        _ => null,
    };

    /// <summary>Whether a hit counts for the target: it is on it, or on what holds it, and no other control takes it.</summary>
    private static bool Serves(Node target, Node hit) => target.FindAbove<Control>() is { } control
        ? hit.FindAbove<Control>() == control
        : hit.IsWithin(target) || (target.IsWithin(hit) && !target.HitTarget && hit is not ScrollView);

    private static IEnumerable<Vector2> Points(Node node) => Shares
        .SelectMany(y => Shares.Select(x => node.ToWorld(node.Rect.Min + node.Size * new Vector2(x, y))))
        .Where(Viewport.Current.Bounds.Contains);
}
