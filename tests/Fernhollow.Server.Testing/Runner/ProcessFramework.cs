using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using Xunit.Runner.Common;
using Xunit.Sdk;
using Xunit.v3;

namespace Fernhollow.Server.Testing.Runner;

/// <summary>Deals the tests out to several processes, since one process holds one game and one story.</summary>
/// <remarks>
/// Even a single journey gets one, or its crash would take the report along. Under a debugger all run in the test's own process.
/// JOURNEY_PROCESSES sets the number by hand, and 0 is for none but the test's own.
/// </remarks>
public sealed class ProcessFramework(string? configFile) : XunitTestFramework(configFile)
{
    /// <summary>A process takes some seconds to warm up, which fewer journeys would not repay.</summary>
    private const int FewestForAProcess = 8;

    protected override ITestFrameworkDiscoverer CreateDiscoverer(Assembly assembly) =>
        new Discoverer((IXunitTestAssembly)base.CreateDiscoverer(assembly).TestAssembly);

    protected override ITestFrameworkExecutor CreateExecutor(Assembly assembly) => new Executor(CreateDiscoverer(assembly));

    private static bool IsLong(IXunitTestCase journey) => journey.TestClass.Class.IsDefined(typeof(LongAttribute), true);

    private static int ProcessesFor(List<IXunitTestCase> journeys) =>
        Debugger.IsAttached ? 0
        : int.TryParse(Environment.GetEnvironmentVariable("JOURNEY_PROCESSES"), out var number) && number >= 0 ? number
        : Math.Max(1, Math.Min(Environment.ProcessorCount * 3 / 4, journeys.Count(IsLong) + journeys.Count / FewestForAProcess));

    /// <summary>Finds each case of a theory as a test of its own, whoever asks, since each has its own story.</summary>
    private sealed class Discoverer(IXunitTestAssembly assembly) : XunitTestFrameworkDiscoverer(assembly)
    {
        protected override ValueTask<bool> FindTestsForType(
            IXunitTestClass testClass, ITestFrameworkDiscoveryOptions discoveryOptions, Func<ITestCase, ValueTask<bool>> discoveryCallback)
        {
            discoveryOptions.SetPreEnumerateTheories(true);
            return base.FindTestsForType(testClass, discoveryOptions, discoveryCallback);
        }
    }

    private sealed class Executor(ITestFrameworkDiscoverer discoverer)
        : XunitTestFrameworkExecutor((IXunitTestAssembly)discoverer.TestAssembly)
    {
        public override async ValueTask RunTestCases(
            IReadOnlyCollection<IXunitTestCase> testCases, IMessageSink executionMessageSink, ITestFrameworkExecutionOptions executionOptions,
            CancellationToken cancellationToken)
        {
            var journeys = testCases.OrderByDescending(IsLong).ToList();
            var waiting = new ConcurrentQueue<IXunitTestCase>(journeys);
            var processes = ProcessesFor(journeys);
            var watch = Stopwatch.StartNew();
            var (total, failed, skipped) = (0, 0, 0);
            HashSet<string> pictures = [];
            executionMessageSink.OnMessage(new Xunit.v3.TestAssemblyStarting
            {
                AssemblyUniqueID = TestAssembly.UniqueID,
                AssemblyName = TestAssembly.AssemblyName,
                AssemblyPath = TestAssembly.AssemblyPath,
                ConfigFilePath = TestAssembly.ConfigFilePath,
                Seed = null,
                StartTime = DateTimeOffset.Now,
                TargetFramework = TestAssembly.TargetFramework,
                TestEnvironment = $"{processes} processes",
                TestFrameworkDisplayName = "xUnit.net",
                Traits = TestAssembly.Traits,
            });
            await Task.WhenAll(Enumerable.Range(0, Math.Max(1, processes))
                .Select(_ => Task.Factory.StartNew(Work, TaskCreationOptions.LongRunning)));
            if (Storybook.IsRenewed)
            {
                await RemoveWhatIsGone();
            }

            executionMessageSink.OnMessage(new Xunit.v3.TestAssemblyFinished
            {
                AssemblyUniqueID = TestAssembly.UniqueID,
                ExecutionTime = (decimal)watch.Elapsed.TotalSeconds,
                FinishTime = DateTimeOffset.Now,
                TestsFailed = failed,
                TestsNotRun = 0,
                TestsSkipped = skipped,
                TestsTotal = total,
            });

            void Work()
            {
                using var worker = processes > 0 ? new WorkerProcess() : null;
                while (!cancellationToken.IsCancellationRequested && waiting.TryDequeue(out var journey))
                {
                    var performance = Play(journey, worker);
                    lock (pictures)
                    {
                        pictures.UnionWith(performance.Pictures);
                        foreach (var report in performance.Reports.Select(Read))
                        {
                            total += report is ITestFinished ? 1 : 0;
                            failed += report is ITestFailed ? 1 : 0;
                            skipped += report is ITestSkipped ? 1 : 0;
                            executionMessageSink.OnMessage(report);
                        }
                    }
                }
            }

            async Task RemoveWhatIsGone()
            {
                List<IXunitTestCase> all = [];
                await discoverer.Find(
                    journey =>
                    {
                        all.Add((IXunitTestCase)journey);
                        return new(true);
                    },
                    TestFrameworkOptions.ForDiscovery(new TestAssemblyConfiguration()));
                Storybook.RemoveOtherStories(all);

                // Which pictures there are shows only when every test has come to its end. In a stopped run some still wait.
                if (failed + skipped == 0 && waiting.IsEmpty && journeys.Count == all.Count)
                {
                    Storybook.RemoveOtherPictures(pictures);
                }
            }
        }

        private static IMessageSinkMessage Read(string report) =>
            MessageSinkMessageDeserializer.Deserialize(report, diagnosticMessageSink: null) ?? throw new InvalidDataException(report);

        private static Performance Play(IXunitTestCase journey, WorkerProcess? worker, bool isRepeated = false)
        {
            var performance = worker?.Run(journey) ?? Stage.Play(journey).Result;
            var isWhole = !performance.Reports.Select(Read).Any(report => report is ITestFailed or ITestSkipped);
            return !isWhole || Difference(journey, performance.Story) is not { } difference ? performance

                // A busy computer may have held a thread up, but not twice.
                : isRepeated ? Performance.Failed(journey, difference)
                : Play(journey, worker, isRepeated: true);
        }

        // A file that is out of reach fails its own tests, and not the whole run.
        private static string? Difference(IXunitTestCase journey, List<string> story)
        {
            try
            {
                return Storybook.Difference(journey, story);
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                return $"Its story could not be read or written: {fault.Message}";
            }
        }
    }
}
