using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Places;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park;

// Visits to friends' parks, and the rainbow coins that lie there.
public sealed partial class ParkManager
{
    private string _visitedFriendId = "";
    private int _unsentCoins;

    /// <summary>A coin was picked up; raised with how many that makes on this visit.</summary>
    public event Action<int>? EventRainbowCoinCollected;

    /// <summary>Another friend in whose park coins still lie, if there is one.</summary>
    public string? NextFriendId =>
        SubModule_Relationship.Instance.FriendsWithCoins.FirstOrDefault(friendId => friendId != _visitedFriendId);

    public void VisitFriend(string friendId)
    {
        if (FriendParkActive && _visitedFriendId == friendId)
        {
            GameManager.PopUpModule.CloseAllPopups();
        }
        else
        {
            Whereabouts.Instance.SetOut(this);
            LoadingManager.Instance.Load(() => Backend.VisitFriend(friendId));
        }
    }

    public void VisitNextFriend()
    {
        if (NextFriendId is { } friendId)
        {
            VisitFriend(friendId);
        }
    }

    /// <summary>Counts a coin. They are sent together: with the last one, or on leaving.</summary>
    public void Collect()
    {
        EventRainbowCoinCollected?.Invoke(++_unsentCoins);
        if (_unsentCoins >= Config.VisitParkCollectCurrencyLimit)
        {
            EndCollect();
        }
    }

    /// <summary>Picks up what still lies in the shown park, if it is a friend's.</summary>
    public void CollectRest() => World?.RainbowCoins.ToList().ForEach(coin => coin.PickUp());

    // Closing the window is a way of leaving too.
    protected override void OnApplicationQuit() => EndCollect();

    private void LoadFriendPark(ParkVisitResponseData visit, string friendId)
    {
        var coins = visit.CanCollect ? Config.VisitParkCollectCurrencyLimit : 0;
        LoadPark(visit.Park, visit.WishingWellLevel, isOwn: false, world =>
        {
            _visitedFriendId = friendId;
            world.InstantiateRainbowCoins(coins);
            Stage.MainUi.OnVisit(visit);
        });
    }

    private void EndCollect()
    {
        if (_unsentCoins > 0)
        {
            Backend.CollectFriend(_visitedFriendId, _unsentCoins);
            _unsentCoins = 0;
        }
    }
}
