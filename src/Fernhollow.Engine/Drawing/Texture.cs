using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>A sprite made of pixels that can be read, written, decoded and encoded. Rows count from the bottom.</summary>
public sealed class Texture : Sprite
{
    private Texture(SKBitmap bitmap, string name) : base(name) => Bitmap = bitmap;

    public Texture(int width, int height, string name = "") : this(new SKBitmap(width, height), name) => Bitmap.Erase(SKColors.Transparent);

    public int Width => Bitmap.Width;

    public int Height => Bitmap.Height;

    public override Vector2 Size => new(Width, Height);

    /// <summary>False shows enlarged pixels as squares.</summary>
    public bool Smooth { get; init; } = true;

    internal SKBitmap Bitmap { get; }

    /// <summary>Reads a PNG or JPEG file's bytes; null if they are no picture.</summary>
    public static Texture? Decode(byte[] bytes, string name = "")
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        return codec is not null && SKBitmap.Decode(codec) is { } bitmap ? new Texture(bitmap, name) : null;
    }

    /// <summary>A place outside the texture gives the nearest pixel inside.</summary>
    public Color GetPixel(int x, int y) =>
        Color.From(Bitmap.GetPixel(Math.Clamp(x, 0, Width - 1), Math.Clamp(Height - 1 - y, 0, Height - 1)));

    /// <summary>The blend of the four pixels around a point that is given as fractions of the size.</summary>
    public Color GetPixelBilinear(float u, float v)
    {
        var (x, y) = ((int)MathF.Floor(u * Width), (int)MathF.Floor(v * Height));
        Color Line(int row) => Color.Lerp(GetPixel(x, row), GetPixel(x + 1, row), u * Width - x);
        return Color.Lerp(Line(y), Line(y + 1), v * Height - y);
    }

    public void SetPixel(int x, int y, Color color)
    {
        Bitmap.SetPixel(x, Height - 1 - y, color.ToSkia());
        if (Rasters.Count > 0)
        {
            RasterCache.Forget(this);
        }
    }

    public byte[] EncodePng() => Encode(SKEncodedImageFormat.Png, 100);

    public byte[] EncodeJpeg(int quality = 75) => Encode(SKEncodedImageFormat.Jpeg, quality);

    public override void Paint(SKCanvas canvas, Vector2 size)
    {
        using var image = SKImage.FromBitmap(Bitmap);
        var sampling = Smooth ? new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear) : new(SKFilterMode.Nearest);
        canvas.DrawImage(image, SKRect.Create(size.X, size.Y), sampling);
    }

    private byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        using var data = Bitmap.Encode(format, quality);
        return data.ToArray();
    }
}
