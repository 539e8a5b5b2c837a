/*
 * Brings up the ad network and passes one ad at a time from its handler to the screen. OnRegister
 * binds the handlers and must run before Initialize, which prepares them, starts the network and
 * raises InitializedEvent on completion. A handler's Show calls TryShowAd, which records the ad as
 * CurrentAd, raises the waiting screen and leaves the start to the consent check; the ad's end
 * undoes both through Release. RequestVideoAd wraps this path for rewarded videos. The checks log
 * a warning and return false rather than throw, so a refused request shows up in the log.
 */
using Fernhollow.Foundation.Adverts.Ads;
using Fernhollow.Foundation.Adverts.Handlers;
using Fernhollow.Foundation.Adverts.Mediation;
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.PlayerData;

namespace Fernhollow.Foundation.Adverts;

/// <summary>Starts the advertising network, owns a handler for each kind of advert and runs one advert at a time.</summary>
public sealed partial class VideoAdService : Component, IInitializeableService, IConsentService
{
    internal const string NotInitialized = "Service was not yet initialized";

    private readonly IAdMediation? _mediation;
    private readonly RewardedVideoAdHandler? _rewardedVideoAdHandler;
    private readonly InterstitialAdHandler? _interstitialAdHandler;
    private bool _serviceInitialized;

    public IAdMediation Mediation
    {
        get => _mediation ?? throw new InvalidOperationException("The mediation settings were not found.");
        init => _mediation = value;
    }

    /// <summary>The game's app key at the advertising network.</summary>
    public string GameId { get; init; } = "";

    public bool LogAllEvents { get; init; }

    /// <summary>Shown while an advert is prepared and runs.</summary>
    public Node? PleaseWaitScreen { get; init; }

    public RewardedVideoAdHandler? RewardedVideoAdHandler
    {
        // Logs an error at each read without a handler; code that allows for a missing one uses
        // the field.
        get => Configured(_rewardedVideoAdHandler);
        init => _rewardedVideoAdHandler = value;
    }

    public InterstitialAdHandler? InterstitialAdHandler
    {
        get => Configured(_interstitialAdHandler);
        init => _interstitialAdHandler = value;
    }

    /// <summary>Raised when the network has started.</summary>
    public OneTimeEvent InitializedEvent { get; } = new();

    public Ad? CurrentAd { get; private set; }

    public bool IsShowingAd => CurrentAd is { IsShowing: true };

    public bool AdsDisabled { get; set; }

    public bool IsLoadingAd => RewardedVideoAdHandler is { IsLoading: true };

    /// <summary>
    /// Counts a running load as ready too, because an ad requested meanwhile waits for it.
    /// </summary>
    public bool AdReady => RewardedVideoAdHandler is { IsLoading: true } or { IsLoaded: true };

    /// <summary>
    /// Both are needed: a network started by an earlier service reports IsStarted before this one's
    /// handlers are prepared.
    /// </summary>
    public bool IsInitialized => _serviceInitialized && Mediation.IsStarted;

    public float Progress => IsInitialized ? 1 : 0;

    public string InitializeMessage => "ADS";

    public GameInitializingPriorities Priority => GameInitializingPriorities.NormalInitialization;

    public GroupIdentifier Group => GroupIdentifier.Ads;

    public SDKIdentifier Identifier => SDKIdentifier.IronSource;

    public void OnRegister()
    {
        _rewardedVideoAdHandler?.BindService(this);
        _interstitialAdHandler?.BindService(this);
    }

    /// <summary>Asks the network to start, and does not wait for it.</summary>
    public IEnumerator<Wait> Initialize()
    {
        // An iterator body runs only once it is stepped, so a missing mediation or game id throws
        // then, not at the call.
        var mediation = Mediation;
        if (GameId.Length == 0)
        {
            throw new ArgumentException("Game Id was not given");
        }

        if (Check(!_serviceInitialized, "Ignoring duplicate initialization"))
        {
            string[] adUnits = [.. Prepare(_rewardedVideoAdHandler, "Rewarded Video"), .. Prepare(_interstitialAdHandler, "Interstitial")];
            // Set before StartNetwork, which may raise InitializedEvent at once; the preloading
            // that follows checks IsInitialized.
            _serviceInitialized = true;
            StartNetwork(mediation, adUnits);
        }

        yield break;
    }

