using Fernhollow.Model.Core;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Model.Community.People;

/// <summary>The calls about private messages.</summary>
public static class ApiCalls_Conversation
{
    public static readonly Call<ConversationLoadData, ConversationSpecificData> ConversationLoad = new("api/conversation/load");

    public static readonly Call<ConversationReadData, None> ConversationRead =
        new("api/conversation/read", nameof(ConversationReadData.PartnerId));

    public static readonly Call<ConversationSendDatas, None> ConversationSend = new("api/conversation/send");
    public static readonly Call<None, ConversationInboxResponseData> ConversationInboxComplete = new("api/conversation/inbox/complete");
}

/// <summary>Asks for the messages exchanged with one partner.</summary>
public sealed record ConversationLoadData(string PartnerId);

/// <summary>Marks a partner's messages as read.</summary>
public sealed record ConversationReadData(string PartnerId);

/// <summary>One outgoing message, its text escaped as if for a JSON string.</summary>
public sealed record ConversationSendData(string PartnerId, string Text, string PartnerName, List<JObject> Attachments);

/// <summary>Sends a message; the list holds exactly one.</summary>
public sealed record ConversationSendDatas(List<ConversationSendData> Messages);

/// <summary>The messages exchanged with one partner, newest first.</summary>
public sealed record ConversationSpecificData(string PartnerId, List<ConversationMessage> Messages);

/// <summary>One summary for each partner.</summary>
public sealed record ConversationInboxResponseData(List<Conversation> Conversations);
