/*
 * Replays an SVG tree as Skia calls and captures them in an SKPicture. Record makes an instance
 * for the document, whose constructor refuses unsupported content and indexes the ids before
 * anything is drawn. Draw then walks the tree: it sets up transform, clip and layer, leaves the
 * rest to DrawContent, and is called again for whatever a group or use contains. Styles travel
 * down as arguments, while the id index and the nesting depth are kept in fields.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Fernhollow.Engine.Assets.Svg;

/// <summary>Turns a whole SVG document into a Skia picture. The README in "content/art" tells how much of SVG it knows.</summary>
/// <remarks>A general SVG library takes longer to warm up than the rest of the game takes to start.</remarks>
internal sealed partial class SvgRecorder
{
    /// <summary>
    /// Compared with the shorter side, so 5000 by 3000 gets no index and 5000 by 4500 does.
    /// </summary>
    private const float MapSide = 4000;

    /// <summary>
    /// Stops a use that leads back to itself, which would otherwise recurse until the stack ran
    /// out. Plain groups count towards it as well.
    /// </summary>
    private const int DeepestNesting = 64;

    private readonly Dictionary<string, XElement> _byId = [];
    private int _depth;

    private SvgRecorder(XElement root)
    {
        SvgSubset.Check(root);
        foreach (var id in root.DescendantsAndSelf().Attributes("id"))
        {
            // Files that are placed in one another each bring their copy of a shared shape.
            if (!_byId.TryAdd(id.Value, id.Parent!) && !XNode.DeepEquals(_byId[id.Value], id.Parent))
            {
                throw new FormatException($"Two different things are called \"#{id.Value}\".");
            }
        }
    }

    /// <summary>The picture, with the upper left corner of the view box at its origin.</summary>
    /// <exception cref="FormatException">The document is faulty, or uses something that is not supported.</exception>
    public static SKPicture Record(XElement root, SKRect view) => Record(view.Size, canvas =>
    {
        canvas.Translate(-view.Left, -view.Top);
        new SvgRecorder(root).Draw(canvas, root, new SvgStyle());
    });

    private static SKPicture Record(SKSize size, Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();

        // A drawing as large as a map is painted piece by piece, and an index spares each piece the shapes of the others.
        draw(recorder.BeginRecording(SKRect.Create(size), useRTree: Math.Min(size.Width, size.Height) > MapSide));
        return recorder.EndRecording();
    }

    /// <summary>
    /// Starts from the defaults at the root and works down. A mask needs this, being styled by
    /// where it stands in the document and not by the element that refers to it.
    /// </summary>
    private static SvgStyle StyleAt(XElement? element) => element is null ? new SvgStyle() : StyleAt(element.Parent).For(element);

    private static SKPath Outline(XElement shape)
    {
        if (shape.Name.LocalName == "path")
        {
            return SKPath.ParseSvgPathData(shape.Text("d") ?? "") ?? throw new FormatException($"\"{shape.Text("d")}\" is no path.");
        }

        var center = shape.Point("cx", "cy");
        var radius = shape.Number("r");
        // Each radius falls back on the other, then on r: a circle with an r of 5 gets 5 and 5, a
        // rectangle with only an rx of 3 gets 3 and 3.
        var (rx, ry) = (shape.Number("rx", shape.Number("ry", radius)), shape.Number("ry", shape.Number("rx", radius)));
        using var outline = new SKPathBuilder();
        switch (shape.Name.LocalName)
        {
            case "circle" or "ellipse":
                outline.AddOval(new SKRect(center.X - rx, center.Y - ry, center.X + rx, center.Y + ry));
                break;
            case "rect" when shape.Box() is var box:
                // A corner takes up at most half a side: radii of 3 and 3 on a box of 10 by 4
                // become 3 and 2.
                outline.AddRoundRect(box, Math.Min(rx, box.Width / 2), Math.Min(ry, box.Height / 2));
                break;
            default:
                throw new FormatException($"The element \"{shape.Name.LocalName}\" is not supported.");
        }

        return outline.Detach();
    }

    /// <summary>
    /// The opacity is applied to the finished layer, so overlapping shapes within it do not show
    /// through one another. The caller must restore the canvas to close it.
    /// </summary>
    private static void BeginLayer(SKCanvas canvas, float opacity)
    {
        using var layer = new SKPaint { ColorF = new SKColorF(0, 0, 0, opacity) };
        canvas.SaveLayer(layer);
    }

    private XElement Named(string id) => _byId.GetValueOrDefault(id) ?? throw new FormatException($"Nothing defines \"#{id}\".");

    private XElement? Linked(XElement element, string attribute, string kind) => element.Text(attribute) switch
    {
        null or SvgStyle.None => null,
        var text when SvgAttributes.UrlTarget(text) is { } id && Named(id).Name.LocalName == kind => Named(id),
        var text => throw new FormatException($"\"{text}\" names no {kind}."),
    };

    private void Draw(SKCanvas canvas, XElement element, SvgStyle inherited)
    {
        if (element.Text("display") == SvgStyle.None
            || element.Name.LocalName is "defs" or "linearGradient" or "radialGradient" or "pattern" or "clipPath" or "mask")
        {
            return;
        }

        if (++_depth > DeepestNesting)
        {
            throw new FormatException("A shape uses itself.");
        }

        var saved = canvas.Save();
        // The transform comes first because clip, content and mask are all measured in the
        // element's own coordinates.
        canvas.Concat(element.Transform());
        if (Linked(element, "clip-path", "clipPath") is { } clip)
        {
            Clip(canvas, clip);
        }

        var opacity = element.Number("opacity", 1);
        var mask = Linked(element, "mask", "mask");
        // A mask needs a layer even at full opacity, or it would erase what was painted beneath
        // the element.
        if (opacity < 1 || mask is not null)
        {
            BeginLayer(canvas, opacity);
        }

        DrawContent(canvas, element, inherited.For(element));
        if (mask is not null)
        {
            Mask(canvas, mask);
        }

        // Unwinds from the inside: the mask's layer cuts the content, the content's layer lands
        // with its opacity, then clip and transform end.
        canvas.RestoreToCount(saved);
        _depth--;
    }

    private void DrawContent(SKCanvas canvas, XElement element, SvgStyle style)
    {
        switch (element.Name.LocalName)
        {
            case "svg" or "g":
                DrawChildren(canvas, element, style);
                break;
            case "use":
                canvas.Translate(element.Point("x", "y"));
                Draw(canvas, Named(element.Text("href")?.TrimStart('#') ?? ""), style);
                break;
            default:
                DrawShape(canvas, element, style);
                break;
        }
    }

    private void DrawChildren(SKCanvas canvas, XElement parent, SvgStyle style)
    {
        foreach (var child in parent.Elements())
        {
            Draw(canvas, child, style);
        }
    }

    private void DrawShape(SKCanvas canvas, XElement shape, SvgStyle style)
    {
        using var outline = Outline(shape);
        outline.FillType = style.FillRule;
        // A straight line encloses no area to fill, but may still be stroked below.
        if (style.Fill != SvgStyle.None && outline.TightBounds is { Width: > 0, Height: > 0 })
        {
            using var fill = Paint(style.Fill, style.FillOpacity, outline);
            canvas.DrawPath(outline, fill);
        }

        if (style.Stroke != SvgStyle.None && style.StrokeWidth > 0)
        {
            using var stroke = Paint(style.Stroke, style.StrokeOpacity, outline);
            // Skia wants an even number of lengths. Doubling turns 3 1 2 into 3 1 2 3 1 2, and
            // leaves the pattern of an even list as it was.
            using var dashes = style.Dashes is [] ? null : SKPathEffect.CreateDash([.. style.Dashes, .. style.Dashes], 0);
            stroke.IsStroke = true;
            stroke.StrokeWidth = style.StrokeWidth;
            stroke.StrokeCap = style.Cap;
            stroke.StrokeJoin = style.Join;
            stroke.PathEffect = dashes;
            canvas.DrawPath(outline, stroke);
        }
    }

    private static void Clip(SKCanvas canvas, XElement clipPath)
    {
        if (clipPath.Elements().ToList() is not [var shape])
        {
            throw new FormatException("A clip path holds one shape.");
        }

        using var area = Outline(shape);
        // Moves the path and not the canvas, whose transform would stay in force for the content
        // drawn after the clip.
        area.Transform(shape.Transform());
        canvas.ClipPath(area, antialias: true);
    }

    /// <summary>Keeps of the open layer as much as the mask is bright.</summary>
    private void Mask(SKCanvas canvas, XElement mask)
    {
        // The filter turns brightness into alpha, and DstIn multiplies the layer below by it:
        // white keeps, black or unpainted clears. The layer opened here is left for Draw to close,
        // which is when the cut happens.
        using var brightness = SKColorFilter.CreateLumaColor();
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn, ColorFilter = brightness };
        canvas.SaveLayer(cut);
        DrawChildren(canvas, mask, StyleAt(mask));
    }
}
