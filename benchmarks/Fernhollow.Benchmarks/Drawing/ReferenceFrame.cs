/*
 * Keeps one picture in two forms, so that the engine can be timed against bare Skia: DrawStraight
 * issues canvas calls, and BuildScene returns a tree of nodes. Both take their positions in pixels
 * from SpriteBox, LabelBox and s_panel, and Place converts these for the scene. The constructor
 * rasterises the backdrop and the sprite at their final size, for the straight path alone. A
 * change to one form must be made in the other too, or the two timings no longer describe the same
 * picture.
 */
using System.Numerics;
using Fernhollow.Engine.Assets;
using Fernhollow.Engine.Drawing;
using Fernhollow.Engine.Scenes;
using Fernhollow.Engine.Text;
using Fernhollow.Game.Ui.Kit;
using SkiaSharp;

namespace Fernhollow.Benchmarks.Drawing;

/// <summary>
/// The yardstick for frames, at 1280 × 720: a full-screen picture, 200 sprites of 90 pixels, a dimmer, a rounded panel and 30 outlined
/// labels.
/// </summary>
/// <remarks>It is drawn as cheaply as Skia allows: pictures unscaled on whole pixels, texts shaped beforehand.</remarks>
public sealed class ReferenceFrame : IDisposable
{
    public const int Width = 1280, Height = 720;

    private const int Sprites = 200, SpriteSide = 90, Labels = 30, FontSize = 21, Radius = 24;
    /// <summary>
    /// Multiplies the scene's positions, sizes, font size and corner radius; the straight path uses
    /// the pixels as they are.
    /// </summary>
    private const float UnitsPerPixel = Viewport.CanvasHeight / Height;
    private const string Caption = "Carrots 24 / 80";

    private static readonly SKRect s_panel = SKRect.Create(290, 110, 700, 510);

    private readonly Sprite _backdrop = Plate.Of(new PlateLook(Palette.Grass, 0) { EdgeWidth = 0 });
    private readonly Sprite _sprite = Art.Get("ProductAtlas/Icon_Tomato")!;
    private readonly SKImage _backdropPixels, _spritePixels;
    private readonly SKTextBlob _caption = SKTextBlob.Create(Caption, new SKFont(Font.ExtraBold.Typeface, FontSize) { Subpixel = true })!;
    /// <summary>
    /// Shared by shapes and texts. The stroke width, 0.22 × 21 = 4.62 pixels, matters only while
    /// IsStroke is on.
    /// </summary>
    private readonly SKPaint _paint = new() { IsAntialias = true, StrokeWidth = 0.22f * FontSize, StrokeJoin = SKStrokeJoin.Round };

    public ReferenceFrame() =>
        (_backdropPixels, _spritePixels) = (Rasterise(_backdrop, Width, Height), Rasterise(_sprite, SpriteSide, SpriteSide));

    /// <summary>
    /// The order of the calls is the stacking order, and has to match the order of the children in
    /// BuildScene.
    /// </summary>
    public void DrawStraight(SKCanvas canvas)
    {
        canvas.DrawImage(_backdropPixels, 0, 0, SKSamplingOptions.Default);
        for (var i = 0; i < Sprites; i++)
        {
            canvas.DrawImage(_spritePixels, SpriteBox(i).Location, SKSamplingOptions.Default);
        }

        canvas.DrawRect(0, 0, Width, Height, Paint(Palette.Dimmer));
        canvas.DrawRoundRect(s_panel, Radius, Radius, Paint(Palette.Cream));
        for (var i = 0; i < Labels; i++)
        {
            // The stroke goes first and the fill over it, so that the outline doesn't cover the
            // letters.
            canvas.DrawText(_caption, LabelBox(i).Left, LabelBox(i).Bottom, Paint(Palette.Ink, stroke: true));
            canvas.DrawText(_caption, LabelBox(i).Left, LabelBox(i).Bottom, Paint(Color.White));
        }
    }

    /// <summary>The same frame as a scene.</summary>
    public Node BuildScene() => new Node().Fill().With(
    [
        new Image(_backdrop) { OpaqueWithin = 0 }.Fill(),
        .. Enumerable.Range(0, Sprites).Select(i => Place(new Image(_sprite), SpriteBox(i))),
        new ColorFill(Palette.Dimmer).Fill(),
        Place(new ColorFill(Palette.Cream) { CornerRadius = Radius * UnitsPerPixel }, s_panel),
        .. Enumerable.Range(0, Labels).Select(i => Place(
            new TextNode(Caption) { Bold = true, FontSize = FontSize * UnitsPerPixel, Color = Color.White, Outline = Palette.Ink },
                LabelBox(i))),
    ]);

    public void Dispose() => Array.ForEach<IDisposable>([_backdropPixels, _spritePixels, _caption, _paint], owned => owned.Dispose());

    /// <summary>
    /// Twenty to a row, by whole-number division: sprite 45 is in column 5 of row 2, at (310, 140).
    /// The steps of 62 and 70 are smaller than the side of 90, so neighbours overlap.
    /// </summary>
    private static SKRect SpriteBox(int i) => SKRect.Create(i % 20 * 62, i / 20 * 70, SpriteSide, SpriteSide);

    /// <summary>
    /// Three to a row: label 7 is in column 1 of row 2, at (540, 222). Label 29 ends at 574, still
    /// inside the panel.
    /// </summary>
    private static SKRect LabelBox(int i) => SKRect.Create(320 + i % 3 * 220, 130 + i / 3 * 46, 200, 30);

    /// <summary>
    /// Skia's y grows downwards, so the distance from the top is negated for the anchor.
    /// </summary>
    private static Node Place(Node node, SKRect pixels) =>
        node.At(Anchor.TopLeft, pixels.Left * UnitsPerPixel, -pixels.Top * UnitsPerPixel)
            .Sized(pixels.Width * UnitsPerPixel, pixels.Height * UnitsPerPixel);

    private static SKImage Rasterise(Sprite sprite, int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        sprite.Paint(surface.Canvas, new Vector2(width, height));
        // The snapshot outlives the surface, and the caller has to dispose it.
        return surface.Snapshot();
    }

    /// <summary>
    /// Hands out the one shared paint, so a result holds only until the next call; use it in a draw
    /// call before asking for another colour.
    /// </summary>
    private SKPaint Paint(Color color, bool stroke = false)
    {
        (_paint.Color, _paint.IsStroke) = (color.ToSkia(), stroke);
        return _paint;
    }
}
