using Fernhollow.Foundation.Languages;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Guild.Board;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Messages;

/// <summary>The way into a private chat, and the news that a message has come.</summary>
public sealed class MessengerManager : SaveLoadManager<MessengerManager>
{
    private readonly HashSet<string> _bookedMessages = [];

    public event Action<ConversationBaseNotification>? EventConversationReceived;

    public override void Initialize()
    {
        SubModule_Conversation.Instance.OnConversationNotification += HandleNotificationsConversation;
        GameManager.SaveModule.OnReportContent += FernLoadingService.Instance.HideLoading;
        GameManager.SaveModule.OnReportContentFail += _ => FernLoadingService.Instance.HideLoading();
    }

    public void OpenChat(Person partner) => GameManager.OpenPopup<UIChat>(new ChatPopupData(partner));

    /// <summary>Loads the open chat again, if there is one.</summary>
    public void RefreshChat() => GameManager.PopUpModule.GetPopupOfType<UIChat>()?.RefreshChat();

    public void ReportMessage(string contentType, string id)
    {
        FernLoadingService.Instance.ShowLoading(waitForLoading: false);
        GameManager.SaveModule.ReportContent(contentType, id, LanguageHelper.GetLanguageCode(LanguageHelper.DeviceLanguage));
    }

    /// <summary>Credits the goods of an unread message from the game, once, unless the loaded player has them already.</summary>
    public void BookGoods(ConversationMessage message)
    {
        if (message is { Sender: Conversation.System, Attachments: { } goods } && message.Read == default
            && message.SentDate > GameManager.User.LastLoad && _bookedMessages.Add(message.Id))
        {
            PaymentManager.Instance.AddPremiumOfferReward(goods);
            if (goods is { Dwarfs: not null } or { Bees: not null } or { Snails: not null })
            {
                // An overview that came before the message was read has counted them already.
                BoosterKind.LoadRosters();
            }
        }
    }

    private void HandleNotificationsConversation(ConversationBaseNotification notification)
    {
        if (notification.Name == Conversation.Received)
        {
            EventConversationReceived?.Invoke(notification);
        }
    }
}
