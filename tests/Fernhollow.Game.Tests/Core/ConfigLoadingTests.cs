/*
 * Runs the client's configuration sub-module and ConfigManager against an in-process game server,
 * to check when the configuration is fetched, served from the cache or refused. Start restarts the
 * client, registers the sub-module and returns the paths requested, so an assertion on its result
 * is one on network traffic. The server, the tap and the cache file outlive a Start, which lets a
 * second Start in a test act as the next launch of the game. Critical errors gather in a list that
 * Start empties, so they must be checked before the next Start.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests.Config;
using Fernhollow.Server.Content;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Game.Tests.Core;

/// <summary>The real sub-module and manager against the real server.</summary>
public sealed class ConfigLoadingTests : IDisposable
{
    private static readonly GameData Shipped = GameData.Load(Path.Combine(TestHost.RepositoryFolder, "content"));
    private static readonly BackendModuleGZipCompressor Gzip = new();

    private readonly GameServer _server;
    private readonly TestHost _host;
    private readonly Tap _tap;
    private readonly List<string> _critical = [];

    public ConfigLoadingTests()
    {
        // Client and server share one clock, so both sides agree on how much time has passed after
        // a wait.
        var clock = new DeviceClock(TestHost.StartTime);
        _server = new GameServer(new ServerOptions { Clock = clock }, Shipped);
        _tap = new Tap { InnerHandler = new InProcessHandler(_server) };
        _host = new TestHost(options => options with { Clock = clock, Http = _tap });
    }

    private static string CacheFile => Path.Combine(Application.DataFolder, "config.dat");

    public void Dispose()
    {
        _host.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void The_configuration_is_fetched_once_and_again_only_when_the_data_has_changed()
    {
        Assert.Equal(["/api/config"], Start());
        Assert.Equal((100, 0), (ConfigManager.Instance.GetDataPopupLayer("UIError"), ConfigManager.Instance.GetDataPopupLayer("UINone")));
        // The cache is unpacked in three steps: gzip, then a serialised string, then the JSON
        // inside that string.
        var cached = JObject.Parse(Wire.Read<string>(Gzip.Decompress(File.ReadAllBytes(CacheFile))));
        Assert.Equal(new DateTime(2026, 5, 4), cached.Value<DateTime>("lastUpdated").Date);
        var version = cached.Value<int>("version");

        _host.Wait(TimeSpan.FromMinutes(11));
        // The edit changes nothing, so the server gets fresh data with equal contents. The version
        // must stay the same, which shows in the start asking for the version and not for the
        // whole configuration.
        _server.Data = Shipped.With("trade/Tuning", _ => { });
        Assert.Equal(["/api/config/version"], Start());
        Assert.True(ConfigManager.Instance.HasConfig);
        Assert.Empty(_critical);

        // This change arrives while the game is running. The error must turn up during the wait,
        // without a restart, and the next start then asks for the version first and the
        // configuration second.
        _server.Data = Shipped.With("trade/Tuning", values => values["MarketFee"] = 33);
        _host.Wait(310);
        Assert.Equal(["old_config"], _critical);
        Assert.Equal(["/api/config/version", "/api/config"], Start());
        Assert.Equal(33, ConfigManager.Config.MarketFee);
        Assert.True(SubModule_Config.Instance.ActualConfigVersion > version);
    }

    [Fact]
    public void A_change_to_the_growing_times_alone_raises_the_version()
    {
        Start();
        var version = SubModule_Config.Instance.ActualConfigVersion;

        // The edit touches a growing time in the research data and no tuning value. If the version
        // left those times out, a client would keep its outdated cache.
        _server.Data = Shipped.With("Research", plan => plan["GrowingSeconds"]!["1"] = 31);
        Start();

        Assert.True(SubModule_Config.Instance.ActualConfigVersion > version);
    }

    [Fact]
    public void Bought_market_slots_count_once()
    {
        Start();

        var user = BackendCoreModule.Module.ActualUser;
        // Two slots on top of the configured count must give exactly count + 2. A total that added
        // the configured count twice would fail here.
        user.MaxMarketOffers += 2;

        Assert.Equal(Shipped.Config.MaxMarketOfferCount + 2, user.TotalMaxMarketOffers);
    }

    [Fact]
    public void A_damaged_cache_is_fetched_again()
    {
        Start();
        var whole = File.ReadAllBytes(CacheFile);
        // The damage is an empty file, a gzip stream cut in half, and a file that unpacks and
        // parses well but holds an empty configuration. The last can be refused only by looking at
        // its contents.
        byte[][] damaged = [[], whole[..(whole.Length / 2)], Gzip.Compress(Wire.Write("""{"version":1,"config":{}}"""))];

        foreach (var bytes in damaged)
        {
            File.WriteAllBytes(CacheFile, bytes);
            // The version call is absent because a cache that cannot be used offers no version
            // worth comparing. Each round overwrites the file again, so the rounds do not depend
            // on each other.
            Assert.Equal(["/api/config"], Start());
            Assert.True(ConfigManager.Instance.HasConfig);
        }
    }

    [Fact]
    public void A_cache_that_cannot_be_written_does_not_stop_the_start()
    {
        // A folder that already bears this name makes it impossible to create a file there, so
        // saving the cache fails while the download itself succeeds.
        Directory.CreateDirectory(CacheFile + ".new");

        Assert.Equal(["/api/config"], Start());

        Assert.True(ConfigManager.Instance.HasConfig);
        Assert.Empty(_critical);
    }

    /// <summary>
    /// The answers fail at different depths: no configuration at all, a minimum version that is not
    /// a version, and a readable minimum version with everything else missing.
    /// </summary>
    [Theory]
    [InlineData("""{"Success":true,"version":1,"lastUpdated":"2026-01-01"}""")]
    [InlineData("""{"Success":true,"version":1,"lastUpdated":"2026-01-01","config":{"MinGameVersion":"soon"}}""")]
    [InlineData("""{"Success":true,"version":1,"lastUpdated":"2026-01-01","config":{"MinGameVersion":"1.0"}}""")]
    public void An_unusable_configuration_is_reported_and_not_kept(string answer)
    {
        _host.AllowErrors("The configuration cannot be used");
        _tap.Answer = answer;

        Start();

        Assert.Equal(["config_not_loaded"], _critical);
        // The disjunction covers memory and disk together: a refused configuration may be neither
        // in use nor cached for the next start.
        Assert.False(ConfigManager.Instance.HasConfig || File.Exists(CacheFile));
    }

    /// <summary>
    /// The accepted minimum has two numbers and the refused one three, so the shorter form has to
    /// be understood as well.
    /// </summary>
    [Theory]
    [InlineData("0.10", true)]
    [InlineData("999.0.0", false)]
    public void An_application_below_the_minimum_version_gets_no_configuration(string minimum, bool accepted)
    {
        _server.Data = Shipped.With("core/Tuning", values => values["MinGameVersion"] = minimum);

        Start();

        Assert.Equal(accepted, ConfigManager.Instance.HasConfig);
        Assert.Equal(accepted ? [] : ["version_too_old"], _critical);
        // Without a configuration the popup layer is 100 or more; with one, UISettings lies below
        // that.
        Assert.Equal(accepted, ConfigManager.Instance.GetDataPopupLayer("UISettings") < 100);
    }

    [Fact]
    public void A_wheel_prize_is_built_once_and_a_needed_drop_shows_its_kind()
    {
        Start();
        var prize = new DataWheelOfFortuneItem { ItemType = RewardType.Currency, ItemId = "9001", ItemAmount = 5 };
        var quest = new DataQuest { Drops = [1], DropsAmount = [4], DropTypes = [2] };

        Assert.Equal((9001, 5), (prize.RewardData?.RewardId, prize.RewardData?.RewardAmount));
        // Two reads must give the same object, so the reward is not rebuilt on every access.
        Assert.Same(prize.RewardData, prize.RewardData);
        Assert.EndsWith("Icon_Drop_Honey", Assert.Single(quest.GetNeededData()).NeededSprite?.Name);
    }

    /// <summary>Starts the configuration's part of the game anew, and returns the calls that it made.</summary>
    private List<string> Start()
    {
        _host.RestartHost();
        _critical.Clear();
        var backend = _host.Add(new BackendCoreModule());
        var manager = _host.Add(new ConfigManager());
        backend.SetApiKey(SharedSettings.Shipped.ApiKey, "http://localhost/");
        backend.OnCriticalError += _critical.Add;
        backend.RegisterSubModule<SubModule_Notification>();
        backend.StartLoading();
        _host.WaitUntil(() => backend.IsLoaded && backend.IsIdle);

        // The calls made while the backend loaded are dropped here, after it has gone idle, so the
        // result holds just those that follow the registration of the configuration sub-module.
        _tap.Paths.Clear();
        backend.RegisterSubModule<SubModule_Config>().OnConfigLoaded += manager.GetConfigData;
        _host.WaitUntil(() => backend.IsIdle);
        // The result is a copy, because the next Start clears the list in the tap.
        return [.. _tap.Paths];
    }

    private sealed class Tap : DelegatingHandler
    {
        public List<string> Paths { get; } = [];

        /// <summary>Stands in for the server's answer to the configuration call.</summary>
        public string? Answer { get; set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            Paths.Add(request.RequestUri!.AbsolutePath);
            // The comparison is with the whole path, so a prepared answer replaces the
            // configuration call while /api/config/version still reaches the server.
            return Answer is not null && Paths[^1] == "/api/config"
                ? Task.FromResult(new HttpResponseMessage { Content = new StringContent(Answer) })
                : base.SendAsync(request, cancellationToken);
        }
    }
}
