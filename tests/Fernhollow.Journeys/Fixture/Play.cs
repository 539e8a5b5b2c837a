using System.Runtime.ExceptionServices;
using Fernhollow.Engine.Assets;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Server.Content;
using Fernhollow.Server.Core;
using Fernhollow.Server.Hosting;
using Fernhollow.Testing;
using Newtonsoft.Json.Linq;
using Xunit.Sdk;

namespace Fernhollow.Journeys.Fixture;

/// <summary>The real game and the real server, on virtual time and with no window.</summary>
/// <remarks>
/// It fails on any logged error, missing text or missing sprite, and whenever the game is quit it compares the client's books with the
/// server's. A feature adds its verbs as extension members in its own folder.
/// </remarks>
public sealed partial class Play : TestHost
{
    public const string PlayerName = "Ada";

    private const int LongSide = 1280, ShortSide = 720;

    // Without news, contests, triggered offers, adverts and the absence gift, which would open over whatever a journey is about.
    private static readonly Lazy<GameData> s_shippedData = new(() => WithTriggers
        .With("premium/PremiumOfferTrigger", rows => rows.Where(row => row["OfferId"] is not null).ToList().ForEach(row => row.Remove()))
        .With("premium/PriceList", prices => prices["Sales"] = new JArray())
        .With("premium/adverts/Offers", offers => offers.ToList().ForEach(offer => offer["MinLevel"] = int.MaxValue))
        .With("premium/Tuning", tuning => tuning["AbsenceBonusTime"] = int.MaxValue));

    // Players live far from the server's time zone, so that whatever takes one for the other shows.
    private static readonly TimeZoneInfo s_farAway = TimeZoneInfo.CreateCustomTimeZone("Far away", TimeSpan.FromHours(9), null, null);

    private readonly GameSettings _settings;
    private readonly Dice _serverDice = new();
    private bool _isRunning;
    private bool _hasFailed;

    /// <summary>Sets up server and device without starting the game, for a journey about the start itself.</summary>
    /// <param name="data">Changes the shipped data, as in <c>data => data.With("core/Tuning", json => …)</c>.</param>
    /// <param name="store">The folder of a store that the server is to take over.</param>
    /// <param name="neighbours">Lets the computer-run neighbours in, who would otherwise write into every journey.</param>
    /// <param name="remote">Runs the server on a computer with a clock of its own.</param>
    public Play(
        bool landscape = true, bool dev = false, Func<GameData, GameData>? data = null, string? store = null, bool neighbours = false,
        bool remote = false)
        : this(new Network(), landscape, dev, data, store, neighbours, remote)
    {
    }

    private Play(Network network, bool landscape, bool dev, Func<GameData, GameData>? data, string? store, bool neighbours, bool remote)
        : base(options => options with
        {
            Http = network,
            PixelWidth = landscape ? LongSide : ShortSide,
            PixelHeight = landscape ? ShortSide : LongSide,
        })
    {
        Clock.SetLocalTimeZone(s_farAway);
        var options = new ServerOptions
        {
            Clock = remote ? Clock.Elsewhere : Clock,
            Random = _serverDice,
            DevMode = dev,
            LogError = Log.Error,
            DataFolder = store,
        };
        try
        {
            Server = new GameServer(options with { Neighbours = neighbours }, data?.Invoke(s_shippedData.Value) ?? s_shippedData.Value);
        }
        catch
        {
            // A host that is left running would fail every later journey too.
            Host.Dispose();
            throw;
        }

        network.InnerHandler = new InProcessHandler(Server);
        Network = network;
        network.Witness = (path, request, send) =>
        {
            _serverDice.Begin($"{path} {network.Calls.Count(call => call == path)}");
            return TellCall(path, request, send);
        };
        _settings = new GameSettings { ServerUrl = "http://fernhollow.test/", UseLive = !dev, Landscape = landscape };
        LocalizationService.KeyMissing += FailOnMissingText;
        Art.Missing += FailOnMissingSprite;
        AppDomain.CurrentDomain.FirstChanceException += NoteFailure;
    }

