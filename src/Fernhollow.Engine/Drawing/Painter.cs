using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>What a node draws with. Rectangles are the node's own: about its pivot, y up. Opacity and grey are applied for it.</summary>
public sealed class Painter : IDisposable
{
    private const int MostFilters = 256;

    private static readonly SKSamplingOptions s_exact = new(SKFilterMode.Nearest), s_smooth = new(SKFilterMode.Linear);
    private static readonly Matrix3x2 s_flip = Matrix3x2.CreateScale(1, -1);

    private readonly SKPaint _imagePaint = new();
    private readonly SKPaint _shapePaint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private readonly Dictionary<(SKColor Tint, bool Gray), SKColorFilter> _filters = [];
    private (SKColor Tint, bool Gray) _imageLook = (SKColors.White, false);
    private HashSet<float> _scales = [], _lastScales = [];
    private SKCanvas? _canvas;

    // Most sprites are drawn plainly on whole pixels, and each call into Skia that they can spare is felt.
    private bool _isMatrixReset;

    internal SKCanvas Canvas
    {
        get => _canvas ?? throw new InvalidOperationException("Nothing is being drawn.");
        set => (_canvas, _isMatrixReset) = (value, false);
    }

    internal Matrix3x2 LocalToPixels { get; set; }

    internal Rect VisiblePixels { get; set; }

    /// <summary>What something opaque will be drawn over.</summary>
    internal Rect HiddenPixels { get; set; }

    internal float PixelsPerUnit { get; set; }

    internal float Alpha { get; set; }

    internal bool Gray { get; set; }

    public void DrawSprite(Sprite sprite, Rect area) => DrawSprite(sprite, area, Color.White);

    /// <summary>Draws a sprite on whole pixels where it is not turned and its scale is at rest, which keeps it crisp and cheap.</summary>
    public void DrawSprite(Sprite sprite, Rect area, Color tint)
    {
        var matrix = LocalToPixels;
        if (RestingDensity(matrix) is not { } density)
        {
            DrawSprite(sprite, area, tint, Matrix3x2.Identity);
        }
        else if (Shows(area, tint, matrix))
        {
            var raster = RasterCache.Get(sprite, area.Size, density);
            var corner = Vector2.Transform(area.Center, matrix) - new Vector2(raster.Width, raster.Height) / 2;
            var paint = tint == Color.White && Alpha == 1 && !Gray ? null : ImagePaint(tint);
            ResetMatrix();
            Canvas.DrawImage(raster.Image, MathF.Floor(corner.X + 0.51f), MathF.Floor(corner.Y + 0.51f), s_exact, paint);
        }
    }

    /// <summary>Draws a sprite that moves within the node, such as a limb or a particle, between pixels if need be.</summary>
    public void DrawSprite(Sprite sprite, Rect area, Color tint, Matrix3x2 transform)
    {
        var matrix = transform * LocalToPixels;
        if (Shows(area, tint, matrix))
        {
            var raster = RasterCache.Get(sprite, area.Size, Density(matrix));
            SetMatrix(s_flip * matrix);
            Canvas.DrawImage(raster.Image, Flipped(area), s_smooth, ImagePaint(tint));
        }
    }

    /// <summary>Repeats a sprite over an area, starting at its upper left corner moved by <paramref name="shift"/>.</summary>
    public void DrawTiled(Sprite sprite, Rect area, Vector2 tileSize, Vector2 shift, Color tint)
    {
        if (!Shows(area, tint, LocalToPixels) || tileSize.X <= 0 || tileSize.Y <= 0)
        {
            return;
        }

        var raster = RasterCache.Get(sprite, tileSize, Density(LocalToPixels));
        var texel = new Vector2(tileSize.X / raster.Width, -tileSize.Y / raster.Height);
        SetMatrix(Matrix3x2.CreateScale(texel) * Matrix3x2.CreateTranslation(area.Min.X + shift.X, area.Max.Y + shift.Y) * LocalToPixels);
        var paint = ImagePaint(tint);
        paint.Shader = raster.Tiles;
        Canvas.DrawRect(-shift.X / texel.X, -shift.Y / texel.Y, area.Width / texel.X, -area.Height / texel.Y, paint);
        paint.Shader = null;
    }

    /// <summary>Draws a sprite with a material's tint and shader.</summary>
    /// <param name="tile">Where one copy of the sprite lies; it is repeated if that is not the whole area.</param>
    public void DrawSprite(Sprite sprite, Rect area, Rect tile, Color tint, Material? material)
    {
        tint *= material?.GetColor(Material.Tint) ?? Color.White;
        if (material?.Effect is { } effect)
        {
            DrawShaded(sprite, area, tile, tint, effect, material.GetVector);
        }
        else if (tile == area)
        {
            DrawSprite(sprite, area, tint, Matrix3x2.Identity);
        }
        else
        {
            DrawTiled(sprite, area, tile.Size, new Vector2(tile.Min.X - area.Min.X, tile.Max.Y - area.Max.Y), tint);
        }
    }

