using System.Runtime;
using Fernhollow.Desktop.Installation;
using Fernhollow.Desktop.Windowing;
using Fernhollow.Engine.Audio;
using Fernhollow.Game.Core;

namespace Fernhollow.Desktop;

internal static class Program
{
    private const int CannotStart = 1, BadOption = 2;

    [STAThread]
    private static int Main(string[] args)
    {
        if (!LaunchOptions.TryParse(args, out var options, out var mistake))
        {
            Console.Error.WriteLine($"{mistake} See --help.");
            return BadOption;
        }

        if (options.Help)
        {
            Console.WriteLine(LaunchOptions.Usage);
            return 0;
        }

        try
        {
            Play(options);
            return 0;
        }
        catch (StartException reason)
        {
            Console.Error.WriteLine($"Fernhollow cannot start: {reason.Message}");
            return CannotStart;
        }
    }

    private static void Play(LaunchOptions options)
    {
        using var profile = Profile.Open(options.ProfileFolder);
        using var log = new LogFile(profile.Folder);

        // What the last start had to compile is compiled on another core before it is needed.
        ProfileOptimization.SetProfileRoot(profile.Folder);
        ProfileOptimization.StartProfile("start.jit");

        // The server and the art's first use each take a moment, which they spend while the window opens.
        _ = GameEntry.PrepareArtAsync(HostOptions.ShippedContent);
        var icon = Task.Run(WindowIcon.Render);
        using var server = options.Server is null ? new LocalServer(profile.Folder, options) : null;
        using var window = new GameWindow(options.Portrait);
        window.SetIcon(icon.Result);
        var address = options.Server ?? server!.AwaitAddress();

        using var host = new GameHost(new HostOptions
        {
            ProfileFolder = profile.Folder,
            Platform = new DesktopPlatform(address),
            PixelWidth = window.PixelSize.Width,
            PixelHeight = window.PixelSize.Height,
        });

        server?.WhenFailed(() => host.Post(Application.Quit));
        using var speakers = Speakers.TryOpen(Mixer.SampleRate, host.Mixer.Render);
        host.Mixer.HasDevice = speakers is not null;
        if (speakers is not null)
        {
            _ = SoundBank.PrepareEffectsAsync(Application.ContentFolder);
        }

        Log.Info($"Fernhollow {Application.Version} draws with {window.RendererName} and plays on {address.Authority}.");
        GameEntry.Start(EnvironmentSettings.ApplyTo(new GameSettings { ServerUrl = address.AbsoluteUri }) with
        {
            ApiKey = options.ApiKey,
            UseLive = !options.Development,
            Landscape = !options.Portrait,
        });
        new FrameLoop(host, window, new EventPump(host, window, logPresses: options.Development)).Run();
        server?.ThrowIfFailed();
        Log.Info("Closed.");
    }
}
