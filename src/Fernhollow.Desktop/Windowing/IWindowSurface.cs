using SkiaSharp;

namespace Fernhollow.Desktop.Windowing;

/// <summary>A way of getting what is drawn on a canvas into the window.</summary>
internal interface IWindowSurface : IDisposable
{
    SKCanvas CanvasOf(SKSizeI size);

    void Present();
}
