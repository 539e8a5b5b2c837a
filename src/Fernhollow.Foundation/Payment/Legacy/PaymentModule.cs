/*
 * Holds the module's settings and brings up the store. SetPaymentItems must come before
 * Initialize, which hands the items to the purchasing module through StartStore and starts a timed
 * check. The store answers through OnInitialized, which keeps the controller and so makes
 * IsInitialized true, or through OnInitializeFailed. A failure, or no answer in time, goes to
 * FailInitialization, which may plan another start. Controller and items lie in a static holder,
 * so module instances can share them.
 */
using System.Globalization;
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.Modules;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Payment.Legacy;

/// <summary>The older, self-contained purchase road. The payment service configures it, but buys by itself.</summary>
public sealed partial class PaymentModule : Component, IModule, IStoreListener
{
    /// <summary>
    /// If the store never answers, a start at 0 seconds fails at 30 and is repeated at 90, then
    /// fails at 120 and is repeated at 180.
    /// </summary>
    private const float CheckSeconds = 30, RetrySeconds = 60;
    private const int SecretKeyLength = 7;

    private static readonly PerHost<SharedStore> s_shared = new();

    private IPurchasingModule? _purchasingModule;
    /// <summary>
    /// Holds the 30-second check of the latest start, so that an answer can stop it. The wait
    /// before a retry is not kept here.
    /// </summary>
    private Routine? _checkInitialized;

    public event PaymentErrorCallback? OnError;
    public event PaymentCallback? OnPaymentInitialized;
    public event PaymentCallback? OnPaymentInitialisationFailed;

    /// <summary>
    /// Depends on the shared controller, so a start made by another module instance can count as
    /// well.
    /// </summary>
    public bool IsInitialized => Store.Controller is not null;
    public bool DisableErrorLogs { get; set; }
    public int GameId { get; private set; }
    public int ServerId { get; private set; } = 1;
    public long PlayerId { get; private set; }
    public int PaymentMethod { get; private set; }
    public string? PaymentStore { get; private set; }
    public string ServerTransactionUrl { get; private set; } = "";
    public string Salt { private get; set; } = "";
    /// <summary>
    /// The last seven characters of the salt: "abcdefghij" gives "defghij". Math.Max keeps the
    /// start from going below 0, so a shorter salt is returned whole.
    /// </summary>
    public string SecretKey => Salt[Math.Max(0, Salt.Length - SecretKeyLength)..];

    private static SharedStore Store => s_shared.Value;

    /// <summary>
    /// Chosen on first use, so a custom store must be set before Initialize to take part in it.
    /// Setting null brings the standard one back.
    /// </summary>
    private IPurchasingModule PurchasingModule => _purchasingModule ??= IPurchasingModule.Standard;

    public void OnRegister() { }

    public void OnGameInitialized() { }

    public void Dispose()
    {
        // Lets go of subscribers only. The shared store keeps its controller and items.
        OnError = null;
        OnPurchase = OnPaymentSuccessfully = OnProductRestored = null;
        OnPaymentInitialized = OnPaymentInitialisationFailed = OnUserCanceled = null;
    }

    public void SetGameId(int id) => GameId = id;

    public void SetServerId(int id) => ServerId = id;

    public void SetPaymentUrl(string url) => ServerTransactionUrl = url;

    public void SetCustomStore(IPurchasingModule? module) => _purchasingModule = module;

    public void OverrideStoreProperties(string storeName, int paymentMethod) => (PaymentStore, PaymentMethod) = (storeName, paymentMethod);

    public void SetPlayerId(long id)
    {
        PlayerId = id;
        // The invariant culture keeps the stored text the same whatever the device's language.
        Application.Settings.Set("Payment_PlayerId", id.ToString(CultureInfo.InvariantCulture));
    }

    public void SetPaymentItems(IEnumerable<PaymentItem> items)
    {
        // Replaces the list rather than filling it, so a list that GetPaymentItems gave out
        // earlier keeps its old items.
        Store.Items = [.. items];
        Log.Info($"Initialized {Store.Items.Count} paymentitems.");
    }

