/*
 * Checks how a timed process of 60 seconds starts, refreshes, shortens, pauses, aborts and ends,
 * and how a Processor drives several of them. The constructor sets the process clock to the host's
 * start time and records the events in order as text. Most tests move time with Pass, which also
 * ticks the process by hand; the Processor tests step the host and call Update instead.
 */
using Fernhollow.Game.Core.Timing.Processes;

namespace Fernhollow.Game.Tests.Core;

public sealed class ProcessTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly List<string> _events = [];
    private readonly FernProcess _process;

    public ProcessTests()
    {
        ProcessModule.SetTime(TestHost.StartTime.UtcDateTime);
        _process = new FernProcess(60, video: false);
        _process.EventStarted += _ => _events.Add("started");
        _process.EventRefreshed += _ => _events.Add("refreshed");
        _process.EventAborted += _ => _events.Add("aborted");
        _process.EventEnded += _ => _events.Add("ended");
        _process.EventTimeReduced += (_, seconds) => _events.Add($"reduced {seconds}");
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_process_runs_from_its_start_and_ends_once()
    {
        Pass(10);
        Assert.Equal((false, -1f, 0f, default(DateTime)), (_process.IsRunning, _process.Remaining, _process.Normalized, _process.EndTime));
        _process.Start();
        Pass(15);
        // Starting a running process raises the event again but does not reset the time: after 15
        // of 60 seconds, 45 remain and the progress is 15 / 60 = 0.25. The tick that reaches the
        // end raises "ended" without a "refreshed", and the tick after it raises nothing.
        _process.Start();
        Assert.Equal((45f, 0.25f), (_process.Remaining, _process.Normalized));
        Pass(45);
        Pass(1);
        Assert.Equal(["started", "refreshed", "started", "ended"], _events);
    }

    /// <summary>
    /// From 60 seconds, taking off 20 leaves 40, and taking off -10 adds time and leaves 70. Taking
    /// off 100 overshoots: the remaining time reads -1, no reduction is announced, and the end time
    /// is not before now.
    /// </summary>
    [Theory]
    [InlineData(20, 40, new[] { "refreshed", "reduced 20", "refreshed" })]
    [InlineData(-10, 70, new[] { "refreshed", "reduced -10", "refreshed" })]
    [InlineData(100, -1, new[] { "refreshed", "refreshed" })]
    public void Reducing_moves_the_end_but_never_into_the_past(float seconds, float remaining, string[] events)
    {
        _process.Start();
        _process.ReduceTime(seconds);
        Assert.Equal(remaining, _process.Remaining);
        Assert.Equal(["started", .. events], _events);
        Assert.True(_process.EndTime >= ProcessModule.GetNow());
    }

    [Fact]
    public void Skipping_starts_a_process_and_pausing_only_silences_it()
    {
        // Skip works on a process that was not started: 60 - 20 leaves 40. Time runs on during the
        // pause, so 30 seconds later 10 remain.
        _process.Skip(20);
        _process.Pause();
        _events.Clear();
        Pass(30);
        Assert.Equal(10, _process.Remaining);
        Assert.Empty(_events);
    }

    [Fact]
    public void Only_a_running_process_can_be_aborted()
    {
        Assert.Throws<ProcessException>(_process.Abort);
        _process.Start();
        _process.Abort();
        Pass(1);
        Assert.Equal(["aborted", "ended"], _events[^2..]);
    }

    [Fact]
    public void A_process_may_leave_the_processor_as_it_ends()
    {
        var (processor, next) = (new Processor(), new FernProductionProcess(60));
        _process.EventEnded += processor.RemoveProcess;
        // The second process is listed twice and must still be held once. The first removes itself
        // from the processor in its own end event, while Update is running.
        foreach (var process in new Process[] { _process, next, next })
        {
            processor.AddProcess(process);
            process.Start();
        }

        _host.Step(TimeSpan.FromSeconds(60));
        processor.Update();
        processor.Update();
        Assert.True(Assert.Single(processor).HasEnded);
    }

    [Fact]
    public void A_handler_that_keeps_throwing_starves_no_later_process()
    {
        var (processor, broken) = (new Processor(), new FernProductionProcess(600));
        // The broken process comes first and is still running after 60 of its 600 seconds, so its
        // handler throws before the other process gets its turn to end.
        foreach (var process in new Process[] { broken, _process })
        {
            processor.AddProcess(process);
            process.Start();
        }

        broken.EventRefreshed += _ => throw new InvalidOperationException("broken handler");
        _host.AllowErrors("broken handler");
        _host.Step(TimeSpan.FromSeconds(60));
        processor.Update();

        Assert.True(_process.HasEnded);
    }

    private void Pass(int seconds)
    {
        _host.Step(TimeSpan.FromSeconds(seconds));
        _process.Tick();
    }
}
