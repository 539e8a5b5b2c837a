using Fernhollow.Model.Core;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Fernhollow.Model.Guild;

/// <summary>One line of a guild's chat. The sender's own copy has no id.</summary>
public sealed record GuildMessage(
    string? Id, UserData UserData, string UserId, string Message, DateTime Created, GuildMessageAdditionalData? Data = null);

/// <summary>The gift that a chat line tells of.</summary>
public sealed record GuildMessageAdditionalData(string? Type, Dictionary<int, int>? Currencies);

/// <summary>One entry of a guild's news feed.</summary>
public sealed record GuildNews(GuildNewsType Type, string? Created, GuildNewsData Data);

/// <summary>What an entry of the feed is about; its type says which members are set.</summary>
public sealed record GuildNewsData
{
    public string? RankId { get; init; }
    public string? Description { get; init; }
    public string? Title { get; init; }
    public string? Content { get; init; }
    public string? User { get; init; }
    public UserData? MemberData { get; init; }
    public int QuestId { get; init; }
}

/// <summary>What an entry of the feed tells. Each name is also a translation key.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum GuildNewsType
{
    rank_deleted,
    user_edited,
    new_member,
    member_left,
    guild_created,
    new_leader,
    guild_edited,
    new_rank,
    rank_edited,
    news,
    guildquest_start,
    guildquest_end,
    guildquest_expired,
    upgrade_memberslots,
    buy_edit,
    questboost_bought,
}

/// <summary>A trophy that a guild has won.</summary>
public sealed record GuildTrophyData(bool Visible, int TrophyId, DateTime BuildDate);

/// <summary>The names of the notifications that tell what happened in a guild.</summary>
public static class GuildEvents
{
    public const string ApplicationAccepted = "application_accepted", ApplicationDeclined = "application_declined";
    public const string NewInvitation = "new_invitation", InvitationRevoked = "invitation_revoked";
    public const string MemberJoined = "guild_member_joined", MemberLeft = "guild_member_left";
    public const string MemberRankEdited = "guild_member_rank_edited";
    public const string RankCreated = "guild_rank_created", RankEdited = "guild_rank_edited";
    public const string Edit = "guild_edit", BuyEdit = "guild_buy_edit", Deleted = "guild_deleted";
    public const string MaxMemberIncrease = "guild_maxmember_increase", BankChanged = "guildbank_changed";
    public const string NewNews = "new_guild_news", NewChatMessage = "new_chat_message";
    public const string GiftReceived = "guildmember_gift_received", QuestBoostBought = "questboost_bought";
    public const string QuestDonation = "guildquest_donation", QuestEnd = "guildquest_end", QuestReward = "guildquest_reward";
    public const string ContestEnd = "guildcontest_end", BoosterReturned = "guildcontest_booster_returned";
}