    /// <summary>The shipped data with the offers that open by themselves.</summary>
    public static GameData WithTriggers => field ??= Everything
        .With("services/News", news => ((JArray)news).Clear())
        .With("park/contests/ContestRota", rota => (rota["Contests"], rota["MiniContests"]) = (new JArray(), new JArray()))
        .With("park/contests/FairRota", rota => rota["Fairs"] = new JObject());

    /// <summary>The shipped data, whole.</summary>
    public static GameData Everything => field ??= GameData.Load(new ServerOptions().ContentFolder, StartTime.UtcDateTime);

    /// <summary>Puts the shipped sales and the special dwarfs' adverts back.</summary>
    public static GameData WithAdverts(GameData data) => data
        .With("premium/PriceList", prices => prices["Sales"] = Shipped("premium/PriceList")["Sales"])
        .With("premium/adverts/Offers", offers => ((JArray)offers).ReplaceAll(Shipped("premium/adverts/Offers").Children()));

    public GameServer Server { get; }

    /// <summary>Lists the game's calls, and lets a journey answer them in the server's place.</summary>
    public Network Network { get; }

    /// <summary>The client's book of the player.</summary>
    public User User => GameManager.User;

    /// <summary>Whether the game has started and the loading screen is gone.</summary>
    public bool IsPlaying => GameManager.HasInstance && GameManager.Instance.Loaded && LoadingManager.Instance.GetIsFinishedLoading();

    protected override bool IsBusy => _isRunning && GameManager.HasInstance && !Backend.IsIdle && !Backend.Offline && !Backend.Maintenance;

    private static BackendCoreModule Backend => GameManager.SaveModule;

    /// <summary>The very first start on a device, up to the moment when the loading screen is gone.</summary>
    public static Play NewPlayer(bool landscape = true, bool dev = false, Func<GameData, GameData>? data = null, bool neighbours = false) =>
        new Play(landscape, dev, data, neighbours: neighbours).StartAfter(_ => { });

    /// <summary>A named player who has had the starting grant and the first lessons, in the running game.</summary>
    /// <param name="arrange">Changes the stored player before the game starts.</param>
    public static Play AfterTutorial(
        Action<Player>? arrange = null, bool landscape = true, bool dev = false, Func<GameData, GameData>? data = null,
        bool neighbours = false)
    {
        var game = new Play(landscape, dev, data, neighbours: neighbours).StartAfter(play => play.StorePlayer(arrange));

        // Of the buttons that always stand about the garden, a journey tells only what becomes of them.
        Story.Know(game.Display);
        return game;
    }

    /// <summary>A stored player in the game just as it is shipped: with news, offers, contests, fairs and neighbours.</summary>
    /// <param name="days">The days between the usual Monday and the start.</param>
    public static Play AsShipped(Action<Player> arrange, bool landscape, int days) =>
        new Play(landscape, data: _ => Everything, neighbours: true).StartAfter(game =>
        {
            game.Clock.Advance(TimeSpan.FromDays(days));
            game.StorePlayer(arrange);
        });

    /// <summary>Stores the player of <see cref="AfterTutorial"/> on the server and on this device.</summary>
    public void StorePlayer(Action<Player>? arrange = null, string name = PlayerName) => Server.Transact(session =>
    {
        var (player, passphrase) = session.Players.Create();
        session.Players.Rename(player, name);
        PassFirstRun(player);
        arrange?.Invoke(player);
        return Credentials.TryStore(player.Id, passphrase);
    });

    /// <summary>Starts the program and waits for nothing.</summary>
    public void Launch()
    {
        _isRunning = true;
        AnswerConsentAhead();
        GameEntry.Start(_settings);
        Step();
    }

    /// <summary>Starts the program and waits until it can be played.</summary>
    public void Start()
    {
        Launch();
        WaitUntilPlaying();
    }

    public void WaitUntilPlaying()
    {
        WaitWithoutDelay(() => IsPlaying);
        Settle();
        Dice.Begin("play");
    }

