/*
 * Draws sliced and tiled images, and maps a point on them back to the sprite for hit tests.
 * DrawPieces and SpritePoint both take their geometry from Spans, so with a border, what is drawn
 * and what is hit agree. A change to the spans affects both.
 */
namespace Fernhollow.Foundation.Ui.Images;

// Slicing and tiling: each axis is cut into spans, and every pair of spans is one piece of the picture.
public partial class UVImage
{
    // Keeps the number of pieces near 16,000, however small the tiles are.
    private const int MostTilesAbreast = 125;

    private void DrawPieces(Painter painter, Sprite sprite)
    {
        // Only a tiled image gets here without a border, since a sliced one is then drawn as a
        // strip.
        if (!HasBorder)
        {
            painter.DrawSprite(sprite, Rect, new Rect(Rect.Min, sprite.Size / PixelsPerUnitMultiplier), Color, Material);
            return;
        }

        foreach (var x in Spans(sprite, Axis.Horizontal))
        {
            foreach (var y in Spans(sprite, Axis.Vertical).Where(y => FillCenter || x.IsBorder || y.IsBorder))
            {
                var piece = new Rect(new Vector2(x.Start, y.Start), new Vector2(x.Length, y.Length));
                var scale = new Vector2(x.Scale, y.Scale);
                // The whole sprite is placed so that the piece's source point lands on the piece's
                // corner, and the clip cuts off the rest.
                var whole = new Rect(piece.Min - new Vector2(x.Source, y.Source) * scale, sprite.Size * scale);
                using var clip = painter.Clip(piece);
                painter.DrawSprite(sprite, whole, whole, Color, Material);
            }
        }
    }

    private Vector2 SpritePoint(Sprite sprite, Vector2 local)
    {
        return new Vector2(Along(Axis.Horizontal), Along(Axis.Vertical));

        // With a span starting at 56, source 8 and scale 1, point 60 maps to 12. A point before
        // the first span finds the default span, whose zero length leads to 0.
        float Along(Axis axis) => Spans(sprite, axis).LastOrDefault(span => span.Start <= axis.Of(local)) is { Length: > 0 } span
            ? span.Source + (axis.Of(local) - span.Start) / span.Scale
            : 0;
    }

    private IEnumerable<Span> Spans(Sprite sprite, Axis axis)
    {
        var (first, last) = axis == Axis.Horizontal ? (Border.Left, Border.Right) : (Border.Bottom, Border.Top);
        // Borders shrink together when they do not fit: two of 20 in a width of 30 get scale 0.75,
        // leaving no middle.
        var scale = Math.Min(1 / PixelsPerUnitMultiplier, axis.Of(Size) / (first + last));
        var (from, to) = (axis.Of(Rect.Min) + first * scale, axis.Of(Rect.Max) - last * scale);
        var middle = axis.Of(sprite.Size) - first - last;
        var step = ImageType == Type.Sliced ? to - from : Math.Max(middle / PixelsPerUnitMultiplier, (to - from) / MostTilesAbreast);
        yield return new Span(axis.Of(Rect.Min), first * scale, 0, scale, IsBorder: true);
        // The guards prevent a division by zero and an endless loop. Tiles of 48 across 100 get
        // lengths 48, 48 and 4; the last keeps its scale, so it is cut and not squeezed.
        for (var i = 0; middle > 0 && step > 0 && from + i * step < to; i++)
        {
            yield return new Span(from + i * step, Math.Min(step, to - from - i * step), first, step / middle, IsBorder: false);
        }

        yield return new Span(to, last * scale, first + middle, scale, IsBorder: true);
    }

    /// <summary>
    /// Start and Length are in the node's units, Source is in the sprite's, and Scale converts from
    /// sprite to node.
    /// </summary>
    private readonly record struct Span(float Start, float Length, float Source, float Scale, bool IsBorder);
}
