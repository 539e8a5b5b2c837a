namespace Fernhollow.Foundation.Ui.Images;

/// <summary>A simple, sliced, tiled or filled image; a simple one is an endless strip of copies that slides sideways.</summary>
/// <remarks>The strip expects the pivot on the left edge, and leaves it to a parent to crop the copies that stick out.</remarks>
public partial class UVImage : Node
{
    private const float LeastFill = 0.001f, LeastMultiplier = 0.01f;

    /// <summary>How far a copy reaches under the next, or their edges, each rounded to a pixel, might leave a gap.</summary>
    private const float Overlap = 4;

    private (Sprite Source, Texture Pixels)? _texture;

    public UVImage(Sprite? sprite = null)
    {
        Sprite = sprite;
        Pivot = Anchor.Left;
    }

    /// <summary>How the sprite covers the rectangle.</summary>
    public enum Type { Simple, Sliced, Tiled, Filled }

    /// <summary>The way that a filled image is revealed.</summary>
    public enum FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 }

    /// <summary>Where a horizontal fill starts.</summary>
    public enum OriginHorizontal { Left, Right }

    /// <summary>Where a vertical fill starts.</summary>
    public enum OriginVertical { Bottom, Top }

    /// <summary>The corner that a quarter fill turns about.</summary>
    public enum Origin90 { BottomLeft, TopLeft, TopRight, BottomRight }

    /// <summary>The edge that a half fill turns about.</summary>
    public enum Origin180 { Bottom, Left, Top, Right }

    /// <summary>The edge that a full turn starts at.</summary>
    public enum Origin360 { Bottom, Right, Top, Left }

    public Sprite? Sprite { get; set => ChangeLayout(ref field, value); }

    /// <summary>Shown in place of <see cref="Sprite"/> while it is set.</summary>
    public Sprite? OverrideSprite { get; set => ChangeLayout(ref field, value); }

    public Color Color { get; set => Change(ref field, value); } = Color.White;

    public Material? Material { get; set => Change(ref field, value); }

    public Type ImageType { get; set => ChangeLayout(ref field, value); }

    /// <summary>How far the strip has slid to the left.</summary>
    public float MoveOffsetX { get; set => Change(ref field, value); }

    /// <summary>A fixed head start on top of <see cref="MoveOffsetX"/>.</summary>
    public float OffsetX { get; set => Change(ref field, value); }

    public bool PreserveAspect { get; set => Change(ref field, value); }

    /// <summary>The sprite's rim, which slicing and tiling leave at its size.</summary>
    public Insets Border { get; set => ChangeLayout(ref field, value); }

    public bool FillCenter { get; set => Change(ref field, value); } = true;

    /// <summary>Shrinks borders and tiles.</summary>
    public float PixelsPerUnitMultiplier { get; set => Change(ref field, Math.Max(LeastMultiplier, value)); } = 1;

    public FillMethod Method
    {
        get;
        set => FillOrigin = Change(ref field, value) ? 0 : FillOrigin;
    } = FillMethod.Radial360;

    /// <summary>A member of the method's own origin enumeration; any other number counts as 0.</summary>
    public int FillOrigin { get; set => Change(ref field, value < 0 || value > (Method < FillMethod.Radial90 ? 1 : 3) ? 0 : value); }

    public float FillAmount { get; set => Change(ref field, Math.Clamp(value, 0, 1)); } = 1;

    public bool FillClockwise { get; set => Change(ref field, value); } = true;

    /// <summary>The opacity that the sprite needs under the pointer to be hit.</summary>
    public float AlphaHitTestMinimumThreshold { get; set; }

    public float EventAlphaThreshold { get => 1 - AlphaHitTestMinimumThreshold; set => AlphaHitTestMinimumThreshold = 1 - value; }

    public bool HasBorder => Border != default;

    /// <summary>The pixels of the sprite on show.</summary>
    public Texture? MainTexture => ActiveSprite is { } sprite ? PixelsOf(sprite) : null;

    private Sprite? ActiveSprite => OverrideSprite ?? Sprite;

    private bool IsCutUp => ImageType == Type.Tiled || (ImageType == Type.Sliced && HasBorder);

    private Vector2 PreferredSize => ActiveSprite is null ? default
        : ImageType is Type.Sliced or Type.Tiled && HasBorder ? new Vector2(Border.Horizontal, Border.Vertical)
        : ActiveSprite.Size;

    public void SetNativeSize() => Size = ActiveSprite?.Size ?? Size;

    public override bool Contains(Vector2 local) => base.Contains(local) && IsRaycastLocationValid(local);

    public bool IsRaycastLocationValid(Vector2 local)
    {
        if (AlphaHitTestMinimumThreshold is <= 0 or > 1 || ActiveSprite is not { } sprite)
        {
            return AlphaHitTestMinimumThreshold <= 1;
        }

        var share = IsCutUp ? SpritePoint(sprite, local) / sprite.Size : (local - PictureRect().Min) / PictureRect().Size;
        return PixelsOf(sprite).GetPixelBilinear(share.X, share.Y).A >= AlphaHitTestMinimumThreshold;
    }

    protected override LayoutSize MeasureWidth() => new(0, PreferredSize.X);

    protected override LayoutSize MeasureHeight() => new(0, PreferredSize.Y);

    protected override void Draw(Painter painter)
    {
        if (ActiveSprite is not { } sprite)
        {
            painter.FillRect(Rect, Color);
        }
        else if (ImageType == Type.Filled)
        {
            DrawFilled(painter, sprite);
        }
        else if (IsCutUp)
        {
            DrawPieces(painter, sprite);
        }
        else
        {
            DrawStrip(painter, sprite);
        }
    }

    private Texture PixelsOf(Sprite sprite)
    {
        if (_texture?.Source != sprite)
        {
            _texture = (sprite, sprite as Texture ?? sprite.ToTexture());
        }

        return _texture.Value.Pixels;
    }

    private Rect PictureRect()
    {
        if (!PreserveAspect || ImageType == Type.Sliced || ActiveSprite is not { } sprite)
        {
            return Rect;
        }

        var size = sprite.Size * Math.Min(Width / sprite.Size.X, Height / sprite.Size.Y);
        return new Rect(-Pivot * size, size);
    }

    private void DrawStrip(Painter painter, Sprite sprite)
    {
        var picture = PictureRect();
        var offset = MoveOffsetX + OffsetX;
        var step = picture.Max.X;
        for (var x = -((offset % step + step) % step); step > 0 && x < Width; x += step)
        {
            var copy = new Rect(picture.Min with { X = x }, new Vector2(step + Overlap, picture.Height));
            painter.DrawSprite(sprite, copy, copy, Color, Material);
        }
    }

    private void DrawFilled(Painter painter, Sprite sprite)
    {
        if (FillAmount >= LeastFill)
        {
            using var clip = FillAmount < 1 ? ClipToFill(painter, PictureRect()) : default;
            painter.DrawSprite(sprite, PictureRect(), PictureRect(), Color, Material);
        }
    }

    private Painter.ClipScope ClipToFill(Painter painter, Rect area)
    {
        if (Method is FillMethod.Horizontal or FillMethod.Vertical)
        {
            var size = area.Size * (Method == FillMethod.Horizontal ? Axis.Horizontal : Axis.Vertical).With(Vector2.One, FillAmount);
            return painter.Clip(new Rect(FillOrigin == 0 ? area.Min : area.Max - size, size));
        }

        // Angles count clockwise from twelve o'clock.
        var (hub, start, whole) = Method switch
        {
            FillMethod.Radial90 => (TurnedToOrigin(Anchor.BottomLeft), 90 * FillOrigin, 90),
            FillMethod.Radial180 => (TurnedToOrigin(Anchor.Bottom), 90 * FillOrigin - 90, 180),
            _ => (Anchor.Center, 180 - 90 * FillOrigin, 360),
        };
        var sweep = whole * FillAmount;
        var around = area with { Min = area.Min + area.Size * (hub - Anchor.Center) };
        return painter.ClipSector(around, sweep, FillClockwise ? start : start + whole - sweep);
    }

    private Vector2 TurnedToOrigin(Vector2 anchor) =>
        Vector2.Transform(anchor, Matrix3x2.CreateRotation(-FillOrigin * MathF.PI / 2, Anchor.Center));
}