    public void OnConsentChanged()
    {
        // A change before the start need not be kept, as StartNetwork reads the consent itself.
        if (CheckIsInitialized())
        {
            Mediation.SetConsent(this.HasConsent());
        }
    }

    /// <summary>Takes over an advert that a handler has made, and starts it once the player has allowed adverts.</summary>
    public void TryShowAd(Ad? ad)
    {
        if (ad is null)
        {
            this.LogError("Failed to spawn ad!");
            return;
        }

        this.LogInfo($"Prepare showing {ad}");
        CurrentAd = ad;
        PleaseWaitScreen?.Active = true;
        // Registered before the ad can start, so Release runs ahead of later OnEnded listeners,
        // and these may already request the next ad.
        ad.OnEnded(Release);
        StartIfPermitted(ad);
    }

    public void PreloadAd() => RewardedVideoAdHandler?.Preload();

    /// <summary>The short way to a rewarded video; a cancelled or unfinished one calls neither callback.</summary>
    /// <returns>Whether an advert was started.</returns>
    public bool RequestVideoAd(Action? onSuccess, Action? onFailure)
    {
        if (!CheckNoActiveAd() || !CheckAdCanBeLoaded())
        {
            return false;
        }

        if (onSuccess is null)
        {
            this.LogError("OnSuccess must not be null!");
            return false;
        }

        // Null, and so false, when there is no handler or Show refuses. OnReward comes first
        // because OnFailed returns a plain Ad.
        return RewardedVideoAdHandler?.Show()?.OnReward((_, _) => onSuccess()).OnFailed((_, _) => onFailure?.Invoke()) is not null;
    }

    public void CallDelayed(Action callback, float delay) => After(Wait.RealSeconds(delay), callback);

    public bool CheckAdCanBeLoaded() => CheckIsInitialized() && CheckAdsEnabled();

    public bool CheckIsInitialized() => Check(IsInitialized, NotInitialized);

    public bool CheckAdsEnabled() => Check(!AdsDisabled, "Ads are disabled");

    public bool CheckNoActiveAd() => Check(CurrentAd is null, "Another ad is already being played");

    /// <summary>
    /// Reads the field, since the property would throw without a mediation.
    /// </summary>
    protected override void OnApplicationPause(bool paused) => _mediation?.SetPaused(paused);

    private string[] Prepare<TAd>(PreloadAdHandler<TAd>? handler, string kind) where TAd : PreloadedVideoAd
    {
        if (handler is null)
        {
            return [];
        }

        handler.Initialize();
        if (LogAllEvents)
        {
            handler.LogEvents(kind);
        }

        return [handler.AdUnit];
    }

    private void StartNetwork(IAdMediation mediation, string[] adUnits)
    {
        // A network still running from an earlier service is not configured again; waiting
        // preloads are released at once.
        if (!Check(!mediation.IsStarted, "Sdk is already initialized"))
        {
            InitializedEvent.Invoke();
            return;
        }

        // Consent, flags and user id are handed over before Start, so they are in place when the
        // network starts.
        mediation.SetConsent(this.HasConsent());
        mediation.SetMetaData("do_not_sell", "false");
        mediation.SetMetaData("is_deviceid_optout", "true");
        mediation.SetMetaData("is_child_directed", "true");
        mediation.SetUserId(PlayerDataUtility.GetRequiredData<UserId>().Id ?? "");
        this.LogInfo($"Sdk initialize ad units: {string.Join(", ", adUnits)}");
        mediation.Start(GameId, adUnits, () =>
        {
            InitializedEvent.Invoke();
            this.LogInfo("Finished initialization");
        });
    }

    private void Release(Ad ad)
    {
        // A handler's Show can replace CurrentAd while an older ad still runs; the older one's end
        // must not release the newer.
        if (CurrentAd == ad)
        {
            CurrentAd = null;
            PleaseWaitScreen?.Active = false;
        }
    }

    /// <summary>
    /// Returns the condition unchanged, so CheckNoActiveAd gives false and logs its warning while
    /// CurrentAd is set.
    /// </summary>
    private bool Check(bool condition, string warning)
    {
        if (!condition)
        {
            this.LogWarning(warning);
        }

        return condition;
    }

    private T? Configured<T>(T? handler) where T : class
    {
        if (handler is null)
        {
            this.LogError($"Component {typeof(T).Name} was not configured!");
        }

        return handler;
    }
}
