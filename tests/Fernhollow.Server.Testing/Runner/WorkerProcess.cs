using System.ComponentModel;
using System.Diagnostics;
using System.Text.Json;
using Xunit.Sdk;
using Xunit.v3;

namespace Fernhollow.Server.Testing.Runner;

/// <summary>The test project run once more: it reads one journey a line, plays it, and answers with a line on how it went.</summary>
internal sealed class WorkerProcess : IDisposable
{
    private const int LastWordsKept = 60;

    private static readonly string[] s_foreignFrames = ["   at Xunit.", "   at System."];

    private readonly Queue<string> _lastWords = new();
    private Process? _process;

    /// <summary>The worker's side.</summary>
    public static async Task Work()
    {
        var answers = Console.Out;
        Console.SetOut(Console.Error);
        TestContext.SetForInitialization(diagnosticMessageSink: null, diagnosticMessages: false, internalDiagnosticMessages: false);
        while (Console.ReadLine() is { } line)
        {
            var journey = SerializationHelper.Instance.Deserialize<IXunitTestCase>(line)!;
            await answers.WriteLineAsync(JsonSerializer.Serialize(await Stage.Play(journey)));
        }
    }

    /// <summary>Has a journey played. One that takes its process down fails, and the next gets a new process.</summary>
    public Performance Run(IXunitTestCase journey)
    {
        try
        {
            _process ??= Start();
            _process.StandardInput.WriteLine(SerializationHelper.Instance.Serialize(journey));
            var answer = _process.StandardOutput.ReadLine() ?? throw new EndOfStreamException("it has ended");
            return JsonSerializer.Deserialize<Performance>(answer) is { Reports: [_, ..] } performance
                ? performance
                : throw new IOException("The journey was not run.");
        }
        catch (Exception fault) when (fault is IOException or JsonException or Win32Exception)
        {
            Dispose();
            var lastWords = string.Join('\n', _lastWords);
            return Performance.Failed(journey, $"Its process gave no answer ({fault.Message}). It last said:\n{lastWords}");
        }
    }

    public void Dispose()
    {
        _process?.Kill(entireProcessTree: true);
        _process?.WaitForExit();
        _process?.Dispose();
        _process = null;
    }

    private Process Start()
    {
        var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [TestProgram.WorkerOption])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        _lastWords.Clear();
        process.ErrorDataReceived += (_, said) =>
        {
            // The frames of xUnit alone would fill the space and push out why the process died.
            if (said.Data is { } line && !s_foreignFrames.Any(frame => line.StartsWith(frame, StringComparison.Ordinal)))
            {
                _lastWords.Enqueue(line);
            }

            if (_lastWords.Count > LastWordsKept)
            {
                _lastWords.Dequeue();
            }
        };
        process.BeginErrorReadLine();
        return process;
    }
}