    public string GetPayloadJson() =>
        JsonConvert.SerializeObject(new PaymentPayload(GameId, $"{PlayerId}", $"{PurchasingModule.Store}"));

    public void Initialize()
    {
        Log.Info("Initializing..");
        // Stops the check of an earlier call, which would otherwise run beside the new one and
        // report its own failure.
        _checkInitialized?.Stop();
        if (IsInitialized)
        {
            OnPaymentInitialized?.Invoke();
        }
        else if (Store.Items is [])
        {
            Log.Warning("No payment config!");
            OnError?.Invoke("No payment config!");
        }
        else
        {
            StartStore(product => Log.Info($"PaymentModule {product}"));
        }
    }

    void IStoreListener.OnInitialized(IStoreController controller)
    {
        // The first controller stays. A later call neither replaces it nor raises the event again.
        if (!IsInitialized)
        {
            // Set before the event, so that handlers can already ask for prices or start a
            // purchase.
            Store.Controller = controller;
            _checkInitialized?.Stop();
            Log.Info($"Payment successfully initialized. Controller: {controller}");
            OnPaymentInitialized?.Invoke();
        }
    }

    void IStoreListener.OnInitializeFailed(InitializationFailureReason reason, string message)
    {
        // DisableErrorLogs silences this line alone; the failure events are still raised.
        if (!DisableErrorLogs && message.Length > 0)
        {
            Log.Error($"[PaymentModule] OnInitializeFailed with error failure reason '{reason}' and message \r\n {message}");
        }

        // Without this, the check would report the same start as failed a second time.
        _checkInitialized?.Stop();
        FailInitialization(reason);
    }

    protected override void OnApplicationPause(bool paused) => _checkInitialized?.Stop();

    private void StartStore(Action<string> log)
    {
        // Items without a package id stay in the list but are not offered to the store.
        List<ProductDefinition> products =
            [.. Store.Items.Where(item => !string.IsNullOrEmpty(item.PackageId))
                .Select(item => new ProductDefinition(item.PackageId, item.Type))];
        products.ForEach(product => log($"add product '{product.Id}' ({product.Type})"));
        // Started before the store is called, so that an answer given during that call finds the
        // check and can stop it.
        _checkInitialized = UnlessInitializedWithin(
            CheckSeconds, "CheckIfInitializingFailed", () => FailInitialization(InitializationFailureReason.AppNotKnown));
        try
        {
            PurchasingModule.Initialize(this, products);
        }
        catch (Exception exception)
        {
            // The check keeps running after an exception, so the start still counts as failed once
            // its time is up, and is then retried.
            OnError?.Invoke(exception.Message);
        }
    }

    private void FailInitialization(InitializationFailureReason reason)
    {
        OnPaymentInitialisationFailed?.Invoke();
        Log.Warning($"{reason}");
        OnError?.Invoke($"{reason}");
        // Only this reason leads to a retry, whether the store gave it or the check ran out of
        // time. Other reasons end the attempt.
        if (reason == InitializationFailureReason.AppNotKnown)
        {
            UnlessInitializedWithin(
                RetrySeconds, "RetryInitializsationDelay", () => StartStore(product => Log.Warning($"RetryInitializsation {product}")));
        }
    }

    /// <summary>
    /// Waits for whichever comes first, the controller or the end of the time. If both hold by
    /// then, the controller wins and giveUp is not called.
    /// </summary>
    private Routine UnlessInitializedWithin(float seconds, string step, Action giveUp)
    {
        var end = Time.Now + seconds;
        return After(Wait.Until(() => IsInitialized || Time.Now >= end), () =>
        {
            if (IsInitialized)
            {
                Log.Warning($"PaymentModule initialized during {step}");
            }
            else
            {
                giveUp();
            }
        });
    }

    /// <summary>A billing service starts once in a run, whichever module asks.</summary>
    private sealed class SharedStore
    {
        public IStoreController? Controller { get; set; }
        public List<PaymentItem> Items { get; set; } = [];
    }
}
