using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>
/// A picture that can paint itself at any size. It is rasterised for the pixels it really covers, and the result is kept.
/// </summary>
public abstract class Sprite(string name)
{
    public string Name { get; } = name;

    /// <summary>The natural size in canvas units.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>The point that a figure's joint holds, as a fraction of the size with y up.</summary>
    public virtual Vector2 Pivot => Anchor.Center;

    /// <summary>Whether the picture is made to take any shape, like a panel, and so never keeps its aspect.</summary>
    public virtual bool Stretches => false;

    /// <summary>The picture with left and right exchanged.</summary>
    public Sprite Mirrored => field ??= new MirroredSprite(this, Axis.Horizontal);

    /// <summary>The picture with top and bottom exchanged.</summary>
    public Sprite Flipped => field ??= new MirroredSprite(this, Axis.Vertical);

    /// <summary>Whether the picture never changes, and may be painted while others paint it too.</summary>
    protected internal virtual bool PaintsOnAnyThread => false;

    internal Sprite Greyed => field ??= new GreySprite(this);

    internal List<Raster> Rasters { get; } = [];

    /// <summary>Paints into the rectangle from the origin to <paramref name="size"/>, y down.</summary>
    public abstract void Paint(SKCanvas canvas, Vector2 size);

    /// <summary>The picture at its natural size, or at a multiple of it, with pixels that can be read.</summary>
    public Texture ToTexture(float scale = 1)
    {
        var texture = new Texture((int)MathF.Ceiling(Size.X * scale), (int)MathF.Ceiling(Size.Y * scale), Name);
        using var canvas = new SKCanvas(texture.Bitmap);
        canvas.Scale(scale);
        Paint(canvas, Size);
        return texture;
    }

    public override string ToString() => Name;
}
