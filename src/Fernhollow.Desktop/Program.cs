/*
 * Runs the game from command line to exit code. Main reads the options and reports what stops a
 * start; Play does the start itself, with as much as possible side by side. The game's first
 * frames run on the HeadStart thread while this one opens the window, then the host moves here,
 * draws, and only then the local server gets ready. Play's using declarations unwind in reverse,
 * so the speakers close before the host, the host before the window, and the profile's lock goes
 * last.
 */
using System.Runtime;
using Fernhollow.Desktop.Installation;
using Fernhollow.Desktop.Windowing;
using Fernhollow.Engine.Audio;
using Fernhollow.Game.Core;

namespace Fernhollow.Desktop;

internal static class Program
{
    /// <summary>
    /// Exit codes; 0 stands for a played game and for --help.
    /// </summary>
    private const int CannotStart = 1, BadOption = 2;

    [STAThread]
    private static int Main(string[] args)
    {
        if (!LaunchOptions.TryParse(args, out var options, out var mistake))
        {
            Complain($"{mistake} See --help.");
            return BadOption;
        }

        if (options.Help)
        {
            Console.WriteLine(LaunchOptions.Usage);
            return 0;
        }

        // Just StartException becomes a one-line complaint. Anything else escapes as a crash,
        // which LogFile records if it is listening by then.
        try
        {
            Play(options);
            return 0;
        }
        catch (StartException reason)
        {
            Complain($"Fernhollow cannot start: {reason.Message}");
            return CannotStart;
        }
    }

    private static void Complain(string complaint)
    {
        Console.Error.WriteLine(complaint);

        // A published build has no console on Windows.
        if (OperatingSystem.IsWindows() && Console.OpenStandardError() == Stream.Null)
        {
            GameWindow.ShowMessage(complaint);
        }
    }

    private static void Play(LaunchOptions options)
    {
        ProcessMemory.Prepare();
        WarmUp.Fonts();
        using var profile = Profile.Open(options.ProfileFolder);
        using var log = new LogFile(profile.Folder);

        // What the last start had to compile is compiled on another core before it is needed.
        ProfileOptimization.SetProfileRoot(profile.Folder);
        // Needs the folder that Profile.Open has made.
        ProfileOptimization.StartProfile("start.jit");

        // What the first frame needs gets ready while the window opens.
        var icon = Task.Run(WindowIcon.Render);
        _ = Task.Run(() => GameEntry.PrepareLoadingArtAsync(HostOptions.ShippedContent));
        // Opens just its port for now, on a background thread, because StartGame needs the
        // address.
        using var server = options.Server is null ? new LocalServer(profile.Folder, options) : null;
        // The game gets the platform before window and speakers exist; both are filled in below,
        // ahead of the frame loop.
        var platform = new DesktopPlatform(options.Server);
        // If opening the window throws, disposing this still ends the host. A failed StartGame
        // surfaces in TakeOver.
        using var headStart = new HeadStart(() => StartGame(options, profile, platform, server));
        using var window = new GameWindow(options.Portrait);
        window.SetIcon(icon.Result);

        // From here on the game has one thread.
        using var host = headStart.TakeOver();
        DrawFirstFrame(host, window);

        // The rest has waited until now: threads that load code hold each other up, however many cores there are.
        server?.Start(whenFailed: () => host.Post(Application.Quit));
        WarmUp.Configuration();
        _ = GameEntry.PrepareGardenArtAsync(HostOptions.ShippedContent);
        using var speakers = OpenSpeakers(host.Mixer);
        (platform.Speakers, platform.Window) = (speakers, window);
        new FrameLoop(host, window, new EventPump(host, window, logPresses: options.Development)).Run();
        // A server that could not start has closed the loop through Quit; this throws its reason
        // for Main to report. It also waits if the server is still getting ready.
        server?.ThrowIfFailed();
        Log.Info("Closed.");
    }

    private static GameHost StartGame(LaunchOptions options, Profile profile, IPlatform platform, LocalServer? server)
    {
        var size = GameWindow.UsualSize(options.Portrait);
        // Use turns a locked or unreadable profile file into a StartException.
        var host = profile.Use(() => new GameHost(new HostOptions
        {
            ProfileFolder = profile.Folder,
            Platform = platform,
            PixelWidth = size.Width,
            PixelHeight = size.Height,
        }));
        var address = options.Server ?? server!.AwaitAddress();
        // What follows "with" is set after the environment is applied, so the command line wins
        // for these three.
        GameEntry.Start(EnvironmentSettings.ApplyTo(new GameSettings { ServerUrl = address.AbsoluteUri }) with
        {
            ApiKey = options.ApiKey,
            UseLive = !options.Development,
            Landscape = !options.Portrait,
        });
        return host;
    }

    private static void DrawFirstFrame(GameHost host, GameWindow window)
    {
        // The first frames were laid out for the usual size; the real window may differ, so layout
        // is redone before drawing.
        host.Viewport.Resize(window.PixelSize.Width, window.PixelSize.Height);
        host.LayOut();
        window.Draw(host);

        // The smoke test and the benchmarks wait for this line.
        var authority = new Uri(GameSettings.Current.ServerUrl).Authority;
        Log.Info($"Fernhollow {Application.Version} draws with {window.RendererName} and plays on {authority}.");
    }

    /// <summary>
    /// Null where no device opens; the mixer is told so, and the game plays on without sound.
    /// </summary>
    private static Speakers? OpenSpeakers(Mixer mixer)
    {
        var speakers = Speakers.TryOpen(Mixer.SampleRate, mixer.Render);
        mixer.HasDevice = speakers is not null;
        _ = SoundBank.ReadAsync(HostOptions.ShippedContent);
        return speakers;
    }
}
