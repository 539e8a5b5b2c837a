/*
 * Shows an SVG file as a sprite, reading it in two lazy steps. The header, with view box and
 * slices, answers questions of size, pivot and stretching without recording a picture; the drawing
 * is recorded on the first Prepare or Paint. Recording needs the header's view, so the header must
 * never depend on the drawing. Paint draws the picture whole, or in nine pieces if there are
 * slices.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Fernhollow.Engine.Assets.Svg;

/// <summary>A sprite from an SVG file, read when it is first needed.</summary>
/// <remarks>
/// The view box gives the size in canvas units, and its point (0, 0) is the pivot.
/// <c>data-slice="left top right bottom"</c> on the root keeps those edges unstretched.
/// </remarks>
internal sealed class SvgSprite : Sprite
{
    private readonly Lazy<Header> _header;
    private readonly Lazy<SKPicture> _drawing;

    /// <param name="path">The file.</param>
    /// <param name="excerpt">Gives a part of the file's drawing, to be shown in place of the whole.</param>
    public SvgSprite(string path, Func<XElement>? excerpt = null) : base(Path.GetFileNameWithoutExtension(path))
    {
        FilePath = path;
        // Lazy runs each reader once, under a lock, and keeps an exception it throws for later
        // callers. The excerpt may be invoked twice, here and for the drawing, and should give the
        // same view box both times.
        _header = new Lazy<Header>(() => ReadHeader(excerpt?.Invoke() ?? SvgDocument.ReadRoot(path)));
        _drawing = new Lazy<SKPicture>(() => ReadDrawing(excerpt?.Invoke() ?? SvgDocument.Load(path)));
    }

    public string FilePath { get; }

    public override Vector2 Size => _header.Value.Size;

    public override Vector2 Pivot => _header.Value.Pivot;

    public override bool Stretches => _header.Value.Slices is not null;

    protected internal override bool PaintsOnAnyThread => true;

    /// <summary>Reads the file now. Any thread may call this.</summary>
    public void Prepare() => _ = _drawing.Value;

    public override void Paint(SKCanvas canvas, Vector2 size)
    {
        if (_header.Value.Slices is not { } edges)
        {
            PaintPiece(canvas, SKRect.Create(Size.X, Size.Y), SKRect.Create(size.X, size.Y));
            return;
        }

        // Edges too large for the target shrink by one factor on both axes, so corners keep their
        // shape: 40 units of horizontal edge in a width of 30 give 0.75. The lower bound of 1
        // avoids dividing by zero.
        var shrink = Math.Min(1, Math.Min(size.X / Math.Max(edges.Horizontal, 1), size.Y / Math.Max(edges.Vertical, 1)));
        float[] fromX = [0, edges.Left, Size.X - edges.Right, Size.X];
        float[] toX = [0, edges.Left * shrink, size.X - edges.Right * shrink, size.X];
        float[] fromY = [0, edges.Top, Size.Y - edges.Bottom, Size.Y];
        float[] toY = [0, edges.Top * shrink, size.Y - edges.Bottom * shrink, size.Y];
        for (var piece = 0; piece < 9; piece++)
        {
            // Counts row by row: piece 5 is column 2, row 1, the right edge.
            var (x, y) = (piece % 3, piece / 3);
            PaintPiece(
                canvas, new SKRect(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]), new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]));
        }
    }

    private Header ReadHeader(XElement root)
    {
        if (root.Numbers("viewBox") is not [var x, var y, > 0 and var width, > 0 and var height])
        {
            throw new InvalidDataException($"{FilePath} has no view box.");
        }

        // Any other count of numbers means no slices, and the sprite is scaled whole.
        Insets? slices = root.Numbers("data-slice") is [var left, var top, var right, var bottom]
            ? new Insets(left, top, right, bottom)
            : null;
        return new Header(SKRect.Create(x, y, width, height), slices);
    }

    private SKPicture ReadDrawing(XElement root)
    {
        try
        {
            return SvgRecorder.Record(root, _header.Value.View);
        }
        catch (FormatException fault)
        {
            throw new InvalidDataException($"{FilePath}: {fault.Message}");
        }
    }

    private void PaintPiece(SKCanvas canvas, SKRect from, SKRect to)
    {
        // Empty pieces, such as a middle squeezed to nothing, are skipped, which also keeps the
        // divisions below from meeting zero.
        if (from.Width > 0 && from.Height > 0 && to.Width > 0 && to.Height > 0)
        {
            canvas.Save();
            // Clips before scaling, as the target is given in unscaled units. The whole picture is
            // drawn each time, and the clip hides all but this piece.
            canvas.ClipRect(to);
            canvas.Translate(to.Left, to.Top);
            canvas.Scale(to.Width / from.Width, to.Height / from.Height);
            canvas.DrawPicture(_drawing.Value, -from.Left, -from.Top);
            canvas.Restore();
        }
    }

    private sealed record Header(SKRect View, Insets? Slices)
    {
        public Vector2 Size => new(View.Width, View.Height);

        /// <summary>
        /// A share of the size, with y counted up from the lower edge: a view box of -50 -80 100
        /// 100 gives 0.5 and 0.2.
        /// </summary>
        public Vector2 Pivot => new(-View.Left / View.Width, View.Bottom / View.Height);
    }
}
