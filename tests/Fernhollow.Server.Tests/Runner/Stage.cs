using Xunit.Abstractions;
using Xunit.Sdk;

namespace Fernhollow.Server.Tests.Runner;

/// <summary>How a journey went: its outcomes and, if it tells one, its story.</summary>
internal sealed record Performance(List<Outcome> Outcomes, List<string> Story);

/// <summary>Plays journeys in this process, one after another.</summary>
internal static class Stage
{
    public static async Task<Performance> Play(IXunitTestCase journey)
    {
        var marks = journey.TestMethod.TestClass.Class.GetCustomAttributes(typeof(UntoldAttribute))
            .Concat(journey.TestMethod.Method.GetCustomAttributes(typeof(UntoldAttribute)));
        var story = Story.Begin(isTold: !marks.Any());
        var results = new Results();
        var assembly = journey.TestMethod.TestClass.TestCollection.TestAssembly;
        var diagnostics = new NullMessageSink();
        using var runner = new XunitTestAssemblyRunner(assembly, [journey], diagnostics, results, results);
        await runner.RunAsync();
        return new Performance(results.Outcomes, story);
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

            return true;
        }

        public TValue GetValue<TValue>(string name) => default!;

        public void SetValue<TValue>(string name, TValue value) => throw new NotSupportedException();
    }
}
