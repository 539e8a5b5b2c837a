/*
 * Places the lines of a TextBlock in a rectangle and paints them, with y growing upward, so that
 * text lies at negative y below the origin. The first Draw gathers letters of equal style into
 * runs and keeps their glyph blobs for later calls. BoxOf needs only the letters and the block, so
 * it works before any Draw. The letters must be the list the block was built from, since its lines
 * index into it.
 */
using SkiaSharp;

namespace Fernhollow.Engine.Text;

/// <summary>A block of text placed in a rectangle whose upper left corner is the origin, ready to be drawn again and again.</summary>
internal sealed class ShapedText : IDisposable
{
    /// <summary>The stroke behind outlined letters, as a share of the font size; half of it shows.</summary>
    private const float OutlineWidth = 0.22f;

    private readonly List<Letter> _letters;
    private readonly Vector2 _size;
    private readonly Vector2 _alignment;
    private List<Run>? _runs;

    public ShapedText(List<Letter> letters, TextBlock block, Vector2 size, Vector2 alignment) =>
        (_letters, Block, _size, _alignment) = (letters, block, size, alignment);

    public TextBlock Block { get; }

    /// <summary>The box of a letter; one past the last gives a box of no width at the text's end.</summary>
    public Rect BoxOf(int letter)
    {
        // Lines start in ascending order from 0, so the last one that starts at or before the
        // letter holds it. The index past the end lands on the final line, even an empty one.
        var line = Block.Lines.FindLast(line => line.Start <= letter);
        var corner = CornerOf(line) + new Vector2(Block.WidthOf(line.Start, letter), -line.Height);
        return new Rect(corner, new Vector2(letter < _letters.Count ? Block.WidthOf(letter, letter + 1) : 0, line.Height));
    }

    public void Draw(Painter painter, Vector2 origin, Color color, Color? outline)
    {
        _runs ??= BuildRuns();
        // Outlines go first for the whole block, because a stroke drawn after a neighbour's fill
        // would cover part of it.
        foreach (var run in _runs)
        {
            if (run.Glyphs is not null && (run.Style.Outline ?? outline) is { } edge)
            {
                painter.DrawGlyphs(run.Glyphs, origin + run.Start, edge.WithAlpha(edge.A * color.A), run.FontSize * OutlineWidth);
            }
        }

        foreach (var run in _runs)
        {
            DrawFill(painter, run, origin + run.Start, run.Style.Color is { } own ? own.WithAlpha(own.A * color.A) : color);
        }
    }

    /// <summary>
    /// The list still holds the disposed blobs afterwards, so the object must not be drawn again.
    /// </summary>
    public void Dispose() => _runs?.ForEach(static run => run.Glyphs?.Dispose());

    private static void DrawFill(Painter painter, Run run, Vector2 at, Color color)
    {
        if (run.Sprite is not null)
        {
            var side = run.FontSize * Letter.PictureSide;
            // Fits the longer side and keeps the proportions: a 200 by 100 sprite with a side of
            // 50 becomes 50 by 25.
            var size = run.Sprite.Size * side / Math.Max(run.Sprite.Size.X, run.Sprite.Size.Y);
            var center = at + new Vector2(side / 2, 0.36f * run.FontSize);
            painter.DrawSprite(run.Sprite, new Rect(center - size / 2, size), Color.White.WithAlpha(color.A));
        }
        else if (run.Glyphs is not null)
        {
            painter.DrawGlyphs(run.Glyphs, at, color);
        }

        if (run.Style.Underline)
        {
            painter.FillRect(new Rect(at - new Vector2(0, 0.16f * run.FontSize), new Vector2(run.Width, 0.07f * run.FontSize)), color);
        }
    }

    /// <summary>
    /// Alignment shares out the spare room, from 0 at the left and bottom to 1 at the right and
    /// top. A block 40 high in a box of 100, aligned at 0.5, starts at y = -30.
    /// </summary>
    private Vector2 CornerOf(TextLine line) =>
        new((_size.X - line.Width) * (line.Align ?? _alignment.X), (Block.Height - _size.Y) * (1 - _alignment.Y) - line.Top);

    private List<Run> BuildRuns()
    {
        var runs = new List<Run>();
        foreach (var line in Block.Lines)
        {
            var pen = CornerOf(line) - new Vector2(0, line.FontSize * Font.Baseline);
            for (int start = line.Start, end; start < line.End; start = end)
            {
                var first = _letters[start];
                end = start + 1;
                // A picture, a newline or a letter of no size stays a run of its own without
                // glyphs, yet its width still moves the pen.
                while (end < line.End && IsGlyph(first) && IsGlyph(_letters[end]) && _letters[end].Style == first.Style)
                {
                    end++;
                }

                var size = first.Style.Size * Block.Shrink;
                runs.Add(new Run(
                    pen, Block.WidthOf(start, end), size, first.Style, IsGlyph(first) ? Shape(start, end, size) : null, first.Sprite));
                pen.X += runs[^1].Width;
            }
        }

        return runs;
    }

    private static bool IsGlyph(Letter letter) => letter.CodePoint is not (Letter.Picture or '\n') && letter.Style.Size > 0;

    private SKTextBlob? Shape(int start, int end, float size)
    {
        var style = _letters[start].Style;
        var ids = new ushort[end - start];
        var places = new float[end - start];
        var x = 0f;
        for (var i = 0; i < ids.Length; i++)
        {
            ids[i] = style.Font.Glyph(_letters[start + i].CodePoint).Id;
            // Uses the same shrunk widths as WidthOf, so that drawn glyphs and BoxOf agree.
            places[i] = x;
            x += _letters[start + i].Width * Block.Shrink;
        }

        using var builder = new SKTextBlobBuilder();
        builder.AddHorizontalRun(ids, style.Font.Sized(size, style.Italic), places, 0);
        return builder.Build();
    }

    private sealed record Run(Vector2 Start, float Width, float FontSize, LetterStyle Style, SKTextBlob? Glyphs, Sprite? Sprite);
}
