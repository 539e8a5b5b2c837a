/*
 * Carries the inherited paint settings down the SVG tree as immutable values. SvgRecorder starts
 * from the defaults and calls For at each element, which returns a new style and leaves the
 * parent's untouched for its other children. Words that For does not know for fill rule, cap or
 * join raise a FormatException.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Fernhollow.Engine.Assets.Svg;

/// <summary>How shapes are filled and stroked. An element takes the style of its parent, or of its use, and changes what it names.</summary>
internal sealed record SvgStyle
{
    public const string None = "none";

    /// <summary>
    /// Stays text, as SvgRecorder makes the paint for each shape, once its outline is known.
    /// </summary>
    public string Fill { get; private init; } = "#000";

    public float FillOpacity { get; private init; } = 1;

    /// <summary>
    /// The default is the enum's zero, Winding, which SVG calls nonzero. Cap and Join likewise
    /// start as Butt and Miter.
    /// </summary>
    public SKPathFillType FillRule { get; private init; }

    public string Stroke { get; private init; } = None;

    public float StrokeOpacity { get; private init; } = 1;

    public float StrokeWidth { get; private init; } = 1;

    public SKStrokeCap Cap { get; private init; }

    public SKStrokeJoin Join { get; private init; }

    /// <summary>
    /// Handed on to children as the same array, so it must not be changed in place.
    /// </summary>
    public float[] Dashes { get; private init; } = [];

    /// <summary>
    /// Builds from the defaults and not from a copy, so a property added to the record must be
    /// listed here too, or it would reset at each element.
    /// </summary>
    public SvgStyle For(XElement element) => new()
    {
        Fill = element.Text("fill") ?? Fill,
        FillOpacity = element.Number("fill-opacity", FillOpacity),
        FillRule = element.Text("fill-rule") switch
        {
            null => FillRule,
            "evenodd" => SKPathFillType.EvenOdd,
            "nonzero" => SKPathFillType.Winding,
            var other => throw new FormatException($"\"{other}\" is no fill rule."),
        },
        Stroke = element.Text("stroke") ?? Stroke,
        StrokeOpacity = element.Number("stroke-opacity", StrokeOpacity),
        StrokeWidth = element.Number("stroke-width", StrokeWidth),
        Cap = element.Text("stroke-linecap") switch
        {
            null => Cap,
            "round" => SKStrokeCap.Round,
            "square" => SKStrokeCap.Square,
            "butt" => SKStrokeCap.Butt,
            var other => throw new FormatException($"\"{other}\" is no line cap."),
        },
        Join = element.Text("stroke-linejoin") switch
        {
            null => Join,
            "round" => SKStrokeJoin.Round,
            "bevel" => SKStrokeJoin.Bevel,
            "miter" => SKStrokeJoin.Miter,
            var other => throw new FormatException($"\"{other}\" is no line join."),
        },
        Dashes = element.Text("stroke-dasharray") switch
        {
            null => Dashes,
            None => [],
            _ => element.Numbers("stroke-dasharray"),
        },
    };
}
