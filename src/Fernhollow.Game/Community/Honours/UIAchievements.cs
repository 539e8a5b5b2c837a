/*
 * Shows the achievement groups as rows and turns a collected step into booked goods and a short
 * celebration. Opening asks the account module for the overview, whose answer fills the list. A
 * collect answer books the rewards at once, reloads the rows and, if the screen is in view, queues
 * the items for one routine that shows them in turn. Hiding the screen stops that routine and
 * empties the queue.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>Lists the achievement groups, and books and shows what a collected step gives.</summary>
public sealed partial class UIAchievements : Screen
{
    private const float FirstRewardDelay = 0.5f, RewardInterval = 0.7f;

    private readonly Queue<RewardData> _unshown = [];
    /// <summary>
    /// Null when no show runs, which is how a further collect knows whether to start one or only to
    /// queue.
    /// </summary>
    private Routine? _showing;

    private static SubModule_Player Account => GameManager.SaveModule.SubModulePlayer;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        Account.OnAchievementOverview += ShowAchievements;
        Account.OnAchievementCollect += HandleAchievementCollect;
        Account.OnAchievementCollectFail += _ => Rows.Reload();
    }

    protected override void OnOpened() => Account.GetAchievementOverview();

    protected override void OnHidden()
    {
        // Only the display is lost here, as the rewards were booked before they were queued.
        _showing?.Stop();
        _unshown.Clear();
        _showing = null;
        _prize.Active = false;
    }

    /// <summary>The first group with something to collect; where that takes a pass, the last one that does not.</summary>
    private static int FocusAmong(List<AchievementEntryData> groups)
    {
        // If group 0 offers a pass step first, group 1 nothing and group 2 a free step, the result
        // is 2. With no free step anywhere the second search gives -1 and Max keeps 0. With
        // nothing to collect it is -1, and the list is not scrolled.
        var first = groups.FindIndex(group => group.Collectable.Any());
        return first < 0 || groups[first].Collectable.First().SpecialPassRequired is null
            ? first
            : Math.Max(first, groups.FindLastIndex(group => group.Collectable.Any(step => step.SpecialPassRequired is null)));
    }

    private void ShowAchievements()
    {
        // The list ends at the first group with an unreleased step, even if later groups are out.
        var groups = ConfigManager.Config.GroupedAchievements
            .TakeWhile(group => group.Value.TrueForAll(step => Releases.IsOut(step.ReleaseFeature)))
            .Select(group => new AchievementEntryData(group.Key, group.Value)).ToList();
        Rows.Show(groups, (row, group) => row.SetEntry(group));
        var focus = FocusAmong(groups);
        if (focus >= 0)
        {
            Rows.ScrollToIndex(focus);
        }
    }

    private void HandleAchievementCollect(AchievementRewards rewards, int achievementId)
    {
        if (rewards.OfferRewards is { } goods && SubModule_Premium.Instance.GetOffer(rewards.RewardShopOffer) is { } offer)
        {
            PaymentManager.Instance.AddPremiumOffer(offer, [goods]);
        }

        var items = rewards.Items().ConvertAll(RewardData.Of);
        PlayerManager.Instance.AddRewards(items);
        Rows.LiveCells.FirstOrDefault(row => row.Step?.Id == achievementId)?.StartAnimation();
        Rows.Reload();
        if (ActiveInScene)
        {
            items.ForEach(_unshown.Enqueue);
            _showing ??= StartRoutine(ShowRewards());
        }
    }

    // Steps collected in quick succession join the show that is under way.
    private IEnumerator<Wait> ShowRewards()
    {
        // A step collected while the closing clip plays finds the routine still set and only
        // queues its items, so the queue is checked once more after the clip.
        do
        {
            _prize.Active = true;
            _rewardAnimation.Play(RewardIn);
            yield return Wait.Seconds(FirstRewardDelay);
            yield return Celebrations.UntilLevelIsRead;
            while (_unshown.TryDequeue(out var reward))
            {
                var text = $"+{CurrencyHelper.GetAmountFormated(reward.RewardAmount)}";
                FlyingTextService.Instance.SpawnFlyingText(text, _prize, sprite: reward.RewardSprite);
                SoundManager.Instance.PlayNormalSound(SoundName.ReceiveItem);
                yield return Wait.Seconds(RewardInterval);
                yield return Celebrations.UntilLevelIsRead;
            }

            yield return _rewardAnimation.Play(RewardOut);
        }
        while (_unshown.Count > 0);

        _showing = null;
        _prize.Active = false;
    }
}
