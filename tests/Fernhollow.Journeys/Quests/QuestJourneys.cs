/*
 * Plays quests from the book and the detail screen: browsing chapters, handing in, daily quests,
 * stories that wait, and targets that lead back to the garden. Most journeys put the player at
 * chosen quests with StandAt, stock what these need, and then act through clicks on the screens.
 * Progress that does not come from a click is booked on server and client both, since the two keep
 * their own books. Quests are named by their ids in the configuration, so the expected amounts and
 * texts depend on that data.
 */
using Fernhollow.Engine.Audio;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Daily;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Park;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Quests;
using Fernhollow.Server.Quests;

namespace Fernhollow.Journeys.Quests;

public sealed class QuestJourneys
{
    private const int Lettuce = 2, Tomato = 5;
    private const string Solve = "Quest_SolveButton";

    [Theory, BothLayouts]
    public void A_quest_is_browsed_and_handed_in_from_the_book(bool landscape)
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 6, 3006, 3202, 3301);
            // The quest takes 24 tomatoes and all 20 lettuces, which leaves the 6 and 0 checked at
            // the end.
            player.Stock.Entry(Tomato).Amount = 30;
            player.Stock.Entry(Lettuce).Amount = 20;
        }, landscape);
        var coins = game.Coins;

        game.Click(MainUI.Instance.QuestButton);
        var book = game.Screen<UIQuestMain>();
        // The row is found by its quest once and then kept: it stays the same row when its line
        // moves on to the next chapter.
        var row = game.Find<QuestEntry>(entry => entry.Quest?.Id == 3006);
        game.AssertShows("100 %", row);
        game.Wait(0.5);
        game.Snapshot(nameof(UIQuestMain));
        game.Click(row);
        var detail = game.Screen<UIQuestDetail>();
        game.Wait(1);

        // Another line wants 36 tomatoes, some daily quest may want more, and there are not enough for all.
        game.AssertShows("Your quests want", detail);
        game.Snapshot(nameof(UIQuestDetail));

        game.Click("Next", detail);
        // The next chapter is locked and names the chapter that must be finished first. Chapter 8
        // below gives a level as its condition instead.
        game.AssertShows("A Garden Wakes Chapter 6", detail);
        game.Wait(1);
        game.Snapshot($"{nameof(UIQuestDetail)}-locked");
        game.Click("8", game.Find<ChapterStrip>(within: detail));
        game.AssertShows("Opens at level 7", detail);
        // The detail screen hands in the quest it shows, so the strip has to be back at chapter 6
        // before the button is clicked.
        game.Click("6", game.Find<ChapterStrip>(within: detail));
        game.Click(Solve, detail);
        game.Wait(1.8);
        game.Snapshot($"{nameof(UIQuestDetail)}-chest");
        game.WaitUntilClosed<UIQuestDetail>();
        // The finished text is only a passing state. It has to be caught soon after the detail
        // closes, before the row turns to chapter 7.
        game.WaitUntil(() => game.Shows("Quest_SolveButton_Finished".Translate(), row), 0.2, "the row shows that the quest is done");

        Assert.Equal((coins + 700, 6, 0), (game.Coins, game.Stock(Tomato), game.Stock(Lettuce)));
        game.WaitUntil(() => game.Shows("Chapter 7", row));
        game.Click("Close", book);
        // The new start shows that the server has moved the line on as well, not only the client's
        // row.
        game.Restart();
        Assert.Equal(QuestState.Active, QuestManager.Instance.GetQuestState(3007));
    }

    [Fact]
    public void The_bell_rings_once_for_each_quest_that_becomes_ready()
    {
        using var game = Play.AfterTutorial(player =>
        {
            // Quest 3006 lacks only its 24 tomatoes, and quest 3301 waits for 36.
            player.StandAt(level: 6, 3006, 3301);
            (player.Stock.Entry(Lettuce).Amount, player.Stock.Entry(Tomato).Amount) = (20, 0);
        });
        // The harvests add up: 20 is too few, 24 makes quest 3006 ready and rings, and 25 changes
        // nothing, so it stays silent.
        Assert.Equal([0, 1, 0], new[] { 20, 4, 1 }.Select(RingsAfterHarvestOf));

        // What was looked at is no news.
        game.ClickText("Hud_Quests");
        game.Click(game.Find<QuestEntry>(entry => entry.Quest?.Id == 3006));
        game.CloseDialog(game.Screen<UIQuestDetail>());
        game.CloseDialog(game.Screen<UIQuestMain>());
        game.Wait(3);
        // The count goes on from 25: 26 is silent although quest 3006 is still ready, 36 completes
        // the need of the other line and rings, and 37 is silent again.
        Assert.Equal([0, 1, 0], new[] { 1, 10, 1 }.Select(RingsAfterHarvestOf));

        // Counts the rings by playing one sound before and one after the harvest and comparing the
        // voices they were given. With no ring the second voice is one further, and (1 + 4) % 5
        // gives 0. With one ring it is two further, and (2 + 4) % 5 gives 1. Adding 4 also keeps
        // the sum from going below zero when the voices wrap from 4 to 0. Five rings would look
        // like none.
        int RingsAfterHarvestOf(int tomatoes)
        {
            // The server gets the tomatoes first, outside the two sounds, so that only the
            // client's booking lies between them.
            game.OnServer(player => player.Stock.Entry(Tomato).Amount += tomatoes);

            // Each sound takes the next of the voices.
            var voice = SoundManager.Instance.PlayNormalSound(SoundName.Tab);
            SubModule_Product.Instance.AddProductAmount(Tomato, tomatoes);
            var rings = (SoundManager.Instance.PlayNormalSound(SoundName.Timer) - voice + 4) % 5;
            // Lets the sounds and notices of this harvest pass before the next one is measured.
            game.Wait(3);
            return rings;
        }
    }

    [Fact]
    public void A_level_that_a_quest_brings_is_celebrated_before_the_chest_opens()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 6, 3006);
            player.Stock.Entry(Tomato).Amount = 30;
            player.Stock.Entry(Lettuce).Amount = 20;
            // One XP short of the next level, so that any experience from the quest is enough to
            // bring the level-up.
            player.AddExperience(player.Config.Levels[6].NeededXp - 1);
        });
        ConfigManager.Config.Quests[3006].OpenDetail();
        var detail = game.Screen<UIQuestDetail>();
        game.Click(Solve, detail);
        var levelUp = game.Screen<UILevelUp>();
        // Long enough for the chest to have opened if it did not wait. It must still be closed,
        // with the theme silent, until the level-up is collected.
        game.Wait(6);
        Assert.Empty(game.FindAll<ChestReward>(detail));
        Assert.Equal(MixerChannel.Silent, Mixer.Current[Channel.Theme]);

        game.Click("Button_LevelUp", levelUp);
        game.WaitUntil(() => game.FindAll<ChestReward>(detail).Count == 2);
        game.WaitUntilClosed<UIQuestDetail>();
        // The theme is back at its normal volume once both celebrations are over.
        Assert.Equal(0, Mixer.Current[Channel.Theme]);
    }

    [Theory, BothLayouts]
    public void A_premium_plant_is_asked_for_on_its_tile_and_leads_to_the_store(bool landscape)
    {
        const int PremiumPlant = 13;
        // The first product of quest 3006 is replaced in the game data before the start, so the
        // quest asks for a plant that has to be bought.
        using var game = Play.AfterTutorial(player => player.StandAt(level: 6, 3006), landscape, data: data => data.With(
            "quests/Quests", quests => quests.First(quest => (int?)quest["Id"] == 3006)["Products"]?[0] = PremiumPlant));

        ConfigManager.Config.Quests[3006].OpenDetail();
        var tile = Assert.Single(game.FindAll<Button_PremiumPlant>(game.Screen<UIQuestDetail>()));
        game.Wait(1);
        game.Snapshot($"{nameof(UIQuestDetail)}-premium");
        // Finds the slider entry that contains the premium button, and clicks the entry itself
        // rather than the button on it.
        game.Click(game.Find<ProductSliderEntry>(tile.IsWithin));
        game.Screen<UIStore>();
    }

    [Fact]
    public void A_daily_quest_counts_customers_and_moves_to_the_finished_ones()
    {
        const int FiveCustomers = 4001;
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 6, 3005, 3201, 3301);
            // Replaces the list of daily quests, so that this is the only one and is valid for
            // another hour.
            player.Quests.Daily = [new() { Id = "today", QuestId = FiveCustomers, ValidUntil = player.Now.AddHours(1) }];
        });
        // Each customer is counted on the server and reported to the client under an id of its
        // own, from 0 to 4.
        for (var i = 0; i < 5; i++)
        {
            game.OnServer(player => player.CountCustomerForQuests());
            SubModule_DailyQuest.Instance.HandleCustomerComplete($"{i}");
        }

        game.Click(MainUI.Instance.QuestButton);
        var book = game.Screen<UIQuestMain>();
        // An open daily quest stands first in the book. Once it is handed in, the same row has to
        // be the last one.
        var row = game.FindAll<QuestEntry>(book)[0];
        game.Click(row);
        var detail = game.Screen<UIQuestDetail>();
        game.AssertShows("5 / 5", detail);
        game.Wait(1);
        game.Snapshot($"{nameof(UIQuestDetail)}-daily");
        game.Click(Solve, detail);
        game.WaitUntilClosed<UIQuestDetail>();

        game.AssertShows("Done for today!", row);
        Assert.Same(row, game.FindAll<QuestEntry>(book)[^1]);

        // The same row, used for a line, has its chapters back.
        row.SetQuestInformation(QuestPage.Of(SubModule_Quest.Instance.ActualQuestLines[1]));
        game.WaitUntil(() => row.Find<ChapterStrip>() is not null);
    }

    /// <summary>
    /// Clicks the button three times: the first hand-in is dropped by the client, the second is
    /// refused by the server, and the third is accepted. After each failure the button must be
    /// usable again, or the player would be stuck on this quest.
    /// </summary>
    [Fact]
    public void A_dropped_or_refused_hand_in_can_be_tried_again_and_the_last_quest_ends_its_line()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 25, 3016);
            // Adds 60 of each product the quest names, so that stock is no reason for a hand-in to
            // fail.
            Array.ForEach(player.Config.Quests[3016].Products, product => player.Stock.Add(product, 60));
        });
        var detail = game.Open<UIQuestDetail>(new QuestDetailPopupData { QuestId = 3016, QuestLineId = 1 });
        var solve = game.Find<TextButton>(Solve, detail);
        game.Click("18", detail);
        // The hand-ins below are meant for quest 3016, so the choice in the strip must not have
        // changed the quest on show.
        Assert.Equal(3016, detail.Quest.Id);

        // Moves the client's line to another quest than the one on screen, so that the hand-in no
        // longer fits the line and is dropped.
        SubModule_Quest.Instance.StartQuestLine(3001, 1);
        solve.Click();
        // Checked before the game settles: the dropped click must leave both buttons usable at
        // once.
        Assert.True(solve.Interactable && game.Find<IconButton>("Close", detail).Interactable);
        game.Settle();
        game.Network.Refuse("api/quest/complete", "quest_needs_missing");
        game.Click(solve);
        game.DismissError();
        game.Network.Restore();
        game.Click(solve);

        game.WaitUntil(() => game.Shows("Story complete!"));
        // Three clicks but two calls, the refused and the accepted one. The dropped hand-in never
        // reached the server.
        Assert.Equal(2, game.Network.Calls.Count(call => call.Contains("api/quest/complete")));
        Assert.True(SubModule_Quest.Instance.ActualQuestLines[1].Completed);
    }

    [Theory, BothLayouts]
    public void Served_customers_count_for_the_current_chapter_only(bool landscape)
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 4, 3002);
            // One customer is served while chapter 2 is the current one. That count must not show
            // up on a later chapter.
            player.CountCustomerForQuests();
        }, landscape);
        var detail = game.Open<UIQuestDetail>(new QuestDetailPopupData { QuestId = 3002, QuestLineId = 1 });
        game.AssertShows($"1 / {Wanted()}", detail);
        game.Wait(1);
        game.Snapshot($"{nameof(UIQuestDetail)}-two-kinds");
        // Customers are still missing, so the place of the button must not take a click.
        Assert.False(game.CanClick(detail.GetSolveButtonRect()));

        game.Click("5", game.Find<ChapterStrip>(within: detail));

        game.AssertShows($"0 / {Wanted()}", detail);

        // Reads the quest on show at the moment of the call, so after the change to chapter 5 it
        // gives that chapter's amount. Single fails if the quest has no customer need or more than
        // one.
        long Wanted() => detail.Quest.Needs.Single(need => need.Type == NeededType.Customer).Amount;
    }

    /// <summary>
    /// A story may wait for several things, and the screen names one that is still open. At level 6
    /// the second story waits for level 9. Once that is reached, the same quest names the Biome
    /// house.
    /// </summary>
    [Theory, BothLayouts]
    public void A_story_that_has_not_begun_says_what_it_waits_for(bool landscape)
    {
        const int Kitchen = 3201, Horizons = 3502;
        using var game = Play.AfterTutorial(player => player.StandAt(level: 6, 3002), landscape);
        ConfigManager.Config.Quests[Kitchen].OpenDetail();
        var detail = game.Screen<UIQuestDetail>();
        game.AssertShows("It waits for: A Garden Wakes, Chapter 2", detail);
        game.Wait(1);
        game.Snapshot($"{nameof(UIQuestDetail)}-not-started");
        game.CloseDialog(detail);

        ConfigManager.Config.Quests[Horizons].OpenDetail();
        // The closed screen is used again for the next quest, so the earlier reference still
        // holds. After the restart it has to be looked up anew.
        game.AssertShows("It waits for: Level 9", detail);

        game.Restart(player => player.StandAt(level: 9));
        ConfigManager.Config.Quests[Horizons].OpenDetail();
        game.AssertShows("It waits for: Biome house", game.Screen<UIQuestDetail>());
    }

    [Fact]
    public void The_only_line_opens_directly_and_its_target_leads_back_to_the_garden()
    {
        // No quest ids are given, so the player has just the one line, and the quest button skips
        // the book and opens the detail.
        using var game = Play.AfterTutorial(player => player.StandAt(level: 2));
        // The second visit shows that the way back to the garden leaves the button and the screen
        // in working order.
        for (var visit = 0; visit < 2; visit++)
        {
            game.Click(MainUI.Instance.QuestButton);
            var detail = game.Screen<UIQuestDetail>();
            Assert.False(game.Find<TextButton>(Solve, detail).Interactable);

            game.Click(game.Find<QuestGiver>().Bubble);
            game.AssertShows("...", detail);
            game.Click(detail.GetProductRect());
            game.WaitUntilClosed<UIQuestDetail>();
        }

        // Clicking the product has also chosen it for sowing, not merely closed the screen.
        Assert.Equal(Lettuce, FieldManager.SelectedProduct?.Id);
    }

    [Fact]
    public void A_target_leads_back_to_the_garden_from_the_town_the_park_and_a_monster_garden()
    {
        using var game = Play.AfterTutorial(LateProfile.Arrange);
        // Each way of leaving starts from the player's own garden, where the round before has
        // ended.
        var awayFromHome = new Action[]
        {
            () => game.EnterTown(),
            game.EnterPark,
            () => GardenManager.Instance.ChangeMonsterGarden(ChoirVerbs.MonsterGarden),
        };
        foreach (var leave in awayFromHome)
        {
            // Sets a known choice before leaving, so that the product selected at the end comes
            // from the click on the target.
            FieldManager.ChangeSelectedProduct(Lettuce);
            leave();
            // Waits until no place is awaited any more. Opening the quest during the journey would
            // test the change of place, not the return from it.
            game.WaitUntil(() => Whereabouts.Instance.Awaited is null && game.IsPlaying);
            Assert.NotEqual(GardenType.Normal, GardenManager.Instance.ActiveGardenType);
            ConfigManager.Config.Quests[LateProfile.Quest].OpenDetail();
            game.Click(game.Screen<UIQuestDetail>().GetProductRect());
            // The garden counts as reached when the fields are in play and the button to the city
            // can be clicked, so that the next round can leave again.
            game.WaitUntil(() => GardenManager.Instance.AreFieldsInPlay && game.CanClick(MainUI.Instance.CityButton));
            Assert.Equal(GardenType.Normal, GardenManager.Instance.ActiveGardenType);
            Assert.Equal(ConfigManager.Config.Quests[LateProfile.Quest].Products[0], FieldManager.SelectedProduct?.Id);
        }
    }
}
