using System.Globalization;
using System.Text;

namespace Fernhollow.Engine.Text;

/// <summary>The tags that a text may hold. Any of them may be left unclosed; unknown ones are shown as they stand.</summary>
/// <remarks>br, b, i, u, size=N, color=#rrggbb, align=left|center|right, line-height=N|Nem, sprite name="…", material="…".</remarks>
public static class RichText
{
    /// <summary>Shown as an opening angle bracket, but never starts a tag.</summary>
    internal const char LiteralBracket = '\ue000';

    /// <summary>Finds the picture of a sprite tag.</summary>
    public static Func<string, Sprite?> Sprites { get; set; } = static _ => null;

    /// <summary>Finds the outline colour of a material tag; null for no outline.</summary>
    public static Func<string, Color?> Materials { get; set; } = static _ => null;

    /// <summary>Makes what a player typed safe to put inside rich text.</summary>
    public static string Escape(string? typed) => typed?.Replace('<', LiteralBracket) ?? "";

    /// <summary>The text as it reads, without tags and pictures.</summary>
    public static string Strip(string text) => string.Concat(Parse(text, default, readTags: true, findSprites: false)
        .Where(letter => letter.CodePoint != Letter.Picture).Select(letter => char.ConvertFromUtf32(letter.CodePoint)));

    internal static List<Letter> Parse(string text, LetterStyle plain, bool readTags, bool findSprites = true)
    {
        var letters = new List<Letter>(text.Length);
        var style = plain;
        for (var i = 0; i < text.Length;)
        {
            if (readTags && text[i] == '<' && text.IndexOf('>', i) is > 0 and var end && ReadTag(text[(i + 1)..end], i))
            {
                i = end + 1;
                continue;
            }

            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out var length);
            if (rune.Value != '\r')
            {
                letters.Add(new Letter(rune.Value == LiteralBracket ? '<' : rune.Value, i, style));
            }

            i += length;
        }

        return letters;

        bool ReadTag(string tag, int index)
        {
            var parts = tag.Split('=', 2);
            var (name, value) = (parts[0].ToLowerInvariant(), parts.Length > 1 ? parts[1].Trim('"') : "");
            if (name is "br")
            {
                letters.Add(new Letter('\n', index, style));
            }
            else if (name is "sprite name")
            {
                letters.Add(new Letter(Letter.Picture, index, style, findSprites ? Sprites(value) : null));
            }
            else if (Restyle(style, plain, name, value) is { } next)
            {
                style = next;
            }
            else
            {
                return false;
            }

            return true;
        }
    }

    private static LetterStyle? Restyle(LetterStyle style, LetterStyle plain, string tag, string value) => tag switch
    {
        "b" or "/b" => style with { Bold = tag == "b" || plain.Bold },
        "i" or "/i" => style with { Italic = tag == "i" },
        "u" or "/u" => style with { Underline = tag == "u" },
        "size" when Number(value) is { } size => style with { Size = size },
        "/size" => style with { Size = plain.Size },
        "color" when Color.TryParse(value, out var color) => style with { Color = color },
        "/color" => style with { Color = null },
        "align" when value is "left" or "center" or "right" => style with { Align = value == "left" ? 0 : value == "right" ? 1 : 0.5f },
        "/align" => style with { Align = null },
        "line-height" when value.EndsWith("em", StringComparison.Ordinal) && Number(value[..^2]) is { } lines =>
            style with { LineHeight = lines * style.Size * Font.LineHeight },
        "line-height" when Number(value) is { } height => style with { LineHeight = height },
        "/line-height" => style with { LineHeight = null },
        "material" => style with { Outline = Materials(value) },
        "/material" => style with { Outline = null },
        _ => null,
    };

    private static float? Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out var number) && number is >= 0 and < 1000 ? number : null;
}

/// <summary>What tags have set for a letter; an absent value means the node's own.</summary>
internal readonly record struct LetterStyle(
    float Size, bool Bold, bool Italic = false, bool Underline = false,
    Color? Color = null, Color? Outline = null, float? Align = null, float? LineHeight = null)
{
    public Font Font => Bold ? Font.ExtraBold : Font.SemiBold;
}

/// <summary>One character or inline picture, with its index in the source text.</summary>
internal readonly record struct Letter(int CodePoint, int Index, LetterStyle Style, Sprite? Sprite = null)
{
    public const int Picture = 0xfffc;

    /// <summary>The side of an inline picture, as a share of the font size.</summary>
    public const float PictureSide = 1.2f;

    public float Width { get; } = Style.Size * CodePoint switch
    {
        '\n' => 0,
        Picture => PictureSide,
        _ => Style.Size > 0 ? Style.Font.Glyph(CodePoint).Advance : 0,
    };

    public bool IsBlank => CodePoint is ' ' or '\n';

    public bool AllowsBreakAfter => IsBlank || CodePoint == '-' || Style.Size == 0;
}
