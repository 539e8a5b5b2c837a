/*
 * Keeps the conversations and their unread counts in step with the backend, and reports results
 * through events. A loaded save fetches the inbox, which replaces the whole list; notifications
 * are merged into it, an opened chat clears its count, and a sent message moves its date.
 * _accountedFor links these paths, so that a message already covered by an inbox or chat answer is
 * not counted again when its notification arrives late. Removal stores a time in the save blob and
 * filters what GetSortedConversations returns, while Conversations keeps the hidden ones too.
 */
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.Json;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Messages;

/// <summary>The player's conversations, one for each partner. Deleting one only hides it until the next message.</summary>
public sealed class SubModule_Conversation : SubModule<SubModule_Conversation>
{
    public const string BlobKey = "deletedConversations";

    // The time of each partner's newest message that an answer has counted or shown.
    private readonly Dictionary<string, DateTime> _accountedFor = [];

    public event Action<ConversationBaseNotification>? OnConversationNotification;
    public event Action<ConversationSpecificData>? OnConversationLoad;
    public event Action<string>? OnConversationLoadFail;
    public event Action<bool>? OnConversationRead, OnConversationSend;
    public event Action? OnConversationInboxComplete, OnConversationRemoved;
    public event Action<string>? OnConversationInboxCompleteFail;
    public event Action<string, int>? OnAvatarUpdated;
    public event Action<string, string>? OnUserNameUpdated;

    public List<Conversation> Conversations { get; private set; } = [];

    /// <summary>
    /// Without a saved blob this is a new dictionary at each read, so a change is lost unless it is
    /// written back with SetSaveData.
    /// </summary>
    private Dictionary<string, DateTime> Deleted => Backend.GetSavedData<DeletedConversationSaveData>(BlobKey)?.Conversations ?? [];

    /// <summary>The conversations that are not hidden, newest first.</summary>
    public List<Conversation> GetSortedConversations()
    {
        // A conversation hidden up to 12:00 stays hidden while its last message is from 12:00 or
        // before, and returns with one from 12:01.
        var deleted = Deleted;
        return
        [
            .. Conversations.Where(row => !deleted.TryGetValue(row.UserId, out var stamp) || stamp < row.LastMessageDate)
                .OrderByDescending(row => row.LastMessageDate),
        ];
    }

    /// <summary>Hidden conversations are not counted.</summary>
    public int GetUnreadMessagesCount() => GetSortedConversations().Sum(conversation => conversation.UnreadCount);

    public void LoadConversation(Person partner)
    {
        Post(ApiCalls_Conversation.ConversationLoad, new(partner.Id), Loaded, error => OnConversationLoadFail?.Invoke(error));

        // A partner without a conversation gets one dated now, so that there is a count to clear
        // and a row for later messages.
        void Loaded(ConversationSpecificData answer)
        {
            (Find(partner.Id) ?? Begin(partner, FernDateTime.UtcNow)).UnreadCount = 0;
            // The first message is taken as the newest. An empty chat gives the default time, so
            // that the next notification counts as unread.
            _accountedFor[partner.Id] = answer.Messages.FirstOrDefault()?.SentDate ?? default;
            OnConversationLoad?.Invoke(answer);
        }
    }

    /// <summary>The partner's messages have been seen in the open chat.</summary>
    public void MarkSeen(string partnerId) => Find(partnerId)?.UnreadCount = 0;

    /// <summary>
    /// Tells the backend only; the local count is cleared separately by MarkSeen.
    /// </summary>
    public void ReadConversation(string partnerId) => Post(
        ApiCalls_Conversation.ConversationRead, new(partnerId),
        _ => OnConversationRead?.Invoke(true),
        _ => OnConversationRead?.Invoke(false));

    public void SendConversation(Person partner, string text, Action? refused = null)
    {
        var message = new ConversationSendData(partner.Id, StringConvert.EscapeString(text), partner.Name, []);
        Post(ApiCalls_Conversation.ConversationSend, new([message]), _ => Sent(), _ => Refused());

        // A first message to a partner creates the conversation here, after the backend has taken
        // it, so a refused one leaves no empty row.
        void Sent()
        {
            (Find(partner.Id) ?? Begin(partner, default)).LastMessageDate = FernDateTime.UtcNow;
            CheckUserInformation(partner.Id, partner.Name, partner.Avatar);
            OnConversationSend?.Invoke(true);
        }

        void Refused()
        {
            // The sender's own callback runs before the general event, and is tied to this one
            // message.
            refused?.Invoke();
            OnConversationSend?.Invoke(false);
        }
    }

