namespace Fernhollow.Model.Guild;

/// <summary>Names a guild.</summary>
public sealed record GuildIdData(string GuildId);

/// <summary>Founds a guild. Name and description are escaped once more than JSON asks.</summary>
public sealed record GuildCreateData(string Name, string Description, string Tag, string Application, GuildLogoData Logo);

/// <summary>The free edits. A new description is escaped, and an unchanged one is not.</summary>
public sealed record GuildEditData(string? Description, string? Application, string? NewLeader, string GuildId);

/// <summary>A paid edit: one new value, which is escaped, and the other three as they are.</summary>
public sealed record GuildEditBuyData(string Name, GuildLogoData Logo, string Tag, string GuildId, int BackgroundColor);

/// <summary>Buys the next level of the quest boost.</summary>
public sealed record BuyQuestBoostRequestData(int Level);

/// <summary>Everything that a member's game keeps of the guild. What the member has no right to see is empty.</summary>
public sealed record GuildOverviewResponseData(Guild Guild)
{
    public List<GuildApplication> Applications { get; init; } = [];
    public List<GuildRank> Ranks { get; init; } = [];
    public List<GuildMember> Members { get; init; } = [];
    public GuildQuestData? GuildQuestInProgress { get; init; }
    public List<GuildNews> News { get; init; } = [];
    public List<GuildDonationMember> Donations { get; init; } = [];
    public List<GuildMessage> Messages { get; init; } = [];
    public bool UsedFreeRankUpgrade { get; init; }

    /// <summary>Whether the reward of the last contest waits to be collected.</summary>
    public bool ContestRewards { get; init; }
}

/// <summary>Looks for guilds by a part of their name or tag.</summary>
public sealed record GuildSearch(string Search, string? LastEntry = null);

/// <summary>The guilds of a search or of the top list.</summary>
public sealed record GuildsData(Guild[] Guilds);

/// <summary>Names a guild and a player, to apply, invite or remove. Removing nobody means leaving.</summary>
public sealed record GuildApplicationAddData(string GuildId, string? UserId);

/// <summary>Answers or withdraws an application or an invitation.</summary>
public sealed record GuildApplicationConfirmData(string ApplicationId, string State);

/// <summary>The open applications and invitations of a guild or of a player.</summary>
public sealed record GuildApplicationsData(List<GuildApplication> Applications);

/// <summary>Asks for the members.</summary>
public sealed record GuildLoadMemberData(string GuildId, string? LastEntry = "");

/// <summary>All members of the guild.</summary>
public sealed record GuildLoadMemberResponseData(List<GuildMember> Members);

/// <summary>Gives a member another rank.</summary>
public sealed record GuildEditMemberData(string RankId, string UserId, string GuildId);

/// <summary>The member slots and the bank after a slot was bought.</summary>
public sealed record GuildIncreaseMeberSlotsResponseData(int AdditionalMemberSlots, Dictionary<string, Dictionary<int, int>> Bank);

/// <summary>Makes a rank.</summary>
public record GuildAddRankData(string Name, int Icon, string[] Rights, string GuildId);

/// <summary>Changes a rank's name and rights.</summary>
public sealed record GuildEditRankData(string Name, int Icon, string[] Rights, string GuildId, string RankId, bool IsDefault)
    : GuildAddRankData(Name, Icon, Rights, GuildId);

/// <summary>Removes a rank, and names the one that its members get.</summary>
public sealed record GuildRemoveRankData(string RankId, string NewRankId, string GuildId);

/// <summary>All ranks of the guild.</summary>
public sealed record GuildLoadRanks(List<GuildRank> Ranks);

/// <summary>The rank slots and the bank after a slot was bought.</summary>
public sealed record GuildIncreaseRankSlotsResponseData(int RankSlots, Dictionary<string, Dictionary<int, int>> Bank);

/// <summary>Writes an entry of the feed.</summary>
public sealed record GuildAddNewsData(string Title, string Content, string GuildId);

/// <summary>The entry that was written.</summary>
public sealed record GuildAddNewsResponseData(GuildNews News);

/// <summary>The feed, newest first.</summary>
public sealed record GuildNewsResponseData(List<GuildNews> News);

/// <summary>The chat, newest first.</summary>
public sealed record GuildChatData(List<GuildMessage> Messages);

/// <summary>Sends a chat line.</summary>
public sealed record GuildMessageSendData(string Message, string GuildId);

/// <summary>Gives currency to the bank.</summary>
public sealed record GuildDonateBankData(int Currency, int Amount, string GuildId);

/// <summary>The bank after a donation.</summary>
public sealed record GuildDonateBankResponseData(Dictionary<string, Dictionary<int, int>> Bank);

/// <summary>Asks who has given to the bank.</summary>
public sealed record GuildBankDonationsData(string GuildId);

/// <summary>What each member has given to the bank, by currency.</summary>
public sealed record GuildDonationsBankResponseData(Dictionary<string, Dictionary<int, int>> Donations);

/// <summary>The trophies won, in the order of their table.</summary>
public sealed record GuildTrophyResponseData(GuildTrophyData[] Trophies, int Count);
