/*
 * Polls the server on timers, finds a typed handler for each entry by the name of its type, and
 * raises the matching event. Listeners pass the entry's id back, either for a receipt at once or
 * for a batch that goes out shortly after the poll's answer. Ids given to the batch are
 * remembered, and a later entry with such an id is only receipted, not handled a second time.
 * General and user transfer entries are handled in this class and can make the game reload.
 */
using Fernhollow.Model.Core;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Game.Core.Backend.SubModules;

/// <summary>Polls for what the server has to tell, and hands each entry to its feature, which answers with a receipt.</summary>
public sealed class SubModule_Notification : SubModule<SubModule_Notification>
{
    private const int FirstPollSeconds = 10;
    private const int PollSeconds = 30;
    private const int ReceiptDelaySeconds = 2;
    private const string UserTransfer = "user_transfer";

    /// <summary>
    /// Holds only the ids for the next batch and is emptied on sending, while _received keeps them
    /// as long as this object lives.
    /// </summary>
    private readonly List<string> _receipts = [];
    private readonly HashSet<string> _received = [];
    private bool _firstLoad = true;
    private bool _polling = true;
    private int _answers;

    public event Action<RelationshipBaseNotification>? OnRelationshipNotification;
    public event Action<ConversationBaseNotification>? OnConversationNotification;
    public event Action<MarketBaseNotification>? OnMarketNotification;
    public event Action<ContractBaseNotification>? OnContractNotification;
    public event Action<ShowcaseBaseNotification>? OnShowcaseNotification;
    public event Action<ShowcaseBaseNotification>? OnParkNotfication;
    public event Action<AchievementBaseNotification>? OnAchievementNotification;
    public event Action<GuildBaseNotification>? OnGuildNotification;
    public event Action<GiftHouseNotification>? OnGiftHouseNotification;
    public event Action<PiggyBankBaseNotification>? OnPiggyBankNotification;
    public event Action<CrosspromoNotificationData>? OnCrossPromoNotification;
    public event Action<BaseNotification>? OnMessageNotification;
    public event Action<ProductNotification>? OnProductNotification;
    public event Action<BaseNotification>? OnGeneralNotification;

    /// <summary>Sends a receipt at once.</summary>
    public void DeliverNotification(string notificationId) => Post(ApiCalls_Notification.DeliverNotifications, new(notificationId));

    /// <summary>Keeps a receipt for the batch that follows a poll's answer.</summary>
    public void AddNotificationToBatch(string notificationId)
    {
        _received.Add(notificationId);
        if (!_receipts.Contains(notificationId))
        {
            _receipts.Add(notificationId);
        }
    }

    protected override void OnRegister()
    {
        // Nothing sets the flag back to true, so a critical error ends the polling of this
        // instance for good.
        Backend.OnCriticalError += _ => _polling = false;
        Backend.AddTimeCheck(CheckForNotifications, FirstPollSeconds, repeat: false);
        Backend.AddTimeCheck(CheckForNotifications, PollSeconds, repeat: true);
        Initialized = true;
    }

    private void CheckForNotifications()
    {
        // A check that falls into a pause or an offline spell is dropped, not made up for; the
        // repeating check simply tries again.
        if (_polling && !Backend.PauseStatus && !Backend.Offline)
        {
            Post(ApiCalls_Notification.LoadNotifications, new(_firstLoad), HandleNotifications, HandleFail);
            // Cleared once the request has taken its value, so only the first poll posted carries
            // true, however that poll ends.
            _firstLoad = false;
        }
    }

    private void HandleFail(string error)
    {
        Log.Error($"Failed to Load Notifications. ErrorMessage: {error}");
        Backend.RaiseNeedReload(error);
    }

    private void HandleNotifications(NotificationResponseData answer)
    {
        // Must come before the entries are dispatched, as Dispatch compares the count with 1. It
        // also comes before the null check, so a first answer without notifications counts as the
        // first one too.
        _answers++;
        if (answer.Notifications is null)
        {
            return;
        }

        foreach (var (type, entries) in answer.Notifications)
        {
            foreach (var entry in entries)
            {
                // The handler is looked up inside the guarded call, so the exception for an
                // unknown type is thrown there as well, not in this loop.
                Log.Guard(entry, guarded => ActionFor(type)(guarded));
            }
        }

        // Ids that handlers add within the 2 seconds still join this batch. Later ones wait until
        // another answer with notifications schedules the next.
        Backend.AddTimeCheck(SendNotificationBatch, ReceiptDelaySeconds, repeat: false);
    }

