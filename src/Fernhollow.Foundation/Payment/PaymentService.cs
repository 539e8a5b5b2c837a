/*
 * Runs the start-up of the payment library and holds the objects that its other members share.
 * Initialize creates the store adapter, configures the module and starts a loading routine, then
 * waits until the members named by WaitForInitialization are there. The routine fetches the
 * metadata, then packages and sales, then the store's products, and sets a flag as each member is
 * stored. A failed attempt is followed by another after a delay, which fetches only what is still
 * unflagged. Once all flags are set, Update watches for a change of sale and has the packages
 * rebuilt.
 */
using System.Globalization;
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Payment.Caching;
using Fernhollow.Foundation.Payment.Configuration;
using Fernhollow.Foundation.Payment.Legacy;
using Fernhollow.Foundation.Payment.Listeners;
using Fernhollow.Foundation.Payment.Packages;
using Fernhollow.Foundation.Payment.Server;
using Fernhollow.Foundation.Payment.Stores;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.Modules;
using Fernhollow.Foundation.Services.PlayerData;

namespace Fernhollow.Foundation.Payment;

/// <summary>The members that the payment service loads at start-up.</summary>
[Flags]
public enum InitializationFlags { None = 0, LoadedPaymentPackages = 1, LoadedStorePackages = 2, LoadedPaymentEvents = 4, All = 7 }

/// <summary>The way into the payment library: it loads packages and sales, keeps them current and starts purchases.</summary>
public partial class PaymentService : ModuleService<PaymentModule>, IInitializeableService, IUpdate
{
    private const float RetrySeconds = 30;

    private readonly ListenerRegistry<IInitializationListener> _initializationRegistry = new();
    /// <summary>
    /// Keep sets a bit once the member's value is stored: 1 for packages and 4 for sales give 5,
    /// and the store's products bring it to 7, which is All.
    /// </summary>
    private InitializationFlags _initializationFlags;
    private bool _startedInitialization;
    private PaymentMetaData? _metaData;
    private PaymentCache? _cache;
    private IStoreAdapter? _storeAdapter;

    /// <summary>What the start-up routine waits for; the rest loads behind the running game.</summary>
    public InitializationFlags WaitForInitialization { get; init; }

    public IPaymentConfigurationBinder? DefaultConfiguration { get; init; }

    /// <summary>
    /// The first test is needed because HasFlag(None) is true for any value: with
    /// WaitForInitialization left at None, the service would otherwise count as ready before
    /// Initialize had run.
    /// </summary>
    public bool IsInitialized => _startedInitialization && _initializationFlags.HasFlag(WaitForInitialization);
    public float Progress => IsInitialized ? 1 : 0;
    public string InitializeMessage => "Loading Payment";
    public virtual GameInitializingPriorities Priority => GameInitializingPriorities.NormalInitialization - 1;
    public virtual long PlayerPaymentId =>
        long.Parse(PlayerDataUtility.GetRequiredData<PaymentId>().Id ?? "", CultureInfo.InvariantCulture);
    /// <summary>
    /// False also while the metadata has not been loaded yet.
    /// </summary>
    public bool IsPayUser => _metaData?.IsPayUser ?? false;
    public string PaymentStore => StoreAdapter.StoreName;

    public PaymentServer PaymentServer => field ??= new PaymentServer(this);
    /// <summary>
    /// Built on first read and then kept, like its neighbours, so an overridden factory method runs
    /// when the value is first needed rather than in this class's constructor.
    /// </summary>
    public IPaymentPackageFactory PackageFactory => field ??= CreatePackageFactory();
    public IStoreAdapter StoreAdapter => _storeAdapter ??= CreateStoreAdapter();
    public IPaymentConfigurationBinder ConfigurationBinder => field ??= CreateConfigurationBinder();

    public PaymentConfiguration Configuration => field ??= ConfigurationBinder.GetConfiguration();
    /// <summary>
    /// A read after CloseCache makes a new cache, which then needs a CloseCache of its own.
    /// </summary>
    public PaymentCache CacheProvider => _cache ??= new PaymentCache();

    public void Register(IInitializationListener listener) => _initializationRegistry.Add(listener);

    public void Unregister(IInitializationListener listener) => _initializationRegistry.Remove(listener);

    /// <summary>
    /// A failed attempt does not end this wait: it lasts through the retries until the awaited
    /// flags are set. With None to wait for, it is over as soon as loading has been started.
    /// </summary>
    public virtual IEnumerator<Wait> Initialize()
    {
        _startedInitialization = true;
        RegisterEventAdapter();
        // Comes before ConfigureModule, which takes the purchasing module from this adapter.
        _storeAdapter = CreateStoreAdapter();
        ConfigureModule();
        TryInitialize();
        yield return Wait.Until(() => IsInitialized);
    }

    public IEnumerator<Wait> Deinitialize()
    {
        CloseCache();
        yield break;
    }

    public void Update()
    {
        // Waits for all three members, because a sale is applied to both the server's packages and
        // the store's products. The rebuild runs only when TryChangeEvent reports a change, not on
        // each update.
        if (_initializationFlags == InitializationFlags.All && TryChangeEvent())
        {
            RecompileEventPackages();
        }
    }

