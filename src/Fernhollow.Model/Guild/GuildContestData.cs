using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Guild;

/// <summary>Names a guild's board.</summary>
public record GuildContestBaseRequestData(string GuildId, int ContestId);

/// <summary>Names a field by its position on the board.</summary>
public record GuildContestFieldRequestData(string GuildId, int ContestId, int FieldId) : GuildContestBaseRequestData(GuildId, ContestId);

/// <summary>Gives to a field, whose kind is named in lower case.</summary>
public sealed record GuildContestDonateRequestData(string GuildId, int ContestId, int Amount, string Type, int FieldId)
    : GuildContestFieldRequestData(GuildId, ContestId, FieldId);

/// <summary>Puts a singing dwarf on a field.</summary>
public sealed record GuildContestDwarfPlaceRequestData(string GuildId, int ContestId, int DwarfId, int FieldId)
    : GuildContestFieldRequestData(GuildId, ContestId, FieldId);

/// <summary>Puts a bee on a field.</summary>
public sealed record GuildContestBeePlaceRequestData(string GuildId, int ContestId, int BeeId, int FieldId)
    : GuildContestFieldRequestData(GuildId, ContestId, FieldId);

/// <summary>Puts a snail on a field.</summary>
public sealed record GuildContestSnailPlaceRequestData(string GuildId, int ContestId, int SnailId, int FieldId)
    : GuildContestFieldRequestData(GuildId, ContestId, FieldId);

/// <summary>A guild's board, with its fields in the order of the map.</summary>
public sealed record GuildContestOverviewResponseData(
    int Score, List<GuildContestFieldData> Fields, List<GuildContestDonation> Donations, GuildContestReward Rewards);

/// <summary>How much of a donation the field took.</summary>
public sealed record GuildContestDonateResponseData(int Amount);

/// <summary>A booster's factor: 1.25 adds a quarter.</summary>
public sealed record GuildContestPlaceBoosterResponseData(float BoostValue);

/// <summary>What a contest has just paid.</summary>
public sealed record GuildContestCollectRewardsResponseData(GuildContestRewardResponseData Rewards);

/// <summary>The state of one field.</summary>
public sealed class GuildContestFieldData
{
    public int FieldId { get; init; }

    /// <summary>Until when the field rests.</summary>
    public DateTime? Cooldown { get; set; }

    public int Progress { get; set; }
    public GuildContestDwarfData? Dwarf { get; set; }
    public GuildContestSnailData? Snail { get; set; }
    public GuildContestBeeData? Bee { get; set; }
    public bool Unlocked { get; set; }

    [JsonIgnore]
    public BaseGuildContestBoosterData? Booster => Dwarf ?? Bee ?? (BaseGuildContestBoosterData?)Snail;

    public void Place(GuildContestFieldType kind, int helperId, float boostValue, string username)
    {
        Dwarf = kind == GuildContestFieldType.Dwarf ? new(boostValue, helperId, username) : null;
        Bee = kind == GuildContestFieldType.Bee ? new(boostValue, helperId, username) : null;
        Snail = kind == GuildContestFieldType.Snail ? new(boostValue, helperId, username) : null;
    }
}

/// <summary>A helper on the board, and the member whose it is.</summary>
public abstract record BaseGuildContestBoosterData(float BoostValue, int ContentId, string Username);

/// <summary>A singing dwarf on the board.</summary>
public sealed record GuildContestDwarfData(float BoostValue, int DwarfId, string Username)
    : BaseGuildContestBoosterData(BoostValue, DwarfId, Username);

/// <summary>A bee on the board.</summary>
public sealed record GuildContestBeeData(float BoostValue, int BeeId, string Username)
    : BaseGuildContestBoosterData(BoostValue, BeeId, Username);

/// <summary>A snail on the board.</summary>
public sealed record GuildContestSnailData(float BoostValue, int SnailId, string Username)
    : BaseGuildContestBoosterData(BoostValue, SnailId, Username);

/// <summary>One member's part in a contest.</summary>
/// <param name="Score">The points of the fields that they completed.</param>
/// <param name="DonationScore">The points that their donations were worth.</param>
public sealed record GuildContestDonation(string MemberId, string UserId, int Score, int DonationScore);

/// <summary>What a contest can pay, and the points that decide it.</summary>
public sealed record GuildContestReward(List<GuildContestRewardTier> Tiers, int Points, bool Collected)
{
    /// <summary>The text of the message that brings the reward to a player who has not collected it.</summary>
    public const string Sent = "guildcontest_reward_sent";

    public GuildContestRewardTier? Reached() => Tiers.Where(tier => tier.MinPoints <= Points).MaxBy(tier => tier.MinPoints);
}

/// <summary>What each member gets from so many points.</summary>
public sealed record GuildContestRewardTier(int MinPoints, GuildContestRewardResponseData Reward);

/// <summary>Amounts by id.</summary>
public sealed record GuildContestRewardResponseData
{
    public Dictionary<int, int>? Currencies { get; init; }
    public Dictionary<int, int>? Products { get; init; }
    public Dictionary<int, int>? Dwarfs { get; init; }
    public Dictionary<int, int>? Bees { get; init; }
    public Dictionary<int, int>? Snails { get; init; }

    public List<RewardItem> Rewards() =>
    [
        .. Of(RewardType.Product, Products),
        .. Of(RewardType.Currency, Currencies),
        .. Of(RewardType.Dwarf, Dwarfs),
        .. Of(RewardType.Bee, Bees),
        .. Of(RewardType.Snail, Snails),
    ];

    private static IEnumerable<RewardItem> Of(RewardType kind, Dictionary<int, int>? amounts) =>
        amounts?.Select(entry => new RewardItem(kind, entry.Key, entry.Value)) ?? [];
}
