using SkiaSharp;

namespace Fernhollow.Desktop.Windowing;

/// <summary>A way of getting what is drawn on a canvas into the window.</summary>
internal interface IWindowSurface : IDisposable
{
    /// <summary>The graphics card that the canvas is on, if any.</summary>
    GRContext? Card { get; }

    /// <summary>The same canvas, with all that was drawn on it, for as long as the size stays.</summary>
    SKCanvas CanvasOf(SKSizeI size);

    void Present(ReadOnlySpan<SKRectI> changed);
}
