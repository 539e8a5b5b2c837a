/*
 * Drains SDL's event queue once a frame and turns what it finds into calls on the host, its
 * viewport and input, and the window. FrameLoop calls Pump before the host's tick, so a tick sees
 * the input that arrived before it. Each event is offered to the window handler and then to the
 * input handler, whose cases don't overlap; types that neither names are dropped. Pointer places
 * are converted to world coordinates on the way.
 */
using Fernhollow.Engine.Input;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Fernhollow.Desktop.Windowing;

/// <summary>Hands the window's events to the host.</summary>
internal sealed unsafe class EventPump(GameHost host, GameWindow window, bool logPresses)
{
    /// <summary>
    /// Once set it stays set; FrameLoop reads it between frames, so the frame that received the
    /// request still runs to its end.
    /// </summary>
    public bool CloseRequested { get; private set; }

    public void Pump()
    {
        // Set before polling, once a frame; the setter calls SDL only when the value changes.
        window.TakesText = host.Input.WantsText;
        SDL_Event happening;
        while (SDL_PollEvent(&happening))
        {
            HandleWindow(happening);
            HandleInput(happening);
        }
    }

    /// <summary>
    /// Null means the press is no command. Ctrl+V gives Paste, but Ctrl+Alt+V gives null, so that a
    /// letter typed this way arrives only as text. Escape and both Enter keys ignore repeats, while
    /// the others act again as long as they are held.
    /// </summary>
    private static Key? KeyOf(SDL_KeyboardEvent key)
    {
        // Control with Alt is how some keyboards type letters.
        var isShortcut = (key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0 && (key.mod & SDL_Keymod.SDL_KMOD_ALT) == 0;
        return key.key switch
        {
            SDL_Keycode.SDLK_ESCAPE when !key.repeat => Key.Back,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER when !key.repeat => Key.Enter,
            SDL_Keycode.SDLK_TAB => Key.Tab,
            SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
            SDL_Keycode.SDLK_DELETE => Key.Delete,
            SDL_Keycode.SDLK_LEFT => Key.Left,
            SDL_Keycode.SDLK_RIGHT => Key.Right,
            SDL_Keycode.SDLK_HOME => Key.Home,
            SDL_Keycode.SDLK_END => Key.End,
            SDL_Keycode.SDLK_A when isShortcut => Key.SelectAll,
            SDL_Keycode.SDLK_C when isShortcut => Key.Copy,
            SDL_Keycode.SDLK_X when isShortcut => Key.Cut,
            SDL_Keycode.SDLK_V when isShortcut => Key.Paste,
            _ => null,
        };
    }

    private void HandleWindow(SDL_Event happening)
    {
        switch (happening.Type)
        {
            case SDL_EVENT_QUIT:
                CloseRequested = true;
                break;
            case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                host.Viewport.Resize(window.PixelSize.Width, window.PixelSize.Height);
                window.Invalidate();
                break;
            case SDL_EVENT_WINDOW_EXPOSED:
                // The game itself has not changed, so a draw must be requested too, or FrameLoop
                // would skip it.
                window.Invalidate();
                host.NeedsDraw = true;
                break;

            // Losing the focus is no pause: the garden goes on beside other windows.
            case SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EVENT_WINDOW_FOCUS_LOST:
                host.SetFocus(happening.Type == SDL_EVENT_WINDOW_FOCUS_GAINED);
                break;
            case SDL_EVENT_WINDOW_MINIMIZED or SDL_EVENT_WINDOW_RESTORED or SDL_EVENT_WINDOW_MAXIMIZED:
                host.SetPaused(happening.Type == SDL_EVENT_WINDOW_MINIMIZED);

                // Not every desktop keeps a minimised window's pixels, or says that it has lost them.
                window.Invalidate();
                break;
        }
    }

    private void HandleInput(SDL_Event happening)
    {
        switch (happening.Type)
        {
            case SDL_EVENT_MOUSE_MOTION:
                host.Input.MovePointer(ToWorld(happening.motion.x, happening.motion.y));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when happening.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Press(ToWorld(happening.button.x, happening.button.y));
                break;
            case SDL_EVENT_MOUSE_BUTTON_UP when happening.button.Button == SDLButton.SDL_BUTTON_LEFT:
                host.Input.ReleasePointer();
                break;
            case SDL_EVENT_WINDOW_MOUSE_LEAVE:
                host.Input.RemovePointer();
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                // An amount of turning and not a place, so it skips ToWorld.
                host.Input.TurnWheel(new Vector2(happening.wheel.x, happening.wheel.y));
                break;
            case SDL_EVENT_KEY_DOWN when KeyOf(happening.key) is { } key:
                host.Input.PressKey(new KeyPress(key, Shift: (happening.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0));
                break;
            case SDL_EVENT_TEXT_INPUT:
                host.Input.TypeText(happening.text.GetText() ?? "");
                break;
        }
    }

    private void Press(Vector2 point)
    {
        // The pointer moves first, so that the press lands where the click was even if no motion
        // event came before it.
        host.Input.MovePointer(point);
        host.Input.PressPointer();
        if (logPresses)
        {
            Log.Info($"Pressed on {Scene.HitFirst(point)?.Path ?? "nothing"}.");
        }
    }

    /// <summary>
    /// Events count in window units, the viewport in pixels: at a density of 2, (100, 50) becomes
    /// pixel (200, 100) before it is mapped.
    /// </summary>
    private Vector2 ToWorld(float x, float y) => host.Viewport.ToWorld(new Vector2(x, y) * window.PixelDensity);
}
