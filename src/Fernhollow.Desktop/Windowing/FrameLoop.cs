using System.Runtime.InteropServices;
using Fernhollow.Desktop.Installation;
using static SDL.SDL3;

namespace Fernhollow.Desktop.Windowing;

/// <summary>Runs frames at the game's rate until it is closed, and draws those in which something changed.</summary>
internal sealed class FrameLoop(GameHost host, GameWindow window, EventPump events)
{
    private const int PausedFrameRate = 10, ClosingFrameRate = 200;
    private const ulong Millisecond = 1_000_000, Second = 1000 * Millisecond, LongestGoodbye = 3 * Second;

    /// <summary>A frame that cost less than this has time for a collection.</summary>
    private const ulong QuietFrame = 5 * Millisecond;

    /// <summary>How long frames may outrun the display, as a start wants them to. One that takes longer waits for the player.</summary>
    private const ulong LongestHurry = 3 * Second;

    // The game sends its queue one call after another, with a few frames between an answer and the next call.
    private const int QuietFramesToClose = 20;

    private ulong _nextFrame, _hurryEnd;
    private int _wantedRate;

    public void Run()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOnSignal);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOnSignal);
        using var terminalClosed = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitOnSignal);
        while (!events.CloseRequested && !host.QuitRequested)
        {
            var start = SDL_GetTicksNS();
            events.Pump();
            host.Tick();
            if (host.NeedsDraw && !host.IsPaused)
            {
                window.Draw(host);
            }

            if (SDL_GetTicksNS() - start < QuietFrame)
            {
                ProcessMemory.CollectEarly();
            }

            AwaitNextFrame(host.IsPaused ? PausedFrameRate : ChooseRate(start));
        }

        Close();
    }

    private int ChooseRate(ulong now)
    {
        if (_wantedRate != host.TargetFrameRate)
        {
            (_wantedRate, _hurryEnd) = (host.TargetFrameRate, now + LongestHurry);
        }

        return now < _hurryEnd ? _wantedRate : Math.Min(_wantedRate, window.RefreshRate);
    }

    private void QuitOnSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        host.Post(Application.Quit);
    }

    /// <summary>Lets the game save, and gives what it sends a moment to arrive.</summary>
    private void Close()
    {
        window.Hide();
        host.Quit();
        var deadline = SDL_GetTicksNS() + LongestGoodbye;
        for (var quiet = 0; quiet < QuietFramesToClose && SDL_GetTicksNS() < deadline; quiet = host.PendingRequests > 0 ? 0 : quiet + 1)
        {
            host.Tick();
            AwaitNextFrame(ClosingFrameRate);
        }
    }

    private void AwaitNextFrame(int rate)
    {
        var now = SDL_GetTicksNS();
        _nextFrame = Math.Max(now, _nextFrame + Second / (ulong)Math.Max(1, rate));

        // An answer ends the wait. Calls go one after another, and each would otherwise cost a whole frame.
        if (host.PendingRequests > 0 && Task.WaitAny([.. host.Transfers], (int)((_nextFrame - now) / Millisecond)) >= 0)
        {
            _nextFrame = SDL_GetTicksNS();
        }

        SDL_DelayNS(_nextFrame - Math.Min(_nextFrame, SDL_GetTicksNS()));
    }
}
