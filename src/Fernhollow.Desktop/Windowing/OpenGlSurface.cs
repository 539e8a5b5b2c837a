using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Fernhollow.Desktop.Windowing;

/// <summary>Skia on the window's OpenGL context.</summary>
internal sealed unsafe class OpenGlSurface(SDL_Window* window, SDL_GLContextState* context, GRContext skia) : IDisposable
{
    private const int ChannelBits = 8, StencilBits = 8;

    /// <summary>What Skia may keep for glyphs, masks and layers, in windows' worth. Its default is 256 MB at any size.</summary>
    private const long CachedWindows = 2, LeastCachedBytes = 16 << 20;

    private const uint RendererName = 0x1f01;

    private static readonly string[] s_emulators = ["llvmpipe", "softpipe", "SwiftShader"];

    /// <summary>On Linux every driver of a card has one of these.</summary>
    private static readonly string[] s_cards = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg"];

    private GRBackendRenderTarget? _target;
    private SKSurface? _surface;

    /// <summary>Whether to look for a graphics card. Where there is none, that would load an emulator of fifty megabytes.</summary>
    public static bool MayHaveCard => !OperatingSystem.IsLinux() || Array.Exists(s_cards, Path.Exists);

    public GRContext Context => skia;

    /// <summary>Whether the processor only plays the part of a graphics card.</summary>
    public bool IsEmulated
    {
        get
        {
            var glGetString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
            return Array.Exists(s_emulators, (Marshal.PtrToStringUTF8(glGetString(RendererName)) ?? "").Contains);
        }
    }

    /// <summary>Must come before the window is made.</summary>
    public static void RequestFormat()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_RED_SIZE, ChannelBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_GREEN_SIZE, ChannelBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_BLUE_SIZE, ChannelBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
    }

    public static OpenGlSurface? TryCreate(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is null)
        {
            return null;
        }

        // GLX hands out a pointer for any name at all, and Skia would crash calling the EGL ones.
        using var functions = GRGlInterface.CreateOpenGl(
            static name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        if (functions is null || GRContext.CreateGl(functions) is not { } skia)
        {
            SDL_GL_DestroyContext(context);
            return null;
        }

        SDL_GL_SetSwapInterval(1);
        return new OpenGlSurface(window, context, skia);
    }

    public SKCanvas CanvasOf(SKSizeI size)
    {
        if (_surface is null || _target?.Size != size)
        {
            DropSurface();
            skia.SetResourceCacheLimit(Math.Max(LeastCachedBytes, CachedWindows * size.Width * size.Height * sizeof(uint)));
            var framebuffer = new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat());
            _target = new GRBackendRenderTarget(size.Width, size.Height, sampleCount: 0, StencilBits, framebuffer);
            _surface = SKSurface.Create(skia, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }

        return _surface.Canvas;
    }

    public void Present()
    {
        skia.Flush();
        SDL_GL_SwapWindow(window);
    }

    public void Dispose()
    {
        DropSurface();
        skia.AbandonContext(releaseResources: true);
        skia.Dispose();
        SDL_GL_DestroyContext(context);
    }

    private void DropSurface()
    {
        _surface?.Dispose();
        _target?.Dispose();
    }
}
