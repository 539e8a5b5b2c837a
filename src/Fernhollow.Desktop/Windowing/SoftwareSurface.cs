using SDL;
using SkiaSharp;
using static SDL.SDL_PixelFormat;
using static SDL.SDL3;

namespace Fernhollow.Desktop.Windowing;

/// <summary>Skia on the window's own pixels, or on a stand-in that is copied into them if their format or size does not suit.</summary>
internal sealed unsafe class SoftwareSurface(SDL_Window* window) : IWindowSurface
{
    private SDL_Surface* _standIn;
    private SKSurface? _surface;
    private (nint WindowPixels, SKSizeI Size) _madeFor;

    public GRContext? Card => null;

    public SKCanvas CanvasOf(SKSizeI size)
    {
        // SDL replaces the window's pixels whenever it is resized.
        var own = SDL_GetWindowSurface(window);
        var suits = own is not null && own->format is SDL_PIXELFORMAT_XRGB8888 or SDL_PIXELFORMAT_ARGB8888
            && new SKSizeI(own->w, own->h) == size;
        var wanted = (suits ? own->pixels : 0, size);
        if (_surface is null || wanted != _madeFor)
        {
            // Frees only what the last size or pixels needed; the object stays in use.
            Dispose();
            _madeFor = wanted;
            _standIn = suits ? null : SDL_CreateSurface(size.Width, size.Height, SDL_PIXELFORMAT_XRGB8888);
            var pixels = suits ? own : _standIn;
            _surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888), pixels->pixels, pixels->pitch);
        }

        return _surface.Canvas;
    }

    public void Present(ReadOnlySpan<SKRectI> changed)
    {
        var areas = stackalloc SDL_Rect[changed.Length];
        for (var i = 0; i < changed.Length; i++)
        {
            areas[i] = new SDL_Rect { x = changed[i].Left, y = changed[i].Top, w = changed[i].Width, h = changed[i].Height };
            if (_standIn is not null)
            {
                SDL_BlitSurface(_standIn, &areas[i], SDL_GetWindowSurface(window), &areas[i]);
            }
        }

        SDL_UpdateWindowSurfaceRects(window, areas, changed.Length);
    }

    public void Dispose()
    {
        _surface?.Dispose();
        SDL_DestroySurface(_standIn);
    }
}
