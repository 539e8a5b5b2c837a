using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Screens;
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
    private const int GreetingSize = 72;

    private readonly HashSet<(string UserId, int Page)> _collectedRainbowCoins = [];
    private readonly List<string> _greetings = [];

    public override void Initialize() => SubModule_Park.Instance.EventFriendCollected += HandleFriendCollected;

    public bool PageCollectable(string userId, int page) => !_collectedRainbowCoins.Contains((userId, page));

    public void CollectRainbowCoin(string userId, int page)
    {
        Announce(Gain(1));
        _collectedRainbowCoins.Add((userId, page));
    }

    public void HandleFriendCollected(int amount, string friendId)
    {
        var name = SubModule_Relationship.Instance.GetRelationshipUserData(friendId)?.UserName ?? "Museum_UnknownFriend".Translate();
        Greet($"{RichText.Escape(name)} {Gain(amount)}");
        UIFriends.Shown?.RefreshFriends();
        GameManager.GameStats.LoggingHandler.Log(1, amount, CurrencyIds.RainbowCoins, LogAction.Relationship, LogTarget.Collected);
    }

    private static string Gain(int amount) => $"+ {amount} {CurrencyHelper.SpriteTag(CurrencyIds.RainbowCoins)}";

    private static void Announce(string text, int size = FlyingTextService.UsualSize) =>
        FlyingTextService.Instance.SpawnFlyingText(text, MainUI.Instance.MiddleRect, size);

    // Friends come while the player is away. A start's windows would cover the greetings, and several would cover each other.
    // No lesson waits for them, as it would for a screen.
    private void Greet(string greeting)
    {
        _greetings.Add(greeting);
        if (_greetings.Count == 1)
        {
            After(Wait.Until(() => GameManager.IsStageFree && !Announcements.AreDue), () =>
            {
                Announce(string.Join("<br>", _greetings), GreetingSize);
                _greetings.Clear();
            });
        }
    }
}
