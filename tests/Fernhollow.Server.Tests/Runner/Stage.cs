/*
 * Runs a single test case through xUnit's own assembly runner and gathers its outcomes, story and
 * pictures into a Performance. The story and the picture set are reached through static classes,
 * so a play must end before the next begins.
 */
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Fernhollow.Server.Tests.Runner;

/// <summary>How a journey went: its outcomes and, if it tells one, its story and the small pictures that belong to it.</summary>
internal sealed record Performance(List<Outcome> Outcomes, List<string> Story, List<string> Pictures);

/// <summary>Plays journeys in this process, one after another.</summary>
internal static class Stage
{
    public static async Task<Performance> Play(IXunitTestCase journey)
    {
        // The mark counts on the class as well as on the method; either one keeps the journey's
        // story from being told.
        var marks = journey.TestMethod.TestClass.Class.GetCustomAttributes(typeof(UntoldAttribute))
            .Concat(journey.TestMethod.Method.GetCustomAttributes(typeof(UntoldAttribute)));
        // Empties what an earlier journey left, which would otherwise be credited to this one.
        Storybook.PicturesUsed.Clear();
        var story = Story.Begin(isTold: !marks.Any());
        var results = new Results();
        var assembly = journey.TestMethod.TestClass.TestCollection.TestAssembly;
        var diagnostics = new NullMessageSink();
        using var runner = new XunitTestAssemblyRunner(assembly, [journey], diagnostics, results, new DefaultOptions());
        await runner.RunAsync();
        // The pictures are copied, since the next play clears the shared set.
        return new Performance(results.Outcomes, story, [.. Storybook.PicturesUsed]);
    }

    private sealed class Results : LongLivedMarshalByRefObject, IMessageSink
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
    }
}

/// <summary>The default of every option.</summary>
internal sealed class DefaultOptions : LongLivedMarshalByRefObject, ITestFrameworkDiscoveryOptions, ITestFrameworkExecutionOptions
{
    /// <summary>
    /// For a nullable option this is null, which xUnit takes as not set.
    /// </summary>
    public TValue GetValue<TValue>(string name) => default!;

    public void SetValue<TValue>(string name, TValue value) => throw new NotSupportedException();
}
