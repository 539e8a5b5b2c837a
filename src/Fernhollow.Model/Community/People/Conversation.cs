using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Trade;

namespace Fernhollow.Model.Community.People;

/// <summary>The summary of the messages exchanged with one partner.</summary>
public sealed class Conversation
{
    /// <summary>Id and name of the partner who stands for the game itself, and cannot be answered.</summary>
    public const string System = "system";

    public const int SystemAvatar = 1000;

    /// <summary>The name of the notification, and the content type of a report.</summary>
    public const string Received = "conversation_received", ContentType = "conversation";

    /// <summary>How many messages are kept and shown, and how long one may be.</summary>
    public const int MostMessages = 50, MostCharacters = 300;

    public string UserId { get; init; } = "";
    public int UnreadCount { get; set; }
    public string? LastMessageId { get; init; }
    public DateTime LastMessageDate { get; set; }
    public UserData UserData { get; init; } = new();
}

/// <summary>One private message.</summary>
/// <param name="Text">What was typed, or a translation key if there are attachments.</param>
/// <param name="Read">The default while it is unread.</param>
public sealed record ConversationMessage(
    string Id, DateTime SentDate, string Sender, string Text, DateTime Read = default, ConversationAttachments? Attachments = null);

/// <summary>What a message tells of, and the goods that came with it.</summary>
public sealed class ConversationAttachments : PremiumBuyResponseData
{
    public ConversationRelationshipAttachment? Relationship { get; init; }
    public ConversationContractAttachment? Contract { get; init; }
    public ConversationMarketAttachment? Market { get; init; }
    public int? Gifthouse_coins { get; init; }
}

/// <summary>A request for friendship.</summary>
public sealed record ConversationRelationshipAttachment(string Id, string State);

/// <summary>A contract, with the price of one unit. The message's text is one of the constants.</summary>
public sealed record ConversationContractAttachment(string Id, int Item, int Amount, int Currency, int Price)
{
    public const string New = "new_contract", Accepted = "contract_accept", Declined = "contract_decline", Revoked = "contract_revoke";
}

/// <summary>A sale on the market, with the price of one unit and the buyer's name.</summary>
public sealed record ConversationMarketAttachment(
    string Id, MarketItemType ItemType, int ItemId, int ItemAmount,
    MarketPriceType PriceType, int PriceAmount, int PriceId, string UserName)
{
    /// <summary>The message's text.</summary>
    public const string Sold = "market_offer_sold";
}
