using Fernhollow.Model.Community.People;

namespace Fernhollow.Model.Core;

/// <summary>Something that happened to a player, repeated in every poll until the client sends its receipt.</summary>
public record BaseNotification
{
    public string Id { get; init; } = "";
    public string? Type { get; init; }

    /// <summary>The event within its type.</summary>
    public string? Name { get; init; }

    public string? UserId { get; init; }

    /// <summary>Whether a load already shows the effect, so that the first poll after it only acknowledges the entry.</summary>
    public bool Runtime { get; init; }

    public DateTime Created { get; init; }
}

/// <summary>A private message.</summary>
public sealed record ConversationBaseNotification(
    string? SenderName, string? SenderId, string? Message, int PortraitId, DateTime SentTime, string? MessageId) : BaseNotification
{
    public ConversationAttachments? Attachments { get; init; }
}

/// <summary>A contract was offered, revoked or paid.</summary>
public sealed record ContractBaseNotification(
    string? PartnerId, string? PartnerName, int ItemId, string? ContractId, int Amount, int Currency, int Price) : BaseNotification;

/// <summary>A friendship was requested or accepted.</summary>
public sealed record RelationshipBaseNotification(string? PartnerId, string? PartnerName, int PartnerAvatar) : BaseNotification;

/// <summary>A market offer has earned something.</summary>
public sealed record MarketBaseNotification(string? OfferId, int Amount) : BaseNotification;

/// <summary>A friend collected in the player's museum or park.</summary>
public sealed record ShowcaseBaseNotification(int Amount, int Currency, string? FriendId) : BaseNotification;

/// <summary>An achievement step is finished.</summary>
public sealed record AchievementBaseNotification(int AchievementId) : BaseNotification;

/// <summary>A bonus for coming back is waiting.</summary>
public sealed record AbsenceBonusBaseNotification(string? OfferId) : BaseNotification;

/// <summary>This device is to continue with another account.</summary>
public sealed record UserTransferBaseNotification(string? NewId, string? NewPassphrase, string? NewSupportKey) : BaseNotification;

/// <summary>The gift house paid premium currency.</summary>
public sealed record GiftHouseNotification(int Amount) : BaseNotification;

/// <summary>A cross-promotion paid premium currency.</summary>
public sealed record CrosspromoNotificationData(int Amount) : BaseNotification;

/// <summary>The piggy bank's purchase went through.</summary>
public sealed record PiggyBankBaseNotification : BaseNotification;

/// <summary>The server's view of stock and money.</summary>
public sealed record ProductNotification(Dictionary<int, Item>? Products, Dictionary<string, int>? Money) : BaseNotification;

/// <summary>Something happened in the player's guild; the name says which members are set.</summary>
public sealed record GuildBaseNotification : BaseNotification
{
    public string? State { get; init; }
    public string? GuildId { get; init; }
    public int DonatedValue { get; init; }
    public string? MemberId { get; init; }
    public Dictionary<int, int>? Progress { get; init; }
    public string? RankId { get; init; }
    public List<string>? Rights { get; init; }
    public int Icon { get; init; }
    public string? RankName { get; init; }
    public int NewSize { get; init; }
    public Guild.ApplicationType? Applications { get; init; }
    public Guild.GuildLogoData? Logo { get; init; }

    public string? Description { get; init; }
    public string? Leader { get; init; }
    public string? GuildName { get; init; }
    public string? Tag { get; init; }
    public string? QuestId { get; init; }
    public UserData? MemberData { get; init; }
    public Dictionary<string, Dictionary<int, int>>? Bank { get; init; }
    public int Participants { get; init; }
    public int? NextQuestId { get; init; }
    public int Level { get; init; }
    public DateTime End { get; init; }
    public Dictionary<int, int>? Currencies { get; init; }
}
