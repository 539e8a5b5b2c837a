/*
 * Serves private messages: the inbox, loading or marking one conversation, and sending. Partner
 * turns the id in a request into a player, with null standing for the system, and the message
 * methods of Player do the work from there. Inbox and Find query the messages table themselves,
 * always by the owner of the rows.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Community.People;

/// <summary>Private messages. They need no feature, since a buyer may write to a seller long before either has friends.</summary>
internal sealed class ConversationFeature : ServerFeature, IReportable
{
    private const int MostConversations = 100, MostUnreadLines = 20;

    public override History History => new("conversations", Messages.Schema);

    public string ContentType => Conversation.ContentType;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Conversation.ConversationInboxComplete, Inbox);
        routes.Map(
            ApiCalls_Conversation.ConversationLoad,
            (player, request) => new ConversationSpecificData(request.PartnerId, player.MessagesWith(Partner(player, request.PartnerId))));
        routes.Map(ApiCalls_Conversation.ConversationRead, (player, request) => player.MarkRead(Partner(player, request.PartnerId)));
        routes.Map(ApiCalls_Conversation.ConversationSend, Send);
    }

    /// <summary>
    /// Finds only what the reader has received: their own lines, system messages and rows of other
    /// owners give null.
    /// </summary>
    public Reported? Find(Player reader, string contentId) => reader.Session.Database.Query(
        "SELECT partner, text FROM messages WHERE owner = $1 AND id = $2 AND NOT is_own AND partner IS NOT NULL",
        row => new Reported(row.GetString(0), row.GetString(1)), reader.Id, contentId).FirstOrDefault();

    private static Player? Partner(Player player, string id) => id == Conversation.System ? null : player.Session.Players.Known(id);

    /// <summary>
    /// The first sort key is 1 for the system and for acquaintances and 0 for strangers, and 5
    /// stands for the fifth column, max(number), so the newest come first within each group. With
    /// 90 conversations in the first group and 30 with strangers, the 10 newest of the strangers
    /// are shown.
    /// </summary>
    private static ConversationInboxResponseData Inbox(Player player)
    {
        // Beside max(), the bare columns are those of the newest row. Strangers get the places that are left.
        var rows = player.Session.Database.Query(
            $"""
            SELECT partner, sum(read = 0), id, sent, max(number) FROM messages WHERE owner = $1 GROUP BY partner
            ORDER BY partner IS NULL OR partner IN ({Acquaintances.Query}) DESC, 5 DESC LIMIT $2
            """,
            row => (Partner: row.IsDBNull(0) ? Conversation.System : row.GetString(0), Unread: row.GetInt32(1), Id: row.GetString(2),
                Sent: row.GetInt64(3)),
            player.Id, MostConversations);
        // Partner gives null for the system's row, which then gets the fixed name and avatar.
        return new(rows.ConvertAll(row => new Conversation
        {
            UserId = row.Partner,
            UnreadCount = row.Unread,
            LastMessageId = row.Id,
            LastMessageDate = new DateTime(row.Sent, DateTimeKind.Utc),
            UserData = Partner(player, row.Partner)?.PublicFace
                ?? new() { UserName = Conversation.System, EquippedAvatar = Conversation.SystemAvatar },
        }));
    }

    // Only rules attach things: a player who could would forge sales and gifts.
    private static void Send(Player player, ConversationSendDatas request)
    {
        // Matches exactly one message with an empty list of attachments; none, two or a missing
        // list are refused.
        if (request.Messages is not [{ Attachments: [] } message])
        {
            throw new Refusal(Errors.InvalidRequest);
        }

        // Unescaping comes first, so that the limit applies to the text itself and not to its
        // escapes.
        var text = TypedText.Line(TypedText.Unescape(message.Text), Conversation.MostCharacters);
        var partner = player.Contact(message.PartnerId);
        // With 19 unread lines one more goes through; at 20 the sender is refused before anything
        // is sent.
        Refuse.If(partner.UnreadLinesOf(player) >= MostUnreadLines, "messages_unread");
        player.SendMessage(partner, text);
    }
}
