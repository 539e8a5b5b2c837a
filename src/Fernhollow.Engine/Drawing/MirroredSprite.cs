using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>Another sprite with left and right, or top and bottom, exchanged. It is as cheap to draw as the original.</summary>
internal sealed class MirroredSprite(Sprite original, Axis axis) : Sprite(original.Name)
{
    public override Vector2 Size => original.Size;

    public override Vector2 Pivot => axis.With(original.Pivot, 1 - axis.Of(original.Pivot));

    protected internal override bool PaintsOnAnyThread => original.PaintsOnAnyThread;

    public override void Paint(SKCanvas canvas, Vector2 size)
    {
        var scale = axis.With(Vector2.One, -1);
        canvas.Save();
        canvas.Scale(scale.X, scale.Y, size.X / 2, size.Y / 2);
        original.Paint(canvas, size);
        canvas.Restore();
    }
}
