/*
 * Checks achievements, the toast that announces them, the trophies of the museum and the badges.
 * Most tests arrange counters close to or beyond a goal, let the game notice it, then collect
 * through the achievements screen and compare coins, avatars or screens that open. Row finds a
 * group in that screen and Collect takes its rewards step by step; both need the screen to be
 * open. Honoured supplies the building without which the toast leads to a donation instead.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Community;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Community;

public class HonourJourneys
{
    /// <summary>
    /// The first four are achievement groups as Row looks them up, and Badger is an avatar id.
    /// HarvestPass also serves as the id of the special pass, both in the configuration and in the
    /// shop's data.
    /// </summary>
    private const int HarvestPass = 1, Fields = 11, Research = 17, Daily = 24, Badger = 1200;
    /// <summary>
    /// Upper limit for waiting on the toast, which depends on news from the server and not on the
    /// click before it.
    /// </summary>
    private const double PollPatience = 70;

    /// <summary>
    /// Starts one harvest short: 399 and the one field worked here make 400.
    /// </summary>
    [Theory, BothLayouts]
    public void A_harvest_reaches_a_goal_whose_toast_leads_to_its_reward(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Honoured(player).User.EntityStatistics.FieldsHarvested = 399, landscape);
        game.Restart();
        // At 399 nothing is waiting, so the marker seen later must come from the harvest.
        Assert.False(MainUI.Instance.CityNotificationMarker.Active);
        game.Grow(game.Fields[0]);
        // The end of the range is exclusive, so exactly one field is harvested.
        game.Work(game.Fields[0..1]);
        game.WaitUntil(() => game.CanClick(NewAchievementInfo.Instance), PollPatience);
        game.Wait(1);
        game.Snapshot(nameof(NewAchievementInfo));
        Assert.True(MainUI.Instance.CityNotificationMarker.Active);
        game.Click(NewAchievementInfo.Instance);

        var screen = game.Screen<UIAchievements>();
        var coins = game.Coins;
        game.Snapshot(nameof(UIAchievements));
        game.Click(Row(game, Fields));
        game.AssertShows("Busy Hands (2/4)", screen);
        game.AssertShows("+400");
        game.Snapshot("UIAchievements-reward");
        Assert.Equal(coins + 400, game.Coins);
        Assert.False(MainUI.Instance.CityNotificationMarker.Active);
        Assert.False(NewAchievementInfo.Instance.Active && game.CanClick(NewAchievementInfo.Instance));

        // The same row as before, but with its reward taken a click now opens the details instead
        // of paying.
        game.Click(Row(game, Fields));
        game.AssertShows("50,000", game.Screen<UIAchievementInformation>());
        game.Snapshot(nameof(UIAchievementInformation));
    }

    /// <summary>
    /// The screen is opened straight after the harvest, without waiting for a poll. When the news
    /// arrives the reward is already taken, and a toast would lead to nothing.
    /// </summary>
    [Fact]
    public void A_reward_that_is_collected_before_the_news_come_is_not_announced()
    {
        using var game = Play.AfterTutorial(player => Honoured(player).User.EntityStatistics.FieldsHarvested = 399);
        game.Grow(game.Fields[0]);
        game.Work(game.Fields[0..1]);
        var coins = game.Coins;
        var screen = game.Visit<UIAchievements>(FeatureType.Achievements);
        game.Click(Row(game, Fields));
        game.Wait(2);
        Assert.Equal(coins + 400, game.Coins);
        game.CloseDialog(screen);
        game.WaitForPoll();
        Assert.False(NewAchievementInfo.Instance.Active);
    }

    /// <summary>
    /// Honoured is left out on purpose of the arrangement, so the achievements building has not
    /// been donated and the toast has to lead to its donation screen.
    /// </summary>
    [Theory, BothLayouts]
    public void Before_the_building_stands_the_toast_leads_to_its_donation_from_the_town_too(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.User.Level = 10, landscape);
        game.Click(MainUI.Instance.CityButton);
        game.Screen<UICity>();
        // Counted on the server while the town is open, so the client can only hear of it through
        // its news.
        game.OnServer(player => player.Count(Deed.DailyQuests, 5));
        game.WaitUntil(() => game.CanClick(NewAchievementInfo.Instance), PollPatience);
        game.Wait(1);
        game.Snapshot($"{nameof(NewAchievementInfo)}-town");
        game.Click(NewAchievementInfo.Instance);
        Assert.Equal(FeatureType.Achievements, game.Screen<UIDonation>().Data.Feature);
    }

    /// <summary>
    /// The same click has two outcomes: without the pass it opens the shop at that pass, and with
    /// it the reward of 2,000 is paid.
    /// </summary>
    [Fact]
    public void A_milestone_leads_to_its_pass_and_pays_once_that_is_bought()
    {
        using var game = Play.AfterTutorial(player => Honoured(player).User.EntityStatistics.FieldsHarvested = 500);
        game.Visit<UIAchievements>(FeatureType.Achievements);
        game.Click(Row(game, HarvestPass));
        Assert.Equal(HarvestPass, game.Screen<UIPremiumShop>().Data.SuperPassId);

        // Records the purchase directly under the pass's offer id, taken from the configuration,
        // so no payment has to be played.
        game.Restart(player => player.User.BoughtProducts[player.Config.SpecialPass[HarvestPass].OfferId] = new() { Count = 1 });
        var screen = game.Visit<UIAchievements>(FeatureType.Achievements);
        var coins = game.Coins;
        game.Click(Row(game, HarvestPass));
        game.AssertShows("Harvest Pass (2/3)", screen);
        game.Snapshot("UIAchievements-passes");
        Assert.Equal(coins + 2000, game.Coins);
    }

    /// <summary>
    /// One high counter covers several steps at once, but each must be collected by its own click.
    /// The third daily step brings the avatar, and the second research step opens a booster.
    /// </summary>
    [Fact]
    public void Steps_give_experience_avatars_and_boosters_in_both_books()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Honoured(player).Count(Deed.DailyQuests, 100);
            (player.Research(1).Level, player.Research(2).Level) = (10, 4);
        });
        game.Visit<UIAchievements>(FeatureType.Achievements);
        Collect(game, Daily, steps: 3);
        Assert.Contains(Badger, game.User.AvailableAvatars);
        Collect(game, Research, steps: 2);
        game.Screen<UIOpenBooster>();
    }

    /// <summary>
    /// The flying text of a reward must wait while the level-up screen is open, or it would pass
    /// unseen behind it.
    /// </summary>
    [Fact]
    public void A_reward_is_shown_after_the_level_that_it_brings()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Honoured(player).Count(Deed.DailyQuests, 100);
            // One point short of the next level. Honoured has to run first, because the threshold
            // is looked up by the level that it sets.
            player.User.Experience = player.Config.Levels[player.User.Level].NeededXp - 1;
        });
        game.Visit<UIAchievements>(FeatureType.Achievements);
        Collect(game, Daily, steps: 1);
        // Gives the texts of the first reward time to vanish, as they would otherwise spoil the
        // check for none further down.
        game.Wait(6);
        game.Click(Row(game, Daily));
        var levelUp = game.Screen<UILevelUp>();
        game.Wait(2);
        Assert.Empty(game.FindAll<FlyingText>());
        game.ClickText("Button_LevelUp", levelUp);
        game.WaitUntil(() => game.FindAll<FlyingText>() is not []);
    }

    /// <summary>
    /// The museum is visited twice: first in the lesson, with the trophy from the quests, then
    /// after three harvest steps have been collected.
    /// </summary>
    [Theory, BothLayouts]
    public void The_museum_shows_the_quests_trophy_to_its_pupil_and_those_of_achievements_later(bool landscape)
    {
        using var game = Play.AfterTutorial(Curator, landscape);
        var museum = game.Visit<UIMuseum>(FeatureType.Showcase);
        game.HearDialog("Tutorial_Museum_11_01");
        museum.OnClickClose();
        game.FollowFinger();
        game.HearDialog("Tutorial_Museum_11_02");
        var trophy = game.Screen<UIShowcaseObject>();
        game.AssertShows("Key to the Town", trophy);
        game.Snapshot(nameof(UIShowcaseObject));
        game.CloseDialog(trophy);
        game.CloseDialog(museum);

        game.CloseDialog(CollectHarvests(game));
        game.Visit<UIMuseum>(FeatureType.Showcase);
        game.Wait(2);
        // Pairs each slot with its position, so the check covers which slots answer a click and
        // not only how many.
        Assert.Equal([0, 1], museum.TrophyEntries.Index().Where(slot => game.CanClick(slot.Item)).Select(slot => slot.Index));
        game.AssertShows("Serve customers: 500", museum);
        game.Snapshot(nameof(UIMuseum));
        game.Click(museum.Find<Game.Ui.Selection.ChangeTabSystem>()!.GetTabEntry(1));
        game.AssertShows("Put up decorations: 100", museum);
        game.Wait(1);
        game.Snapshot(nameof(UIMuseum));
        // Nothing on the second page has been won yet.
        Assert.Null(museum.FirstWonTrophy);

        static UIAchievements CollectHarvests(Play game)
        {
            var screen = game.Visit<UIAchievements>(FeatureType.Achievements);
            Collect(game, Fields, steps: 3);
            return screen;
        }
    }

    /// <summary>
    /// Alters the client's configuration before the screens are opened. A release date of
    /// DateTime.MaxValue never arrives, so the achievement list stops with two rows, and the museum
    /// moves "Golden Carrot" into the first slot instead of leaving it empty.
    /// </summary>
    [Fact]
    public void What_is_not_released_ends_the_achievements_and_leaves_no_gap_in_the_museum()
    {
        using var game = Play.AfterTutorial(Curator);
        var config = ConfigManager.Config;
        config.ReleaseFeatures[1] = new() { Date = DateTime.MaxValue };
        config.GroupedAchievements[Fields + 2].Add(new() { ReleaseFeature = 1 });
        config.PlayerTrophies[1] = new() { Id = 1, Slot = 1, ReleaseFeature = 1 };

        var screen = game.Visit<UIAchievements>(FeatureType.Achievements);
        Assert.Equal(2, screen.Rows.Count);
        game.CloseDialog(screen);
        var museum = game.Visit<UIMuseum>(FeatureType.Showcase);
        game.AssertShows("Golden Carrot", museum.TrophyEntries[0]);
        Assert.Null(museum.FirstWonTrophy);
    }

    /// <summary>
    /// The coin taken on the page shown must disappear there, while the check for 2 still finds one
    /// to collect. The donor's name contains a tag, which has to appear as plain text.
    /// </summary>
    [Fact]
    public void A_visitor_finds_one_rainbow_coin_a_page_and_reads_who_gave_a_trophy()
    {
        using var game = Play.AfterTutorial(player => player.Unlock(FeatureType.Showcase));
        var given = new ShowcaseObject("a", 1, default, 1, [new("b", new DateTime(2026, 1, 2), "<b>Bob")]);
        // Merged into the server's real answer, so fields that are not set here stay as they came;
        // it must be in place before the museum opens.
        game.Network.Rewrite(ApiCalls_Showcase.Show.Path, answer => answer.Merge(Wire.ToObject(new ShowcaseObjects([given], true))));
        var museum = game.Open<UIMuseum>(new MuseumPopupData("somebody else"));
        game.Click(museum.RainbowCoin);
        Assert.Equal((false, true), (museum.RainbowCoin.Active, MuseumManager.Instance.PageCollectable("somebody else", 2)));
        game.Click(museum.TrophyEntries[0]);
        game.AssertShows("<b>Bob", game.Screen<UIShowcaseObject>());
    }

    /// <summary>
    /// The badges are taken from the server's player, not made up for the screen: ten dwarf levels
    /// give level 2.
    /// </summary>
    [Theory, BothLayouts]
    public void Badges_show_the_levels_of_the_servers_scores(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.Count(Deed.DwarfLevels, 10);
                player.Count(Deed.GuildDonationScore, 5000);
            },
            landscape);
        // Joins the player's own badges with those of the guild. ToDictionary throws on a repeated
        // key, so the two sets must not overlap.
        var badges = game.OnServer(player => player.PublicFace.Badges.Concat(player.GuildBadges).ToDictionary());
        var screen = game.Open<UIBadgeInfo>(new BadgeInfoPopUpData(Play.PlayerName, badges));
        game.AssertShows("Singing dwarfs, Level 2", screen);
        // A deed that was never counted has no entry at all, rather than one at level zero.
        Assert.DoesNotContain(BadgeType.SnailLevel, badges.Keys);
        game.Snapshot(nameof(UIBadgeInfo));
    }

    /// <summary>
    /// Level and donated building open the achievements screen. Returns the player so that an
    /// arrangement can go on in the same expression.
    /// </summary>
    private static Player Honoured(Player player)
    {
        player.User.Level = 8;
        player.Donated(FeatureType.Achievements);
        return player;
    }

    /// <summary>
    /// Leaves only the museum's lesson open, and gives enough harvests for the three steps that are
    /// collected later.
    /// </summary>
    private static void Curator(Player player)
    {
        Honoured(player).KnowAllLessons(but: [TutorialStep.Museum]);
        player.StandAt(13, 3013);
        player.User.EntityStatistics.FieldsHarvested = 10_000;
    }

    /// <summary>
    /// Starts from the top each time, since an earlier search may have left the list scrolled past
    /// the group. Rows without a step never match.
    /// </summary>
    private static AchievementEntry Row(Play game, int group)
    {
        game.Settle();
        var rows = game.Screen<UIAchievements>().Rows;
        rows.ScrollToStart();
        return game.ScrollUntil<AchievementEntry>(rows, row => row.Step?.AchievementGroup == group);
    }

    /// <summary>
    /// The row is looked up anew for each use, because collecting changes the list. The check
    /// before the click matters: on a row without a waiting reward the click would open another
    /// screen instead of paying.
    /// </summary>
    private static void Collect(Play game, int group, int steps)
    {
        for (var step = 0; step < steps; step++)
        {
            Assert.True(Row(game, group).IsCollectable);
            game.Click(Row(game, group));
            game.Settle();
        }
    }
}