    /// <summary>Draws a sprite through a material's shader, whose coordinates are the node's own.</summary>
    /// <param name="tile">Where one copy of the sprite lies; it is repeated if that is not the whole area.</param>
    /// <param name="valueOf">Gives each of the shader's uniforms by its name.</param>
    internal void DrawShaded(Sprite sprite, Rect area, Rect tile, Color tint, SKRuntimeEffect effect, Func<string, Vector4> valueOf)
    {
        if (!Shows(area, tint, LocalToPixels) || tile.Width <= 0 || tile.Height <= 0)
        {
            return;
        }

        var raster = RasterCache.Get(sprite, tile.Size, Density(LocalToPixels));
        var edge = tile == area ? SKShaderTileMode.Clamp : SKShaderTileMode.Repeat;
        var placing = SKMatrix.CreateScaleTranslation(tile.Width / raster.Width, -tile.Height / raster.Height, tile.Min.X, tile.Max.Y);
        using var picture = raster.Image.ToShader(edge, edge, s_smooth, placing);
        using var uniforms = new SKRuntimeEffectUniforms(effect);
        foreach (var name in effect.Uniforms)
        {
            var value = valueOf(name);
            uniforms[name] = new[] { value.X, value.Y, value.Z, value.W };
        }

        using var shader = effect.ToShader(uniforms, new SKRuntimeEffectChildren(effect) { ["sprite"] = picture });
        SetMatrix(LocalToPixels);
        var paint = ImagePaint(tint);
        paint.Shader = shader;
        Canvas.DrawRect(area.Min.X, area.Min.Y, area.Width, area.Height, paint);
        paint.Shader = null;
    }

    public void FillRect(Rect area, Color color, float radius = 0)
    {
        if (!Shows(area, color, LocalToPixels))
        {
            return;
        }

        var canvas = FlippedCanvas();
        if (radius > 0)
        {
            canvas.DrawRoundRect(Flipped(area), radius, radius, ShapePaint(color));
        }
        else
        {
            canvas.DrawRect(Flipped(area), ShapePaint(color));
        }
    }

    public void DrawLine(Vector2 from, Vector2 to, float width, Color color) =>
        FlippedCanvas().DrawLine(from.X, -from.Y, to.X, -to.Y, ShapePaint(color, width));

    /// <summary>The Skia canvas about the node's pivot with y down, for what the methods above cannot draw.</summary>
    public SKCanvas FlippedCanvas()
    {
        SetMatrix(s_flip * LocalToPixels);
        return Canvas;
    }

    /// <summary>The shared paint for <see cref="FlippedCanvas"/>: a fill, or a stroke if a width is given.</summary>
    public SKPaint ShapePaint(Color color, float strokeWidth = 0)
    {
        if (Gray)
        {
            var light = 0.3f * color.R + 0.59f * color.G + 0.11f * color.B;
            color = new Color(light, light, light, color.A);
        }

        _shapePaint.Color = color.WithAlpha(color.A * Alpha).ToSkia();
        _shapePaint.IsStroke = strokeWidth > 0;
        _shapePaint.StrokeWidth = strokeWidth;
        return _shapePaint;
    }

    /// <summary>Keeps what is drawn inside an area until the result is disposed.</summary>
    public ClipScope Clip(Rect area)
    {
        Canvas.Save();
        FlippedCanvas().ClipRect(Flipped(area));
        return new ClipScope(this);
    }

