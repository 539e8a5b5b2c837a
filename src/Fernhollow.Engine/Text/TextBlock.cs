/*
 * Breaks letters greedily into lines in the constructor and keeps the totals that FitsIn compares
 * with a size. Letter widths stay unshrunk and are multiplied by Shrink when measured, so another
 * shrink factor takes a new block over the same list. The lines cover each letter once, in order,
 * and there is at least one line even without letters.
 */
namespace Fernhollow.Engine.Text;

/// <summary>Letters broken into lines for one width and one shrink factor.</summary>
internal sealed class TextBlock
{
    private const float Slack = 0.5f;

    private readonly List<Letter> _letters;
    private readonly float _plainSize;
    private float _nextTop;

    public TextBlock(List<Letter> letters, float plainSize, float maxWidth, float shrink = 1)
    {
        (_letters, _plainSize, Shrink) = (letters, plainSize, shrink);
        var (start, lastBreak, width) = (0, -1, 0f);
        for (var i = 0; i < letters.Count; i++)
        {
            var letter = letters[i];
            // Blanks may hang over the edge, and a line's first letter stays however wide it is,
            // so wrapping yields no empty line.
            if (!letter.IsBlank && i > start && width + letter.Width * shrink > maxWidth + Slack)
            {
                SplitsWord |= lastBreak < start;
                // Without a break on this line, the word is cut before letter i. Otherwise the
                // letters after the break move down: with widths of 10, room for 45 and a break
                // after letter 2, letter 4 overflows, the line ends at 3 and letter 3 carries over
                // a width of 10.
                var end = lastBreak < start ? i : lastBreak + 1;
                AddLine(start, end);
                (start, width) = (end, WidthOf(end, i));
            }

            width += letter.Width * shrink;
            lastBreak = letter.AllowsBreakAfter ? i : lastBreak;
            if (letter.CodePoint == '\n')
            {
                AddLine(start, i + 1);
                (start, width) = (i + 1, 0);
            }
        }

        AddLine(start, letters.Count);
    }

    public float Shrink { get; }

    public List<TextLine> Lines { get; } = [];

    public float Width { get; private set; }

    public float Height { get; private set; }

    public bool SplitsWord { get; }

    public static float LongestWord(List<Letter> letters)
    {
        float longest = 0, word = 0;
        foreach (var letter in letters)
        {
            // A blank adds no width but does not end a word; only an allowed break does.
            word += letter.IsBlank ? 0 : letter.Width;
            longest = Math.Max(longest, word);
            word = letter.AllowsBreakAfter ? 0 : word;
        }

        return longest;
    }

    /// <summary>A line's box is roomier than its letters, so a little of it may hang over.</summary>
    public bool FitsIn(Vector2 size) => Width <= size.X + Slack && Height <= size.Y + 0.2f * _plainSize * Shrink;

    public float WidthOf(int start, int end)
    {
        var width = 0f;
        for (var i = start; i < end; i++)
        {
            width += _letters[i].Width;
        }

        return width * Shrink;
    }

    private void AddLine(int start, int end)
    {
        var inkEnd = end;
        // Closing blanks stay in the line's range but count for neither its width, size nor
        // alignment.
        while (inkEnd > start && _letters[inkEnd - 1].IsBlank)
        {
            inkEnd--;
        }

        var size = inkEnd > start ? 0 : _plainSize;
        for (var i = start; i < inkEnd; i++)
        {
            size = Math.Max(size, _letters[i].Style.Size);
        }

        var align = inkEnd > start ? _letters[inkEnd - 1].Style.Align : null;
        var line = new TextLine(start, end, WidthOf(start, inkEnd), _nextTop, size * Shrink, align);
        Lines.Add(line);
        Width = Math.Max(Width, line.Width);
        // A style's LineHeight may make the next line start inside this one, so the lowest bottom
        // need not be the last line's.
        Height = Math.Max(Height, line.Top + line.Height);
        _nextTop += (end > start ? _letters[end - 1].Style.LineHeight * Shrink : null) ?? line.Height;
    }
}

/// <summary>The letters from <paramref name="Start"/> up to <paramref name="End"/>, and their distance from the block's top.</summary>
internal readonly record struct TextLine(int Start, int End, float Width, float Top, float FontSize, float? Align)
{
    public float Height => FontSize * Font.LineHeight;
}
