/*
 * Wraps a sprite, answering with its size, stretching and thread rule, and greys what it paints.
 */
using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>Another sprite without its colours, taken out once as it is rasterised.</summary>
internal sealed class GreySprite(Sprite original) : Sprite(original.Name)
{
    public override Vector2 Size => original.Size;

    public override bool Stretches => original.Stretches;

    protected internal override bool PaintsOnAnyThread => original.PaintsOnAnyThread;

    public override void Paint(SKCanvas canvas, Vector2 size)
    {
        using var filter = Frames.Playback.CreateFilter(SKColors.White, gray: true);
        using var paint = new SKPaint { ColorFilter = filter };
        // The layer gathers everything the original paints; the filter acts once, as Restore
        // merges it, so overlapping shapes blend in colour first.
        canvas.SaveLayer(paint);
        original.Paint(canvas, size);
        canvas.Restore();
    }
}
