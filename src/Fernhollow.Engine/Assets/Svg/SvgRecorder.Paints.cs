/*
 * Makes the paint for a colour or for a "url(#id)" that names a gradient or pattern. Paint looks
 * up the element and has Gradient or Pattern build a shader from it; a plain colour needs none.
 * Sources and elements that it can't handle throw a FormatException.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Fernhollow.Engine.Assets.Svg;

// Colours, gradients and patterns.
internal sealed partial class SvgRecorder
{
    private const float Half = 0.5f;

    private static SKShader Gradient(XElement gradient, SKRect shapeBounds)
    {
        var stops = gradient.Elements().ToList();
        if (stops is [])
        {
            throw new FormatException($"The gradient \"#{gradient.Text("id")}\" has no stops.");
        }

        var (colors, offsets) = (new SKColor[stops.Count], new float[stops.Count]);
        for (var i = 0; i < stops.Count; i++)
        {
            colors[i] = Faded(SvgAttributes.ParseColor(stops[i].Text("stop-color") ?? "#000"), stops[i].Number("stop-opacity", 1));
            offsets[i] = stops[i].Number("offset");
        }

        // By default the coordinates are shares of the shape's box: with left 10 and width 40, x
        // from 0 to 1 runs from 10 to 50.
        var units = gradient.Text("gradientUnits") == "userSpaceOnUse"
            ? SKMatrix.Identity
            : SKMatrix.CreateScaleTranslation(shapeBounds.Width, shapeBounds.Height, shapeBounds.Left, shapeBounds.Top);
        // A box without width or height gives a matrix that can't be inverted, and so no usable
        // gradient.
        if (units.ScaleX == 0 || units.ScaleY == 0)
        {
            throw new FormatException($"A level or upright line has no box for \"#{gradient.Text("id")}\" to span.");
        }

        return gradient.Name.LocalName == "linearGradient"
            ? SKShader.CreateLinearGradient(
                gradient.Point("x1", "y1"), new SKPoint(gradient.Number("x2", 1), gradient.Number("y2")),
                colors, offsets, SKShaderTileMode.Clamp, units)
            : SKShader.CreateRadialGradient(
                gradient.Point("cx", "cy", Half), gradient.Number("r", Half), colors, offsets, SKShaderTileMode.Clamp, units);
    }

    /// <summary>
    /// Scales the alpha that the colour already has: 128 at opacity 0.5 becomes 64.
    /// </summary>
    private static SKColor Faded(SKColor color, float opacity) => color.WithAlpha((byte)MathF.Round(color.Alpha * opacity));

    private SKPaint Paint(string source, float opacity, SKPath outline)
    {
        var server = SvgAttributes.UrlTarget(source) is { } id ? Named(id) : null;
        using var shader = server?.Name.LocalName switch
        {
            null => null,
            "linearGradient" or "radialGradient" => Gradient(server, outline.TightBounds),
            "pattern" when server.Text("patternUnits") == "userSpaceOnUse" => Pattern(server),
            _ => throw new FormatException($"Nothing can be painted with \"{source}\"."),
        };
        // Under a shader only the paint's alpha counts, so opaque black carries the opacity and
        // leaves the shader's colours alone.
        var color = server is null ? SvgAttributes.ParseColor(source) : SKColors.Black;
        // The paint holds its own reference to the shader, so the local one can be disposed on
        // return. The caller owns the paint.
        return new SKPaint { IsAntialias = true, Color = Faded(color, opacity), Shader = shader };
    }

    private SKShader Pattern(XElement pattern)
    {
        var box = pattern.Box();
        // The tile is recorded from its own origin at the size of the box; the matrix below then
        // moves the repeats to the pattern's x and y.
        using var tile = Record(box.Size, canvas => DrawChildren(canvas, pattern, StyleAt(pattern)));
        return tile.ToShader(
            SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, SKFilterMode.Linear,
            SKMatrix.CreateTranslation(box.Left, box.Top), SKRect.Create(box.Size));
    }
}
