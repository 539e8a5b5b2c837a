/*
 * Queues or sends attribution messages and starts the provider behind them. The Send methods build
 * a message, and the base class passes it to Deliver if consent and connection allow, or else
 * queues it. Both Initialize and Deliver go through TryInitializeAdjust, so whichever comes first
 * starts the sink, and later calls only refresh the shared parameters. Those parameters are kept
 * twice, here for new messages and in the sink for its sessions.
 */
using System.Globalization;
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.PlayerData;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Tracking.Attribution;

/// <summary>Tells the attribution provider of the player's milestones, as far as the player allows.</summary>
public class AdjustService : TrackingService<AdjustMessage>
{
    private const string Production = "production";

    /// <summary>
    /// The base class looks up type names from the save text in this list, by short name and first
    /// match. A message class that is neither here nor among the constructor's own types makes
    /// reading a queue that names it throw.
    /// </summary>
    private static readonly Type[] s_messages =
        [typeof(AdjustMessage), typeof(AdjustLevelMessage), typeof(AdjustPurchaseMessage), typeof(AdjustTutorialCompletedMessage)];

    private readonly Dictionary<string, string> _callbackParameters = [];
    /// <summary>
    /// Stays true through Deinitialize, so a second Initialize shares the parameters again but does
    /// not start the sink twice.
    /// </summary>
    private bool _providerStarted;

    public AdjustService() : this([])
    {
    }

    /// <param name="ownMessages">The game's own message classes, which may then be read from the save text.</param>
    protected AdjustService(params Type[] ownMessages) : base("Message", [.. s_messages, .. ownMessages])
    {
    }

    public IAttributionSink Sink { get; init; } = new LocalAttributionSink();

    public AdjustData Settings { get; init; } = new("");

    /// <summary>The game's number at its maker; 0 for none.</summary>
    public int TitleId { get; init; }

    /// <summary>
    /// Checked when a message is queued, where a full queue discards the new one, and when the save
    /// text is read, where the surplus at the end is dropped.
    /// </summary>
    public int BufferedMessagesLimit { get; set; } = DefaultLimit;

    public string LevelAchievedEventToken { get; init; } = "level_achieved";

    public string PurchaseEventToken { get; init; } = "purchase";

    public string TutorialCompletedEventToken { get; init; } = "tutorial_completed";

    /// <summary>What every new message gets a copy of.</summary>
    public IReadOnlyDictionary<string, string> CallbackParameters => _callbackParameters;

    /// <summary>
    /// Built on first use and then kept, so its log line appears once.
    /// </summary>
    public AttributionConfig Config => field ??= CreateConfig();

    public override SDKIdentifier Identifier => SDKIdentifier.Adjust;

    public override string InitializeMessage => "Initializing attribution";

    protected override int Limit => BufferedMessagesLimit;

    // The first message starts the provider if need be.
    protected override bool IsReady => true;

    /// <summary>
    /// A consent type missing from the dictionary counts as denied and gives "0"; only GRANTED
    /// gives "1".
    /// </summary>
    public static string GetConsentValueString(IReadOnlyDictionary<ConsentType, ConsentStatus> consent, ConsentType type) =>
        Flag(consent.GetValueOrDefault(type, ConsentStatus.DENIED) == ConsentStatus.GRANTED);

    public override IEnumerator<Wait> Initialize()
    {
        // The provider is started and the parameters shared before the waiting messages go out. As
        // an iterator, the method does nothing until its routine is first advanced.
        TryInitializeAdjust();
        SendQueued();
        IsInitialized = true;
        yield break;
    }

    public override IEnumerator<Wait> Deinitialize()
    {
        IsInitialized = false;
        // Messages already queued keep their values, because each took its own copy when it was
        // made.
        _callbackParameters.Clear();
        Sink.SessionCallbackParameters.Clear();
        yield break;
    }