    protected virtual IStoreAdapter CreateStoreAdapter() => new BillingStoreAdapter(this, AppStore.GooglePlay);

    protected virtual IPaymentPackageFactory CreatePackageFactory() => new DefaultPaymentPackageFactory();

    /// <summary>
    /// Without a DefaultConfiguration or an override, the first read of Configuration throws; at
    /// start-up that is in ConfigureModule.
    /// </summary>
    protected virtual IPaymentConfigurationBinder CreateConfigurationBinder() =>
        DefaultConfiguration ?? throw new InvalidOperationException("The payment service was given no configuration.");

    protected override void OnDestroy() => CloseCache();

    /// <summary>Lets go of the cache's file, which is locked while it is open.</summary>
    public void CloseCache()
    {
        // The field is cleared before Dispose, so a second call, such as OnDestroy after
        // Deinitialize, finds null and does nothing.
        var cache = _cache;
        _cache = null;
        cache?.Dispose();
    }

    private void ConfigureModule()
    {
        Module.SetGameId(Configuration.TitleId);
        Module.SetServerId(Configuration.GameServerId);
        Module.SetPaymentUrl(Configuration.Url);
        Module.SetPlayerId(PlayerPaymentId);
        // Null for an adapter that is not a BillingStoreAdapter.
        Module.SetCustomStore((StoreAdapter as BillingStoreAdapter)?.PurchasingModule);
        Module.Salt = Configuration.Salt;
    }

    private void TryInitialize() => StartRoutine(InitializeMembers(), OnInitializationFailed);

    /// <summary>Loads what earlier attempts have not.</summary>
    private IEnumerator<Wait> InitializeMembers()
    {
        if (_metaData is null)
        {
            var metaData = PaymentServer.FetchMetaData().AsYield();
            yield return metaData;
            _metaData = metaData.GetResult();
            // Has to come before the cached queries below, so that the cache knows the server's
            // current version before it is asked for packages or sales.
            CacheProvider.CheckHash(_metaData.CacheHash);
        }

        // Packages and sales are fetched side by side; the store needs the packages.
        var packages = Fetch(
            InitializationFlags.LoadedPaymentPackages, () => CacheProvider.GetCachedOrQuery(PaymentServer.FetchPaymentItems));
        var sales = Fetch(InitializationFlags.LoadedPaymentEvents, () => CacheProvider.GetCachedOrQuery(PaymentServer.FetchAllEvents));
        yield return Wait.For(Keep(InitializationFlags.LoadedPaymentPackages, packages, list => _packages = list));
        // If the store fails here on a first attempt, the flags stand at 1. The next attempt then
        // skips the packages, hands the kept _packages to the store and asks for the sales again.
        var products = Fetch(InitializationFlags.LoadedStorePackages, () => StoreAdapter.Initialize(_packages));
        yield return Wait.For(Keep(InitializationFlags.LoadedStorePackages, products, list => _storePackages = list));
        yield return Wait.For(Keep(InitializationFlags.LoadedPaymentEvents, sales, list => PaymentEvents = list));
        OnMembersLoaded();
    }

    /// <summary>
    /// Takes a delegate so that no request is made for a member that is already loaded; the null
    /// result tells Keep to leave the stored value alone.
    /// </summary>
    private AwaitYieldInstruction<T>? Fetch<T>(InitializationFlags member, Func<IAwaitable<T>> fetch) =>
        _initializationFlags.HasFlag(member) ? null : fetch().AsYield();

    private IEnumerator<Wait> Keep<T>(InitializationFlags member, AwaitYieldInstruction<T>? fetched, Action<T> keep)
    {
        if (fetched is not null)
        {
            yield return fetched;
            // The value is stored before its flag is set, so a set flag means a filled member. If
            // either step throws, the flag stays clear and the next attempt fetches the member
            // again.
            keep(fetched.GetResult());
            _initializationFlags |= member;
        }
    }

    private void OnMembersLoaded()
    {
        // The archive reaches the disk when it is closed, and nothing reads it from here on.
        CloseCache();
        // The result is ignored, unlike in Update: the first build of the packages is due whether
        // or not a sale has begun. The listeners are called afterwards and find the packages
        // built.
        TryChangeEvent();
        RecompileEventPackages();
        _initializationRegistry.Invoke(listener => listener.OnPaymentInitializedSuccessfully());
    }

    private void OnInitializationFailed(Exception error)
    {
        this.LogError("Payment initialization failed");
        Log.Exception(error);

        // A listener that throws must not end the attempts.
        Log.Guard(_initializationRegistry, registry => registry.Invoke(listener => listener.OnPaymentInitializationFailed(error)));
        // Each failure schedules one further attempt, with the same delay and no limit on their
        // number.
        After(RetrySeconds, () =>
        {
            Log.Guard(_initializationRegistry, registry => registry.Invoke(listener => listener.OnPaymentInitializationRetry()));
            TryInitialize();
        });
    }
}
