using SkiaSharp;

namespace Fernhollow.Game.Garden.Stage;

/// <summary>The bed's shadow, wooden frame and soil. Each is nearly as large as the bed, so they share one raster.</summary>
internal sealed class BedSprite() : Sprite("Bed")
{
    public const float Rim = 38, Lip = 16;

    private const float FrameRadius = 64, ShadowSpread = Gap.Small;

    private static readonly Plate s_shadow = new(new(Palette.Ink.WithAlpha(0.16f), FrameRadius + ShadowSpread) { EdgeWidth = 0 });
    private static readonly Plate s_frame = new(new(Palette.Wood, FrameRadius) { Lip = Lip, EdgeWidth = 8 });
    private static readonly Plate s_soil = new(new(Color.Rgb(0x52331f), FrameRadius - Rim + 8));

    public override Vector2 Size => Vector2.One;

    public override bool Stretches => true;

    /// <summary>Where to draw the sprite, shadow and all, for its frame to fill a rectangle.</summary>
    public static Rect Around(Rect frame) => (frame with { Min = frame.Min - new Vector2(0, ShadowSpread) }).Inflated(ShadowSpread);

    public override void Paint(SKCanvas canvas, Vector2 size)
    {
        const float SoilInset = Rim - Gap.Tiny;
        var frame = size - new Vector2(2 * ShadowSpread);
        s_shadow.Paint(canvas, size);
        canvas.Translate(ShadowSpread, 0);
        s_frame.Paint(canvas, frame);
        canvas.Translate(SoilInset, SoilInset);
        s_soil.Paint(canvas, frame - new Vector2(2 * SoilInset, 2 * SoilInset + Lip));
    }
}
