using Fernhollow.Engine.Controls;
using Fernhollow.Engine.Drawing.Frames;
using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>What a node draws with. Rectangles are the node's own: about its pivot, y up. Opacity and grey are applied for it.</summary>
/// <remarks>It only notes marks. The <see cref="Renderer"/> decides which of them to paint.</remarks>
public sealed partial class Painter
{
    /// <summary>How many pixels smoothing and rounding may reach beyond a shape.</summary>
    private const float Fringe = 1;

    /// <summary>Skia stamps letters of up to this many pixels from a cache, and fills larger ones as shapes.</summary>
    private const float TallestCachedGlyph = 256;

    /// <summary>Of letters folded to less than half a pixel nothing is to be seen, but Windows smears them across their surroundings.</summary>
    private const float ThinnestText = 0.5f;

    private const float LeastVisibleAlpha = 0.5f / byte.MaxValue;

    private static readonly Matrix3x2 s_flip = Matrix3x2.CreateScale(1, -1);

    private readonly MarkList _marks;

    internal Painter(MarkList marks) => _marks = marks;

    internal Matrix3x2 LocalToPixels { get; set; }

    /// <summary>What something opaque will be drawn over.</summary>
    internal Rect HiddenPixels { get; set; }

    internal float PixelsPerUnit { get; private set; }

    internal float Alpha { get; set; }

    internal bool Gray { get; set; }

    /// <summary>The view whose world is being drawn, if any.</summary>
    internal PanZoomView? View { get; set; }

    internal RasterAllowance Allowance { get; private set; } = new();

    internal RasterOrders Orders { get; private set; } = new();

    internal Rehearsal Rehearsal { get; } = new();

    /// <summary>What the window and the open clips leave, in the node's own units.</summary>
    internal Rect VisibleArea => Matrix3x2.Invert(LocalToPixels, out var toLocal) ? _marks.Visible.Transformed(toLocal) : default;

    public void FillRect(Rect area, Color color, float radius = 0)
    {
        if (Shows(area, color, LocalToPixels))
        {
            var showsNoEdge = radius <= 0 && IsUpright(LocalToPixels)
                && area.Transformed(LocalToPixels).Inflated(Fringe).Contains(_marks.Visible);
            _marks.Add(MarkOver(area, MarkKind.Fill, LocalToPixels) with
            {
                Color = ShapeColor(color),
                Extent = Math.Max(0, radius),
                Seams = showsNoEdge ? Seams.Anywhere : Seams.Nowhere,
            });
        }
    }

    /// <summary>Fills glyphs whose baseline starts at a point, or strokes them if a width is given.</summary>
    internal void DrawGlyphs(SKTextBlob glyphs, Vector2 at, Color color, float strokeWidth = 0)
    {
        var box = glyphs.Bounds;
        var ink = new Rect(at + new Vector2(box.Left, -box.Bottom), new Vector2(box.Width, box.Height)).Inflated(strokeWidth / 2);
        var pixels = ink.Transformed(LocalToPixels);
        if (Math.Min(pixels.Width, pixels.Height) < ThinnestText)
        {
            return;
        }

        var shade = ShapeColor(color);
        if (shade.Alpha == 0)
        {
            if (color.A > 0)
            {
                Rehearsal.Add(glyphs, at with { Y = -at.Y }, s_flip * LocalToPixels, shade, strokeWidth);
            }

            return;
        }

        _marks.Add(MarkOver(ink, MarkKind.Glyphs, LocalToPixels) with
        {
            Area = SKRect.Create(at.X, -at.Y, 0, 0),
            Color = shade,
            Extent = strokeWidth,
            Source = glyphs,
            SourceDigest = new Digest().With(glyphs.UniqueId),
            Seams = pixels.Height < TallestCachedGlyph ? Seams.Anywhere : Seams.Nowhere,
        });
    }

    /// <summary>Keeps what is drawn inside an area until the result is disposed.</summary>
    public ClipScope Clip(Rect area) => Begin(MarkOver(area, MarkKind.Clip, LocalToPixels));

