using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Fernhollow.Engine.Text;

/// <summary>One of the two typefaces that ship inside the engine; no font of the machine is used.</summary>
[SuppressMessage("Design", "CA1001", Justification = "A font lives as long as the process.")]
public sealed class Font
{
    /// <summary>The height of a line and the place of its baseline from the top, as shares of the font size.</summary>
    internal const float LineHeight = 1.26f, Baseline = 0.99f;

    private const float MeasuringSize = 256;

    // Stand for a character that the typefaces lack, and for one that is not to be seen.
    private const int Unknown = 0xfffd, Nothing = 0x200b;

    private readonly Dictionary<int, (ushort Id, float Advance)> _glyphs = [];
    private readonly SKFont _font;

    private Font(string resource)
    {
        using var data = SKData.Create(typeof(Font).Assembly.GetManifestResourceStream(resource));
        Typeface = SKTypeface.FromData(data);
        _font =
            new SKFont(Typeface) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };
    }

    public static Font SemiBold { get; } = new("OpenSans-SemiBold.ttf");

    public static Font ExtraBold { get; } = new("OpenSans-ExtraBold.ttf");

    public SKTypeface Typeface { get; }

    /// <summary>Whether a character is shown as itself. Both typefaces have the same ones.</summary>
    public static bool Draws(Rune character) => SemiBold.StandIn(character) != Unknown;

    /// <summary>Whether a character only tells how others are to be set.</summary>
    /// <remarks>
    /// So does a byte order mark, which some texts have the wrong way round. That is one of the codes that never stand for a character,
    /// and some systems normalise no text that has any of them.
    /// </remarks>
    public static bool IsInvisible(Rune character) =>
        Rune.GetUnicodeCategory(character) == UnicodeCategory.Format
        || character.Value is (>= 0xfdd0 and <= 0xfdef) or (>= 0xfe00 and <= 0xfe0f) || (character.Value & 0xfffe) == 0xfffe;

    /// <summary>A character's glyph and its width at size 1.</summary>
    internal (ushort Id, float Advance) Glyph(int codePoint)
    {
        if (!_glyphs.TryGetValue(codePoint, out var glyph))
        {
            var text = char.ConvertFromUtf32(StandIn(new Rune(codePoint)));
            var font = Sized(MeasuringSize, italic: false);
            _glyphs[codePoint] = glyph = (font.GetGlyphs(text)[0], font.MeasureText(text) / MeasuringSize);
        }

        return glyph;
    }

    /// <summary>The shared Skia font, set up for the caller's next use.</summary>
    internal SKFont Sized(float size, bool italic)
    {
        _font.Size = size;
        _font.SkewX = italic ? -0.2f : 0;
        return _font;
    }

    // Cultures group digits with a narrow no-break space, which the typefaces lack.
    private int StandIn(Rune character) =>
        IsInvisible(character) ? Nothing
        : character.Value != Letter.Picture && _font.ContainsGlyph(character.Value) ? character.Value
        : Rune.IsWhiteSpace(character) ? ' '
        : Unknown;
}
