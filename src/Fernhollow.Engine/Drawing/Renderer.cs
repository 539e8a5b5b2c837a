using Fernhollow.Engine.Controls;
using Fernhollow.Engine.Drawing.Frames;
using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>Draws a host's scene on a Skia canvas, whether that is a window's or a picture's.</summary>
/// <remarks>
/// Each frame the nodes are drawn into a list of marks, which is cheap. <see cref="Damage"/> then finds the patches in which that list
/// differs from the last one, and <see cref="Playback"/> paints only those.
/// </remarks>
public sealed class Renderer : IDisposable
{
    private const float RoundingError = 0.01f;

    private readonly MarkList _marks = new();
    private readonly Damage _damage = new();
    private readonly Playback _playback = new();
    private readonly Painter _painter;
    private readonly List<LiftedBranch> _lifted = [];
    private readonly List<Cover> _covers = [];
    private SKCanvas? _lastCanvas;

    public Renderer() => _painter = new Painter(_marks);

    /// <summary>The scene as a picture of the viewport's size.</summary>
    public static SKImage Snapshot(GameHost host)
    {
        using var surface = SKSurface.Create(new SKImageInfo(host.Viewport.PixelWidth, host.Viewport.PixelHeight));
        using var renderer = new Renderer();
        renderer.Draw(host, surface.Canvas);
        return surface.Snapshot();
    }

    /// <summary>Paints the whole scene, whatever the canvas holds.</summary>
    public void Draw(GameHost host, SKCanvas canvas)
    {
        Invalidate();
        DrawChanges(host, canvas);
    }

    /// <summary>Brings the last frame up to date on a canvas that nobody else has drawn on since. A new canvas is painted whole.</summary>
    /// <param name="card">The context of a canvas that is on the graphics card.</param>
    /// <returns>The pixels that were repainted, valid until the next frame.</returns>
    public ReadOnlySpan<SKRectI> DrawChanges(GameHost host, SKCanvas canvas, GRContext? card = null)
    {
        if (canvas != _lastCanvas)
        {
            _lastCanvas = canvas;
            Invalidate();
        }

        RasterCache.Card = card;
        var size = new SKSizeI(host.Viewport.PixelWidth, host.Viewport.PixelHeight);
        host.RasterAllowance.BeginFrame(host.Frame);
        host.RasterOrders.BeginFrame(host.Frame, host.RealTime);
        _painter.BeginFrame(host.Viewport.PixelsPerUnit, host.RasterAllowance, host.RasterOrders);
        Record(host, size);
        if (host.RasterOrders.IsUrgent)
        {
            host.RasterOrders.BeginAgain();
            Record(host, size);
        }

        var patches = _damage.Find(_marks.All, size);
        foreach (var patch in patches)
        {
            _playback.Paint(canvas, _marks.All, patch);
        }

        RasterCache.EndFrame();
        host.RasterOrders.EndFrame();
        _painter.Rehearsal.EndFrame(size);
        host.NeedsDraw = host.RasterAllowance.IsOverdrawn || host.RasterOrders.IsShort;
        return patches;
    }

    /// <summary>Makes the next frame a whole one.</summary>
    public void Invalidate() => _damage.Forget();

    public void Dispose()
    {
        RasterCache.Card = null;
        _marks.Restart(default);
        _playback.Dispose();
        _painter.Rehearsal.Dispose();
    }

    private static Scope ScopeOf(Node? node, Viewport viewport) =>
        node is null ? new Scope(viewport.WorldToPixels, 1, false, null) : ScopeOf(node.Parent, viewport).Enter(node);

    /// <summary>The pixels that a node promises to paint opaquely, if it can keep that promise where it stands.</summary>
    private static Rect? OpaquePixels(Node node, Scope scope) =>
        node.OpaqueWithin is { } margin && scope is { Alpha: >= 1, ToPixels: { M12: 0, M21: 0 } toPixels }
            ? node.Rect.Inflated(-margin).Transformed(toPixels).Inflated(RoundingError)
            : null;

    private void Record(GameHost host, SKSizeI size)
    {
        var (root, viewport) = (host.Root, host.Viewport);
        _marks.Restart(size);

        // Branches below order 0 must be drawn before the root, so the lifted ones are found first.
        _lifted.Clear();
        _covers.Clear();
        _lifted.Add(new LiftedBranch(0, root, ScopeOf(null, viewport)));
        Survey(root, 0, isClipped: false, viewport);
        foreach (var branch in _lifted)
        {
            _painter.HiddenPixels = LargestCover(branch.Order);
            DrawBranch(branch.Node, branch.Parent);
        }

        _lifted.Clear();
    }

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
            if (child.OpaqueWithin is not null && !isChildClipped && OpaquePixels(child, ScopeOf(child, viewport)) is { } pixels)
            {
                _covers.Add(new Cover(childOrder, pixels));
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

        if (OpaquePixels(node, scope) is { } opaque)
        {
            _marks.Cover(opaque);
        }

        (_painter.LocalToPixels, _painter.Alpha, _painter.Gray, _painter.View) = scope;
        if (scope.Alpha > 0)
        {
            node.Draw(_painter);
        }

        using var clip = node.ClipsChildren ? _painter.Clip(node.Rect) : default;
        var children = node.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i] is { Active: true, SortingOrder: null } child)
            {
                DrawBranch(child, scope);
            }
        }
    }

    private readonly record struct Scope(Matrix3x2 ToPixels, float Alpha, bool Gray, PanZoomView? View)
    {
        public Scope Enter(Node node) => new(node.LocalToParent * ToPixels, node.IgnoreParentGroups ? node.Alpha : node.Alpha * Alpha,
            Gray || node.GreyScale, node as PanZoomView ?? View);
    }

    private readonly record struct Cover(int Order, Rect Pixels);

    private readonly record struct LiftedBranch(int Order, Node Node, Scope Parent);
}
