using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Model.Core;

/// <summary>A player's progress in one step of an achievement.</summary>
public sealed class Achievement
{
    public int Progress { get; set; }
    public DateTime? Finished { get; set; }
    public bool Collected { get; set; }
}

/// <summary>The player's progress by achievement step.</summary>
public sealed record AchievementOverviewResponseData(Dictionary<int, Achievement> Achievements);

/// <summary>Collects a finished achievement step.</summary>
public sealed record AchievementCollectRequestData(int AchievementId);

/// <summary>The answer to collecting an achievement step.</summary>
public sealed record AchievementCollectResponseData(AchievementRewards Rewards);

/// <summary>What a collected achievement step gave.</summary>
public sealed record AchievementRewards
{
    public int? AchievementGroup { get; init; }
    public int? RewardCurrency { get; init; }
    public int? RewardCurrencyAmount { get; init; }
    public int? RewardTrophy { get; init; }
    public int? RewardAvatar { get; init; }
    public string? RewardShopOffer { get; init; }
    public int? RewardExperience { get; init; }
    public int? RewardPremiumDays { get; init; }

    public PremiumBuyResponseData? OfferRewards { get; init; }

    /// <summary>All but the offer's goods, which the shop books.</summary>
    public List<RewardItem> Items() => new RewardList()
        .With(RewardType.Avatar, RewardAvatar, 1)
        .With(RewardType.Currency, RewardCurrency, RewardCurrencyAmount)
        .With(RewardType.Trophy, RewardTrophy, 1)
        .WithExperience(RewardExperience);
}
