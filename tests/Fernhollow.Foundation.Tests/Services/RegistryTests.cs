/*
 * Checks the life cycles kept by the service and module registries and the player data that
 * services provide. Module writes down the calls it receives, so a test can compare their order,
 * and LevelProvider raises a change on demand. The registries are static, so each test creates a
 * host first, and one test shows that a restarted host begins with no services.
 */
using Fernhollow.Engine.Scenes;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.Modules;
using Fernhollow.Foundation.Services.PlayerData;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Services;

public sealed class RegistryTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_service_and_its_module_live_through_one_cycle_and_leave_nothing_behind()
    {
        var raised = 0;
        ServiceManager.EventAllRegistered += () => raised++;
        var service = ServiceManager.Register<Wrapper>();
        Assert.Same(service, ServiceManager.Register<Wrapper>());
        ServiceManager.OnRegisteredAll();
        // The second call must not raise the event or initialize the module again; the counts
        // below would show it.
        ServiceManager.OnRegisteredAll();
        ServiceManager.UnRegisterAll();

        Assert.Equal(1, raised);
        Assert.Equal(["registered", "initialized", "disposed"], service.Module.Calls);
        var missing = Assert.Throws<MissingReferenceException>(ServiceManager.GetService<Wrapper>);
        Assert.Equal("Service Wrapper NOT registered!", missing.Message);
        // The service is out of the registry at once, but its node is destroyed only with the next
        // step.
        Assert.False(service.IsDestroyed);
        _host.Step();
        Assert.Empty(_host.Root.Children);
    }

    [Fact]
    public void A_subclass_in_the_scene_wins_and_a_new_host_starts_empty()
    {
        // The service already in the scene is taken instead of a new Wrapper, and it can be found
        // by its own type as well.
        var provided = _host.Add(new Node()).Add(new SpecialWrapper());
        Assert.Same(provided, ServiceManager.Register<Wrapper>());
        Assert.Same(provided, ServiceManager.GetService<SpecialWrapper>());

        _host.RestartHost();
        Assert.False(ServiceManager.HasService<IService>());
    }

    [Fact]
    public void Modules_keep_the_first_of_a_key_and_are_disposed_in_reverse()
    {
        var (first, duplicate) = (new Module(), new Module());
        // Runs while the last module is being disposed, when the first one must still be alive;
        // this pins the reverse order.
        var last = new Module { Disposing = () => Assert.DoesNotContain("disposed", first.Calls) };
        ModuleManager.RegisterModule(first);
        ModuleManager.RegisterModule(duplicate);
        // The type argument is the key, so this module stands beside the one registered as Module
        // instead of counting as a duplicate.
        ModuleManager.RegisterModule<IModule>(last);
        Assert.Same(first, ModuleManager.GetModule<Module>());

        ModuleManager.UnregisterAllModules();
        Assert.Equal(["registered", "disposed"], first.Calls);
        // A refused duplicate hears nothing, not even OnRegister.
        Assert.Empty(duplicate.Calls);
        Assert.Null(ModuleManager.GetModule<IModule>());
    }

    [Fact]
    public void Player_data_comes_from_whoever_provides_it_until_the_handle_is_disposed()
    {
        Assert.False(PlayerDataUtility.TryGetData<PlayerLevel>(out _));
        var provider = ServiceManager.Register<LevelProvider>();
        List<int> heard = [];
        // The final argument asks for the current value at once, which puts the 0 into the list
        // before any change.
        Assert.True(PlayerDataUtility.TrySubscribeNotification<PlayerLevel>(level => heard.Add(level.Value), out var handle, true));
        provider.LevelUp();
        handle.Dispose();
        provider.LevelUp();

        Assert.Equal([0, 1], heard);
        // The provider went on to level 2 after the handle was disposed: the list stops at 1, but
        // a direct request gives the latest value.
        Assert.Equal(2, PlayerDataUtility.GetRequiredData<PlayerLevel>().Value);
        Assert.EndsWith("PaymentId", Assert.Throws<Exception>(() => PlayerDataUtility.GetRequiredData<PaymentId>()).Message);
    }

    private class Wrapper : ModuleService<Module>;

    private sealed class SpecialWrapper : Wrapper;

    private sealed class Module : IModule
    {
        public List<string> Calls { get; } = [];

        public Action? Disposing { get; init; }

        public void OnRegister() => Calls.Add("registered");

        public void OnGameInitialized() => Calls.Add("initialized");

        public void Dispose()
        {
            // Runs before the call is recorded, so the check inside it sees the state at the start
            // of disposal.
            Disposing?.Invoke();
            Calls.Add("disposed");
        }
    }

    private sealed class LevelProvider : INotifyPlayerDataProvider<PlayerLevel>
    {
        public event Action<PlayerLevel>? ValueChanged;

        public PlayerLevel Value { get; private set; }

        public void LevelUp()
        {
            // Set before the event, so a listener that reads Value finds the new level.
            Value = new PlayerLevel(Value.Value + 1);
            ValueChanged?.Invoke(Value);
        }
    }
}
