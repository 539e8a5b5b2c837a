/*
 * Runs the popup for one private conversation. Opening it shows the partner, empties the log and
 * loads the chat; the answer fills the log, books goods and reports unread messages as read. Later
 * messages arrive as notifications and are appended one by one, with _shownIds and _loadedUpTo
 * keeping out those that the load brought. Sent messages appear at once and are taken back if the
 * backend refuses them. The handlers are attached once in Initialize and also run while the popup
 * is closed or shows another partner, so they check for that themselves.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Messages;

/// <summary>Opens the chat with one partner.</summary>
public sealed record ChatPopupData(Person Partner) : IPopupData;

/// <summary>One private conversation, with a line to write in.</summary>
public sealed partial class UIChat : Screen<ChatPopupData>
{
    private static readonly TimeSpan s_betweenReads = TimeSpan.FromSeconds(10);

    private readonly HashSet<string> _shownIds = [];
    private Person _partner = new("", "", User.DefaultAvatar);
    /// <summary>
    /// _lastRead spaces out the read reports, and _loadedUpTo is the time of the newest message in
    /// the last load.
    /// </summary>
    private DateTime _lastRead, _loadedUpTo;

    private static SubModule_Conversation Conversations => SubModule_Conversation.Instance;

    public void RefreshChat()
    {
        // A refresh is skipped while an answer is awaited, so a burst of contract events does not
        // start several loads.
        if (ActiveInScene && !IsAwaiting && !IsClosing)
        {
            ContractButton.Interactable = FeatureManager.IsUnlocked(FeatureType.Contracts)
                && SubModule_Relationship.Instance.GetRelationship(_partner.Id, RelationshipType.Friend) is not null;
            AwaitAnswer();
            Conversations.LoadConversation(_partner);
        }
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        SendButton.Clicked.Add(SendMessage);
        Input.Submitted.Add(_ => SendMessage());
        Conversations.OnConversationLoad += HandleLoadConversation;
        Conversations.OnConversationLoadFail += _ => StopAwaiting();
        MessengerManager.Instance.EventConversationReceived += OnConversationReceived;

        var contracts = SubModule_Contract.Instance;
        contracts.OnAdd += _ => RefreshChat();
        contracts.OnConfirm += _ => RefreshChat();
        contracts.OnDecline += RefreshChat;
        contracts.OnRevoke += _ => RefreshChat();
        ContractButton.Clicked.Add(() =>
        {
            ContractManager.Instance.ChooseReceiver(_partner);
            ContractManager.OpenContractUi(UIContract.NewTab);
        });
    }

    protected override void OnOpened()
    {
        // Sets _partner, which the lines below and the load rely on.
        ShowPartner(Data.Partner);
        Input.Text = "";
        Input.Active = SendButton.Active = ContractButton.Active = !_partner.IsSystem;
        // Removes the previous partner's messages, which would otherwise stay in view until the
        // answer comes.
        Messages.Clear();
        RefreshChat();
    }

    protected override void OnClosing() => UIFriends.Shown?.RefreshConversations();

    private void ShowPartner(Person partner)
    {
        _partner = partner;
        _name.Text = partner.ShownName;
        _avatar.SetAvatar(partner.Avatar);
    }

    /// <summary>
    /// _partner is read when the row is filled, not when the line is made, so lines filled again
    /// later use the partner's current name.
    /// </summary>
    private Action<ChatEntry> Line(ConversationMessage message) => row => row.SetMessage(message, _partner);

    private void HandleLoadConversation(ConversationSpecificData conversation)
    {
        if (conversation.PartnerId != _partner.Id)
        {
            return;
        }

        StopAwaiting();
        _loadedUpTo = conversation.Messages.FirstOrDefault()?.SentDate ?? default;
        _shownIds.Clear();
        _shownIds.UnionWith(conversation.Messages.Select(message => message.Id));
        // The answer has the newest message first, while the log wants the oldest first.
        Messages.Show(Enumerable.Reverse(conversation.Messages).Select(Line));
        conversation.Messages.ForEach(MessengerManager.Instance.BookGoods);
        if (conversation.Messages.Exists(message => message.Read == default && message.Sender != GameManager.User.Id))
        {
            Conversations.ReadConversation(_partner.Id);
        }
    }

    private void OnConversationReceived(ConversationBaseNotification notification)
    {
        // The load may have brought the message before the poll did.
        if (!ActiveInScene || notification.SenderId != _partner.Id || notification.SentTime < _loadedUpTo
            || !_shownIds.Add(notification.MessageId ?? notification.Id))
        {
            return;
        }

        // No read time is given, so BookGoods below takes the message as unread.
        var message = new ConversationMessage(
            notification.MessageId ?? "", notification.SentTime, _partner.Id, notification.Message ?? "",
            Attachments: notification.Attachments);
        // Must precede Append, whose line uses the partner's new name.
        ShowPartner(_partner with { Name = notification.SenderName ?? "", Avatar = notification.PortraitId });
        Messages.Append(Line(message));
        MessengerManager.Instance.BookGoods(message);
        Conversations.MarkSeen(_partner.Id);
        // After a report at 12:00:00, a message at 12:00:04 sends none and one at 12:00:11 sends
        // the next.
        if (FernDateTime.UtcNow - _lastRead > s_betweenReads)
        {
            _lastRead = FernDateTime.UtcNow;
            Conversations.ReadConversation(_partner.Id);
        }
    }

    private void SendMessage()
    {
        if (!string.IsNullOrWhiteSpace(Input.Text))
        {
            // Both are kept for a refusal, which may come after the input was cleared or another
            // partner's chat was opened.
            var (partner, text) = (_partner, Input.Text);
            Messages.Append(Line(new ConversationMessage("", FernDateTime.UtcNow, GameManager.User.Id, text)));
            Input.Text = "";
            Input.Focus();
            Conversations.SendConversation(partner, text, refused: () => TakeBack(partner, text));
        }
    }

    // A refused message is not in the conversation, and can be sent again, before what was typed since.
    private void TakeBack(Person partner, string text)
    {
        if (ActiveInScene && partner.Id == _partner.Id)
        {
            // Loading again removes the refused line, which was added before the backend had
            // answered.
            RefreshChat();
            // With hi refused and there typed since, the input becomes hi there. If nothing was
            // typed, the trailing space is trimmed.
            Input.Text = $"{text} {Input.Text}".TrimEnd();
            ReturnTo(Input);
        }
    }
}
