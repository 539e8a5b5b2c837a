/*
 * Pins down how awaitables settle: one-shot results, joins, chains, projections, shared delays,
 * node coroutines and delayed calls. The tests settle sources by hand through SyncOneshot and
 * ManualSignalAwaitable, or move frames and time with the host's Step and Wait, and then look at
 * the outcome. Tests that need a failure share the _failure instance, so that they can check that
 * this very exception comes through.
 */
using Fernhollow.Engine.Device;
using Fernhollow.Engine.Scenes;
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Extensions;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Await;

public sealed class AwaitableTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly Exception _failure = new IOException("wilted");

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Throwing_continuations_stop_no_others_and_the_first_outcome_stays()
    {
        var oneshot = new SyncOneshot<int>();
        var heard = 0;
        oneshot.Await(() => throw _failure);
        // The error handler is for a failure of the awaitable itself, so an exception from the
        // continuation beside it must not reach it.
        oneshot.Await(() => throw _failure, _ => Assert.Fail("A continuation's failure reached the error handler."));
        oneshot.Await(value => heard += value);

        // SetResult runs all three continuations before it throws, and gathers both exceptions in
        // one AggregateException.
        Assert.Equal([_failure, _failure], Assert.Throws<AggregateException>(() => oneshot.SetResult(3)).InnerExceptions);
        Assert.Throws<InvalidOperationException>(() => oneshot.SetFailed(_failure));
        // The refused SetFailed leaves the result at 3, so a continuation added late runs at once
        // with it: 3 + 3 = 6.
        oneshot.Await(value => heard += value);
        Assert.Equal(6, heard);
    }

    [Fact]
    public void A_join_keeps_member_order()
    {
        SyncOneshot<int>[] members = [new(), new(), new()];
        var all = Awaitable.All<int>(members).GetAwaiter();
        // Members finish in the order 2, 0, 1, each with its own index as result. A join that
        // collected by completion would give [2, 0, 1].
        Array.ForEach([2, 0, 1], i => members[i].SetResult(i));

        Assert.Equal([0, 1, 2], all.GetResult());
        Assert.Equal((1, "a"), Awaitable.All(members[1], new CompletedAwaitable<string>("a")).GetAwaiter().GetResult());
        Assert.True(Awaitable.All().GetAwaiter().IsCompleted);
    }

    [Fact]
    public void A_join_waits_out_a_failure_and_only_a_late_untyped_one_is_logged()
    {
        _host.AllowErrors("wilted");
        var failing = new SyncOneshot<int>();
        var slow = new ManualSignalAwaitable();
        new FaultedAwaitable<int>(_failure).Then(() => failing);
        var chained = failing.Then(value => new CompletedAwaitable<int>(value)).GetAwaiter();
        var all = Awaitable.All(failing, slow).GetAwaiter();
        failing.SetFailed(_failure);
        // One member has failed, but the join stays open until slow has signalled too; only then
        // does it hand on the failure.
        Assert.False(all.IsCompleted);
        slow.Signal();

        Assert.Same(_failure, Record.Exception(all.GetResult));
        Assert.Same(_failure, Record.Exception(() => chained.GetResult()));
        // A faulted source, a chain and a join all meet the same failure, yet just one exception
        // entry may reach the log.
        Assert.Single(_host.Logged, entry => entry.Type == LogType.Exception);
    }

    [Fact]
    public void A_projection_runs_its_selector_for_typed_reads_only()
    {
        var calls = 0;
        var projection = Task.FromResult(2).AsAwaitable().Select(value => calls += value);
        ((IAwaitable)projection).Await(() => { });
        Assert.Equal(0, calls);
        projection.Await(() => { });
        Assert.Equal(2, calls);
    }

    [Fact]
    public void Delays_share_the_later_neighbour_first_and_fire_once_despite_a_throwing_listener()
    {
        _host.AllowErrors("wilted");
        var (early, late) = (Awaitable.Delay(10), Awaitable.Delay(11));
        // With a tolerance of 1 both delays are close enough to 10.4, and the later one wins
        // although 10 is nearer. With 0.5 around 10.25, the delay of 11 is 0.75 away and drops
        // out, which leaves the early one.
        Assert.Same(late, Awaitable.Delay(10.4f, 1));
        Assert.Same(early, Awaitable.Delay(10.25f, 0.5f));
        var fired = 0;
        early.Await(() => fired++);
        early.Await(() => throw _failure);

        _host.Wait(10);
        Assert.Equal(0, fired);
        _host.Wait(2);
        Assert.Equal((1, true), (fired, late.GetAwaiter().IsCompleted));
    }

    [Fact]
    public void A_routine_finishes_fails_or_is_cancelled()
    {
        var node = _host.Add(new Node());
        var gate = new SyncOneshot<int>();
        // All three routines wait at the same gate. One ends normally, one throws, and one is
        // cancelled while waiting, so its last step must never run.
        var finishing = node.StartAwaitableCoroutine(Steps(() => { }));
        var failing = node.StartAwaitableCoroutine(Steps(() => throw _failure));
        var cancelled = node.StartAwaitableCoroutine(Steps(() => Assert.Fail("A cancelled routine went on.")));
        Assert.True(cancelled.TryCancel());
        _host.Step(2);
        Assert.False(finishing.IsCompleted);
        gate.SetResult(1);
        _host.Step();

        finishing.GetResult();
        // A finished routine can no longer be cancelled, so TryCancel returns false.
        Assert.False(finishing.TryCancel());
        Assert.Same(_failure, Record.Exception(failing.GetResult));
        Assert.Throws<OperationCanceledException>(cancelled.GetResult);

        IEnumerator<Wait> Steps(Action last)
        {
            yield return gate.AsYield();
            last();
        }
    }

    [Fact]
    public void Later_calls_count_frames_and_pass_their_arguments()
    {
        List<string> calls = [];
        Delegate join = (string name, int count) => calls.Add($"{name}{count}");
        // Calls arrive by due time and not by order of registration: rose2 is registered before
        // rose1. A count of zero runs the call before CallAfterNFrames returns, so rose0 is there
        // without any waiting.
        _host.Root.CallAfterNFrames(2, join, "rose", 2);
        _host.Root.CallAfterOneFrame(join, "rose", 1);
        _host.Root.CallAfterNFrames(0, join, "rose", 0);
        _host.Root.CallAfterInstruction(Wait.Seconds(1), join, "tulip", 1);
        Assert.Equal(["rose0"], calls);

        _host.Wait(2);
        Assert.Equal(["rose0", "rose1", "rose2", "tulip1"], calls);
    }

    [Fact]
    public void Repeated_calls_keep_their_pace_and_never_hold_the_frame()
    {
        var node = _host.Add(new Node());
        var (timed, eager) = (0, 0);
        node.CallUntil(() => timed == 3, 1, () => timed++, callImmediately: true);
        node.CallUntil(() => eager == 1000, Wait.Until(() => true), () => eager++);
        // The eager wait is already over each time it is asked, so an unguarded loop would make
        // all 1000 calls here. One is the limit before control returns.
        Assert.Equal((1, 1), (timed, eager));
        // The timed calls fall at 0, 1 and 2 seconds, so 1.5 seconds give two of them, and the
        // count stays at 3 once the condition holds.
        _host.Wait(1.5);
        Assert.Equal(2, timed);
        _host.Wait(5);
        Assert.Equal(3, timed);
    }
}
