using System.Runtime.CompilerServices;
using Fernhollow.Engine.Drawing.Frames;
using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

// Sprites: how many pixels each is made with, and where those land.
public partial class Painter
{
    /// <summary>The side in pixels below which the copies of a tile would be too many marks.</summary>
    private const int SmallestStampedTile = 32;

    private static readonly SKSamplingOptions s_smooth = new(SKFilterMode.Linear);

    private HashSet<float> _scales = [], _lastScales = [];

    /// <summary>The pixels for a unit, if the node is upright and its scale is at rest or was there in the last frame too.</summary>
    internal float? RestingDensity
    {
        get
        {
            const float Tolerance = 1e-5f, MostMagnified = 8;
            if (LocalToPixels is not { M12: 0, M21: 0, M11: > 0 and var scale } || MathF.Abs(scale + LocalToPixels.M22) > Tolerance
                || View is { IsZooming: true })
            {
                return null;
            }

            var resting = PixelsPerUnit * (View?.Zoom ?? 1);
            if (MathF.Abs(scale - resting) < Tolerance)
            {
                return resting;
            }

            _scales.Add(scale);
            return scale < MostMagnified * PixelsPerUnit && _lastScales.Contains(scale) ? scale : null;
        }
    }

    public void DrawSprite(Sprite sprite, Rect area) => DrawSprite(sprite, area, Color.White);

    /// <summary>Draws a sprite on whole pixels where it is not turned and its scale is at rest, which keeps it crisp and cheap.</summary>
    public void DrawSprite(Sprite sprite, Rect area, Color tint)
    {
        var matrix = LocalToPixels;
        if (Gray && sprite is not Texture)
        {
            // Filtering costs twenty times what copying does, so it is not done anew for each frame.
            Gray = false;
            DrawSprite(sprite.Greyed, area, tint);
            Gray = true;
        }
        else if (RestingDensity is not { } density)
        {
            DrawSprite(sprite, area, tint, Matrix3x2.Identity);
        }
        else if (Shows(area, tint, matrix))
        {
            if (StandIn(sprite, area.Size, density) is { } standIn)
            {
                AddTinted(MarkOver(area, MarkKind.Picture, matrix), standIn, standIn.Digest, tint);
            }
            else if (Rasterised(sprite, area.Size, density) is { } raster)
            {
                var size = new Vector2(raster.Width, raster.Height);
                DrawOnPixels(raster, new Rect(Snapped(Vector2.Transform(area.Center, matrix) - size / 2), size), tint);
            }
        }
    }

    /// <summary>Draws a sprite that moves within the node, such as a limb or a particle, between pixels if need be.</summary>
    public void DrawSprite(Sprite sprite, Rect area, Color tint, Matrix3x2 transform)
    {
        var matrix = transform * LocalToPixels;
        if (!Shows(area, tint, matrix))
        {
            return;
        }

        var density = Density(matrix);
        if ((StandIn(sprite, area.Size, density) ?? Rasterised(sprite, area.Size, density)) is { } raster)
        {
            var isForSkia = IsUpright(matrix) || raster.IsOnCard || Gray || _marks.IsShaped;
            AddTinted(MarkOver(area, isForSkia ? MarkKind.Picture : MarkKind.TurnedPicture, matrix), raster, raster.Digest, tint);
        }
    }

    /// <summary>Repeats a sprite over an area, starting at its upper left corner moved by <paramref name="shift"/>.</summary>
    public void DrawTiled(Sprite sprite, Rect area, Vector2 tileSize, Vector2 shift, Color tint)
    {
        if (!Shows(area, tint, LocalToPixels) || tileSize.X <= 0 || tileSize.Y <= 0)
        {
            return;
        }

        if (RestingDensity is { } density && Math.Min(tileSize.X, tileSize.Y) * density >= SmallestStampedTile)
        {
            if (Rasterised(sprite, tileSize, density) is { } tile)
            {
                StampTiles(tile, area, shift, tint);
            }

            return;
        }

        if (Rasterised(sprite, tileSize, Density(LocalToPixels)) is not { } raster)
        {
            return;
        }

        var texel = new Vector2(tileSize.X / raster.Width, -tileSize.Y / raster.Height);
        var mark = MarkOver(area, MarkKind.Shade, LocalToPixels) with
        {
            Matrix = Matrix3x2.CreateScale(texel) * Matrix3x2.CreateTranslation(area.Min.X + shift.X, area.Max.Y + shift.Y) * LocalToPixels,
            Area = SKRect.Create(-shift.X / texel.X, -shift.Y / texel.Y, area.Width / texel.X, -area.Height / texel.Y),
        };
        AddTinted(mark, raster.Tiles, raster.Digest, tint);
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
            DrawSprite(sprite, area, tint);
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
        if (!Shows(area, tint, LocalToPixels) || tile.Width <= 0 || tile.Height <= 0
            || Rasterised(sprite, tile.Size, Density(LocalToPixels)) is not { } raster)
        {
            return;
        }

        var edge = tile == area ? SKShaderTileMode.Clamp : SKShaderTileMode.Repeat;
        var placing = SKMatrix.CreateScaleTranslation(tile.Width / raster.Width, -tile.Height / raster.Height, tile.Min.X, tile.Max.Y);
        var digest = raster.Digest.With((ulong)effect.Handle).With((uint)RuntimeHelpers.GetHashCode(effect))
            .With(tile.Min.X, tile.Min.Y).With(tile.Width, tile.Height);
        using var picture = raster.Image.ToShader(edge, edge, s_smooth, placing);
        using var uniforms = new SKRuntimeEffectUniforms(effect);
        foreach (var name in effect.Uniforms)
        {
            var value = valueOf(name);
            uniforms[name] = new[] { value.X, value.Y, value.Z, value.W };
            digest = digest.With(value.X, value.Y).With(value.Z, value.W);
        }

        var shader = _marks.Own(effect.ToShader(uniforms, new SKRuntimeEffectChildren(effect) { ["sprite"] = picture }));
        var mark = MarkOver(area, MarkKind.Shade, LocalToPixels) with
        {
            Matrix = LocalToPixels,
            Area = SKRect.Create(area.Min.X, area.Min.Y, area.Width, area.Height),
        };
        AddTinted(mark, shader, digest, tint);
    }

