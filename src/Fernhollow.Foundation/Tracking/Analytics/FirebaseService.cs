/*
 * Passes game events to an analytics sink, and has them queued until the player's id and role are
 * known. Initialize waits for the sink's dependency check, applies the consent settings, then
 * calls OnReceivedConsent, which identifies the player, releases the queue and may report the app
 * start. The Send methods wrap their arguments in an event record and go through SendEvent;
 * Deliver finally hands the event to the sink.
 */
using System.Runtime.CompilerServices;
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.PlayerData;

namespace Fernhollow.Foundation.Tracking.Analytics;

/// <summary>Tells the analytics provider what happens in the game, as far as the player allows.</summary>
public class FirebaseService() : TrackingService<FirebaseEvent>("Event", FirebaseEvent.KnownTypes)
{
    /// <summary>
    /// Set by Initialize when the check ends; OnReceivedConsent reads it to decide whether the
    /// player can be identified.
    /// </summary>
    private DependencyStatus _dependencyStatus;
    /// <summary>
    /// Becomes true once the sink has the player's id and role, and is not reset here. IsReady
    /// reports it.
    /// </summary>
    private bool _knowsPlayer;

    public IAnalyticsSink Sink { get; init; } = new LocalAnalyticsSink();

    /// <summary>
    /// Limit reads this on each access, so a change at run time counts from the next read.
    /// </summary>
    public int BufferedEventsLimit { get; set; } = DefaultLimit;

    public bool AutoSendAppOpen { get; init; } = true;

    public override SDKIdentifier Identifier => SDKIdentifier.GoogleFirebase;

    public override string InitializeMessage => "Initializing analytics";

    protected override int Limit => BufferedEventsLimit;

    protected override bool IsReady => _knowsPlayer;

    public override IEnumerator<Wait> Initialize()
    {
        // The check runs as a task and is polled once a frame, so the game keeps running while it
        // is pending.
        var check = Sink.CheckAndFixDependencies();
        while (!check.IsCompleted)
        {
            yield return Wait.Frame;
        }

        // Result would throw for a failed or cancelled task, so both are turned into Unavailable.
        _dependencyStatus = check.IsCompletedSuccessfully ? check.Result : DependencyStatus.Unavailable;
        if (_dependencyStatus != DependencyStatus.Available)
        {
            // Start-up goes on after this error: consent is still applied and IsInitialized still
            // becomes true, but the player stays unidentified and events remain queued.
            this.LogError($"Could not resolve the analytics dependencies: {_dependencyStatus}");
        }

        OnConsentChanged();
        OnReceivedConsent();
        IsInitialized = true;
    }

    public override void OnConsentChanged()
    {
        var consent = this.GetGoogleConsent();
        foreach (var (type, status) in consent)
        {
            this.LogInfo($"Configure consent: {type}={status}");
        }

        // The detailed consent by type and the overall switch for collection are separate
        // settings, so both are renewed on each change.
        Sink.SetConsent(consent);
        Sink.SetCollectionEnabled(this.HasConsent());
    }

    public void OnReceivedConsent()
    {
        Serialized = false;
        if (_dependencyStatus == DependencyStatus.Available)
        {
            var id = PlayerDataUtility.GetRequiredData<UserId>().Id ?? "";
            var role = GetUserRole(PlayerDataUtility.GetRequiredData<UserRole>());
            this.LogInfo($"Player {id}, role {role}");
            // Id and role must reach the sink before SendQueued, so that waiting events are
            // reported with the right player. The flag is set first as well, so IsReady is already
            // true while the queue goes out.
            Sink.SetUserId(id);
            Sink.SetUserProperty("role", role);
            _knowsPlayer = true;
            SendQueued();
        }

        // This runs on each call, even when the dependencies are unavailable. It comes after
        // SendQueued, so older events go ahead of the app start.
        if (AutoSendAppOpen)
        {
            SendAppOpen();
        }
    }

    /// <returns>Whether the event went out now; otherwise it is queued.</returns>
    public bool SendEvent(FirebaseEvent happening) => Send(happening);

    public void EnqueueEvent(FirebaseEvent happening) => Enqueue(happening);

    public void SendAppOpen() => SendEvent(new FirebaseAppOpenEvent());

    public void SendLogin() => SendEvent(new FirebaseLoginEvent());

    public void SendTutorialBegin() => SendEvent(new FirebaseTutorialBeginEvent());

    public void SendTutorialComplete() => SendEvent(new FirebaseTutorialCompleteEvent());

    /// <summary>
    /// Required throws before the event exists, so a null name leaves nothing sent or queued.
    /// </summary>
    public void SendLevelStart(string levelName) => SendEvent(new FirebaseLevelStartEvent(Required(levelName)));

    public void SendLevelEnd(string levelName, bool success) => SendEvent(new FirebaseLevelEndEvent(Required(levelName), success));

    public void SendLevelUp(long level, string? character = null) => SendEvent(new FirebaseLevelUpEvent(level, character));

    public void SendPostScore(long score, long? level = null, string? character = null) =>
        SendEvent(new FirebasePostScoreEvent(score, level, character));

    public void SendPurchase(string? transactionId, double price, string? currencyCode, string? itemId) =>
        SendEvent(new FirebasePurchaseEvent(transactionId, price, currencyCode, itemId));

    public void SendEarnCurrency(string currencyName, long value) =>
        SendEvent(new FirebaseEarnCurrencyEvent(Required(currencyName), value));

    public void SendSpendCurrency(string itemName, string currencyName, long value) =>
        SendEvent(new FirebaseSpendCurrencyEvent(Required(itemName), Required(currencyName), value));

    public void SendJoinGroup(string groupId) => SendEvent(new FirebaseJoinGroupEvent(Required(groupId)));

    public void SendScreenView(string? screenClass, string? screenName) => SendEvent(new FirebaseScreenViewEvent(screenClass, screenName));

    public void SendUnlockAchievement(string achievementId) => SendEvent(new FirebaseUnlockAchievementEvent(Required(achievementId)));

    public void SendAdImpression(
        string? adPlatform, string? adFormat, string? adSource, string? adUnitName, string? currency, double? value) =>
        SendEvent(new FirebaseAdImpressionEvent(adPlatform, adFormat, adSource, adUnitName, currency, value));

    /// <summary>
    /// A role other than the three named ones is reported by its id, for example "custom_7" for id
    /// 7.
    /// </summary>
    protected virtual string GetUserRole(UserRole role) =>
        role == UserRole.Editor ? "editor" : role == UserRole.Test ? "dev" : role == UserRole.Live ? "live" : $"custom_{role.Id}";

    protected override void Deliver(FirebaseEvent item) => item.Send(Sink);

    /// <summary>
    /// The compiler fills in name with the caller's argument text, so SendLevelStart(null) throws
    /// an exception naming levelName. Only null is refused; an empty string passes.
    /// </summary>
    private static string Required(string? text, [CallerArgumentExpression(nameof(text))] string name = "") =>
        text ?? throw new ArgumentNullException(name);
}
