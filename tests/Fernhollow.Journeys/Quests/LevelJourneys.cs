/*
 * Plays level-ups, the preview of the next level and the rating prompt through the running game.
 * Each journey arranges a player, books experience with EarnXp on server and client alike, and
 * follows the screens that open by themselves. Coins are compared before and after, because the
 * client books a level's reward only when it is collected. The waits between steps let the chest
 * animation reach a known stage, so changing them changes what the snapshots and clicks meet.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Services.Rating;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Premium;

namespace Fernhollow.Journeys.Quests;

public sealed class LevelJourneys
{
    private const string Collect = "Button_LevelUp";

    [Theory, BothLayouts]
    public void A_level_up_grants_what_the_preview_promised_and_opens_the_next_line(bool landscape)
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2, 3003);
            // Level 2 needs 90 XP, so 60 leaves the 30 that the preview names and that EarnXp
            // books below.
            player.AddExperience(60);
        }, landscape);
        var coins = game.Coins;
        game.Click(MainUI.Instance.LevelPreviewButton);
        var preview = game.Screen<UILevelPreview>();
        game.AssertShows("Still to earn: 30 XP", preview);
        game.Wait(1);
        game.Snapshot(nameof(UILevelPreview));
        // Read while the preview is still open, to be compared later with the tiles of the
        // level-up screen, in the same order.
        var promised = Amounts(preview);
        game.Click("Close", preview);
        game.WaitUntilClosed<UILevelPreview>();

        game.EarnXp(30);
        var levelUp = game.Screen<UILevelUp>();
        levelUp.OnClickClose();
        game.Wait(3.6);
        game.Snapshot($"{nameof(UILevelUp)}-chest");
        game.WaitUntil(() => Amounts(levelUp).Count > 0);
        game.Wait(1.2);
        game.Snapshot(nameof(UILevelUp));
        Assert.Equal(promised, Amounts(levelUp));
        // The tiles are on show, but the coins must not arrive before the player collects them.
        Assert.Equal(coins, game.Coins);
        game.Click(Collect, levelUp);

        game.WaitUntilClosed<UILevelUp>();
        Assert.Equal(coins + 150, game.Coins);
        Assert.True(FeatureManager.IsUnlocked(FeatureType.Bank));
        Assert.Equal(3201, SubModule_Quest.Instance.ActualQuestLines[2].QuestId);

        List<string> Amounts(Node screen) => game.FindAll<RewardEntry>(screen).ConvertAll(tile => tile.AmountText);
    }

    [Theory, BothLayouts]
    public void The_level_that_brings_the_most_still_shows_it_all(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.StandAt(level: 12), landscape);
        var preview = game.Open<UILevelPreview>();
        game.Wait(1);
        game.Snapshot($"{nameof(UILevelPreview)}-most");
        game.Click("Close", preview);

        // Books the whole need of level 12 at once, which is enough to finish it whatever progress
        // there was.
        game.EarnXp(ConfigManager.Config.Levels[12].NeededXp);
        var levelUp = game.Screen<UILevelUp>();
        game.WaitUntil(() => game.FindAll<RewardEntry>(levelUp).Count == 7);
        game.Wait(1.2);
        game.Snapshot($"{nameof(UILevelUp)}-most");
        game.Click(Collect, levelUp);
    }

    [Fact]
    public void Each_level_is_granted_once_even_if_overtaken_or_collected_as_the_chest_appears()
    {
        using var game = Play.AfterTutorial();
        var coins = game.Coins;
        game.EarnXp(40);
        game.Wait(1);
        // The second level is reached while the first is still being celebrated. Both rewards must
        // arrive, 60 and 150 coins, each of them once.
        game.EarnXp(90);
        game.Wait(1.9);

        var collect = game.Find<TextButton>(Collect);
        game.Click(collect);
        game.Wait(0.1);
        // Invokes the handler directly, past whatever would stop a real second click, so a
        // repeated collect must be harmless in itself.
        collect.Clicked.Invoke();

        game.WaitUntilClosed<UILevelUp>();
        Assert.Equal(coins + 60 + 150, game.Coins);
    }

    [Fact]
    public void The_preview_of_the_highest_level_promises_nothing()
    {
        // The highest level equals the number of configured levels. It is set directly, with no
        // level-up to play through first.
        using var game = Play.AfterTutorial(player => player.User.Level = player.Config.Levels.Count);
        var preview = game.Open<UILevelPreview>();
        game.AssertShows("honey_max_level".Translate(), preview);
        game.AssertShows(LevelRosette.TitleOf(ConfigManager.Config.Levels.Count), preview);
        Assert.Empty(game.FindAll<RewardEntry>(preview));
    }

    [Fact]
    public void Only_a_buyer_who_has_not_rated_is_asked_and_once_a_day()
    {
        using var game = Play.AfterTutorial();
        Assert.False(RatingPrompt.IsDue);
        game.User.BoughtProducts[OfferIds.RatingOffer] = new BoughtProduct { Count = 1 };
        Assert.True(RatingPrompt.IsDue);
        // Each row holds whether the player has rated, how many days ago that was saved, and
        // whether the prompt is due. A buyer asked today waits, one asked yesterday is due again,
        // and one who has rated is left alone.
        foreach (var (rated, daysAgo, due) in new[] { (false, 0, false), (false, 1, true), (true, 1, false) })
        {
            var saved = new SaveDataRating { AlreadyRated = rated, LastTimeRated = Time.UtcNow.AddDays(-daysAgo) };
            GameManager.SaveModule.SetSaveData(SaveDataRating.BlobKey, saved);
            Assert.Equal(due, RatingPrompt.IsDue);
        }
    }
}
