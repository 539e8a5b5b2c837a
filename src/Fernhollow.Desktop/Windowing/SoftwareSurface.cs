using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Fernhollow.Desktop.Windowing;

/// <summary>Skia in memory, copied into the window in whatever format that has.</summary>
internal sealed unsafe class SoftwareSurface(SDL_Window* window) : IWindowSurface
{
    private SDL_Surface* _pixels;
    private SKSurface? _surface;

    public GRContext? Card => null;

    public SKCanvas CanvasOf(SKSizeI size)
    {
        if (_surface is null || new SKSizeI(_pixels->w, _pixels->h) != size)
        {
            Dispose();
            _pixels = SDL_CreateSurface(size.Width, size.Height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            _surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888), _pixels->pixels, _pixels->pitch);
        }

        return _surface.Canvas;
    }

    public void Present(ReadOnlySpan<SKRectI> changed)
    {
        var areas = stackalloc SDL_Rect[changed.Length];
        for (var i = 0; i < changed.Length; i++)
        {
            areas[i] = new SDL_Rect { x = changed[i].Left, y = changed[i].Top, w = changed[i].Width, h = changed[i].Height };
            SDL_BlitSurface(_pixels, &areas[i], SDL_GetWindowSurface(window), &areas[i]);
        }

        SDL_UpdateWindowSurfaceRects(window, areas, changed.Length);
    }

    public void Dispose()
    {
        _surface?.Dispose();
        SDL_DestroySurface(_pixels);
    }
}
