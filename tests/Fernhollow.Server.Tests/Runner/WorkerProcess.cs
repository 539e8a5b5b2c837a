/*
 * Runs test cases in a child process, so that one which brings the process down costs only its own
 * result. Run, on the parent's side, writes a serialised test case to the child's input and blocks
 * until one line of JSON comes back; Main, on the child's side, reads, plays and answers until its
 * input ends. The child starts with the first Run and serves later ones until a fault or Dispose
 * ends it. Answers are matched to questions by order alone, so calls on one instance must not
 * overlap.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Text.Json;
using Xunit.Sdk;

namespace Fernhollow.Server.Tests.Runner;

/// <summary>This assembly run as a program: it reads one journey a line, plays it, and answers with a line on how it went.</summary>
internal sealed class WorkerProcess : IDisposable
{
    private const int LastWordsKept = 60;

    private readonly Queue<string> _lastWords = new();
    private Process? _process;

    /// <summary>The worker's side.</summary>
    public static async Task Main()
    {
        // Standard output is kept for the answers. What a test prints goes to standard error
        // instead, where it can't be taken for an answer.
        var answers = Console.Out;
        Console.SetOut(Console.Error);
        var diagnostics = new NullMessageSink();
        using var framework = new XunitTestFramework(diagnostics);
        var executor = framework.GetExecutor(typeof(WorkerProcess).Assembly.GetName());
        while (Console.ReadLine() is { } line)
        {
            await answers.WriteLineAsync(JsonSerializer.Serialize(await Stage.Play((IXunitTestCase)executor.Deserialize(line))));
        }
    }

    /// <summary>Has a journey played. One that takes its process down fails, and the next gets a new process.</summary>
    public Performance Run(string journey, string name)
    {
        try
        {
            _process ??= Start();
            _process.StandardInput.WriteLine(journey);
            // A child that has died yields null here, and the empty text in its place fails as
            // JSON, which leads to the catch below. An answer without outcomes counts as a fault
            // too.
            return JsonSerializer.Deserialize<Performance>(_process.StandardOutput.ReadLine() ?? "") is { Outcomes: [_, ..] } performance
                ? performance
                : throw new IOException("The journey was not run.");
        }
        catch (Exception fault) when (fault is IOException or JsonException or Win32Exception)
        {
            // Comes before the last words are joined: it waits for the exit and for the rest of
            // the error output, so the queue is complete and no longer changes.
            Dispose();
            var lastWords = string.Join('\n', _lastWords);
            return new([Outcome.Crashed(name, $"Its process gave no answer ({fault.Message}). It last said:\n{lastWords}")], [], []);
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
        var dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        var process = Process.Start(new ProcessStartInfo(dotnet, [typeof(WorkerProcess).Assembly.Location])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        process.ErrorDataReceived += (_, said) =>
        {
            _lastWords.Enqueue(said.Data ?? "");
            if (_lastWords.Count > LastWordsKept)
            {
                _lastWords.Dequeue();
            }
        };
        process.BeginErrorReadLine();
        return process;
    }
}
