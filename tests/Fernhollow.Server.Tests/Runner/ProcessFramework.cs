/*
 * Replaces xUnit's executor with one that deals test cases, here called journeys, to several
 * worker processes or plays them in this one. RunTestCases starts Deal in the background; its Work
 * loops take journeys from a shared queue, Play runs each and compares its story, and Report turns
 * the outcomes into xUnit messages. The loops share the totals and the set of used pictures, each
 * under its own lock. Stories and pictures that are no longer needed are removed only after the
 * loops have ended.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Fernhollow.Server.Tests.Runner;

/// <summary>Deals the tests out to several processes, since one process holds one game and one story.</summary>
/// <remarks>A few journeys, or any under a debugger, run in the test's own process. JOURNEY_PROCESSES sets the number by hand.</remarks>
public sealed class ProcessFramework(IMessageSink diagnostics) : XunitTestFramework(diagnostics)
{
    /// <summary>A process takes some seconds to warm up, which fewer journeys would not repay.</summary>
    private const int FewestForAProcess = 8;

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName) =>
        new Executor(assemblyName, SourceInformationProvider, DiagnosticMessageSink);

    /// <summary>
    /// Looks at the test class only; the attribute on a single method has no effect here.
    /// </summary>
    private static bool IsLong(IXunitTestCase journey) =>
        journey.TestMethod.TestClass.Class.GetCustomAttributes(typeof(LongAttribute)).Any();

    /// <summary>
    /// On 8 processors, 40 journeys of which 2 are long give min(6, 2 + 5) = 6 processes. Seven
    /// short ones give 0, which Max raises to 1. A number set by hand is not capped, while zero or
    /// unreadable text falls through to the calculation.
    /// </summary>
    private static int ProcessesFor(List<IXunitTestCase> journeys) =>
        Debugger.IsAttached ? 1
        : int.TryParse(Environment.GetEnvironmentVariable("JOURNEY_PROCESSES"), out var number) && number > 0 ? number
        : Math.Max(1, Math.Min(Environment.ProcessorCount * 3 / 4, journeys.Count(IsLong) + journeys.Count / FewestForAProcess));

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink diagnostics)
        : XunitTestFrameworkExecutor(assembly, sources, diagnostics)
    {
        protected override void RunTestCases(IEnumerable<IXunitTestCase> cases, IMessageSink sink, ITestFrameworkExecutionOptions options)
        {
            // True sorts above false, so long journeys go first and do not hold up the end of the
            // run while other processes stand idle.
            var journeys = cases.OrderByDescending(IsLong).ToList();
            // Returns to xUnit at once; the runner learns of the end from the TestAssemblyFinished
            // message that Deal sends.
            _ = Task.Run(() => Deal(journeys, ProcessesFor(journeys), sink));
        }

        private async Task Deal(List<IXunitTestCase> journeys, int processes, IMessageSink sink)
        {
            using var bus = new MessageBus(sink);
            using var discoverer = CreateDiscoverer();
            var waiting = new ConcurrentQueue<IXunitTestCase>(journeys);
            var total = new RunSummary();
            HashSet<string> pictures = [];
            var watch = Stopwatch.StartNew();
            bus.QueueMessage(new TestAssemblyStarting(journeys, TestAssembly, DateTime.Now, $"{processes} processes", "xUnit.net"));
            // A loop blocks while its journey plays, so each gets a thread of its own instead of
            // holding one from the pool. After this line no loop is running, and total and
            // pictures can be read without a lock.
            await Task.WhenAll(Enumerable.Range(0, processes).Select(_ => Task.Factory.StartNew(Work, TaskCreationOptions.LongRunning)));
            try
            {
                if (Storybook.IsRenewed)
                {
                    RemoveWhatIsGone();
                }
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                // A failed clean-up is reported as an error, so that the closing message is still
                // sent.
                bus.QueueMessage(new ErrorMessage(journeys, fault));
            }

            var seconds = (decimal)watch.Elapsed.TotalSeconds;
            bus.QueueMessage(new TestAssemblyFinished(journeys, TestAssembly, seconds, total.Total, total.Failed, total.Skipped));

            void Work()
            {
                // With one process there is no worker, and Play falls back to Stage in this
                // process.
                using var worker = processes > 1 ? new WorkerProcess() : null;
                while (waiting.TryDequeue(out var journey))
                {
                    var outcomes = Play(journey, worker);
                    // Report runs inside the lock too, which keeps the messages of one journey
                    // together as well as the sums right.
                    lock (total)
                    {
                        total.Aggregate(Report(journey, outcomes, bus));
                    }
                }
            }

            // Plays a journey and, if it passed, checks its story. A first difference leads to one
            // more play; a second one turns the last outcome into a "Story" failure and keeps the
            // others.
            List<Outcome> Play(IXunitTestCase journey, WorkerProcess? worker, bool isRepeated = false)
            {
                var (outcomes, story, used) = worker?.Run(discoverer.Serialize(journey), journey.DisplayName) ?? Stage.Play(journey).Result;
                // Pictures of a first try count too, even if the journey is then repeated.
                lock (pictures)
                {
                    pictures.UnionWith(used);
                }

                var isWhole = outcomes.TrueForAll(each => each.Failure is null && each.SkipReason is null);
                // A failed or skipped journey has told its story only in part, so it is not
                // compared; no difference is null.
                if (!isWhole || Difference(journey, story) is not { } difference)
                {
                    return outcomes;
                }

                // A busy computer may have held a thread up, but not twice.
                return isRepeated
                    ? [.. outcomes[..^1], outcomes[^1].FailedBy("Story", difference)]
                    : Play(journey, worker, isRepeated: true);
            }

            void RemoveWhatIsGone()
            {
                using var all = new Discovery();
                discoverer.Find(includeSourceInformation: false, all, new DefaultOptions());
                // Find returns before discovery is complete, so the list may be read only after
                // this wait.
                all.Finished.Wait();
                // Compares with all journeys of the assembly and not with those just run, or
                // running a selection would delete the stories of the rest.
                Storybook.RemoveOtherStories(all.Journeys);

                // Which pictures there are shows only when every test has come to its end.
                if (total.Failed == 0 && journeys.Count == all.Journeys.Count)
                {
                    Storybook.RemoveOtherPictures(pictures);
                }
            }
        }

        // Nobody would hear of an exception here, and the run would never end.
        private static string? Difference(IXunitTestCase journey, List<string> story)
        {
            // A file error becomes the text of a difference, so Play repeats the journey and then
            // fails it with this message.
            try
            {
                return Storybook.Difference(journey, story);
            }
            catch (Exception fault) when (fault is IOException or ArgumentException or UnauthorizedAccessException)
            {
                return $"Its story could not be read or written: {fault.Message}";
            }
        }

        /// <summary>
        /// Sends messages in the nesting xUnit expects: case, test, result, then the two ends. One
        /// case can hold several outcomes, and each is counted as a test.
        /// </summary>
        private static RunSummary Report(IXunitTestCase journey, List<Outcome> outcomes, MessageBus bus)
        {
            var summary = new RunSummary();
            bus.QueueMessage(new TestCaseStarting(journey));
            foreach (var outcome in outcomes)
            {
                var test = new XunitTest(journey, outcome.Name);
                bus.QueueMessage(new TestStarting(test));
                bus.QueueMessage(outcome.ToMessage(test));
                bus.QueueMessage(new TestFinished(test, outcome.Seconds, outcome.Output));
                summary.Total++;
                summary.Failed += outcome.Failure is null ? 0 : 1;
                summary.Skipped += outcome.SkipReason is null ? 0 : 1;
                summary.Time += outcome.Seconds;
            }

            bus.QueueMessage(new TestCaseFinished(journey, summary.Time, summary.Total, summary.Failed, summary.Skipped));
            return summary;
        }
    }

    /// <summary>Finds every test of the assembly.</summary>
    private sealed class Discovery : LongLivedMarshalByRefObject, IMessageSink, IDisposable
    {
        public List<IXunitTestCase> Journeys { get; } = [];

        public ManualResetEventSlim Finished { get; } = new();

        public bool OnMessage(IMessageSinkMessage message)
        {
            if (message is ITestCaseDiscoveryMessage { TestCase: IXunitTestCase journey })
            {
                Journeys.Add(journey);
            }
            else if (message is IDiscoveryCompleteMessage)
            {
                Finished.Set();
            }

            // True tells xUnit to carry on; false would ask it to stop the discovery.
            return true;
        }

        public void Dispose() => Finished.Dispose();
    }
}
