/*
 * Checks achievements, the deeds they count, and the trophies and badges that come of them. The
 * first two tests play through a server: scores are set or counted with Arrange, then read back by
 * calls or by ScoreOf. The last needs no player and examines the shipped data itself, so it can
 * fail through a change of data alone.
 */
using Fernhollow.Model.Community;
using Fernhollow.Model.Quests;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Core;

namespace Fernhollow.Server.Tests.Community;

public sealed class HonourTests : IDisposable
{
    private const int HarvestPassStep = 1, FirstHarvestStep = 111, ThirdHarvestStep = 113, GoldenCarrot = 2;

    private readonly TestServer _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_step_is_announced_once_and_collected_once_by_one_who_has_reached_it_and_may_collect()
    {
        var ada = _test.NewPlayer();
        ada.Arrange(player => player.User.EntityStatistics.FieldsHarvested = 10_000);
        // The harvests are already enough, so it is the locked feature that refuses; it is
        // unlocked just below.
        Assert.Equal("not_available", ada.Refused(ApiCalls_Player.AchievementCollect, new(FirstHarvestStep)));

        ada.Arrange(player => Array.ForEach([FeatureType.Achievements, FeatureType.Showcase], player.Unlock));
        // Loaded twice on purpose: the step must stand in the second answer exactly once, not once
        // for each load.
        ada.Call(ApiCalls_Notification.LoadNotifications, new(true));
        var waiting = ada.Call(ApiCalls_Notification.LoadNotifications, new(false)).Notifications?["achievement"] ?? [];
        Assert.Single(waiting, entry => (int?)entry["AchievementId"] == ThirdHarvestStep);
        Assert.Equal("not_available", ada.Refused(ApiCalls_Player.AchievementCollect, new(ThirdHarvestStep + 1)));
        Assert.Equal("not_available", ada.Refused(ApiCalls_Player.AchievementCollect, new(HarvestPassStep)));

        // The third step is collected although the first two were not, so steps need not be taken
        // in order.
        ada.Call(ApiCalls_Player.AchievementCollect, new(ThirdHarvestStep));
        Assert.Equal("already_rewarded", ada.Refused(ApiCalls_Player.AchievementCollect, new(ThirdHarvestStep)));
        Assert.Equal(5, ada.User.Money[CurrencyIds.Premium]);
        Assert.Equal(GoldenCarrot, Assert.Single(ada.Call(ApiCalls_Showcase.Show).Objects).TrophyId);
    }

    [Fact]
    public void Counts_add_up_a_best_never_falls_and_others_see_the_badge()
    {
        var ada = _test.NewPlayer();
        var bob = _test.NewPlayer();
        // The second round brings fewer friends than the first, so Reach must keep 3. Count adds
        // instead: snail levels come to 4 + 4 = 8, while the coins stop at int.MaxValue and do not
        // overflow.
        foreach (var friends in (int[])[3, 2])
        {
            ada.Arrange(player =>
            {
                player.Count(Deed.SnailLevels, 4);
                player.Count(Deed.CoinsEarned, int.MaxValue);
                player.Reach(Deed.Friends, friends);
            });
        }

        ada.Arrange(player =>
        {
            var user = player.User;
            (user.EntityStatistics.Summerstorm, user.EntityStatistics.FieldsHarvested, user.EntityStatistics.FieldsWatered) = (1, 2, 3);
            // These deeds are read from the player's statistics; three different values show up
            // any mix-up between them.
            Deed[] deeds = [Deed.Storms, Deed.FieldsHarvested, Deed.FieldsWatered];
            Assert.Equal([1, 2, 3], deeds.Select(deed => player.ScoreOf(deed)));
        });
        ada.Arrange(player => Assert.Equal((3, int.MaxValue), (player.ScoreOf(Deed.Friends), player.ScoreOf(Deed.CoinsEarned))));
        Assert.Equal(8, bob.Call(ApiCalls.UserInfo, new(ada.User.Id, null)).UserData.Badges[BadgeType.SnailLevel]);
    }

    [Fact]
    public void Every_trophy_can_be_won_without_a_pass_and_no_goal_asks_for_more_than_the_game_holds()
    {
        var config = TestServer.ShippedData.Config;
        // Steps without a trophy add a 0, which does no harm, since only the trophies missing from
        // this list are looked at.
        var given = config.Achievements.Values.Where(step => step.SpecialPassRequired is null).Select(step => step.RewardTrophy ?? 0)
            .Concat(config.Quests.Values.SelectMany(quest => quest.RewardTrophies));
        Assert.Empty(config.PlayerTrophies.Keys.Except(given));

        Dictionary<string, int> most = new()
        {
            [nameof(Deed.Level)] = config.Levels.Count,
            [nameof(Deed.Gardens)] = config.Garden.Count,
            [nameof(Deed.Quests)] = config.Quests.Count,
            [nameof(Deed.BiomeQuests)] = config.Quests.Values.Count(quest => quest.QuestLine == QuestLineIds.BiomeQuestLineId),
            [nameof(Deed.DonationLevels)] = config.DonationLevels.Values.Sum(levels => levels.Count),
        };
        // A goal must ask for at least 1. Entities not listed above have no known ceiling and are
        // held only to int.MaxValue, so a new limited deed needs a row there to be checked.
        Assert.All(
            config.Achievements.Values,
            step => Assert.InRange(step.NeededAmount, 1, most.GetValueOrDefault(step.NeededEntity!, int.MaxValue)));
    }
}
