using Xunit.Abstractions;
using Xunit.Sdk;

namespace Fernhollow.Server.Tests.Runner;

/// <summary>How one test ended, as it travels from a worker to the test's own process.</summary>
internal sealed record Outcome(string Name, decimal Seconds, string Output, Failure? Failure = null, string? SkipReason = null)
{
    public static Outcome Of(ITestResultMessage result) => new(
        result.Test.DisplayName,
        result.ExecutionTime,
        result.Output,
        result is ITestFailed fault ? new(fault.ExceptionTypes, fault.Messages, fault.StackTraces, fault.ExceptionParentIndices) : null,
        (result as ITestSkipped)?.Reason);

    public static Outcome Crashed(string name, string why) => new Outcome(name, 0, "").FailedBy("Crash", why);

    public Outcome FailedBy(string kind, string why) => this with { Failure = new Failure([kind], [why], [""], [-1]) };

    public IMessageSinkMessage ToMessage(ITest test) =>
        Failure is not null ? new TestFailed(test, Seconds, Output, Failure.Types, Failure.Messages, Failure.Traces, Failure.Parents)
        : SkipReason is not null ? new TestSkipped(test, SkipReason)
        : new TestPassed(test, Seconds, Output);
}

/// <summary>An exception and those inside it, flattened as xUnit reports them.</summary>
internal sealed record Failure(string[] Types, string[] Messages, string[] Traces, int[] Parents);
