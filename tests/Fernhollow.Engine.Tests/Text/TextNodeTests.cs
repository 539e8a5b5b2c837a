/*
 * Checks how text with tags is read, measured and laid out. Some tests need only a text node by
 * itself and look at its plain text or preferred size; those about lines and cut off text add it
 * to a host and ask where single characters lie. The typefaces are also checked for signs they
 * must contain.
 */
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests.Text;

public sealed class TextNodeTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData("a<br>b", "a\nb")]
    [InlineData("<size=60><b>big</b> <color=#ff0000>red", "big red")]
    [InlineData("<material=\"troika OutlineGold\">a<material=troika OutlineBrown>b", "ab")]
    [InlineData("5 <sprite name=\"9000\">!", "5 !")]
    [InlineData("<Shop_Header> missing!", "<Shop_Header> missing!")]
    [InlineData("1 < 2 <size=x> <", "1 < 2 <size=x> <")]
    public void Known_tags_vanish_and_all_else_is_shown(string text, string shown) => Assert.Equal(shown, new TextNode(text).PlainText);

    [Fact]
    public void What_a_player_typed_stays_literal_inside_rich_text() =>
        Assert.Equal("Hello <b>Ada<br>", new TextNode($"<i>Hello {RichText.Escape("<b>Ada<br>")}").PlainText);

    [Fact]
    public void Text_wraps_then_shrinks_and_only_then_counts_as_cut_off()
    {
        var text = _host.Add(new TextNode("three short words") { FontSize = 60 }.Sized(360, 160));
        Assert.False(text.IsCutOff);
        // Character 12 is the "w" of "words". Y grows upwards, so a smaller value means that it
        // stands on a lower line than the first letter.
        Assert.True(text.CharacterRect(12).Max.Y < text.CharacterRect(0).Max.Y);

        text.Height = 60;
        Assert.True(text.IsCutOff);
        // Height 60 is too little at font size 60, but leave to shrink as far as 36 makes the text
        // fit again.
        text.MinFontSize = 36;
        Assert.False(text.IsCutOff);
    }

    [Fact]
    public void Both_typefaces_have_the_signs_that_screens_use() => Assert.All([Font.SemiBold, Font.ExtraBold], font =>
    {
        using var glyphs = new SkiaSharp.SKFont(font.Typeface);
        Assert.True(glyphs.ContainsGlyphs("∞×•€\u00a0"));
    });

    /// <summary>
    /// The three Chinese characters count as one replacement mark each. The joiner and the
    /// variation selector between them take no room, and the two unusual spaces are as wide as
    /// plain ones.
    /// </summary>
    [Fact]
    public void A_mark_stands_for_each_letter_that_the_typefaces_lack_and_nothing_for_what_is_not_to_be_seen() => Assert.Equal(
        new TextNode("Lee \ufffd\ufffd\ufffd !").PreferredSize, new TextNode("Lee\u3000李\u200d小\ufe0f龙\u202f!").PreferredSize);

    [Fact]
    public void A_line_of_no_height_puts_left_and_right_text_side_by_side()
    {
        const string Text = "<align=left><line-height=0>Ada<br><align=right>May";
        var text = _host.Add(new TextNode(Text).Sized(800, 100));

        // Characters are counted in the text as written, tags included, hence the search for "Ada"
        // rather than index 0.
        var (first, last) = (text.CharacterRect(Text.IndexOf("Ada", StringComparison.Ordinal)), text.CharacterRect(Text.Length - 1));

        // The node is 800 wide around zero, so the texts touch its edges at -400 and 400, and an
        // equal lower edge shows that they share a line.
        Assert.Equal((-400, 400, first.Min.Y), (MathF.Round(first.Min.X), MathF.Round(last.Max.X), last.Min.Y));
    }
}
