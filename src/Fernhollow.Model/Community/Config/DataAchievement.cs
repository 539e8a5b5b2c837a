/*
 * Describes the configuration rows of achievements: a group gives the icon and text key, and its
 * steps give what is needed and what is paid. Steps point to their group by number, and Rewards
 * gathers a step's payout into one object.
 */
using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Community.Config;

/// <summary>One step of an achievement group.</summary>
public sealed class DataAchievement
{
    public int Id { get; init; }
    public int? ReleaseFeature { get; init; }
    public int AchievementGroup { get; init; }
    public string? NeededEntity { get; init; }
    public int NeededAmount { get; init; }
    public int? NeededId { get; init; }
    public string? RewardShopOffer { get; init; }
    public int? RewardCurrency { get; init; }
    public int? RewardCurrencyAmount { get; init; }
    public int? SpecialPassRequired { get; init; }
    public int? RewardExperience { get; init; }
    public int? RewardTrophy { get; init; }
    public int? RewardAvatar { get; init; }
    public int? RewardPremiumDays { get; init; }

    /// <summary>
    /// Builds a new object on each call and passes null columns on as null, so a reward that the
    /// step lacks stays absent. RewardPremiumDays is not copied; whoever needs it reads it from the
    /// row.
    /// </summary>
    public AchievementRewards Rewards() => new()
    {
        AchievementGroup = AchievementGroup,
        RewardCurrency = RewardCurrency,
        RewardCurrencyAmount = RewardCurrencyAmount,
        RewardTrophy = RewardTrophy,
        RewardAvatar = RewardAvatar,
        RewardShopOffer = RewardShopOffer,
        RewardExperience = RewardExperience,
    };
}

/// <summary>An achievement with all its steps.</summary>
public sealed class DataAchievementGroup
{
    public int Id { get; init; }
    public int Icon { get; init; }

    /// <summary>The end of the group's text keys.</summary>
    [JsonProperty("name")]
    public string Key { get; init; } = "";
}
