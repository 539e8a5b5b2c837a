using SkiaSharp;

namespace Fernhollow.Game.Ui.Kit;

/// <summary>How a rounded, outlined surface looks.</summary>
/// <param name="Fill">The colour of the face.</param>
/// <param name="Radius">The corners' radius; a large one makes a pill.</param>
public sealed record PlateLook(Shade Fill, float Radius)
{
    public Color Edge { get; init; } = Palette.Ink;

    public float EdgeWidth { get; init; } = 7;

    /// <summary>The depth of the dark side that shows below the face.</summary>
    public float Lip { get; init; }

    /// <summary>How far the face is pressed down onto its lip.</summary>
    public float Sunk { get; init; }

    public bool Shines { get; init; }
}

/// <summary>The surface of a panel, card or button: a sprite that takes any size.</summary>
public sealed class Plate(PlateLook look) : Sprite(nameof(Plate))
{
    public static readonly Plate Wood = new(new(Palette.Wood, 76) { Lip = 14 });
    public static readonly Plate Paper = new(new(Palette.Paper, 44) { EdgeWidth = 6 });
    public static readonly Plate Card = new(new(Palette.Cream, 36) { Edge = Palette.Line, EdgeWidth = 5 });
    public static readonly Plate CardSelected = new(new(new Shade(0xf6ffe0, 0xe2f5b8), 36) { Edge = Palette.Green.Bottom, EdgeWidth = 8 });
    public static readonly Plate CardSpecial = new(new(new Shade(0xfff9d6, 0xffe9a0), 36) { Edge = Palette.Gold.Bottom, EdgeWidth = 8 });
    public static readonly Plate CardPremium = new(new(new Shade(0xf0faff, 0xc9e9fb), 36) { Edge = Palette.Blue.Bottom, EdgeWidth = 6 });
    public static readonly Plate CardLocked = new(new(Color.Rgb(0xe9dfc8), 36) { Edge = Color.Rgb(0xc4b594), EdgeWidth = 5 });

    /// <summary>A hollow in the paper, behind a list or a group of things.</summary>
    public static readonly Plate Well = new(new(Palette.Sand, 36) { EdgeWidth = 0 });

    /// <summary>A label's backing over the scene: a timer, an amount.</summary>
    public static readonly Plate Pill = new(new(Palette.Paper, Round) { EdgeWidth = 6 });

    public static readonly Plate Track = new(new(Palette.Bark, Round) { EdgeWidth = 6 });
    public static readonly Plate Bubble = new(new(Color.White, 52));

    /// <summary>The soft disc behind a figure or a prize.</summary>
    public static readonly Plate Disc = new(new(Palette.Mint, Round) { EdgeWidth = 0 });

    /// <summary>A radius that rounds the short sides fully.</summary>
    public const float Round = 10_000;

    private static readonly Dictionary<PlateLook, Plate> s_byLook = [];

    public override Vector2 Size => Vector2.One;

    public override bool Stretches => true;

    /// <summary>The one plate of a look, so that all who use it share its rasters.</summary>
    public static Plate Of(PlateLook look) => s_byLook.TryGetValue(look, out var plate) ? plate : s_byLook[look] = new Plate(look);

    /// <summary>A raised, shiny plate, as of a title or a price tag.</summary>
    public static Plate Raised(Shade shade, float radius = 40) => Of(new PlateLook(shade, radius) { Lip = 12, Shines = true });

    /// <summary>A small flat pill, as of a badge or a bar's filling.</summary>
    public static Plate Chip(Shade shade, float edgeWidth = 6) => Of(new PlateLook(shade, Round) { EdgeWidth = edgeWidth });

    public override void Paint(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = look.Edge.ToSkia() };
        var outer = new SKRect(0, look.Sunk, size.X, size.Y);
        var face = new SKRect(
            look.EdgeWidth, look.Sunk + look.EdgeWidth, size.X - look.EdgeWidth, size.Y - look.Lip + look.Sunk - look.EdgeWidth);
        var radius = Math.Min(look.Radius, Math.Min(size.X, size.Y - look.Lip) / 2);
        if (look.EdgeWidth > 0)
        {
            canvas.DrawRoundRect(outer, radius, radius, paint);
        }

        using var gradient = SKShader.CreateLinearGradient(
            new SKPoint(0, face.Top), new SKPoint(0, face.Bottom),
            [look.Fill.Top.ToSkia(), look.Fill.Bottom.ToSkia()], SKShaderTileMode.Clamp);
        paint.Color = SKColors.White;
        paint.Shader = gradient;
        canvas.DrawRoundRect(face, radius - look.EdgeWidth, radius - look.EdgeWidth, paint);
        if (look.Shines)
        {
            var inset = 0.36f * radius;
            var height = Math.Min(0.27f * face.Height, 48);
            paint.Color = Color.White.WithAlpha(0.3f).ToSkia();
            paint.Shader = null;
            canvas.DrawRoundRect(
                SKRect.Create(face.Left + inset, face.Top + 8, face.Width - 2 * inset, height), height / 2, height / 2, paint);
        }
    }
}
