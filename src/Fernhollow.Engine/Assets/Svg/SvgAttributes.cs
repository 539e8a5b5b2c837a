/*
 * Turns the text of SVG attributes into numbers, points, boxes, colours and matrices. Numbers are
 * read in the invariant culture, so a file means the same under any regional settings. An absent
 * attribute gives a fallback or an empty result, while malformed text throws a FormatException.
 */
using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Fernhollow.Engine.Assets.Svg;

/// <summary>Reads the values that SVG attributes hold. Lengths are plain numbers, and colours are hexadecimal.</summary>
internal static class SvgAttributes
{
    public static SKColor ParseColor(string text) =>
        Color.TryParse(text, out var color) ? color.ToSkia() : throw new FormatException($"\"{text}\" is no colour.");

    /// <summary>The id in "url(#id)"; null for any other text.</summary>
    public static string? UrlTarget(string text) => text is ['u', 'r', 'l', '(', '#', .. var id, ')'] ? id : null;

    extension(XElement element)
    {
        public string? Text(string attribute) => element.Attribute(attribute)?.Value;

        public float Number(string attribute, float fallback = 0) => element.Text(attribute) is { } text ? ParseNumber(text) : fallback;

        public float[] Numbers(string attribute) => ParseNumbers(element.Text(attribute) ?? "");

        // One fallback serves both coordinates.
        public SKPoint Point(string x, string y, float fallback = 0) => new(element.Number(x, fallback), element.Number(y, fallback));

        public SKRect Box() => SKRect.Create(element.Point("x", "y"), new SKSize(element.Point("width", "height")));

        public SKMatrix Transform()
        {
            var matrix = SKMatrix.Identity;
            var steps = element.Text("transform") ?? "";
            // "translate(1 2) scale(3)" becomes "translate(1 2" and "scale(3"; ParseStep expects
            // its steps without the closing bracket.
            foreach (var step in steps.Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            {
                // The step written last must act on a point first: under "translate(10 0)
                // scale(2)", x = 1 becomes 12, not 22.
                matrix = matrix.PreConcat(ParseStep(step));
            }

            return matrix;
        }
    }

    private static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static float[] ParseNumbers(string text)
    {
        // Commas and spaces count alike and runs of them as one, so "1, 2" gives two numbers.
        var words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
        {
            numbers[i] = ParseNumber(words[i]);
        }

        return numbers;
    }

    /// <summary>
    /// Name and count of numbers together choose the case. SVG lists a matrix column by column and
    /// SKMatrix takes it row by row, hence the changed order in that case.
    /// </summary>
    private static SKMatrix ParseStep(string step) => (step.Split('(')[0], ParseNumbers(step[(step.IndexOf('(') + 1)..])) switch
    {
        ("translate", [var x]) => SKMatrix.CreateTranslation(x, 0),
        ("translate", [var x, var y]) => SKMatrix.CreateTranslation(x, y),
        ("scale", [var both]) => SKMatrix.CreateScale(both, both),
        ("scale", [var x, var y]) => SKMatrix.CreateScale(x, y),
        ("rotate", [var degrees]) => SKMatrix.CreateRotationDegrees(degrees),
        ("rotate", [var degrees, var x, var y]) => SKMatrix.CreateRotationDegrees(degrees, x, y),
        ("matrix", [var a, var b, var c, var d, var x, var y]) => new SKMatrix(a, c, x, b, d, y, 0, 0, 1),
        _ => throw new FormatException($"\"{step})\" is no transform."),
    };
}
