/*
 * Plays journeys in a child process, so that one which brings its process down costs only its own
 * result. Run starts the child when there is none, writes a journey to its input and blocks until
 * one line of JSON comes back. Main is the other end of that exchange and loops until its input
 * closes. Each request must get exactly one line in answer, or later answers would be matched to
 * the wrong journeys.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Text.Json;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Fernhollow.Journeys.Runner;

/// <summary>This assembly run as a program: it reads one journey a line, plays it, and answers with a line of outcomes.</summary>
internal sealed class WorkerProcess : IDisposable
{
    private const int LastWordsKept = 60;

    /// <summary>
    /// Filled by the error stream's handler and read by Run after a crash. It outlives a single
    /// process, so it can still hold lines from an earlier one.
    /// </summary>
    private readonly Queue<string> _lastWords = new();
    private Process? _process;

    /// <summary>The worker's side.</summary>
    public static async Task Main()
    {
        // The real output is kept for answers before Console.Out is turned to the error stream;
        // otherwise anything a journey prints would be read as an answer.
        var answers = Console.Out;
        Console.SetOut(Console.Error);
        var diagnostics = new NullMessageSink();
        using var framework = new XunitTestFramework(diagnostics);
        var executor = framework.GetExecutor(typeof(WorkerProcess).Assembly.GetName());
        while (Console.ReadLine() is { } line)
        {
            var results = new Results();
            var journey = (IXunitTestCase)executor.Deserialize(line);
            var assembly = journey.TestMethod.TestClass.TestCollection.TestAssembly;
            using var runner = new XunitTestAssemblyRunner(assembly, [journey], diagnostics, results, results);
            await runner.RunAsync();
            await answers.WriteLineAsync(JsonSerializer.Serialize(results.Outcomes));
        }
    }

    /// <summary>Has a journey played. One that takes its process down fails, and the next gets a new process.</summary>
    public List<Outcome> Run(string journey, string name)
    {
        try
        {
            _process ??= Start();
            _process.StandardInput.WriteLine(journey);
            // A dead worker yields null, which becomes an empty text and so a JsonException; an
            // empty list becomes an IOException. Both end in the catch below.
            return JsonSerializer.Deserialize<List<Outcome>>(_process.StandardOutput.ReadLine() ?? "") is [_, ..] outcomes
                ? outcomes
                : throw new IOException("The journey was not run.");
        }
        catch (Exception fault) when (fault is IOException or JsonException or Win32Exception)
        {
            // Comes before the message is built: waiting for the exit also waits for the
            // redirected error stream to end, so the last words are complete. It also clears the
            // field, which makes the next Run start afresh.
            Dispose();
            return [Outcome.Crashed(name, $"Its process gave no answer ({fault.Message}). It last said:\n{string.Join('\n', _lastWords)}")];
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
            // The end of the stream arrives as null and is kept as an empty line.
            _lastWords.Enqueue(said.Data ?? "");
            if (_lastWords.Count > LastWordsKept)
            {
                _lastWords.Dequeue();
            }
        };
        // The error stream has to be drained all the time, or a talkative worker would fill the
        // pipe and block.
        process.BeginErrorReadLine();
        return process;
    }

    /// <summary>Collects the outcomes of one run, which takes the default of every option.</summary>
    private sealed class Results : LongLivedMarshalByRefObject, IMessageSink, ITestFrameworkExecutionOptions
    {
        public List<Outcome> Outcomes { get; } = [];

        public bool OnMessage(IMessageSinkMessage message)
        {
            if (message is ITestResultMessage result)
            {
                Outcomes.Add(Outcome.Of(result));
            }

            // False would ask the runner to stop.
            return true;
        }

        /// <summary>
        /// For a nullable option this is null, which the framework reads as not set.
        /// </summary>
        public TValue GetValue<TValue>(string name) => default!;

        public void SetValue<TValue>(string name, TValue value) => throw new NotSupportedException();
    }
}
