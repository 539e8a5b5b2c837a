/*
 * Plays single tutorial lessons in the running game and checks when they start, hold the player
 * and let go. Each fact sets up a player through Play.AfterTutorial, mostly with KnowAllLessons,
 * which saves the lessons as completed except those named in "but", so that only these can still
 * speak. The facts then take turns between player input and waiting for dialog pages by key.
 * HearDialog waits for its pages one after another, so the order of its keys is the order the game
 * must keep.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Services.Preferences;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Garden;
using Fernhollow.Journeys.Trade;

namespace Fernhollow.Journeys.Quests.Tutorial;

public sealed class LessonJourneys
{
    /// <summary>
    /// Product ids, used as keys both in the stock and in the orders that customers are lined up
    /// with.
    /// </summary>
    private const int Carrot = 1, Lettuce = 2;

    /// <summary>
    /// Looked up on each use and not kept, so the facts read whichever instance is current, also
    /// after a restart.
    /// </summary>
    private static TutorialManager Manager => TutorialManager.Instance;

    [Fact]
    public void A_level_gate_that_is_already_passed_holds_nothing_back()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2);
            // Level stays open although the player already stands at level 2. The page of the
            // Quest lesson must come all the same, without anything being done for the Level
            // lesson first.
            player.KnowAllLessons(but: [TutorialStep.Level, TutorialStep.Quest]);
        });

        game.WaitForPage("Tutorial_Quest_03_01_new");
        Assert.Equal(TutorialStep.Quest, Manager.TutorialStepRunning);
    }

    [Fact]
    public void An_order_that_the_stock_does_not_cover_sends_the_player_back_to_the_bed()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.KnowAllLessons(but: [TutorialStep.Customer]);
            player.User.Statistics.Clear();
            // Two more than the stock holds, so with 5 carrots the order asks for 7 and cannot be
            // served at the first greeting.
            player.LineUp(new Dictionary<int, int> { [Carrot] = (int)player.Stock.Entry(Carrot).Amount + 2 });
        });
        game.HearDialog("Tutorial_01_10", "Tutorial_Customer_01_11_new");
        game.Greet(game.Customers[0]);
        game.HearDialog("Tutorial_Customer_01_12_1", "Tutorial_Customer_01_12_2");
        game.WaitUntilClosed<UICustomer>();

        // The harvest has to come between the two greetings. The pages 12_1 and 12_2 belong to the
        // order that falls short, while page 12 and the finger are expected once the goods are
        // there.
        game.Grow(game.Fields[0]);
        game.Greet(game.Customers[0]);
        game.HearDialog("Tutorial_Customer_01_12");
        game.FollowFinger();
        game.WaitUntil(() => TutorialManager.IsComplete(TutorialStep.Customer));
    }

    [Fact]
    public void Losing_the_goods_stops_the_hand_in_lesson_and_no_other()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2, 3001);
            player.Stock.Add(Lettuce, 2);
            player.KnowAllLessons(but: [TutorialStep.QuestFinish, TutorialStep.Rainbow]);
            // This customer is what takes the goods away: serving one lettuce lowers the stock
            // that the hand-in lesson relies on.
            player.LineUp(new Dictionary<int, int> { [Lettuce] = 1 });
        });
        game.HearDialog("Tutorial_Quest_Finished_03_03_new");
        game.Serve(game.Customers[0]);
        // Negating the "or" demands both at once: no lesson is running, and the quest button has
        // stopped moving.
        Assert.False(Manager.TutorialIsRunning || MainUI.Instance.QuestButton.Animation.IsPlaying());

        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Summerrain);
        game.Grow(game.Fields[0]);
        Assert.True(TutorialManager.IsUnderWay(TutorialStep.Rainbow));

        // The rain lesson is under way but not complete at this point, so its button must be
        // hopping again after the restart.
        game.Restart();
        Assert.True(MainUI.Instance.SummerRainAnimation.IsPlaying(HudButton.BounceClip));
        game.Click(MainUI.Instance.SummerRainButton);
        game.Screen<UIRainbow>();
        Assert.False(MainUI.Instance.SummerRainAnimation.IsPlaying());
        Assert.True(TutorialManager.IsComplete(TutorialStep.Rainbow));
    }

    [Fact]
    public void A_refused_hand_in_lets_the_player_leave_the_quest()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2, 3001);
            // Tops the stock up to exactly what the quest asks for: with 5 needed and 2 in stock,
            // 3 are added. Handing the goods in would therefore leave no lettuce at all.
            player.Stock.Add(Lettuce, player.Config.Quests[3001].ProductsAmount[0] - player.Stock[Lettuce]);
            player.KnowAllLessons(but: [TutorialStep.QuestFinish]);
        });
        game.HearDialog("Tutorial_Quest_Finished_03_03_new");
        game.Click(MainUI.Instance.QuestButton);
        game.FollowFinger();
        game.KeepLastSeeds(Lettuce);

        // CloseDialog waits until the screen is no longer active, so this step fails if the lesson
        // still holds the player in the quest.
        game.CloseDialog(game.Screen<UIQuestDetail>());
        Assert.False(Manager.TutorialIsRunning);
    }

    [Fact]
    public void A_quest_handed_in_during_the_storage_lesson_still_ends_the_first_run()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2, 3001);
            player.Stock.Add(Lettuce, 10);
            // Two lessons are open at once, and the quest is handed in before the storage is
            // visited. Both closing pages are still owed at the end.
            player.KnowAllLessons(but: [TutorialStep.Storage, TutorialStep.QuestFinish]);
        });
        game.Click(MainUI.Instance.QuestButton);
        // Clicks the solve button itself and does not wait for a finger, as the hand-in happens
        // here outside its own lesson.
        game.Click(game.Screen<UIQuestDetail>().GetSolveButtonRect());
        game.WaitUntil(() => TutorialManager.IsQuiet);

        game.Click(MainUI.Instance.StorageButton);
        game.Wait(1);
        game.FollowFinger();
        game.HearDialog("Tutorial_Storage_02_04");

        // Another look into the storage plants nothing.
        game.Click(MainUI.Instance.StorageButton);
        game.Wait(1);
        game.CloseDialog(game.Screen<UIProductSelection>());
        Assert.True(TutorialManager.IsUnderWay(TutorialStep.Storage));
        game.Work(game.Fields[..5]);
        // The storage lesson finishes first, and only then comes the last page of the quest
        // lesson, long after the goods were handed in.
        game.HearDialog("Tutorial_Storage_02_05_new", "Tutorial_Quest_Finished_03_04_new");
        Assert.False(Manager.TutorialIsRunning);
    }

    [Fact]
    public void The_storage_lesson_waits_for_the_storage_and_leaves_every_other_picker_free()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 12);
            player.KnowAllLessons(but: [TutorialStep.Storage]);
        });
        game.WaitUntil(() => TutorialManager.IsUnderWay(TutorialStep.Storage));
        // The same picker serves several purposes. These are opened while the storage lesson is
        // waiting, and none of them may be taken for the storage.
        ProductSelectionType[] others =
            [ProductSelectionType.Donate, ProductSelectionType.MarketAdd, ProductSelectionType.MarketSearch, ProductSelectionType.ContractAdd];
        foreach (var use in others)
        {
            var picker = game.Open<UIProductSelection>(new ProductSelectionPopupData { SelectionType = use });
            // Gives the lesson time to seize the picker wrongly. If it did, the close that follows
            // would never finish.
            game.Wait(1);
            game.CloseDialog(picker);
        }

        game.Click(MainUI.Instance.StorageButton);
        game.Wait(1);
        Assert.NotNull(game.Pointed);

        // An error message takes the locked list away; it comes back free, and the lesson with it.
        GameManager.PopUpModule.OpenPopup(
            PopupTemplate.Of<UIError>(), new ErrorPopupData(), game.Find<UIProductSelection>().Layer, closeOthers: true);
        game.DismissError();
        game.Click(MainUI.Instance.StorageButton);
        game.Wait(1);
        game.FollowFinger();
        game.HearDialog("Tutorial_Storage_02_04");
    }

    [Fact]
    public void Only_the_lessons_own_quest_holds_the_player()
    {
        using var game = HandInLesson();
        var other = ConfigManager.Config.Quests.Values.First(quest => quest.QuestLine != 1);
        var screen = game.Open<UIQuestDetail>(new QuestDetailPopupData { QuestId = other.Id, QuestLineId = other.QuestLine });
        game.Wait(3);
        game.CloseDialog(screen);

        game.Click(MainUI.Instance.QuestButton);
        game.FollowFinger();
        game.WaitForPage("Tutorial_Quest_Finished_03_04_new");
    }

    [Fact]
    public void A_refused_hand_in_lets_the_player_out_of_the_lesson()
    {
        using var game = HandInLesson();
        game.Click(MainUI.Instance.QuestButton);
        // The refusal must be in place before the finger is followed, because that click sends the
        // hand-in.
        game.Network.Refuse("api/quest/complete", "last_seeds");
        game.FollowFinger();
        game.DismissError();
        game.CloseDialog(game.Screen<UIQuestDetail>());

        game.Network.Restore();
        game.Click(MainUI.Instance.QuestButton);
        // The second attempt goes straight to the button. The closing page after it shows that a
        // refusal does not cost the player the end of the lesson.
        game.Click(game.Screen<UIQuestDetail>().GetSolveButtonRect());
        game.WaitForPage("Tutorial_Quest_Finished_03_04_new");
    }

    [Fact]
    public void The_settings_are_shown_from_level_five_as_soon_as_nobody_speaks()
    {
        using var game = Play.AfterTutorial(player =>
        {
            // One level below the threshold, so the quiet after the wait shows that the lesson
            // does not start too early.
            player.StandAt(level: 4);
            player.KnowAllLessons(but: [TutorialStep.Settings]);
        });
        game.Wait(3);
        Assert.True(TutorialManager.IsQuiet);

        Manager.ShowDialog([new TutorialDialog { Text = "Start_01_01".Translate() }], requireClickblocker: true);
        game.HearDialog("Start_01_01");
        game.EarnXp(ConfigManager.Config.Levels[4].NeededXp);
        game.ClickText("Button_LevelUp", game.Screen<UILevelUp>());
        game.WaitUntilClosed<UILevelUp>();
        // The level is reached by now, but the finger is still down. The lesson has to stay silent
        // during the drag and may speak only after the release.
        game.DragOn(TimeSpan.FromSeconds(5));
        Assert.True(TutorialManager.IsQuiet);
        game.Release();
        game.HearDialog("Tutorial_Settings_15_01");
        // FollowFinger returns the node it clicked, so one call both opens the settings and proves
        // where the finger pointed.
        Assert.Same(MainUI.Instance.SettingsButton, game.FollowFinger());
        game.HearDialog("Tutorial_Settings_15_02");
        // Settings was the only lesson left open, so finishing it completes the whole tutorial.
        Assert.True(Manager.TutorialComplete);
    }

    [Fact]
    public void Lessons_that_come_due_together_do_not_talk_over_each_other()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 10);
            player.KnowAllLessons(but: [TutorialStep.Settings, TutorialStep.Park]);
        });
        game.HearDialog("Tutorial_Settings_15_01");
        game.FollowFinger();
        game.HearDialog("Tutorial_Settings_15_02");
        // The settings have to be closed first; the park lesson is expected to speak only
        // afterwards.
        game.CloseDialog(game.Screen<UISettings>());
        game.HearDialog("Tutorial_Park_15_01");

        // Nothing opens by itself between the words and the click that they ask for, unless the player does something else.
        game.WaitUntil(() => game.Pointed == MainUI.Instance.CityButton);
        // The finger is waiting for a click, which keeps the stage taken. After the long wait
        // without input it must be free again, although the finger was not followed.
        Assert.False(GameManager.IsStageFree);
        game.Wait(61);
        Assert.True(GameManager.IsStageFree);
    }

    [Fact]
    public void A_player_who_passes_the_settings_and_the_rain_by_hears_the_next_lesson()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 5);
            player.KnowAllLessons(but: [TutorialStep.Rainbow, TutorialStep.Settings, TutorialStep.Friends, TutorialStep.Park]);
        });
        game.HearDialog("Tutorial_Settings_15_01");
        game.WaitUntil(() => game.Pointed == MainUI.Instance.SettingsButton);
        Assert.False(GameManager.IsStageFree);
        // Unlocks the rain while the finger is still on the settings. The button starts to hop,
        // but the player ignores both and goes to the community instead.
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Summerrain);
        Assert.True(MainUI.Instance.SummerRainAnimation.IsPlaying(HudButton.BounceClip));
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Relationships);
        game.Click(MainUI.Instance.CommunityButton);
        game.HearDialog("Tutorial_Friends_10_01");
        game.FollowFinger();
        game.HearDialog("Tutorial_Friends_10_02");
        game.CloseDialog(game.Screen<UIUserSelection>());
        game.CloseDialog(game.Screen<UIFriends>());

        // The finger of a later lesson outlives the end of this one.
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.City);
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Park);
        game.HearDialog("Tutorial_Park_15_01");
        // Ends the older settings lesson while the park lesson is already pointing. The last wait
        // checks that the finger is on the city button again.
        game.Click(MainUI.Instance.SettingsButton);
        game.HearDialog("Tutorial_Settings_15_02");
        game.CloseDialog(game.Screen<UISettings>());
        game.WaitUntil(() => game.Pointed == MainUI.Instance.CityButton);
    }

    [Fact]
    public void No_page_is_lost_to_a_double_click_or_to_a_fading_bubble()
    {
        using var game = Play.AfterTutorial();
        // Gathers the keys in the order in which the pages' actions run, so a lost, repeated or
        // swapped page shows up in the final comparison.
        var read = new List<string>();
        Say("Start_01_01", "Start_01_02");
        var overlay = game.WaitForPage("Start_01_01");
        game.Click(overlay.BubbleButton);
        // Hits the bubble that the first click has already dismissed. It must not use up the
        // second page.
        game.Click(overlay.BubbleButton);

        ClickAway("Start_01_02");
        Say("Start_01_03");
        ClickAway("Start_01_03");
        // Skips while the bubble may still be fading from the click before, and new words follow
        // at once. Neither the page just read nor the next one may get lost.
        Manager.SkipDialog();
        Say("Start_01_04");
        game.Wait(2);
        game.HearDialog("Start_01_04");

        Assert.Equal(["Start_01_01", "Start_01_02", "Start_01_03", "Start_01_04"], read);
        // The dialogs asked for a click blocker, so a clickable field shows that it went away with
        // the last page.
        Assert.True(game.CanClick(game.Fields[0]));

        // Unlike HearDialog, this does not wait for the bubble to finish its animation, so the
        // next step runs into the fading.
        void ClickAway(string key) => game.Click(game.WaitForPage(key).BubbleButton);

        void Say(params string[] keys) => Manager.ShowDialog(
            [.. keys.Select(key => new TutorialDialog { Text = key.Translate(), Action = () => read.Add(key) })],
            requireClickblocker: true);
    }

    /// <summary>The first quest is ready, and its giver has just asked for the goods.</summary>
    private static Play HandInLesson()
    {
        // Not disposed here: the caller owns the game and has to hold it in a using.
        var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2, 3001);
            player.Stock.Add(Lettuce, 10);
            player.KnowAllLessons(but: [TutorialStep.QuestFinish]);
        });
        game.HearDialog("Tutorial_Quest_Finished_03_03_new");
        return game;
    }
}