    /// <summary>Keeps what is drawn inside a slice that runs clockwise, from twelve o'clock or from an angle after it.</summary>
    public ClipScope ClipSector(Rect area, float degrees, float start = 0)
    {
        var circle = new Rect(area.Center, default).Inflated(area.Size.Length());
        return Begin(MarkOver(circle, MarkKind.ClipSector, LocalToPixels) with { Extent = degrees, Start = start });
    }

    /// <summary>Keeps what <paramref name="draw"/> draws to where a sprite is opaque.</summary>
    public void DrawMasked(Sprite shape, Rect area, Action<Painter> draw)
    {
        if (!Shows(area) || Rasterised(shape, area.Size, Density(LocalToPixels)) is not { } raster)
        {
            return;
        }

        using var layer = Begin(MarkOver(area, MarkKind.Layer, LocalToPixels) with { Color = SKColors.White });
        using var clip = Clip(area);
        draw(this);
        _marks.Add(MarkOver(area, MarkKind.Mask, LocalToPixels) with { Source = raster, SourceDigest = raster.Digest });
    }

    /// <summary>Fades what is drawn within an area as one picture, so that overlapping pieces do not show through each other.</summary>
    /// <remarks>It must be the last thing that the node draws.</remarks>
    public ClipScope FadeAsOne(Rect area)
    {
        if (Alpha is >= 1 or < LeastVisibleAlpha)
        {
            return default;
        }

        var layer = MarkOver(area, MarkKind.Layer, LocalToPixels) with { Color = ShapeColor(Color.White) };
        Alpha = 1;
        return Begin(layer);
    }

    public bool Shows(Rect area) => Shows(area, Color.White, LocalToPixels);

    internal void BeginFrame(float pixelsPerUnit, RasterAllowance allowance, RasterOrders orders)
    {
        (PixelsPerUnit, Allowance, Orders) = (pixelsPerUnit, allowance, orders);
        (_scales, _lastScales) = (_lastScales, _scales);
        _scales.Clear();
    }

    private static bool IsUpright(Matrix3x2 matrix) => matrix is { M12: 0, M21: 0 };

    private Mark MarkOver(Rect area, MarkKind kind, Matrix3x2 matrix) => new(kind, _marks.Around(area.Transformed(matrix).Inflated(Fringe)))
    {
        Matrix = s_flip * matrix,
        Area = SKRect.Create(area.Min.X, -area.Max.Y, area.Width, area.Height),
        Seams = (kind, IsUpright(matrix)) switch
        {
            (MarkKind.Clip, true) or (MarkKind.TurnedPicture, _) => Seams.Anywhere,
            (MarkKind.Picture or MarkKind.Shade, true) => Seams.BetweenRows,
            _ => Seams.Nowhere,
        },
    };

    private void AddTinted(in Mark mark, object source, Digest digest, Color tint)
    {
        var color = tint.WithAlpha(tint.A * Alpha).ToSkia();
        if (color.Alpha > 0)
        {
            _marks.Add(mark with { Source = source, SourceDigest = digest, Color = color, Gray = Gray });
        }
    }

    private ClipScope Begin(Mark mark)
    {
        _marks.Begin(mark);
        return new ClipScope(this);
    }

    private SKColor ShapeColor(Color color)
    {
        if (Gray)
        {
            var light = 0.3f * color.R + 0.59f * color.G + 0.11f * color.B;
            color = new Color(light, light, light, color.A);
        }

        return color.WithAlpha(color.A * Alpha).ToSkia();
    }

    private bool Shows(Rect area, Color color, Matrix3x2 matrix)
    {
        var pixels = area.Transformed(matrix).Intersect(_marks.Visible);
        return color.A * Alpha > 0 && area is { Width: > 0, Height: > 0 } && pixels is { Width: > 0, Height: > 0 }
            && !HiddenPixels.Contains(pixels);
    }

    /// <summary>Ends a clip when it is disposed.</summary>
    public readonly ref struct ClipScope(Painter? painter)
    {
        public void Dispose() => painter?._marks.End();
    }
}