    /// <summary>
    /// Reads the event's delegate anew for each entry, so whoever has subscribed since the last
    /// poll is reached. The type of the event also decides what the entry is parsed as, which is
    /// why five guild types can share one event.
    /// </summary>
    private Action<JToken> ActionFor(string type) => type switch
    {
        "relationship" => Dispatch(OnRelationshipNotification),
        "conversation" => Dispatch(OnConversationNotification),
        "market" => Dispatch(OnMarketNotification),
        "contract" => Dispatch(OnContractNotification),
        "showcase" => Dispatch(OnShowcaseNotification),
        "parkVisit" => Dispatch(OnParkNotfication),
        "achievement" => Dispatch(OnAchievementNotification),
        "guild" or "guildquest" or "guildchat" or "guildbank" or "questboost" => Dispatch(OnGuildNotification),
        "gifthouse" => Dispatch(OnGiftHouseNotification),
        "piggybank" => Dispatch(OnPiggyBankNotification),
        "crosspromo" => Dispatch(OnCrossPromoNotification),
        "message" => Dispatch(OnMessageNotification),
        "product" => Dispatch(OnProductNotification),
        "general" => Dispatch<BaseNotification>(HandleGeneral),
        "absence_bonus" => Dispatch<AbsenceBonusBaseNotification>(notification => AddNotificationToBatch(notification.Id)),
        UserTransfer => Dispatch<UserTransferBaseNotification>(HandleUserTransfer),
        _ => throw new InvalidDataException($"There are no notifications of the type \"{type}\"."),
    };

    /// <summary>
    /// Without a listener the handler is null: the entry is parsed and then dropped, and no receipt
    /// is noted here.
    /// </summary>
    private Action<JToken> Dispatch<T>(Action<T>? handler)
        where T : BaseNotification => entry =>
    {
        var notification = Wire.Read<T>(entry.ToString());
        // For example, a Runtime entry in the first answer (_answers is 1) is only receipted. The
        // same kind of entry in the second answer (_answers is 2) reaches its handler, unless its
        // id is in _received.
        if ((notification.Runtime && _answers == 1) || _received.Contains(notification.Id))
        {
            // The save game that has just loaded already shows its effect, or the receipt came too late for this poll.
            AddNotificationToBatch(notification.Id);
        }
        else
        {
            handler?.Invoke(notification);
        }
    };

    private void HandleGeneral(BaseNotification notification)
    {
        // Posted before the name is checked, so an entry without a name is receipted although the
        // next line throws.
        DeliverNotification(notification.Id);
        var reason = notification.Name ?? throw new InvalidDataException("A general notification has no name.");
        if (reason == "filedelete")
        {
            Backend.DeleteSaveGame(deletePlayerPrefs: false);
        }

        Backend.RaiseNeedReload(reason);
        OnGeneralNotification?.Invoke(notification);
    }

    private void HandleUserTransfer(UserTransferBaseNotification notification)
    {
        // The receipt and the reload depend on the new credentials having been stored. If the name
        // differs or storing fails, the entry stays without a receipt.
        if (notification.Name == UserTransfer && Credentials.TryStore(notification.NewId, notification.NewPassphrase))
        {
            Credentials.SupportKey = notification.NewSupportKey ?? "";
            DeliverNotification(notification.Id);
            Backend.RaiseNeedReload(UserTransfer);
        }
    }

    private void SendNotificationBatch()
    {
        // Splits the ids into chunks of at most MaxIds and posts the last chunk first, each chunk
        // keeping its own order. Were the limit 2, the ids a, b, c, d, e would go out as e, then c
        // and d, then a and b. An empty list posts nothing.
        foreach (var ids in _receipts.Chunk(NotificationIdBatchData.MaxIds).Reverse())
        {
            Post(ApiCalls_Notification.DeliverNotificationsBatch, new([.. ids]));
        }

        // The requests hold copies of the ids, so clearing the list does not touch them.
        _receipts.Clear();
    }
}
