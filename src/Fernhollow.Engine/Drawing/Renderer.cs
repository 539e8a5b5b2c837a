using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>Draws a host's scene on a Skia canvas, whether that is a window's or a picture's.</summary>
public sealed class Renderer : IDisposable
{
    private readonly Painter _painter = new();
    private readonly List<LiftedBranch> _lifted = [];

    /// <summary>The scene as a picture of the viewport's size.</summary>
    public static SKImage Snapshot(GameHost host)
    {
        using var surface = SKSurface.Create(new SKImageInfo(host.Viewport.PixelWidth, host.Viewport.PixelHeight));
        using var renderer = new Renderer();
        renderer.Draw(host, surface.Canvas);
        return surface.Snapshot();
    }

    public void Draw(GameHost host, SKCanvas canvas)
    {
        var viewport = host.Viewport;
        _painter.Canvas = canvas;
        _painter.PixelsPerUnit = viewport.PixelsPerUnit;
        canvas.Save();
        canvas.Clear(SKColors.Black);

        // Branches below order 0 must be drawn before the root, so the lifted ones are found first.
        _lifted.Clear();
        var top = new Scope(viewport.WorldToPixels, 1, false);
        _lifted.Add(new LiftedBranch(0, host.Root, top));
        FindLifted(host.Root, viewport);
        foreach (var branch in _lifted)
        {
            _painter.VisiblePixels = new Rect(default, new Vector2(viewport.PixelWidth, viewport.PixelHeight));
            DrawBranch(branch.Node, branch.Parent);
        }

        _lifted.Clear();
        canvas.Restore();
        RasterCache.EndFrame();
        host.NeedsDraw = false;
    }

    public void Dispose() => _painter.Dispose();

    private static Scope ScopeOf(Node? node, Viewport viewport) =>
        node is null ? new Scope(viewport.WorldToPixels, 1, false) : ScopeOf(node.Parent, viewport).Enter(node);

    private void FindLifted(Node node, Viewport viewport)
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

            FindLifted(child, viewport);
        }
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
            new(node.LocalToParent * ToPixels, node.IgnoreParentGroups ? node.Alpha : node.Alpha * Alpha, Gray || node.Grayscale);
    }

    private readonly record struct LiftedBranch(int Order, Node Node, Scope Parent);
}
