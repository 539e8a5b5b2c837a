/*
 * Replays a frame's marks onto a canvas, one patch at a time. The outer Paint clips to the patch,
 * drops the marks that a later one hides, and hands the rest in order to the inner Paint, which
 * picks a Skia call by kind and source. Clips and layers save the canvas state, and their End
 * restores it, so the two must be played or skipped together. The paints are shared and set anew
 * for each draw, so one that a helper returns is good only until the next call.
 */
using SkiaSharp;

namespace Fernhollow.Engine.Drawing.Frames;

/// <summary>Paints marks on a Skia canvas.</summary>
internal sealed class Playback : IDisposable
{
    private const int MostFilters = 256;

    private static readonly SKSamplingOptions s_exact = new(SKFilterMode.Nearest), s_smooth = new(SKFilterMode.Linear);

    /// <summary>
    /// DstIn multiplies what the layer already holds by the mask's alpha, and adds no colour of its
    /// own.
    /// </summary>
    private readonly SKPaint _imagePaint = new(), _maskPaint = new() { BlendMode = SKBlendMode.DstIn };
    private readonly SKPaint _shapePaint = CreateShapePaint();
    private readonly TurnedBlitter _blitter = new();
    private readonly Dictionary<(SKColor Tint, bool Gray), SKColorFilter> _filters = [];
    /// <summary>
    /// The look whose filter _imagePaint now holds. A new paint has no filter, which matches plain
    /// white without grey.
    /// </summary>
    private (SKColor Tint, bool Gray) _imageLook = (SKColors.White, false);

    // Most marks are stamps, which share a matrix, and each call into Skia that they can spare is felt.
    private Matrix3x2? _matrix;

