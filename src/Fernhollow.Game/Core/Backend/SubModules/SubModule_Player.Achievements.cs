/*
 * Loads the player's achievements, collects the rewards of finished steps and follows
 * notifications about newly finished ones. An overview replaces the whole local list, works out
 * anew whether a reward is waiting and finally marks the sub-module as initialized. Between
 * overviews, collecting and notifications keep that waiting flag current.
 */
using Fernhollow.Game.Community.Honours;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend.SubModules;

public sealed partial class SubModule_Player
{
    public event Action? OnAchievementOverview;

    /// <summary>An achievement step is finished and waits to be collected.</summary>
    public event Action<int>? OnAchievementComplete;

    public event Action<AchievementRewards, int>? OnAchievementCollect;
    public event Action<string>? OnAchievementCollectFail;

    public Dictionary<int, Achievement> Achievements { get; private set; } = [];

    /// <summary>Whether a finished step waits to be collected.</summary>
    public bool CompletedAchievments { get; private set; }

    public void GetAchievementOverview()
    {
        Backend.SendFieldBulks();
        Post(ApiCalls_Player.AchievementOverview, TakeOverview, Backend.RaiseCriticalError);
    }

    public void CollectAchievement(int id)
    {
        Post(ApiCalls_Player.AchievementCollect, new(id), Book, error => OnAchievementCollectFail?.Invoke(error));

        void Book(AchievementCollectResponseData answer)
        {
            Achievements.GetValueOrDefault(id)?.Collected = true;
            // Worked out after the step is marked, so the flag stays true only if another finished
            // step still waits.
            CompletedAchievments = Achievements.Values.Any(IsWaiting);
            OnAchievementCollect?.Invoke(answer.Rewards, id);
        }
    }

    private static bool IsWaiting(Achievement step) => step is { Finished: not null, Collected: false };

    private void StartFollowingAchievements()
    {
        GetAchievementOverview();
        // Instance throws if the notification sub-module has not been registered by the time this
        // runs.
        SubModule_Notification.Instance.OnAchievementNotification += HandleAchievementNotification;
    }

    private void TakeOverview(AchievementOverviewResponseData overview)
    {
        Achievements = overview.Achievements;
        OnAchievementOverview?.Invoke();
        // With no waiting step this is a default pair with key 0 and a null value, so the value
        // has to be tested, not the key. If several steps wait, only the first one found is
        // announced.
        var waiting = Achievements.FirstOrDefault(step => IsWaiting(step.Value));
        CompletedAchievments = waiting.Value is not null;
        if (CompletedAchievments)
        {
            OnAchievementComplete?.Invoke(waiting.Key);
        }

        Initialized = true;
    }

    private void HandleAchievementNotification(AchievementBaseNotification notification)
    {
        // Comes before the check below, so that a notification that is otherwise ignored still
        // gets its receipt.
        SubModule_Notification.Instance.AddNotificationToBatch(notification.Id);
        if (Achievements.GetValueOrDefault(notification.AchievementId) is { Finished: not null })
        {
            // An overview has told of it before, and the reward may be collected.
            return;
        }

        CompletedAchievments = true;
        OnAchievementComplete?.Invoke(notification.AchievementId);
        NewAchievementInfo.Instance.ShowAchievementHouse();
    }
}
