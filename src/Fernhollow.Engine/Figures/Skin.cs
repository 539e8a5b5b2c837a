/*
 * Cuts one SVG drawing of a figure into separate sprites, one for each pair of slot and key. Get
 * keeps one Skin per drawing, whose constructor sorts the marked groups but renders nothing. The
 * first Find of a pair runs Cut, which draws the piece alone, measures it with InkBounds and wraps
 * that area in a Cutout; Lazy holds the result for later calls.
 */
using System.Collections.Concurrent;
using System.Xml.Linq;
using Fernhollow.Engine.Assets.Svg;
using SkiaSharp;

namespace Fernhollow.Engine.Figures;

/// <summary>A picture on a slot, and where it lies while the figure is at rest.</summary>
internal sealed record Attachment(Sprite Sprite, Rect Area);

/// <summary>The pieces of one drawing of a whole figure: its top-level groups with a "data-slot" and perhaps a "data-key".</summary>
internal sealed class Skin
{
    /// <summary>The key of the piece that a slot shows unless told otherwise.</summary>
    public const string RestKey = "";

    private static readonly ConcurrentDictionary<SvgSprite, Skin> s_byDrawing = [];

    private readonly Dictionary<(string Slot, string Key), Lazy<Attachment?>> _pieces;

    private Skin(SvgSprite drawing)
    {
        var root = SvgDocument.Load(drawing.FilePath);
        var groups = root.Elements().Where(element => element.Attribute("data-slot") is not null).ToList();
        // The list is filled first, as the query would find nothing once the groups have left
        // root. Without a parent they are moved into Cut's new root, not copied.
        groups.Remove();
        _pieces = groups
            .GroupBy(group => (Slot: group.Attribute("data-slot")!.Value, Key: group.Attribute("data-key")?.Value ?? RestKey))
            .ToDictionary(piece => piece.Key, piece => new Lazy<Attachment?>(() => Cut(drawing, root, piece, piece.Key.Slot)));
    }

    public static Skin? Get(string address) =>
        Art.Get(address) is SvgSprite drawing ? s_byDrawing.GetOrAdd(drawing, static d => new Skin(d)) : null;

    /// <summary>
    /// Null both for a pair that the drawing lacks and for a piece without ink.
    /// </summary>
    public Attachment? Find(string slot, string key) => _pieces.GetValueOrDefault((slot, key))?.Value;

    private static Attachment? Cut(SvgSprite drawing, XElement root, IEnumerable<XElement> groups, string slot)
    {
        var alone = new XElement(root.Name, root.Attributes(), root.Elements(root.Name.Namespace + "defs"), groups);
        alone.Elements().Attributes("display").Remove();
        var whole = new SvgSprite(drawing.FilePath, () => alone);
        var ink = InkBounds(whole);
        // Ink is measured down from the top, the area up from the pivot: with height 100, ink
        // bottom 80 and pivot 0.5, the lower edge is 100 - 80 - 50 = -30.
        var corner = new Vector2(ink.Left, whole.Size.Y - ink.Bottom) - whole.Pivot * whole.Size;
        return ink.IsEmpty ? null : new Attachment(new Cutout(slot, whole, ink), new Rect(corner, new Vector2(ink.Width, ink.Height)));
    }

    /// <summary>Found from a coarse rendering, with a margin for what that misses.</summary>
    private static SKRect InkBounds(Sprite sprite)
    {
        const float Scale = 0.25f, Margin = 4;
        using var bitmap = sprite.ToTexture(Scale).Bitmap;
        var pixels = bitmap.GetPixelSpan();
        var (width, ink) = (bitmap.Width, SKRect.Empty);
        for (var i = 0; i < pixels.Length / 4; i++)
        {
            if (pixels[4 * i + 3] > 0)
            {
                // At this scale a pixel covers 4 units: column 3 spans 12 to 16, with the margin 8
                // to 20.
                var cell = SKRect.Inflate(SKRect.Create(i % width / Scale, i / width / Scale, 1 / Scale, 1 / Scale), Margin, Margin);
                ink = ink.IsEmpty ? cell : SKRect.Union(ink, cell);
            }
        }

        return ink;
    }

    private sealed class Cutout(string name, Sprite whole, SKRect part) : Sprite(name)
    {
        public override Vector2 Size => new(part.Width, part.Height);

        protected internal override bool PaintsOnAnyThread => whole.PaintsOnAnyThread;

        public override void Paint(SKCanvas canvas, Vector2 size)
        {
            canvas.Save();
            canvas.Scale(size.X / part.Width, size.Y / part.Height);
            // Comes after the scale, so it counts in the drawing's units: for a part from 8 to 20
            // painted 24 wide, 8 lands on 0 and 20 on 24.
            canvas.Translate(-part.Left, -part.Top);
            whole.Paint(canvas, whole.Size);
            canvas.Restore();
        }
    }
}