    /// <summary>How all fills and glyphs are painted, but for their colour and stroke.</summary>
    public static SKPaint CreateShapePaint() => new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };

    /// <summary>Paints one rectangle of a frame afresh, and leaves the rest of the canvas alone.</summary>
    public void Paint(SKCanvas canvas, ReadOnlySpan<Mark> marks, SKRectI patch)
    {
        canvas.Save();
        canvas.ClipRect(patch);
        // The canvas may come with any matrix, so the first mark must set its own.
        _matrix = null;
        marks = ShowingIn(patch, marks);
        // A Cover in front does not spare the clearing: it hides what is behind but paints nothing
        // itself.
        if (marks is not [{ IsOpaque: true } first, ..] || !first.Bounds.Contains(patch))
        {
            canvas.Clear(SKColors.Black);
        }

        foreach (ref readonly var mark in marks)
        {
            // An End has the bounds of its clip or layer, so this test skips both or neither, and
            // saves stay matched with restores.
            if (mark.Bounds.IntersectsWith(patch) && mark.Kind != MarkKind.Cover)
            {
                Paint(canvas, mark);
            }
        }

        canvas.Restore();
    }

    public void Dispose()
    {
        _imagePaint.Dispose();
        _maskPaint.Dispose();
        _blitter.Dispose();
        _shapePaint.Dispose();
        DropFilters();
    }

    /// <summary>The marks from the last one on that hides all before it.</summary>
    private static ReadOnlySpan<Mark> ShowingIn(SKRectI patch, ReadOnlySpan<Mark> marks)
    {
        // Index 0 needs no test, since starting there is the whole list anyway. Cutting the list
        // is sound only where no clip or layer is open at the hiding mark, or an End would lose
        // its beginning.
        for (var i = marks.Length - 1; i > 0; i--)
        {
            if (marks[i].Hides && marks[i].Bounds.Contains(patch))
            {
                return marks[i..];
            }
        }

        return marks;
    }

    private static void ClipSector(SKCanvas canvas, in Mark mark)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(mark.Area.MidX, mark.Area.MidY);
        // Skia counts degrees clockwise from three o'clock, hence the 90 taken off: Start 0 and
        // Extent 90 give the upper right quarter. Without a forced move, the arc is joined to the
        // centre by a line.
        builder.ArcTo(mark.Area, mark.Start - 90, mark.Extent, false);
        builder.Close();
        using var sector = builder.Detach();
        canvas.ClipPath(sector, antialias: true);
    }

    internal static SKColorFilter CreateFilter(SKColor tint, bool gray)
    {
        var (r, g, b) = (tint.Red / 255f, tint.Green / 255f, tint.Blue / 255f);
        // Each row computes the same grey and scales it by one tint channel: pure red becomes 0.3,
        // and a tint with green at 51 makes that 0.06 in green. The matrix ignores the tint's
        // alpha, whereas Modulate multiplies by it.
        return gray
            ? SKColorFilter.CreateColorMatrix(
                [
                    0.3f * r, 0.59f * r, 0.11f * r, 0, 0,
                    0.3f * g, 0.59f * g, 0.11f * g, 0, 0,
                    0.3f * b, 0.59f * b, 0.11f * b, 0, 0,
                    0, 0, 0, 1, 0,
                ])
            : SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
    }

    private void Paint(SKCanvas canvas, in Mark mark)
    {
        if (mark.Kind == MarkKind.End)
        {
            canvas.Restore();
            // Restore brings back an older matrix too, so the remembered one no longer holds.
            _matrix = null;
            return;
        }

        SetMatrix(canvas, mark.Matrix);
        switch (mark.Kind, mark.Source)
        {
            case (MarkKind.Stamp, Raster raster):
                canvas.DrawImage(raster.Image, mark.Area, s_exact, ImagePaint(mark));
                break;
            // The guard does the painting. If the blitter declines, the next case draws the same
            // picture through Skia.
            case (MarkKind.TurnedPicture, Raster raster) when _blitter.TryPaint(canvas, raster, mark):
                break;
            case (MarkKind.Picture or MarkKind.TurnedPicture, Raster raster):
                canvas.DrawImage(raster.Image, mark.Area, s_smooth, ImagePaint(mark));
                break;
            case (MarkKind.Mask, Raster raster):
                canvas.DrawImage(raster.Image, mark.Area, s_smooth, _maskPaint);
                break;
            case (MarkKind.Shade, SKShader shader):
                canvas.DrawRect(mark.Area, TintedPaint(mark, shader));
                break;
            case (MarkKind.Fill, _):
                canvas.DrawRoundRect(mark.Area, mark.Extent, mark.Extent, ShapePaint(mark.Color));
                break;
            case (MarkKind.Glyphs, SKTextBlob glyphs):
                canvas.DrawText(glyphs, mark.Area.Left, mark.Area.Top, ShapePaint(mark.Color, mark.Extent));
                break;
            case (MarkKind.Clip, _):
                canvas.Save();
                canvas.ClipRect(mark.Area);
                break;
            case (MarkKind.ClipSector, _):
                canvas.Save();
                ClipSector(canvas, mark);
                break;
            case (MarkKind.Layer, _):
                // Only the colour's alpha matters here; the whole layer is blended with it at its
                // End.
                canvas.SaveLayer(mark.Area, ShapePaint(mark.Color));
                break;
        }
    }

    private void SetMatrix(SKCanvas canvas, Matrix3x2 m)
    {
        if (_matrix != m)
        {
            // Matrix3x2 multiplies row vectors and Skia column vectors, so M21 and M12 trade
            // places and the offsets M31 and M32 end the rows.
            canvas.SetMatrix(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
            _matrix = m;
        }
    }

    private SKPaint ShapePaint(SKColor color, float strokeWidth = 0)
    {
        _shapePaint.Color = color;
        // Skia draws a stroke of width 0 as a hairline, so 0 has to mean filled.
        _shapePaint.IsStroke = strokeWidth > 0;
        _shapePaint.StrokeWidth = strokeWidth;
        return _shapePaint;
    }

    private SKPaint? ImagePaint(in Mark mark) => mark.Color == SKColors.White && !mark.Gray ? null : TintedPaint(mark);

    private SKPaint TintedPaint(in Mark mark, SKShader? shader = null)
    {
        // Alpha stays out of the key and goes into the paint's colour, so an image that fades
        // through many alphas needs one filter.
        var look = (Tint: mark.Color.WithAlpha(byte.MaxValue), mark.Gray);
        if (look != _imageLook)
        {
            _imageLook = look;
            _imagePaint.ColorFilter = look == (SKColors.White, false) ? null : Filter(look);
        }

        _imagePaint.Color = SKColors.White.WithAlpha(mark.Color.Alpha);
        // Set even when null, so that a shader from an earlier Shade does not linger in the paint.
        _imagePaint.Shader = shader;
        return _imagePaint;
    }

    private SKColorFilter Filter((SKColor Tint, bool Gray) look)
    {
        if (!_filters.TryGetValue(look, out var filter))
        {
            if (_filters.Count >= MostFilters)
            {
                // Only a look that is not stored gets here, and the caller puts its new filter
                // into the paint at once, in place of one disposed here.
                DropFilters();
            }

            _filters[look] = filter = CreateFilter(look.Tint, look.Gray);
        }

        return filter;
    }

    private void DropFilters()
    {
        foreach (var filter in _filters.Values)
        {
            filter.Dispose();
        }

        _filters.Clear();
    }
}
