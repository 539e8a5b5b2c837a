/*
 * Checks when components and routines are called over a node's life. A probe component writes each
 * call into a shared list, in the order it comes, and the tests move time on with steps and waits.
 * Adding a node to the host already runs its first update. Hiding takes effect within the call,
 * while destroying is completed by the next step.
 */
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests.Scenes;

public sealed class LifeCycleTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Everything_is_created_before_anything_starts_and_hidden_nodes_are_created_too()
    {
        _host.Add(new Node { Probed("a"), Probed("hidden").Hidden(), Probed("b") });

        // The hidden node is created in its turn but isn't enabled, started or updated. Each stage
        // is finished for all nodes before the next begins.
        Assert.Equal(
            ["a create", "hidden create", "b create", "a enable", "b enable", "a start", "b start", "a update", "b update"],
            _calls);
    }

    [Fact]
    public void Hiding_an_ancestor_disables_at_once_and_destroying_waits_for_the_end_of_the_frame()
    {
        var child = Probed("a");
        var parent = _host.Add(new Node { child });
        _calls.Clear();

        parent.Active = false;
        Assert.Equal(["a disable"], _calls);
        // Active is the node's own setting, which hiding an ancestor leaves alone.
        Assert.True(child.Active);

        parent.Destroy();
        Assert.True(child.Exists());
        _host.Step();
        Assert.False(child.Exists());
        // The child was disabled already, so destroying it must not report that a second time.
        Assert.Equal(["a disable", "a destroy"], _calls);
    }

    [Fact]
    public void A_routine_that_hides_its_own_node_finishes_that_step_and_no_more()
    {
        var node = _host.Add(new Node());
        node.StartRoutine(Steps());
        // The routine runs up to its first yield as soon as it is started.
        Assert.Equal(["first"], _calls);

        _host.Wait(0.9);
        Assert.Single(_calls);
        // Brings the total to 1.1 seconds, past the wait of 1. The routine hides its node and
        // still runs on to its next yield.
        _host.Wait(0.2);
        // Showing the node again must not revive the routine, so "never" stays out of the list.
        node.Active = true;
        _host.Wait(1);
        Assert.Equal(["first", "after hiding"], _calls);

        IEnumerator<Wait> Steps()
        {
            _calls.Add("first");
            yield return Wait.Seconds(1);
            node.Active = false;
            _calls.Add("after hiding");
            yield return Wait.Frame;
            _calls.Add("never");
        }
    }

    [Fact]
    public void A_pause_stops_game_time_only_and_a_failing_routine_ends_alone()
    {
        _host.AllowErrors("broken");
        // Throws in a routine of its own; the two timers beside it must still fire, and the
        // exception be logged once.
        _host.Root.After(Wait.Frame, () => throw new InvalidOperationException("broken"));
        _host.Root.After(Wait.Seconds(1), () => _calls.Add("game"));
        _host.Root.After(Wait.RealSeconds(1), () => _calls.Add("real"));

        _host.Host.SetPaused(true);
        // Two seconds pass in real time only. The game timer still has its full second to go once
        // the pause ends.
        _host.Wait(2);
        Assert.Equal(["real"], _calls);

        _host.Host.SetPaused(false);
        _host.Wait(1);
        Assert.Equal(["real", "game"], _calls);
        Assert.Single(_host.Logged, entry => entry.Type == LogType.Exception);
    }

    private Node Probed(string name) => new() { new Probe(call => _calls.Add($"{name} {call}")) };

    private sealed class Probe(Action<string> note) : Component, IUpdate
    {
        public void Update() => note("update");

        protected override void OnCreate() => note("create");

        protected override void OnEnable() => note("enable");

        protected override void OnStart() => note("start");

        protected override void OnDisable() => note("disable");

        protected override void OnDestroy() => note("destroy");
    }
}
