namespace Fernhollow.Model.Guild;

/// <summary>The quest that a guild is working on.</summary>
public sealed class GuildQuestData
{
    public int ConfigId { get; set; }

    /// <summary>The amount donated of each product.</summary>
    public Dictionary<int, int> Progress { get; set; } = [];

    public DateTime? Started { get; set; }
    public DateTime? Finished { get; set; }

    /// <summary>The ids of the members who have donated.</summary>
    public List<string> Donations { get; set; } = [];
}

/// <summary>What one member has donated to the running quest.</summary>
public sealed record GuildDonationMember(string UserId, int DonationValue);

/// <summary>Gives to the running quest, or has the last donation counted once or twice more.</summary>
public sealed record GuildDonateQuestData(string ItemType, int ItemId, long Amount, string GuildId, bool IsDuplicate, bool IsTriple);

/// <summary>The quest after a donation, and the part of the donation that it did not need.</summary>
public sealed record GuildDonationQuestResponseData(int ReturnedAmount, GuildQuestData Quest, int? NextQuestId);

/// <summary>The donors of the running quest, the most generous first.</summary>
public sealed record GuildLoadDonationMemberResponseData(List<GuildDonationMember> Members);

/// <summary>Asks for the player's share of a finished quest.</summary>
public sealed record GuildQuestCollectRewardData(string QuestId, string NotificationId, string GuildId);

/// <summary>The currencies just paid: null if no share was waiting, and empty if the quest has paid the player in another guild.</summary>
public sealed record GuildQuestShare(Dictionary<int, int>? Currencies);

/// <summary>Names the quest that is to run.</summary>
public sealed record GuildStartQuestData(string QuestId, string GuildId);

/// <summary>The quest that has begun.</summary>
public sealed record GuildStartQuestResponseData(GuildQuestData Quest);

/// <summary>The running quest; null once the guild has finished them all.</summary>
public sealed record GuildLoadQuestResponseData(GuildQuestData? InProgress);
