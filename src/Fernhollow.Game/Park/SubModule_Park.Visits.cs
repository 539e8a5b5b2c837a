using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park;

// Visits to friends' parks, and theirs to the player's.
public sealed partial class SubModule_Park
{
    /// <summary>A friend's park has arrived, with the friend's id.</summary>
    public event Action<ParkVisitResponseData, string>? EventVisit;

    public event Action<string>? EventVisitFail;

    /// <summary>The round of all friends has brought this many coins.</summary>
    public event Action<int>? EventVisitCollectAll;

    /// <summary>A friend has picked up coins in the player's park, which earns the player as many.</summary>
    public event Action<int, string>? EventFriendCollected;

    public event Action? EventFriendHasCollected;

    public void VisitFriend(string friendId) => Post(
        ApiCalls_Park.Visit,
        new(friendId),
        answer =>
        {
            Record(1, 0, 0, LogTarget.Visit, nameof(LogItem.Default));
            EventVisit?.Invoke(answer, friendId);
        },
        error => EventVisitFail?.Invoke(error));

    // The friend is marked at once, since the park that is being entered asks who is next.
    public void CollectFriend(string friendId, int amount)
    {
        SubModule_Relationship.Instance.SetCollected(friendId);
        Post(ApiCalls_Park.VisitCollect, new(friendId, amount),
            answer => Earn(answer.Currency, answer.AmountCollected, LogTarget.VisitCollect));
    }

    /// <summary>Collects from every friend at once. A round that finds nothing costs nothing.</summary>
    public void CollectAll(int currency, int price)
    {
        if (!Backend.IsPending(ApiCalls_Park.VisitCollectAll))
        {
            Post(ApiCalls_Park.VisitCollectAll, answer =>
            {
                if (answer.AmountCollected > 0)
                {
                    Earn(answer.Currency, answer.AmountCollected, LogTarget.VisitCollectAll);
                    Account.RemoveCurrency(currency, price);
                    EventVisitCollectAll?.Invoke(answer.AmountCollected);
                }
            });
        }
    }

    private void HandleNotifications(ShowcaseBaseNotification notification)
    {
        if (notification is { Name: ParkRules.CollectedCoins, FriendId: { } friendId })
        {
            Account.AddCurrency(notification.Currency, notification.Amount);
            if (notification.Created.Date == FernDateTime.UtcNow.Date)
            {
                SubModule_Relationship.Instance.SetFriendCollected(friendId);
            }

            EventFriendCollected?.Invoke(notification.Amount, friendId);
        }
        else if (notification.Name == ParkRules.PendingEarnings)
        {
            SubModule_Relationship.Instance.NoteEarnings(notification.Created);
            EventFriendHasCollected?.Invoke();
        }

        SubModule_Notification.Instance.AddNotificationToBatch(notification.Id);
    }
}