    /// <summary>Draws a raster between two corners that are moved onto whole pixels, so that it meets its neighbours exactly.</summary>
    internal void DrawAbutting(Raster raster, Vector2 lowerLeft, Vector2 upperRight)
    {
        // The origin is rounded apart from the way to each corner, so that at rest every raster keeps its size.
        var origin = Snapped(LocalToPixels.Translation);
        var a = origin + Snapped(Vector2.TransformNormal(lowerLeft, LocalToPixels));
        var b = origin + Snapped(Vector2.TransformNormal(upperRight, LocalToPixels));
        DrawOnPixels(raster, Rect.FromCorners(Vector2.Min(a, b), Vector2.Max(a, b)), Color.White);
    }

    /// <summary>The sprite's pixels, or null if the frame goes without them for now. What is still fading in is hardly missed.</summary>
    internal Raster? Rasterised(Sprite sprite, Vector2 size, float density, bool canWait = false) => sprite is Texture
        ? Orders.Get(sprite, size, density)
        : Orders.Get(sprite, size, density, canWait || Alpha < 1, isUnseen: Alpha < LeastVisibleAlpha);

    private static Vector2 Snapped(Vector2 pixel) => new(MathF.Floor(pixel.X + 0.51f), MathF.Floor(pixel.Y + 0.51f));

    // In software, copies on whole pixels cost a twentieth of what a repeating shader does.
    private void StampTiles(Raster raster, Rect area, Vector2 shift, Color tint)
    {
        using var clip = Clip(area);
        var shown = _marks.Visible;
        var size = new Vector2(raster.Width, raster.Height);
        var origin = Snapped(Vector2.Transform(new Vector2(area.Min.X, area.Max.Y) + shift, LocalToPixels));
        var first = origin + (size * Vector2.Round((shown.Min - origin) / size, MidpointRounding.ToNegativeInfinity));
        for (var y = first.Y; y < shown.Max.Y; y += size.Y)
        {
            for (var x = first.X; x < shown.Max.X; x += size.X)
            {
                DrawOnPixels(raster, new Rect(new Vector2(x, y), size), tint);
            }
        }
    }

    private void DrawOnPixels(Raster raster, Rect pixels, Color tint)
    {
        var isExact = pixels.Size == new Vector2(raster.Width, raster.Height);
        var mark = new Mark(isExact ? MarkKind.Stamp : MarkKind.Picture, _marks.Around(pixels))
        {
            Matrix = Matrix3x2.Identity,
            Area = SKRect.Create(pixels.Min.X, pixels.Min.Y, pixels.Width, pixels.Height),
            IsOpaque = raster.IsOpaque && tint.A * Alpha >= 1 && !_marks.IsNested,
            Seams = isExact ? Seams.Anywhere : Seams.BetweenRows,
        };
        AddTinted(mark, raster, raster.Digest, tint);
    }

    /// <summary>In a view's world, or in a fade, a raster of another scale for as long as the view zooms or the right one is being made.</summary>
    private Raster? StandIn(Sprite sprite, Vector2 size, float density)
    {
        if ((View is null && Alpha >= 1) || RasterCache.Find(sprite, size, density) is not null
            || RasterCache.FindNearest(sprite, size, density) is not { } nearest)
        {
            return null;
        }

        var mustDo = View is { IsZooming: true }
            || (!Orders.Has(sprite, size, density) && !Allowance.TrySpend((long)(size.X * size.Y * density * density)));
        return mustDo || Rasterised(sprite, size, density, canWait: true) is null ? nearest : null;
    }

    /// <summary>Steps of √2 with slack above each, so that a pulse or a pop reuses a raster and does not make one a frame.</summary>
    private float Density(Matrix3x2 matrix)
    {
        var scale = MathF.Max(new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length()) / PixelsPerUnit;
        return PixelsPerUnit * MathF.Pow(2, Math.Clamp(MathF.Ceiling(2 * MathF.Log2(scale / 1.15f)), -4, 6) / 2);
    }
}
