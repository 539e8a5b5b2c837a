/*
 * Checks the SVG reader from file to pixels. Each case is wrapped in a full document, written to a
 * temporary folder, loaded from there as an atlas and turned into a texture. Drawings that are
 * supported are judged by the colour of two pixels, and those that are not by the message of the
 * exception. The folder belongs to the test instance and is deleted with it.
 */
namespace Fernhollow.Engine.Tests.Drawing;

public sealed class SvgTests : IDisposable
{
    /// <summary>
    /// Stands in the defs of each written file, so cases can use "#s" without declaring it. It also
    /// makes the case with a circle of id "s" fail, as that id is then taken twice.
    /// </summary>
    private const string Square = """<rect id="s" x="-20" y="-20" width="40" height="40"/>""";

    private readonly DirectoryInfo _atlas = Directory.CreateTempSubdirectory("fernhollow-svg-");

    public void Dispose() => _atlas.Delete(recursive: true);

    // Each drawing is probed at (20, 0) and at (-20, 0).
    [Theory]
    [InlineData("""<g fill="#f00"><use href="#s" x="25"/><use href="#s" x="-25" fill="#00f"/></g>""", "ff0000ff", "0000ffff")]
    [InlineData("""<use href="#s" transform="rotate(180) translate(-10) scale(.5)" x="-20"/>""", "000000ff", "00000000")]
    [InlineData("""<g opacity=".5"><use href="#s" x="9"/><use href="#s" x="9" fill="#f00"/></g>""", "ff000080", "00000000")]
    [InlineData("""<path d="M10 0H-40" stroke="#00f" stroke-width="30" stroke-linecap="round"/>""", "0000ffff", "0000ffff")]
    [InlineData("""<path d="M40 0H-40" stroke="#00f" stroke-width="30" stroke-dasharray="40"/>""", "0000ffff", "00000000")]
    [InlineData("""<path d="M-40-9h80v18h-80zM0-5h30v10H0z" fill-rule="evenodd"/>""", "00000000", "000000ff")]
    [InlineData("""<clipPath id="c"><circle cx="20" r="9"/></clipPath><circle r="40" clip-path="url(#c)"/>""", "000000ff", "00000000")]
    [InlineData("""<mask id="m"><circle cx="20" r="9" fill="#fff"/></mask><circle r="40" mask="url(#m)"/>""", "000000ff", "00000000")]
    [InlineData("""
        <linearGradient id="g"><stop offset=".4" stop-color="#00f"/><stop offset=".6" stop-color="#f00"/></linearGradient>
        <ellipse rx="30" ry="9" fill="url(#g)"/>
        """, "ff0000ff", "0000ffff")]
    [InlineData("""
        <pattern id="p" patternUnits="userSpaceOnUse" x="15" y="-9" width="20" height="20"><rect width="12" height="20"/></pattern>
        <circle r="40" fill="url(#p)"/>
        """, "000000ff", "000000ff")]
    [InlineData("""<g stroke="#f00" stroke-width="60"><use href="other.svg" x="0" width="50"/></g>""", "0000ffff", "00000000")]
    public void A_drawing_looks_as_its_file_says(string drawing, string right, string left)
    {
        // The view box starts at -50 and is 100 wide, so at one pixel a unit the drawing's (20, 0)
        // is pixel (70, 50) and its (-20, 0) is pixel (30, 50).
        var picture = Read(drawing).ToTexture();

        // Transforms apply from the right: the square placed at -20 is halved to -10, moved to -20
        // and turned to 20, so only the right probe is black. Opacity counts for the finished
        // group: red first covers black, then fades to 80, with no black showing through. The
        // pattern repeats every 20 from x = 15, so its bars cover 15 to 27 and -25 to -13, and
        // both probes are black. A drawing used from another file stays plain blue, without the
        // stroke of the group around it.
        Assert.Equal((right, left), (Rgba(picture.GetPixel(70, 50)), Rgba(picture.GetPixel(30, 50))));
    }

    [Theory]
    [InlineData("<text>Hello</text>", "\"text\" is not supported")]
    [InlineData("""<circle r="9" style="fill:red"/>""", "\"style\" is not supported")]
    [InlineData("""<circle r="9" fill="red"/>""", "no colour")]
    [InlineData("""<circle r="9%"/>""", "9%")]
    [InlineData("""<circle r="9" transform="skewX(9)"/>""", "no transform")]
    [InlineData("""<g id="loop"><use href="#loop"/></g>""", "uses itself")]
    [InlineData("<defs><style>circle { fill: red }</style></defs>", "\"style\" is not supported")]
    [InlineData("""<svg viewBox="0 0 9 9"/>""", "not supported within")]
    [InlineData("""<linearGradient id="g" href="#s"/>""", "\"href\" is not supported")]
    [InlineData("""<linearGradient id="g"><stop/></linearGradient><path d="M0 0H9" stroke="url(#g)"/>""", "no box")]
    [InlineData("""<circle r="9" stroke-linecap="rounded"/>""", "no line cap")]
    [InlineData("""<circle r="9" clip-path="circle(4)"/>""", "names no clipPath")]
    [InlineData("""<circle id="s" r="9"/>""", "Two different things")]
    [InlineData("<g>", "end tag")]
    public void What_cannot_be_drawn_is_refused_with_the_files_name(string drawing, string reason)
    {
        // Loading and drawing both happen inside the lambda, so the fault may come from either
        // step.
        var fault = Assert.Throws<InvalidDataException>(() => Read(drawing).ToTexture());

        Assert.Contains("tried.svg", fault.Message);
        Assert.Contains(reason, fault.Message);
    }

    /// <summary>
    /// Drops the leading sign of the HTML colour and adds alpha as two hex digits, so half
    /// transparent red reads ff000080.
    /// </summary>
    private static string Rgba(Color color) => $"{color.ToHtml()[1..]}{color.ToSkia().Alpha:x2}";

    private Sprite Read(string drawing)
    {
        Write("other", """<circle r="25" fill="#00f"/>""");
        Write("tried", drawing);
        // Both files must be on disk before the atlas is made from the folder.
        return Atlas.FromFolder(_atlas.FullName)!.Find("tried")!;

        void Write(string name, string shapes) => File.WriteAllText(
            Path.Combine(_atlas.FullName, $"{name}.svg"),
            $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -50 100 100"><defs>{Square}</defs>{shapes}</svg>""");
    }
}
