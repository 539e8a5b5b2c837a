namespace Fernhollow.Foundation.Ui.Images;

/// <summary>An image that recolours its sprite with <see cref="Image.Color"/>, so that one sprite serves in many colours.</summary>
public class AdvancedImage(Sprite? sprite = null) : Image(sprite)
{
    public RenderMode RenderMode { get; set => Rekey(ref field, value); }

    /// <summary>Whether brightness, saturation and contrast count.</summary>
    public bool ColorCorrection { get; set => Rekey(ref field, value); }

    /// <summary>How many colours shade the picture: the main one, then the dark one, then the middle one.</summary>
    public int DepthColors { get; set => Rekey(ref field, value); } = 1;

    /// <summary>Derives the dark and middle colours from the main one.</summary>
    public bool AutoDepthColors { get; set => Change(ref field, value); }

    public Color ColorDark { get => DerivesShade(2) ? Shade(Color, 1) : field; set => Change(ref field, value); } = Color.White;

    public Color ColorMid { get => DerivesShade(3) ? Shade(Color, 0.5f) : field; set => Change(ref field, value); } = Color.White;

    /// <summary>Blends each colour towards its gradient colour across the image.</summary>
    public bool Gradient { get; set => Change(ref field, value); }

    /// <summary>Degrees clockwise from left-to-right.</summary>
    public float GradientDirection { get; set => Change(ref field, value); }

    public Color ColorMainGradient { get; set => Change(ref field, value); } = Color.White;

    public Color ColorDarkGradient
    {
        get => Gradient && DerivesShade(2) ? Shade(ColorMainGradient, 1) : field;
        set => Change(ref field, value);
    } = Color.White;

    public Color ColorMidGradient
    {
        get => Gradient && DerivesShade(3) ? Shade(ColorMainGradient, 0.5f) : field;
        set => Change(ref field, value);
    } = Color.White;

    /// <summary>The colour that <see cref="RenderMode.TintReplace"/> replaces.</summary>
    public Color ColorTintSelect { get; set => Change(ref field, value); } = Color.White;

    /// <summary>How closely hue, saturation and value must match the selected colour, and how much a partial match is boosted.</summary>
    public Vector4 TintStrictness_Boost { get; set => Change(ref field, value); } = Vector4.UnitW;

    public float Brightness { get; set => Change(ref field, value); }

    public float Saturation { get; set => Change(ref field, value); }

    public float Contrast { get; set => Change(ref field, value); }

    /// <summary>The sprite's lightness that gets the dark colour.</summary>
    public float RangeDark { get; set => Change(ref field, value); }

    /// <summary>The sprite's lightness that gets the main colour.</summary>
    public float RangeBright { get; set => Change(ref field, value); } = 1;

    protected override Color Tint => RenderMode == RenderMode.Default ? base.Tint : Material?.GetColor(Material.Tint) ?? Color.White;

    protected override Vector4 ShaderValue(string name) => name switch
    {
        "Main" => Color.ToVector(),
        "Dark" => ColorDark.ToVector(),
        "Mid" => ColorMid.ToVector(),
        "MainGradient" => ColorMainGradient.ToVector(),
        "DarkGradient" => ColorDarkGradient.ToVector(),
        "MidGradient" => ColorMidGradient.ToVector(),
        "Gradient" => Gradient ? GradientLine() : default,
        "Range" => new Vector4(RangeDark, RangeBright, 0, 0),
        "Correction" => new Vector4(Brightness, Saturation + 1, (Contrast + 1) / 2, 0),
        "Selected" => ColorTintSelect.ToHsv().ToVector(),
        "Strictness" => TintStrictness_Boost,
        _ => base.ShaderValue(name),
    };

    /// <summary>A shadow as a painter mixes it: darker, and turned away from yellow towards red or blue.</summary>
    private static Color Shade(Color color, float depth)
    {
        var (r, g, b, _) = color.GetPureHue();
        var side = g - 1.25f * r;
        var reach = Math.Clamp(2 * b + g + 5 * Math.Abs(r - 0.8f) - 1, 0, 1);
        var shift = depth * side / (Math.Abs(side) + 0.0001f) * 0.1f * (0.8f * b + r + 1.15f * g - 1) * reach;
        return color.ChangeHV(shift, Math.Abs(2 * shift) + 1 - 0.2f * depth);
    }

    private bool DerivesShade(int colors) =>
        AutoDepthColors && DepthColors >= colors && RenderMode is not (RenderMode.Default or RenderMode.TintReplace);

    private Vector4 GradientLine()
    {
        var (sin, cos) = MathF.SinCos(-float.DegreesToRadians(GradientDirection));
        var direction = new Vector2(cos, sin);
        var extent = Vector2.Dot(Vector2.Abs(direction), PictureRect.Size);
        return new Vector4(direction, Vector2.Dot(PictureRect.Center, direction) - extent / 2, 1 / extent);
    }

    private void Rekey<T>(ref T value, T next)
    {
        if (Change(ref value, next))
        {
            Material = MaterialCache.GetMaterial(new MaterialProperties(RenderMode, DepthColors, ColorCorrection));
        }
    }
}