    /// <summary>Keeps what is drawn inside a slice that runs clockwise, from twelve o'clock or from an angle after it.</summary>
    public ClipScope ClipSector(Rect area, float degrees, float start = 0)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(area.Center.X, -area.Center.Y);
        builder.ArcTo(Flipped(new Rect(area.Center, default).Inflated(area.Size.Length())), start - 90, degrees, false);
        builder.Close();
        using var sector = builder.Detach();
        Canvas.Save();
        FlippedCanvas().ClipPath(sector, antialias: true);
        return new ClipScope(this);
    }

    /// <summary>Keeps what <paramref name="draw"/> draws to where a sprite is opaque.</summary>
    public void DrawMasked(Sprite shape, Rect area, Action<Painter> draw)
    {
        if (!Shows(area))
        {
            return;
        }

        FlippedCanvas().SaveLayer(Flipped(area), null);
        Canvas.ClipRect(Flipped(area));
        draw(this);
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn };
        FlippedCanvas().DrawImage(RasterCache.Get(shape, area.Size, Density(LocalToPixels)).Image, Flipped(area), s_smooth, cut);
        Restore();
    }

    /// <summary>Fades what is drawn within an area as one picture, so that overlapping pieces do not show through each other.</summary>
    /// <remarks>It must be the last thing that the node draws.</remarks>
    public ClipScope FadeAsOne(Rect area)
    {
        if (Alpha >= 1)
        {
            return default;
        }

        FlippedCanvas().SaveLayer(Flipped(area), ShapePaint(Color.White));
        Alpha = 1;
        return new ClipScope(this);
    }

    public bool Shows(Rect area) => Shows(area, Color.White, LocalToPixels);

    public void Dispose()
    {
        _imagePaint.Dispose();
        _shapePaint.Dispose();
        DropFilters();
    }

    internal void BeginFrame()
    {
        (_scales, _lastScales) = (_lastScales, _scales);
        _scales.Clear();
    }

    private static SKRect Flipped(Rect area) => SKRect.Create(area.Min.X, -area.Max.Y, area.Width, area.Height);

    private static SKColorFilter CreateFilter(SKColor tint, bool gray)
    {
        var (r, g, b) = (tint.Red / 255f, tint.Green / 255f, tint.Blue / 255f);
        return gray
            ? SKColorFilter.CreateColorMatrix(
                [
                    0.3f * r, 0.59f * r, 0.11f * r, 0, 0,
                    0.3f * g, 0.59f * g, 0.11f * g, 0, 0,
                    0.3f * b, 0.59f * b, 0.11f * b, 0, 0,
                    0, 0, 0, 1, 0,
                ])
            : SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
    }

    private bool Shows(Rect area, Color color, Matrix3x2 matrix)
    {
        var pixels = area.Transformed(matrix);
        return color.A * Alpha > 0 && area is { Width: > 0, Height: > 0 } && pixels.Overlaps(VisiblePixels)
            && !HiddenPixels.Encloses(pixels.Intersect(VisiblePixels));
    }

    /// <summary>The pixels for a unit, if the matrix is upright and its scale is the canvas's or was there in the last frame too.</summary>
    private float? RestingDensity(Matrix3x2 matrix)
    {
        const float Tolerance = 1e-5f, MostMagnified = 8;
        if (matrix is not { M12: 0, M21: 0, M11: > 0 and var scale } || MathF.Abs(scale + matrix.M22) > Tolerance)
        {
            return null;
        }

        if (MathF.Abs(scale - PixelsPerUnit) < Tolerance)
        {
            return PixelsPerUnit;
        }

        _scales.Add(scale);
        return scale < MostMagnified * PixelsPerUnit && _lastScales.Contains(scale) ? scale : null;
    }

    /// <summary>Steps of √2 with slack above each, so that a pulse or a pop reuses a raster and does not make one a frame.</summary>
    private float Density(Matrix3x2 matrix)
    {
        var scale = MathF.Max(new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length()) / PixelsPerUnit;
        return PixelsPerUnit * MathF.Pow(2, Math.Clamp(MathF.Ceiling(2 * MathF.Log2(scale / 1.15f)), -4, 6) / 2);
    }

    private void SetMatrix(Matrix3x2 m)
    {
        Canvas.SetMatrix(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
        _isMatrixReset = false;
    }

    private void ResetMatrix()
    {
        if (!_isMatrixReset)
        {
            Canvas.ResetMatrix();
            _isMatrixReset = true;
        }
    }

    private void Restore()
    {
        Canvas.Restore();
        _isMatrixReset = false;
    }

    private SKPaint ImagePaint(Color tint)
    {
        var look = (Tint: tint.WithAlpha(1).ToSkia(), Gray);
        if (look != _imageLook)
        {
            _imageLook = look;
            _imagePaint.ColorFilter = look == (SKColors.White, false) ? null : Filter(look);
        }

        _imagePaint.Color = Color.White.WithAlpha(tint.A * Alpha).ToSkia();
        return _imagePaint;
    }

    private SKColorFilter Filter((SKColor Tint, bool Gray) look)
    {
        if (!_filters.TryGetValue(look, out var filter))
        {
            if (_filters.Count >= MostFilters)
            {
                DropFilters();
            }

            _filters[look] = filter = CreateFilter(look.Tint, look.Gray);
        }

        return filter;
    }

    private void DropFilters()
    {
        foreach (var filter in _filters.Values)
        {
            filter.Dispose();
        }

        _filters.Clear();
    }

    /// <summary>Ends a clip when it is disposed.</summary>
    public readonly ref struct ClipScope(Painter? painter)
    {
        public void Dispose() => painter?.Restore();
    }
}
