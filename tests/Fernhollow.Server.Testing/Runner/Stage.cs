using Xunit.Runner.Common;
using Xunit.Sdk;
using Xunit.v3;

namespace Fernhollow.Server.Testing.Runner;

/// <summary>How a journey went: what xUnit reports and, if it tells one, its story and the small pictures that belong to it.</summary>
internal sealed record Performance(List<string> Reports, List<string> Story, List<string> Pictures)
{
    /// <summary>One that failed for a reason outside the test's own code.</summary>
    public static Performance Failed(IXunitTestCase journey, string why)
    {
        using var reporter = new Reporter();
        using var cancellation = new CancellationTokenSource();
        XunitRunnerHelper.FailTestCases(reporter, cancellation, [journey], new XunitException(why));
        return new Performance(reporter.Reports, [], []);
    }
}

/// <summary>Plays journeys in this process, one after another.</summary>
internal static class Stage
{
    public static async Task<Performance> Play(IXunitTestCase journey)
    {
        var method = journey.TestMethod.Method;
        Storybook.PicturesUsed.Clear();
        var story = Story.Begin(
            isTold: !method.IsDefined(typeof(UntoldAttribute), true) && !journey.TestClass.Class.IsDefined(typeof(UntoldAttribute), true));
        using var reporter = new Reporter();
        await XunitTestAssemblyRunner.Instance.Run(
            journey.TestCollection.TestAssembly, [journey], reporter, TestFrameworkOptions.ForExecution(new TestAssemblyConfiguration()), default);
        return new Performance(reporter.Reports, story, [.. Storybook.PicturesUsed]);
    }
}

/// <summary>Writes down what xUnit reports of a test, so that it can be passed on to another process.</summary>
internal sealed class Reporter : IMessageSink, IMessageBus
{
    public List<string> Reports { get; } = [];

    public bool OnMessage(IMessageSinkMessage message)
    {
        if (message is ITestCaseMessage)
        {
            Reports.Add(message.ToJson()!);
        }

        return true;
    }

    public bool QueueMessage(IMessageSinkMessage message) => OnMessage(message);

    public void Dispose() { }
}
