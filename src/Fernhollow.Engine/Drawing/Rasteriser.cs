using System.Runtime.InteropServices;
using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>Turns sprites into pixels. A large one is painted in bands, on several cores at once.</summary>
internal static class Rasteriser
{
    private const uint LeastOpaquePixel = 0xff000000;
    private const int PixelsInBand = 250_000;

    /// <param name="size">The sprite's size on the canvas.</param>
    /// <returns>Makes the pixels, on any thread.</returns>
    public static Func<SKImage> Prepare(Sprite sprite, Vector2 size, int width, int height)
    {
        var format = new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        if (sprite.PaintsOnAnyThread)
        {
            return () => Render(Record(sprite, size, format), format);
        }

        // A recording may be played anywhere.
        var picture = Record(sprite, size, format);
        return () => Render(picture, format);
    }

    private static SKImage Render(SKPicture picture, SKImageInfo format)
    {
        using var _ = picture;
        var (width, height) = (format.Width, format.Height);
        using var pixels = SKData.Create(format.BytesSize64);
        var rows = Math.Max(1, PixelsInBand / width);
        if (rows >= height)
        {
            // A parallel loop, however short, would also wait until the other cores have got through all that they have to do.
            PaintBand(picture, format, pixels, 0, height);
        }
        else
        {
            Parallel.For(0, (height + rows - 1) / rows, band =>
                PaintBand(picture, format, pixels, band * rows, Math.Min((band + 1) * rows, height)));
        }

        // Skia copies an image that is declared opaque, where it would blend any other.
        var isOpaque = !MemoryMarshal.Cast<byte, uint>(pixels.AsSpan()).ContainsAnyInRange(0u, LeastOpaquePixel - 1);
        return SKImage.FromPixels(isOpaque ? format.WithAlphaType(SKAlphaType.Opaque) : format, pixels);
    }

    private static SKPicture Record(Sprite sprite, Vector2 size, SKImageInfo format)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(format.Rect);
        canvas.Scale(format.Width / size.X, format.Height / size.Y);
        sprite.Paint(canvas, size);
        return recorder.EndRecording();
    }

    private static void PaintBand(SKPicture picture, SKImageInfo format, SKData pixels, int top, int bottom)
    {
        using var surface = SKSurface.Create(format, pixels.Data);
        surface.Canvas.ClipRect(new SKRect(0, top, format.Width, bottom));
        surface.Canvas.Clear();
        surface.Canvas.DrawPicture(picture);
    }
}
