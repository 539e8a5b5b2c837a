/*
 * Checks the order, the progress display and the failure path of the loading service with three
 * small services. The field initializers register them, and _started collects them as they finish.
 * A test may change a service's Priority or Step, then calls InitializeLocation and lets the host
 * run; Step decides whether a service finishes, hangs or throws.
 */
using Fernhollow.Engine.Device;
using Fernhollow.Engine.Drawing;
using Fernhollow.Engine.Scenes;
using Fernhollow.Engine.Text;
using Fernhollow.Foundation.Services;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Services;

public sealed class LoadingServiceTests : IDisposable
{
    /// <summary>
    /// Field initializers run from top to bottom: the host must exist before the first
    /// registration, and the order of _a, _b and _c is the registration order that the tests
    /// expect.
    /// </summary>
    private readonly TestHost _host = new();
    private readonly LoadingService _loading = ServiceManager.Register<LoadingService>();
    private readonly Starter _a = ServiceManager.Register<Starter<byte>>();
    private readonly Starter _b = ServiceManager.Register<Starter<int>>();
    private readonly Starter _c = ServiceManager.Register<Starter<long>>();
    private readonly List<IInitializeableService> _started = [];

    public LoadingServiceTests() => _loading.EventServiceInitialized += _started.Add;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Services_start_by_priority_then_registration_and_only_once()
    {
        _c.Priority = GameInitializingPriorities.LanguageService;
        var finished = 0;
        _loading.EventEverythingInitialized += () => finished++;
        for (var run = 0; run < 2; run++)
        {
            _loading.InitializeLocation(false);
            _host.Wait(1);
        }

        // The priority brings _c to the front, and the other two keep their order. The second run
        // starts nothing and does not raise the event again, yet the services hear of its end,
        // hence RunsHeard of 2.
        Assert.Equal([_c, _a, _b], _started);
        Assert.Equal((1, 2, 30), (finished, _a.RunsHeard, Application.TargetFrameRate));
    }

    [Theory]
    [InlineData(false, 0.5f)]
    [InlineData(true, 0.25f)]
    public void The_bar_combines_finished_services_with_the_running_one(bool split, float expected)
    {
        var (message, bar) = (new TextNode(), new Image());
        _loading.CurrentLoadingScreen = new SimpleLoadingScreen(message, bar, new TextNode());
        // Keeps _b running for good, so the bar stands still. One finished service and one at 0.5
        // out of three give 1.5 / 3 = 0.5, and a split location fills half of that, 0.25.
        _b.Step = Wait.Until(() => false);
        _loading.InitializeLocation(split);
        _host.Wait(1);

        Assert.Equal(expected, bar.FillAmount, 0.001f);
        Assert.Equal(("Int32", 1000), (message.Text, Application.TargetFrameRate));
    }

    [Fact]
    public void A_failure_even_in_a_nested_routine_is_announced_once_and_ends_the_run()
    {
        _host.AllowErrors("no soil");
        var failures = 0;
        _loading.EventInitializationFailed += () => failures++;
        // The exception comes from the inner enumerator when it is first advanced, not from
        // Initialize of _b itself.
        _b.Step = Wait.For(Enumerable.Range(0, 1).Select<int, Wait>(_ => throw new IOException("no soil")).GetEnumerator());
        _loading.InitializeLocation(false);
        _host.Wait(1);

        // Only _a was finished. _c, next in line, is not started, and nobody is told that
        // everything is ready.
        Assert.Equal([_a], _started);
        Assert.Equal((1, false, 0), (failures, _loading.EveryThingInitialized, _a.RunsHeard));
    }

    private abstract class Starter(string message) : IInitializeableService
    {
        public Wait Step { get; set; } = Wait.Frame;
        public int RunsHeard { get; private set; }
        public bool IsInitialized { get; private set; }
        public float Progress => 0.5f;
        public string InitializeMessage => message;
        public GameInitializingPriorities Priority { get; set; }

        public IEnumerator<Wait> Initialize()
        {
            yield return Step;
            // Reached only when Step has ended, so a hanging or throwing step leaves the service
            // uninitialized.
            IsInitialized = true;
        }

        public void OnEverythingInitialized() => RunsHeard++;
    }

    /// <summary>
    /// Each type argument makes a service class of its own, so three can be registered side by
    /// side. The type's name becomes the loading message, such as "Int32".
    /// </summary>
    private sealed class Starter<TKey>() : Starter(typeof(TKey).Name);
}
