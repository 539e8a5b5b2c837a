namespace Fernhollow.Foundation.Adverts.Mediation;

/// <summary>What the advert service needs of an advertising network. Its events come on the main thread.</summary>
public interface IAdMediation
{
    /// <summary>Whether a start has completed; a network may outlive the service that started it.</summary>
    bool IsStarted { get; }

    IAdUnit RewardedVideo { get; }

    IAdUnit Interstitial { get; }

    /// <summary>What the network hands to the game's server with the next rewarded video.</summary>
    IDictionary<string, string> RewardedVideoServerParams { get; }

    void Start(string appKey, IReadOnlyList<string> adUnits, Action completed);

    void SetConsent(bool consent);

    void SetMetaData(string key, string value);

    void SetUserId(string userId);

    void SetPaused(bool paused);

    /// <summary>From now on rewarded videos are loaded only when asked for.</summary>
    void LoadRewardedVideoManually();
}
