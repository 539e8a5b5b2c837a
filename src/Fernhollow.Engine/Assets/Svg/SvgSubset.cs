/*
 * Checks an SVG tree against a list of permitted elements, attributes and nestings, and throws at
 * the first thing outside it. SvgRecorder runs Check before it draws. Names and places are
 * examined here, but not values, which are left to the code that reads them.
 */
using System.Xml.Linq;

namespace Fernhollow.Engine.Assets.Svg;

/// <summary>The elements and attributes that are understood. All else is refused, so that nothing is drawn wrongly in silence.</summary>
internal static class SvgSubset
{
    private const string Style =
        "fill fill-opacity fill-rule stroke stroke-opacity stroke-width stroke-linecap stroke-linejoin stroke-dasharray";

    /// <summary>
    /// Adds what applies to an element as a whole and is not inherited. The root svg gets only
    /// Style, so a transform or opacity there is refused.
    /// </summary>
    private const string Drawn = $"{Style} display transform opacity clip-path mask", Box = "x y width height";

    /// <summary>
    /// An entry only admits a name; drawing it takes code in SvgRecorder as well. An empty list
    /// still allows labels.
    /// </summary>
    private static readonly Dictionary<string, string[]> s_attributes = new()
    {
        ["svg"] = Words($"{Style} viewBox width height version"),
        ["defs"] = [],
        ["g"] = Words(Drawn),
        ["use"] = Words($"{Drawn} href x y"),
        ["path"] = Words($"d {Drawn}"),
        ["rect"] = Words($"{Box} rx ry {Drawn}"),
        ["circle"] = Words($"cx cy r {Drawn}"),
        ["ellipse"] = Words($"cx cy rx ry {Drawn}"),
        ["linearGradient"] = Words("x1 y1 x2 y2 gradientUnits"),
        ["radialGradient"] = Words("cx cy r gradientUnits"),
        ["stop"] = Words("offset stop-color stop-opacity"),
        ["pattern"] = Words($"{Box} patternUnits"),
        ["mask"] = Words($"{Box} maskUnits"),
        ["clipPath"] = [],
    };

    /// <exception cref="FormatException">The document holds something else.</exception>
    public static void Check(XElement root)
    {
        foreach (var element in root.DescendantsAndSelf())
        {
            var kind = element.Name.LocalName;
            if (!s_attributes.TryGetValue(kind, out var known))
            {
                throw new FormatException($"The element \"{kind}\" is not supported.");
            }

            // The root is exempt, since it may have no parent.
            if (element != root && !MayHold(element.Parent!.Name.LocalName, kind))
            {
                throw new FormatException($"\"{kind}\" is not supported within \"{element.Parent.Name.LocalName}\".");
            }

            for (var attribute = element.FirstAttribute; attribute is not null; attribute = attribute.NextAttribute)
            {
                // A name with a namespace reads as "{namespace}href" here, so it does not match a
                // plain href.
                if (Array.IndexOf(known, attribute.Name.ToString()) < 0 && !IsOnlyALabel(attribute))
                {
                    throw new FormatException($"The attribute \"{attribute.Name}\" is not supported on \"{kind}\".");
                }
            }
        }
    }

    /// <summary>
    /// A clip path takes just the four kinds that SvgRecorder.Outline can turn into a path, so no
    /// group or use.
    /// </summary>
    private static bool MayHold(string parent, string child) => parent switch
    {
        "svg" or "g" or "defs" or "pattern" or "mask" => child is not ("svg" or "stop"),
        "linearGradient" or "radialGradient" => child is "stop",
        "clipPath" => child is "path" or "rect" or "circle" or "ellipse",
        _ => false,
    };

    /// <summary>
    /// Permitted on every element. They do not style it, but an id can be referred to, and
    /// SvgSprite reads data-slice from the root.
    /// </summary>
    private static bool IsOnlyALabel(XAttribute attribute) =>
        attribute.IsNamespaceDeclaration || attribute.Name == "id" || attribute.Name.LocalName.StartsWith("data-", StringComparison.Ordinal);

    private static string[] Words(string text) => text.Split(' ');
}
