using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>Keeps rasterised sprites, and frees those that were not drawn lately once they outgrow a budget.</summary>
internal static class RasterCache
{
    private const int LongestSide = 8192;
    private const long LeastSpareBytes = 16 << 20;

    private static readonly List<Raster> s_rasters = [];
    private static long s_frame;
    private static bool s_grown;

    /// <summary>The graphics card that is drawn with, if any. Rasters move there, so that their pixels are not held twice.</summary>
    public static GRContext? Card
    {
        get;
        set
        {
            if (field != value)
            {
                FreeAll(static _ => true);
                field = value;
            }
        }
    }

    public static Raster Add(Sprite sprite, Vector2 size, SKImage pixels)
    {
        var raster = new Raster(sprite, size, Upload(pixels)) { LastDrawn = s_frame };
        sprite.Rasters.Add(raster);
        s_rasters.Add(raster);
        s_grown = true;
        return raster;
    }

    /// <summary>Of a sprite's rasters for this size on the canvas, the one whose scale is nearest.</summary>
    public static Raster? FindNearest(Sprite sprite, Vector2 size, float pixelsPerUnit)
    {
        var (nearest, least) = (default(Raster), float.MaxValue);
        foreach (var known in sprite.Rasters)
        {
            var distance = Math.Abs(MathF.Log(known.Width / (size.X * pixelsPerUnit)));
            if (known.Size == size && distance < least)
            {
                (nearest, least) = (known, distance);
            }
        }

        nearest?.LastDrawn = s_frame;
        return nearest;
    }

    public static Raster? Find(Sprite sprite, Vector2 size, float pixelsPerUnit)
    {
        var (width, height) = (Pixels(size.X * pixelsPerUnit), Pixels(size.Y * pixelsPerUnit));
        foreach (var known in sprite.Rasters)
        {
            // A stretching sprite's edges depend on its size on the canvas, not only on its pixels.
            if (known.Width == width && known.Height == height && (!sprite.Stretches || Vector2.DistanceSquared(known.Size, size) < 16))
            {
                known.LastDrawn = s_frame;
                return known;
            }
        }

        return null;
    }

    /// <summary>The whole pixels that a length covers.</summary>
    public static int Pixels(float length) => Math.Clamp((int)MathF.Round(length), 1, LongestSide);

    public static void Forget(Sprite sprite) => FreeAll(raster => raster.Owner == sprite);

    public static void EndFrame()
    {
        if (s_grown)
        {
            s_grown = false;
            Trim();
        }

        s_frame++;
    }

    private static SKImage Upload(SKImage pixels)
    {
        // Skia draws what is too large for one texture in tiles, from the pixels.
        if (Card is null || Math.Max(pixels.Width, pixels.Height) > Card.MaxTextureSize
            || pixels.ToTextureImage(Card, mipmapped: false, budgeted: false) is not { } texture)
        {
            return pixels;
        }

        pixels.Dispose();
        return texture;
    }

    private static void Trim()
    {
        var budget = Math.Max(LeastSpareBytes, s_rasters.Where(raster => raster.LastDrawn == s_frame).Sum(raster => raster.Bytes));
        s_rasters.Sort((a, b) => b.LastDrawn.CompareTo(a.LastDrawn));
        FreeAll(IsBeyondBudget);

        bool IsBeyondBudget(Raster raster)
        {
            if (raster.LastDrawn == s_frame)
            {
                return false;
            }

            budget -= raster.Bytes;
            return budget < 0;
        }
    }

    private static void FreeAll(Func<Raster, bool> isDue)
    {
        var due = s_rasters.Where(isDue).ToHashSet();
        s_rasters.RemoveAll(due.Contains);
        foreach (var raster in due)
        {
            raster.Free();
        }
    }
}
