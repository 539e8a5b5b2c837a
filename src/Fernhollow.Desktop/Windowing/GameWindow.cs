using Fernhollow.Engine.Drawing;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Fernhollow.Desktop.Windowing;

/// <summary>The native window, drawn on with OpenGL where there is a graphics card and in software where not.</summary>
internal sealed unsafe class GameWindow : IDisposable
{
    private const string Title = "Fernhollow";
    private const int LongSide = 1600, ShortSide = 900, LeastLongSide = 640, LeastShortSide = 360;
    private const float MostOfDesktop = 0.9f;
    private const int UsualRefreshRate = 60;

    private readonly Renderer _renderer;
    private readonly SDL_Window* _window;
    private readonly IWindowSurface _surface;

    public GameWindow(bool portrait)
    {
        SDL_SetAppMetadata(Title, Application.Version, "fernhollow");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");

        // Where an X11 window manager hands clicks on, XInput2 reports a short one twice.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");

        // Without a display SDL falls back on drivers that show nothing.
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO) || SDL_GetCurrentVideoDriver() is "offscreen" or "dummy" or "evdev")
        {
            throw new StartException("there is no display to open a window on.");
        }

        if (TakesPlainPixels)
        {
            // Or SDL would bring them into the window by way of OpenGL.
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        }

        var size = FitDesktop(UsualSize(portrait));
        OpenGlSurface.RequestFormat();
        _window = TakesPlainPixels && !OpenGlSurface.MayHaveCard ? null : Create(size, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (_window is not null && OpenGlSurface.TryCreate(_window) is { } accelerated)
        {
            _surface = ChooseSurface(accelerated);
        }
        else
        {
            SDL_DestroyWindow(_window);
            _window = Create(size, 0);
            _surface = _window is null ? throw new StartException($"no window opens. {SDL_GetError()}") : new SoftwareSurface(_window);

            // SDL may rebuild the window for its first surface, which should happen before anybody sees it.
            SDL_GetWindowSurface(_window);
        }

        SDL_SetWindowMinimumSize(_window, portrait ? LeastShortSide : LeastLongSide, portrait ? LeastLongSide : LeastShortSide);
        using (X11Desktop.KeepAskingFor(_window))
        {
            SDL_ShowWindow(_window);
        }

        // Last, since Skia's first paint waits until it has listed the machine's fonts, which another thread is seeing to.
        _renderer = new Renderer();
    }

    /// <summary>Drawing in software costs a fifth of what an emulated card does, where the desktop takes plain pixels.</summary>
    private static bool TakesPlainPixels =>
        SDL_GetCurrentVideoDriver() == "x11" && !SDL_GetHintBoolean(SDL_HINT_FRAMEBUFFER_ACCELERATION, false);

    public string RendererName => _surface is CardSurface ? "OpenGL" : "software";

    public SKSizeI PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return new SKSizeI(width, height);
        }
    }

    /// <summary>Pixels in one of the units that the pointer's place is given in.</summary>
    public float PixelDensity => SDL_GetWindowPixelDensity(_window);

    /// <summary>How many frames a second the display can show. Some name no rate, or one that is far too low.</summary>
    public int RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
            return mode is null ? UsualRefreshRate : Math.Max(UsualRefreshRate, (int)MathF.Ceiling(mode->refresh_rate));
        }
    }

    /// <summary>Whether key presses also arrive as text.</summary>
    public bool TakesText
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                _ = value ? SDL_StartTextInput(_window) : SDL_StopTextInput(_window);
            }
        }
    }

    /// <summary>The size in which a window opens where the desktop has room for it.</summary>
    public static SKSizeI UsualSize(bool portrait) => portrait ? new SKSizeI(ShortSide, LongSide) : new SKSizeI(LongSide, ShortSide);

    public static void ShowMessage(string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Title, text, null);

    public void SetIcon(SKBitmap icon)
    {
        var surface = SDL_CreateSurfaceFrom(
            icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
        icon.Dispose();
    }

    public void Draw(GameHost host)
    {
        var canvas = _surface.CanvasOf(new SKSizeI(host.Viewport.PixelWidth, host.Viewport.PixelHeight));
        if (_renderer.DrawChanges(host, canvas, _surface.Card) is { IsEmpty: false } changed)
        {
            _surface.Present(changed);
        }
    }

    /// <summary>Makes the next frame a whole one, for when the desktop has lost what the window showed.</summary>
    public void Invalidate() => _renderer.Invalidate();

    /// <summary>Flashes the window and puts the reason into its title bar; null ends both.</summary>
    public void AskForAttention(string? reason)
    {
        SDL_SetWindowTitle(_window, reason is null ? Title : $"{reason} | {Title}");
        SDL_FlashWindow(_window, reason is null ? SDL_FlashOperation.SDL_FLASH_CANCEL : SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    public void Hide() => SDL_HideWindow(_window);

    public void Dispose()
    {
        _renderer.Dispose();
        _surface.Dispose();
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    private static SDL_Window* Create(SKSizeI size, SDL_WindowFlags flags) => SDL_CreateWindow(Title, size.Width, size.Height,
        flags | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);

    private IWindowSurface ChooseSurface(OpenGlSurface openGl)
    {
        if (!openGl.IsEmulated || !TakesPlainPixels)
        {
            return new CardSurface(openGl);
        }

        openGl.Dispose();
        return new SoftwareSurface(_window);
    }

    private static SKSizeI FitDesktop(SKSizeI size)
    {
        var display = SDL_GetPrimaryDisplay();
        var scale = Math.Max(1, SDL_GetDisplayContentScale(display));
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(display, &room))
        {
            scale = Math.Min(scale, MostOfDesktop * Math.Min(room.w / (float)size.Width, room.h / (float)size.Height));
        }

        return new SKSizeI((int)MathF.Round(size.Width * scale), (int)MathF.Round(size.Height * scale));
    }
}