    /// <summary>
    /// Also runs as part of the start, before Sink.Start, so a sink has to accept these calls while
    /// it is not yet started.
    /// </summary>
    public override void OnConsentChanged()
    {
        var consent = this.GetGoogleConsent();
        Sink.TrackDataSharing("google_dma", new Dictionary<string, string>
        {
            ["eea"] = Flag(this.IsEea()),
            ["ad_personalization"] = GetConsentValueString(consent, ConsentType.AD_PERSONALIZATION),
            ["ad_user_data"] = GetConsentValueString(consent, ConsentType.AD_USER_DATA),
        });
        Sink.CheckForNewTrackingStatus();
    }

    public void SendLevelUp(int level) =>
        SendMessage(new AdjustLevelMessage { Token = LevelAchievedEventToken, CallbackParams = new(CallbackParameters), Level = level });

    public void SendTutorialCompleted() =>
        SendMessage(new AdjustTutorialCompletedMessage { Token = TutorialCompletedEventToken, CallbackParams = new(CallbackParameters) });

    public void SendPurchase(string transactionId, double price, string currencyCode) => SendMessage(new AdjustPurchaseMessage
    {
        Token = PurchaseEventToken,
        CallbackParams = new(CallbackParameters),
        TransactionId = transactionId,
        Price = price,
        CurrencyCode = currencyCode,
    });

    /// <returns>Whether the message went out now; otherwise it is queued.</returns>
    public bool SendMessage(AdjustMessage message) => Send(message);

    /// <summary>
    /// Puts the message in the queue without trying to send it, even if consent and connection are
    /// there; it leaves with the next pass over the queue.
    /// </summary>
    public void EnqueueMessage(AdjustMessage message) => Enqueue(message);

    public void InitializeCallbackParameters()
    {
        Share("userID", GetUserId());
        if (TitleId != 0)
        {
            Share("titleID", TitleId.ToString(CultureInfo.InvariantCulture));
        }
    }

    protected virtual void TryInitializeAdjust()
    {
        // Repeated before every delivery, so a changed user id reaches the sink's session
        // parameters and later messages, but not the message being delivered, which was filled
        // earlier.
        InitializeCallbackParameters();
        if (!_providerStarted)
        {
            InitializeAdjust();
        }
    }

    /// <summary>Starts the provider whatever the consent, which decides only whether messages are sent.</summary>
    protected virtual void InitializeAdjust()
    {
        this.LogInfo("Starting the attribution provider");
        // Set before the calls into the sink, so that a message delivered from within one of them
        // does not start the provider again.
        _providerStarted = true;
        OnConsentChanged();
        Sink.Start(Config);
        this.LogInfo($"Advertiser id: {Sink.AdvertiserId}");
        Sink.SendFirstPackages();
        Sink.RequestAdvertisingId(id => this.LogInfo($"Advertising id: {id}"));
    }

    /// <summary>
    /// A missing id becomes an empty string, so "userID" is shared in any case.
    /// </summary>
    protected virtual string GetUserId() => PlayerDataUtility.GetRequiredData<PaymentId>().Id ?? "";

    protected override void Deliver(AdjustMessage item)
    {
        TryInitializeAdjust();
        this.LogInfo($"Sending {item}");
        item.Execute(Sink);
    }

    private static string Flag(bool value) => value ? "1" : "0";

    /// <summary>
    /// Writes the same value to both dictionaries, which keeps new messages and the sink's sessions
    /// in step.
    /// </summary>
    private void Share(string key, string value) => _callbackParameters[key] = Sink.SessionCallbackParameters[key] = value;

    private AttributionConfig CreateConfig()
    {
        this.LogInfo($"Environment: {Production}");
        return new(Settings, Production, LogType.Warning, this.LogInfo, Report("Session failure"), Report("Event failure"));

        // Makes a handler that logs the failure as JSON behind the given label, since the sink
        // passes it as a plain object.
        Action<object> Report(string what) => failure => this.LogError($"{what}: {JsonConvert.SerializeObject(failure)}");
    }
}
