using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core;
using Fernhollow.Game.Park;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>Remembers, while the game runs, the museum pages whose rainbow coin is gone, and greets friends who collected one.</summary>
public sealed class MuseumManager : SaveLoadManager<MuseumManager>
{
    private readonly HashSet<(string UserId, int Page)> _collectedRainbowCoins = [];

    public override void Initialize() => SubModule_Park.Instance.EventFriendCollected += HandleFriendCollected;

    public bool PageCollectable(string userId, int page) => !_collectedRainbowCoins.Contains((userId, page));

    public void CollectRainbowCoin(string userId, int page)
    {
        Announce("", 1);
        _collectedRainbowCoins.Add((userId, page));
    }

    public void HandleFriendCollected(int amount, string friendId)
    {
        var name = SubModule_Relationship.Instance.GetRelationshipUserData(friendId)?.UserName ?? "Museum_UnknownFriend".Translate();
        Announce($"{RichText.Escape(name)}<br>", amount);
        UIFriends.Shown?.RefreshFriends();
        GameManager.GameStats.LoggingHandler.Log(1, amount, CurrencyIds.RainbowCoins, LogAction.Relationship, LogTarget.Collected);
    }

    private static void Announce(string heading, int amount) => FlyingTextService.Instance.SpawnFlyingText(
        $"{heading}+ {amount} {CurrencyHelper.SpriteTag(CurrencyIds.RainbowCoins)}", MainUI.Instance.MiddleRect);
}
