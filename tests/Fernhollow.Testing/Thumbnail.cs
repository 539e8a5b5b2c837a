using SkiaSharp;

namespace Fernhollow.Testing;

/// <summary>A picture small enough to be kept, and large enough to show that something looks different.</summary>
public static class Thumbnail
{
    /// <summary>So small that the letters, which each system draws in its own way, weigh little.</summary>
    private const int LongSide = 32;

    /// <summary>Without loss, which would make much of little differences.</summary>
    private const int Quality = 100;

    /// <param name="picture">The file of a whole picture.</param>
    /// <param name="viewport">What the picture shows.</param>
    /// <param name="blanks">What chance draws anew in every run.</param>
    public static byte[] Of(string picture, Viewport viewport, IEnumerable<Node> blanks)
    {
        using var whole = SKBitmap.Decode(picture);
        using var canvas = new SKCanvas(whole);
        using var paint = new SKPaint();
        paint.Color = SKColors.Gray;
        foreach (var bounds in blanks.Select(node => node.WorldBounds))
        {
            var (from, to) = (viewport.ToPixels(bounds.Min), viewport.ToPixels(bounds.Max));
            canvas.DrawRect(new SKRect(from.X, to.Y, to.X, from.Y), paint);
        }

        var scale = (float)LongSide / Math.Max(whole.Width, whole.Height);
        var size = new SKImageInfo((int)(whole.Width * scale), (int)(whole.Height * scale));
        using var small = whole.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var data = small.Encode(SKEncodedImageFormat.Webp, Quality);
        return data.ToArray();
    }

    /// <summary>The largest difference of a channel in any place, from 0 to 1; 1 if the sizes differ.</summary>
    public static float Difference(byte[] one, byte[] other)
    {
        using var a = SKBitmap.Decode(one);
        using var b = SKBitmap.Decode(other);
        return a.Info.Size != b.Info.Size ? 1 : a.Pixels.Zip(b.Pixels, Distance).Max() / (float)byte.MaxValue;

        static int Distance(SKColor x, SKColor y) =>
            Math.Max(Math.Abs(x.Red - y.Red), Math.Max(Math.Abs(x.Green - y.Green), Math.Abs(x.Blue - y.Blue)));
    }
}
