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

    internal SKBitmap Bitmap { get; }

    /// <summary>Reads a PNG or JPEG file's bytes; null if they are no picture.</summary>
    public static Texture? Decode(byte[] bytes, string name = "")
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        return codec is not null && SKBitmap.Decode(codec) is { } bitmap ? new Texture(bitmap, name) : null;
    }

    /// <summary>A place outside the texture gives the nearest pixel inside.</summary>
    public Color GetPixel(int x, int y) => Color.From(Bitmap.GetPixel(Math.Clamp(x, 0, Width - 1), Math.Clamp(Height - 1 - y, 0, Height - 1)));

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
        canvas.DrawImage(image, SKRect.Create(size.X, size.Y), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    private byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        using var data = Bitmap.Encode(format, quality);
        return data.ToArray();
    }
}