    /// <summary>Hides the conversation until a message comes that is newer than the given time, or than now.</summary>
    public void RemoveConversation(string partnerId, DateTime? lastMessageTime = null)
    {
        var deleted = Deleted;
        deleted[partnerId] = lastMessageTime ?? FernDateTime.UtcNow;
        Backend.SetSaveData(BlobKey, new DeletedConversationSaveData(deleted));
        if (Find(partnerId) is { UnreadCount: > 0 })
        {
            // The next message is to count alone.
            MarkSeen(partnerId);
            // The game's messages may carry goods, and BookGoods passes over those already read.
            // They are therefore loaded and booked before the conversation is reported as read.
            if (partnerId == Conversation.System)
            {
                TakeGoods();
            }
            else
            {
                ReadConversation(partnerId);
            }
        }

        OnConversationRemoved?.Invoke();
    }

    /// <summary>
    /// Overwrites the stored name and avatar, and does nothing for an unknown partner. Whoever
    /// needs to notice a change must compare before calling this, as Merge does.
    /// </summary>
    public void CheckUserInformation(string partnerId, string userName, int avatarId)
    {
        if (Find(partnerId)?.UserData is { } data)
        {
            (data.UserName, data.EquippedAvatar) = (userName, avatarId);
        }
    }

    protected override void OnRegister()
    {
        Backend.OnSaveLoaded += ConversationInboxComplete;
        SubModule_Notification.Instance.OnConversationNotification += HandleConversationNotification;
        Initialized = true;
    }

    // What came with the post is the player's, but only unread messages are booked.
    private void TakeGoods() => Post(ApiCalls_Conversation.ConversationLoad, new(Conversation.System), answer =>
    {
        answer.Messages.ForEach(MessengerManager.Instance.BookGoods);
        ReadConversation(Conversation.System);
    });

    private Conversation? Find(string partnerId) => Conversations.Find(conversation => conversation.UserId == partnerId);

    private Conversation Begin(Person partner, DateTime time)
    {
        // Does not look for an existing row, so callers must try Find first to keep one
        // conversation per partner.
        Conversations.Add(new()
        {
            UserId = partner.Id,
            LastMessageDate = time,
            UserData = new() { UserName = partner.Name, EquippedAvatar = partner.Avatar },
        });
        return Conversations[^1];
    }

    private void ConversationInboxComplete() => Post(
        ApiCalls_Conversation.ConversationInboxComplete,
        answer =>
        {
            // The old Conversation objects are dropped here, so one held from before no longer
            // follows later changes.
            Conversations = answer.Conversations;
            Conversations.ForEach(conversation => _accountedFor[conversation.UserId] = conversation.LastMessageDate);
            OnConversationInboxComplete?.Invoke();
        },
        error => OnConversationInboxCompleteFail?.Invoke(error));

    private void HandleConversationNotification(ConversationBaseNotification received)
    {
        // A notification without a sender id is filed under the sender's name, so that it still
        // finds its conversation.
        var notification = received with { SenderId = received.SenderId ?? received.SenderName };
        var sender = new Person(notification.SenderId ?? "", notification.SenderName ?? "", notification.PortraitId);
        if (notification.Name == Conversation.Received)
        {
            // Merging comes before the event. An open chat that hears the event clears the count,
            // and in the other order its message would stay unread.
            Merge(sender.IsSystem ? sender with { Avatar = Conversation.SystemAvatar } : sender, notification.SentTime);
        }

        OnConversationNotification?.Invoke(notification);
        SubModule_Relationship.Instance.CheckUserInformation(sender.Id, sender.Name, sender.Avatar);
        SubModule_Notification.Instance.AddNotificationToBatch(notification.Id);
    }

    private void Merge(Person sender, DateTime sent)
    {
        var known = Find(sender.Id);
        // An unknown partner also passes this test, because null differs from any avatar. The name
        // event below is raised for known partners only.
        if (known?.UserData.EquippedAvatar != sender.Avatar)
        {
            OnAvatarUpdated?.Invoke(sender.Id, sender.Avatar);
        }

        if (known is not null && known.UserData.UserName != sender.Name)
        {
            OnUserNameUpdated?.Invoke(sender.Id, sender.Name);
        }

        var conversation = known ?? Begin(sender, sent);
        CheckUserInformation(sender.Id, sender.Name, sender.Avatar);
        // Notifications can come out of order: with 12:05 stored, one sent at 12:03 leaves the
        // date as it is.
        conversation.LastMessageDate = sent > conversation.LastMessageDate ? sent : conversation.LastMessageDate;

        // A notification may come after the inbox or the chat that held its message.
        if (sent > _accountedFor.GetValueOrDefault(sender.Id))
        {
            // After an answer that reached 12:05, a notification from 12:05 adds nothing, while
            // those from 12:06 and 12:07 add one each, since counting does not move the stored
            // time.
            conversation.UnreadCount++;
        }
    }
}

/// <summary>The save blob of hidden conversations: the time up to which each partner's messages are hidden.</summary>
public sealed record DeletedConversationSaveData(Dictionary<string, DateTime>? Conversations);
