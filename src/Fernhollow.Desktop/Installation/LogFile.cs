using System.Text.RegularExpressions;

namespace Fernhollow.Desktop.Installation;

/// <summary>Writes the engine's log into the profile, and keeps that of the run before.</summary>
internal sealed partial class LogFile : IDisposable
{
    // A fault that repeats in every frame must not fill the disk.
    private const long MostBytes = 16 << 20;

    private readonly Lock _gate = new();
    private StreamWriter? _writer;

    public LogFile(string folder)
    {
        try
        {
            _writer = Open(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Someone may be reading it, which is no reason not to play.
            Console.Error.WriteLine($"This run has no log: {error.Message}");
        }

        Log.Written += Write;
        AppDomain.CurrentDomain.UnhandledException += WriteCrash;
    }

    public void Dispose()
    {
        AppDomain.CurrentDomain.UnhandledException -= WriteCrash;
        Log.Written -= Write;
        lock (_gate)
        {
            _writer?.Dispose();
            _writer = null;
        }
    }

    private static StreamWriter Open(string folder)
    {
        var path = Path.Combine(folder, "game.log");
        if (File.Exists(path))
        {
            File.Move(path, Path.Combine(folder, "game.previous.log"), overwrite: true);
        }

        return new StreamWriter(path) { AutoFlush = true };
    }

    [GeneratedRegex("</?(b|i|color(=#?\\w+)?)>")]
    private static partial Regex Markup();

    // Past the other listeners, which would run game code in a dying process.
    private void WriteCrash(object sender, UnhandledExceptionEventArgs crash) =>
        Write(new LogEntry(LogType.Exception, "The game has crashed.", $"{crash.ExceptionObject}"));

    private void Write(LogEntry entry)
    {
        var message = Markup().Replace(entry.Message, "");
        lock (_gate)
        {
            try
            {
                if (_writer is { BaseStream.Position: < MostBytes })
                {
                    _writer.WriteLine($"{TimeProvider.System.GetUtcNow():u} [{entry.Type}] {message}\n{entry.StackTrace}".TrimEnd());
                }
            }
            catch (IOException error)
            {
                _writer = null;
                Console.Error.WriteLine($"The log cannot be written any more: {error.Message}");
            }
        }
    }
}