    /// <summary>Waits until the game has reloaded itself and can be played again.</summary>
    public void WaitForReload(double seconds = 30)
    {
        var old = GameManager.Instance;
        WaitWithoutDelay(() => old.IsDestroyed, seconds, "the game reloads");
        AnswerConsentAhead();
        WaitUntilPlaying();
    }

    /// <summary>Waits until the server has answered every call.</summary>
    public void Settle() => WaitWithoutDelay(() => !IsBusy, what: "every call is answered");

    /// <summary>Closes the window, and compares the books.</summary>
    public void Quit()
    {
        Host.Quit();
        Settle();
        CompareBooks();
        _isRunning = false;
        RestartHost();
    }

    /// <summary>Ends the program without warning: nothing more is sent, and the files stay as they are at this moment.</summary>
    public void Kill()
    {
        var files = Directory.GetFiles(Host.Options.ProfileFolder, "*", SearchOption.AllDirectories).ToDictionary(path => path, Read);
        _isRunning = false;
        RestartHost();

        // What the scene wrote as it was taken down, a killed process would not have.
        Directory.GetFiles(Host.Options.ProfileFolder, "*", SearchOption.AllDirectories).ToList().ForEach(File.Delete);
        files.ToList().ForEach(file => File.WriteAllBytes(file.Key, file.Value));

        static byte[] Read(string path)
        {
            try
            {
                return File.ReadAllBytes(path);
            }
            catch (IOException)
            {
                // The game holds it open for writing, so the kill costs it its content.
                return [];
            }
        }
    }

    /// <summary>Quits and starts again.</summary>
    /// <param name="arrange">Changes the stored player in between.</param>
    /// <param name="away">The time that passes in between.</param>
    public void Restart(Action<Player>? arrange = null, TimeSpan away = default)
    {
        Quit();
        Clock.Advance(away);
        OnServer(player => arrange?.Invoke(player));
        Start();
    }

    /// <summary>Minimises the window for a while and restores it.</summary>
    public void Minimise(TimeSpan duration)
    {
        Host.SetPaused(true);
        Settle();
        Clock.Advance(duration);
        Host.SetPaused(false);
        Step();
    }

    /// <summary>Reads the server's player. The running client hears nothing of a change: see <see cref="Restart"/>.</summary>
    public T OnServer<T>(Func<Player, T> work) => Server.WithPlayer(Credentials.PlayerId, work);

    /// <inheritdoc cref="OnServer{T}"/>
    public void OnServer(Action<Player> work) => Server.WithPlayer(Credentials.PlayerId, work);

    protected override void OnDisposing()
    {
        // A failure in here would hide the one that ended the journey.
        if (_isRunning && !_hasFailed)
        {
            TellTheEnd();
            Quit();
        }
    }

    protected override void OnDisposed()
    {
        LocalizationService.KeyMissing -= FailOnMissingText;
        Art.Missing -= FailOnMissingSprite;
        AppDomain.CurrentDomain.FirstChanceException -= NoteFailure;
        Server.Dispose();
    }

    internal static JToken Shipped(string file) =>
        JToken.Parse(File.ReadAllText(Path.Combine(new ServerOptions().ContentFolder, "data", $"{file}.json")));

    private static void FailOnMissingText(string key) => Log.Error($"The text \"{key}\" is missing.");

    private static void FailOnMissingSprite(string address) => Log.Error($"The sprite \"{address}\" is missing.");

    private void NoteFailure(object? sender, FirstChanceExceptionEventArgs thrown) => _hasFailed |= thrown.Exception is XunitException;

    /// <summary>Waits while answers take no time, so that one call more or less moves nothing that comes after.</summary>
    private void WaitWithoutDelay(Func<bool> condition, double seconds = 30, string what = "the game can be played") => WaitUntil(
        () =>
        {
            AwaitAnswers();
            return condition();
        },
        seconds, what);

    private Play StartAfter(Action<Play> prepare)
    {
        try
        {
            prepare(this);
            Start();
            return this;
        }
        catch
        {
            _hasFailed = true;
            Dispose();
            throw;
        }
    }
}
