using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>Draws a host's scene on a Skia canvas, whether that is a window's or a picture's.</summary>
public sealed class Renderer : IDisposable
{
    private const float RoundingError = 0.01f;

    private readonly Painter _painter = new();
    private readonly List<LiftedBranch> _lifted = [];
    private readonly List<Cover> _covers = [];

    /// <summary>The scene as a picture of the viewport's size.</summary>
    public static SKImage Snapshot(GameHost host)
    {
        using var surface = SKSurface.Create(new SKImageInfo(host.Viewport.PixelWidth, host.Viewport.PixelHeight));
        using var renderer = new Renderer();
        renderer.Draw(host, surface.Canvas);
        return surface.Snapshot();
    }

    /// <param name="card">The context of a canvas that is on the graphics card.</param>
    public void Draw(GameHost host, SKCanvas canvas, GRContext? card = null)
    {
        RasterCache.Card = card;
        var viewport = host.Viewport;
        _painter.Canvas = canvas;
        _painter.PixelsPerUnit = viewport.PixelsPerUnit;
        _painter.BeginFrame();
        canvas.Save();

        // Branches below order 0 must be drawn before the root, so the lifted ones are found first.
        _lifted.Clear();
        _covers.Clear();
        var window = new Rect(default, new Vector2(viewport.PixelWidth, viewport.PixelHeight));
        var top = new Scope(viewport.WorldToPixels, 1, false);
        _lifted.Add(new LiftedBranch(0, host.Root, top));
        Survey(host.Root, 0, isClipped: false, viewport);
        if (!LargestCover(int.MinValue).Encloses(window))
        {
            canvas.Clear(SKColors.Black);
        }

        foreach (var branch in _lifted)
        {
            (_painter.VisiblePixels, _painter.HiddenPixels) = (window, LargestCover(branch.Order));
            DrawBranch(branch.Node, branch.Parent);
        }

        _lifted.Clear();
        canvas.Restore();
        RasterCache.EndFrame();
        host.NeedsDraw = false;
    }

    public void Dispose()
    {
        RasterCache.Card = null;
        _painter.Dispose();
    }

    private static Scope ScopeOf(Node? node, Viewport viewport) =>
        node is null ? new Scope(viewport.WorldToPixels, 1, false) : ScopeOf(node.Parent, viewport).Enter(node);

    /// <summary>Finds the lifted branches and the opaque nodes.</summary>
    private void Survey(Node node, int branchOrder, bool isClipped, Viewport viewport)
    {
        var children = node.Children;
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[i];
            if (!child.Active)
            {
                continue;
            }

            if (child.SortingOrder is { } order)
            {
                var at = _lifted.Count;
                while (at > 0 && _lifted[at - 1].Order > order)
                {
                    at--;
                }

                _lifted.Insert(at, new LiftedBranch(order, child, ScopeOf(node, viewport)));
            }

            var childOrder = child.SortingOrder ?? branchOrder;
            var isChildClipped = child.SortingOrder is null && (isClipped || node.ClipsChildren);
            if (child.OpaqueWithin is { } margin && !isChildClipped
                && ScopeOf(child, viewport) is { Alpha: >= 1, ToPixels: { M12: 0, M21: 0 } toPixels })
            {
                _covers.Add(new Cover(childOrder, child.Rect.Inflated(-margin).Transformed(toPixels).Inflated(RoundingError)));
            }

            Survey(child, childOrder, isChildClipped, viewport);
        }
    }

    private Rect LargestCover(int aboveOrder)
    {
        var largest = default(Rect);
        foreach (var (order, pixels) in _covers)
        {
            if (order > aboveOrder && pixels.Width * pixels.Height > largest.Width * largest.Height)
            {
                largest = pixels;
            }
        }

        return largest;
    }

    private void DrawBranch(Node node, Scope parent)
    {
        var scope = parent.Enter(node);
        if (node is Likeness { Original: { IsDestroyed: false } original } && !node.IsWithin(original))
        {
            DrawContents(original, scope);
        }

        DrawContents(node, scope);
    }

    private void DrawContents(Node node, Scope scope)
    {
        if (scope.ToPixels.GetDeterminant() == 0)
        {
            return;
        }

        (_painter.LocalToPixels, _painter.Alpha, _painter.Gray) = scope;
        if (scope.Alpha > 0)
        {
            node.Draw(_painter);
        }

        var visible = _painter.VisiblePixels;
        using var clip = node.ClipsChildren ? _painter.Clip(node.Rect) : default;
        if (node.ClipsChildren)
        {
            _painter.VisiblePixels = visible.Intersect(node.Rect.Transformed(scope.ToPixels));
        }

        var children = node.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i] is { Active: true, SortingOrder: null } child)
            {
                DrawBranch(child, scope);
            }
        }

        _painter.VisiblePixels = visible;
    }

    private readonly record struct Scope(Matrix3x2 ToPixels, float Alpha, bool Gray)
    {
        public Scope Enter(Node node) =>
            new(node.LocalToParent * ToPixels, node.IgnoreParentGroups ? node.Alpha : node.Alpha * Alpha, Gray || node.GreyScale);
    }

    private readonly record struct Cover(int Order, Rect Pixels);

    private readonly record struct LiftedBranch(int Order, Node Node, Scope Parent);
}
