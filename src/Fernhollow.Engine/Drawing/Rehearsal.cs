using Fernhollow.Engine.Drawing.Frames;
using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>Draws the text of what is about to appear on another core first, since Skia keeps the shapes of letters for all.</summary>
internal sealed class Rehearsal : IDisposable
{
    private static readonly SKRect s_anywhere = new(-1e6f, -1e6f, 1e6f, 1e6f);

    private readonly HashSet<(uint, float)> _known = [];
    private readonly SKPaint _paint = Playback.CreateShapePaint();
    private SKPictureRecorder? _recorder;
    private SKCanvas? _canvas;
    private bool _hasText;

    /// <param name="at">Where the baseline starts, y down.</param>
    /// <param name="toPixels">What the glyphs will be drawn with.</param>
    public void Add(SKTextBlob glyphs, Vector2 at, Matrix3x2 toPixels, SKColor color, float strokeWidth)
    {
        _hasText = true;
        if (_known.Add((glyphs.UniqueId, strokeWidth)))
        {
            _recorder ??= new SKPictureRecorder();
            _canvas ??= _recorder.BeginRecording(s_anywhere);
            _paint.Color = color.WithAlpha(byte.MaxValue);
            _paint.IsStroke = strokeWidth > 0;
            _paint.StrokeWidth = strokeWidth;
            _canvas.SetMatrix(new SKMatrix(
                toPixels.M11, toPixels.M21, toPixels.M31, toPixels.M12, toPixels.M22, toPixels.M32, 0, 0, 1));
            _canvas.DrawText(glyphs, at.X, at.Y, _paint);
        }
    }

    public void Dispose() => _paint.Dispose();

    public void EndFrame(SKSizeI window)
    {
        if (_recorder is not null)
        {
            // The picture holds on to the glyphs, whatever becomes of their text.
            var text = _recorder.EndRecording();
            var format = new SKImageInfo(window.Width, window.Height);
            _recorder.Dispose();
            (_recorder, _canvas) = (null, null);
            Task.Run(() =>
            {
                using (text)
                {
                    using var surface = SKSurface.Create(format);
                    surface.Canvas.DrawPicture(text);
                }
            });
        }
        else if (!_hasText)
        {
            _known.Clear();
        }

        _hasText = false;
    }
}
