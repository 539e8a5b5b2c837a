/*
 * Holds one rasterised image of a sprite, which RasterCache creates, stamps with the frame of its
 * last use, and frees when trimming.
 */
using Fernhollow.Engine.Drawing.Frames;
using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>A sprite's pixels for one size on the canvas and one on the screen.</summary>
internal sealed class Raster(Sprite owner, Vector2 size, SKImage image)
{
    private SKShader? _tiles;

    public Sprite Owner { get; } = owner;

    public Vector2 Size { get; } = size;

    public SKImage Image { get; } = image;

    public Digest Digest { get; } = new Digest().With(image.UniqueId);

    public int Width { get; } = image.Width;

    public int Height { get; } = image.Height;

    public bool IsOpaque { get; } = image.AlphaType == SKAlphaType.Opaque;

    public bool IsOnCard { get; } = image.IsTextureBacked;

    public long LastDrawn { get; set; }

    /// <summary>
    /// Counts four bytes a pixel, so 512 by 256 pixels weigh 524,288 against the cache's budget.
    /// </summary>
    public long Bytes => 4L * Width * Height;

    public SKShader Tiles =>
        _tiles ??= Image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Linear));

    /// <summary>
    /// The cache drops it from its own list first; leaving the sprite's list here keeps lookups
    /// from returning a disposed image.
    /// </summary>
    public void Free()
    {
        Owner.Rasters.Remove(this);
        _tiles?.Dispose();
        Image.Dispose();
    }
}
