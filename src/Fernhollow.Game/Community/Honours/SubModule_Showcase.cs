using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Community;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>Fetches the player's trophies, and books what visitors of the museum leave behind.</summary>
public sealed class SubModule_Showcase : SubModule<SubModule_Showcase>
{
    /// <summary>The placed trophies, and whether the museum's rainbow coins may be collected.</summary>
    public event Action<ShowcaseObject[], bool>? OnShowcaseShow;

    public event Action<string>? OnShowcaseShowFail;

    /// <summary>The amount that was booked, and the friend.</summary>
    public event Action<int, string?>? OnFriendCollected;

    /// <summary>The call names nobody, so the answer is always the player's own showcase.</summary>
    public void Show() => Post(
        ApiCalls_Showcase.Show,
        answer => OnShowcaseShow?.Invoke(answer.Objects, answer.CanCollect),
        error => OnShowcaseShowFail?.Invoke(error));

    protected override void OnRegister()
    {
        SubModule_Notification.Instance.OnShowcaseNotification += HandleNotifications;
        Initialized = true;
    }

    private void HandleNotifications(ShowcaseBaseNotification notification)
    {
        if (FernDateTime.UtcNow > User.LastLoad)
        {
            Backend.SubModulePlayer.AddCurrency(notification.Currency, notification.Amount);
            if (notification.FriendId is { } friendId && notification.Created.Date == FernDateTime.UtcNow.Date)
            {
                SubModule_Relationship.Instance.SetFriendCollected(friendId);
            }

            OnFriendCollected?.Invoke(notification.Amount, notification.FriendId);
        }

        SubModule_Notification.Instance.AddNotificationToBatch(notification.Id);
    }
}
