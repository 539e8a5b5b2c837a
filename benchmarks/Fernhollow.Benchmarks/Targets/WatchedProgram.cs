using System.Diagnostics;
using Fernhollow.Testing;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>A Release build in a process of its own, which tells on its standard output how far it has come.</summary>
internal sealed class WatchedProgram : IDisposable
{
    private static readonly TimeSpan s_patience = TimeSpan.FromMinutes(5);

    private readonly long _startedAt = Stopwatch.GetTimestamp();
    private readonly Process _process;

    private WatchedProgram(string project, string[] arguments, params (string Name, string Value)[] variables)
    {
        var program = Path.Combine(TestHost.RepositoryFolder, project, "bin/Release/net10.0", $"{Path.GetFileName(project)}.dll");
        var start = new ProcessStartInfo("dotnet", [program, .. arguments]) { RedirectStandardInput = true, RedirectStandardOutput = true };

        // A locale without a region asks nobody's age. The dummy device makes the game synthesise and mix as it does for a real one.
        (start.Environment["LC_ALL"], start.Environment["SDL_AUDIO_DRIVER"]) = ("C.UTF-8", "dummy");
        Array.ForEach(variables, variable => start.Environment[variable.Name] = variable.Value);
        _process = Process.Start(start)!;
    }

    /// <summary>The resident memory.</summary>
    public double Megabytes => Refreshed.WorkingSet64 / 1e6;

    public TimeSpan ProcessorTime => Refreshed.TotalProcessorTime;

    private Process Refreshed
    {
        get
        {
            _process.Refresh();
            return _process;
        }
    }

    public static WatchedProgram EmptyWindow() => new("benchmarks/Fernhollow.EmptyWindow", []);

    public static WatchedProgram Game(string profile, string tour = "") => new("src/Fernhollow.Desktop", ["--profile", profile],
        ("DOTNET_STARTUP_HOOKS", typeof(Probe).Assembly.Location), (Probe.TourVariable, tour));

    /// <summary>Waits for a line that begins with a mark, and gives the rest of it.</summary>
    public string Await(string mark)
    {
        while (_process.StandardOutput.ReadLineAsync().WaitAsync(s_patience).Result is { } line)
        {
            if (line.StartsWith(mark, StringComparison.Ordinal))
            {
                return line[mark.Length..].Trim();
            }
        }

        throw new InvalidOperationException($"The program ended before \"{mark}\".");
    }

    public double MillisecondsUntil(string mark)
    {
        Await(mark);
        return Math.Round(Stopwatch.GetElapsedTime(_startedAt).TotalMilliseconds);
    }

    /// <summary>Asks the program to end, as a user's closing the window does.</summary>
    public void Close()
    {
        if (!_process.HasExited)
        {
            Process.Start("sh", ["-c", $"kill {_process.Id}"]).WaitForExit();
            _process.WaitForExit(s_patience);
        }
    }

    public void Dispose()
    {
        _process.StandardInput.Close();
        Close();
        _process.Dispose();
    }
}
