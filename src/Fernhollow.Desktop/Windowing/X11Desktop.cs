using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Fernhollow.Desktop.Windowing;

/// <summary>Asks again for a window to be shown, since a window manager that is only starting may have lost the request.</summary>
/// <remarks>SDL waits for the window without end, so this asks from another thread, over a connection of its own.</remarks>
internal static partial class X11Desktop
{
    private const string Library = "libX11.so.6";

    private static readonly TimeSpan s_pause = TimeSpan.FromSeconds(0.5);

    /// <returns>Ends the asking when disposed; null where the desktop is no X11.</returns>
    public static unsafe IDisposable? KeepAskingFor(SDL_Window* window)
    {
        var id = SDL_GetNumberProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        return id == 0 ? null : new Timer(_ => Show((nuint)id), null, s_pause, s_pause);
    }

    private static void Show(nuint window)
    {
        if (OpenDisplay(null) is var display and not 0)
        {
            MapWindow(display, window);
            CloseDisplay(display);
        }
    }

    [LibraryImport(Library, EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenDisplay(string? name);

    [LibraryImport(Library, EntryPoint = "XMapWindow")]
    private static partial void MapWindow(nint display, nuint window);

    [LibraryImport(Library, EntryPoint = "XCloseDisplay")]
    private static partial void CloseDisplay(nint display);
}
