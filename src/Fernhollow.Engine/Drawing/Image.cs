namespace Fernhollow.Engine.Drawing;

/// <summary>How an image's sprite covers its rectangle.</summary>
public enum ImageMode
{
    /// <summary>As large as fits, keeping its aspect. Panels and other stretching sprites fill the rectangle.</summary>
    Fit,
    Stretch,

    /// <summary>As small as covers the rectangle, keeping its aspect; the rest is cut off.</summary>
    Cover,
    Tile,
}

/// <summary>The way an image is revealed as its fill amount grows.</summary>
public enum FillDirection { Right, Left, Up, Down, Clockwise }

/// <summary>A node that shows a sprite, and asks for the sprite's natural size.</summary>
public class Image(Sprite? sprite = null) : Node
{
    public Sprite? Sprite
    {
        get;
        set
        {
            if (Change(ref field, value))
            {
                InvalidateLayout();
            }
        }
    } = sprite;

    /// <summary>Multiplies the sprite's colours.</summary>
    public Color Color { get; set => Change(ref field, value); } = Color.White;

    public ImageMode Mode { get; set => Change(ref field, value); }

    /// <summary>How much of the picture shows, from 0 to 1.</summary>
    public float FillAmount { get; set => Change(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); } = 1;

    public FillDirection FillDirection { get; set => Change(ref field, value); }

    /// <summary>The size of one tile; the sprite's own by default.</summary>
    public Vector2? TileSize { get; set => Change(ref field, value); }

    /// <summary>Moves the tiles, which makes a strip scroll.</summary>
    public Vector2 TileShift { get; set => Change(ref field, value); }

    public Material? Material { get; set => Change(ref field, value); }

    /// <summary>A shape, stretched over the node, outside which nothing of the picture shows.</summary>
    public Sprite? Mask { get; set => Change(ref field, value); }

    /// <summary>Where the sprite lies, about the pivot.</summary>
    public Rect PictureRect
    {
        get
        {
            if (Sprite is not { Stretches: false } picture || Mode is ImageMode.Stretch or ImageMode.Tile)
            {
                return Rect;
            }

            var ratio = Size / picture.Size;
            var size = picture.Size * (Mode == ImageMode.Fit ? Math.Min(ratio.X, ratio.Y) : Math.Max(ratio.X, ratio.Y));
            return new Rect(Rect.Center - size / 2, size);
        }
    }

    /// <summary>What the finished picture is multiplied by.</summary>
    protected virtual Color Tint => Color * (Material?.GetColor(Material.Tint) ?? Color.White);

    protected internal override LayoutSize MeasureWidth() => new(0, Sprite?.Size.X ?? 0);

    protected internal override LayoutSize MeasureHeight() => new(0, Sprite?.Size.Y ?? 0);

    protected internal override void Draw(Painter painter)
    {
        if (Mask is null)
        {
            DrawPicture(painter);
        }
        else
        {
            painter.DrawMasked(Mask, Rect, DrawPicture);
        }
    }

    /// <summary>A value for the material's shader. An image that answers itself can look unlike others with the same material.</summary>
    protected virtual Vector4 ShaderValue(string name) => Material?.GetVector(name) ?? default;

    private void DrawPicture(Painter painter)
    {
        if (Sprite is null || FillAmount <= 0)
        {
            return;
        }

        var area = PictureRect;
        using var crop = Mode == ImageMode.Cover ? painter.Clip(Rect) : default;
        using var fill = FillAmount < 1 ? ClipToFill(painter, area) : default;
        var tileSize = TileSize ?? Sprite.Size;
        var shift = TileShift - tileSize * (Material?.MainTextureOffset ?? default);
        if (Material?.Effect is { } effect)
        {
            var tile = Mode == ImageMode.Tile ? new Rect(new Vector2(area.Min.X, area.Max.Y - tileSize.Y) + shift, tileSize) : area;
            painter.DrawShaded(Sprite, area, tile, Tint, effect, ShaderValue);
        }
        else if (Mode == ImageMode.Tile)
        {
            painter.DrawTiled(Sprite, area, tileSize, shift, Tint);
        }
        else
        {
            painter.DrawSprite(Sprite, area, Tint);
        }
    }

    private Painter.ClipScope ClipToFill(Painter painter, Rect area)
    {
        if (FillDirection == FillDirection.Clockwise)
        {
            return painter.ClipSector(area, 360 * FillAmount);
        }

        var size = area.Size * (FillDirection is FillDirection.Right or FillDirection.Left
            ? new Vector2(FillAmount, 1)
            : new Vector2(1, FillAmount));
        return painter.Clip(new Rect(FillDirection is FillDirection.Right or FillDirection.Up ? area.Min : area.Max - size, size));
    }
}
