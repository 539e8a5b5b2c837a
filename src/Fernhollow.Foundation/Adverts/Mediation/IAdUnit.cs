namespace Fernhollow.Foundation.Adverts.Mediation;

/// <summary>One kind of advert at the advertising network.</summary>
public interface IAdUnit
{
    event Action<AdInfo>? Ready;

    event Action<AdError>? LoadFailed;

    event Action<AdInfo>? Opened;

    event Action<AdPlacement, AdInfo>? Rewarded;

    event Action<AdInfo>? Closed;

    event Action<AdError, AdInfo>? ShowFailed;

    void Load();

    void Show(string placementId);
}

/// <summary>The names of the kinds of advert.</summary>
public static class AdUnits
{
    public const string RewardedVideo = "rewarded_video";
    public const string Interstitial = "interstitial";
}

/// <summary>One loaded or shown advert.</summary>
public record AdInfo(string AdUnit, string? AuctionId);

/// <summary>Why an advert could not be loaded or shown.</summary>
public sealed record AdError(string Description);

/// <summary>The place in the game for which a reward is given.</summary>
public sealed record AdPlacement(string Name);
