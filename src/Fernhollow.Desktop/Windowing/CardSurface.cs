using SkiaSharp;

namespace Fernhollow.Desktop.Windowing;

/// <summary>A picture on the graphics card, copied into the window. OpenGL's own buffer is lost each time that it is shown.</summary>
internal sealed class CardSurface(OpenGlSurface window) : IWindowSurface
{
    private readonly SKPaint _copy = new() { BlendMode = SKBlendMode.Src };
    private SKSurface? _picture;
    private SKSizeI _size;

    public GRContext Card => window.Context;

    public SKCanvas CanvasOf(SKSizeI size)
    {
        if (_picture is null || size != _size)
        {
            _picture?.Dispose();
            _picture = SKSurface.Create(Card, budgeted: false, new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888));
            _size = size;
        }

        return _picture.Canvas;
    }

    public void Present(ReadOnlySpan<SKRectI> changed)
    {
        _picture?.Draw(window.CanvasOf(_size), 0, 0, _copy);
        window.Present();
    }

    public void Dispose()
    {
        _copy.Dispose();
        _picture?.Dispose();
        window.Dispose();
    }
}
