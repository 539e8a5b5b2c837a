/*
 * Leads a new player through the first lessons, once straight through and once with the game
 * closed at each new moment. The straight run is split into steps that share the one running game
 * and build on each other's fields, stock and level, so their order cannot change. The interrupted
 * run lets Pupil choose each move and restarts whenever it meets a moment for the first time. Both
 * compare the saved lessons with s_firstRun, so a new lesson has to be added there.
 */
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Quests.Tutorial.Overlay;
using Fernhollow.Game.Services.Preferences;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Services;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Garden;
using static Fernhollow.Game.Quests.Tutorial.TutorialStep;

namespace Fernhollow.Journeys.Quests.Tutorial;

public sealed class FirstRunJourneys
{
    private const int Carrot = 1, Lettuce = 2;

    /// <summary>
    /// In the order in which they are learned. The daily login stands last, and the interrupted run
    /// cuts it off with [..^1].
    /// </summary>
    private static readonly TutorialStep[] s_firstRun =
        [Plant, Water, Harvest, Customer, Level, TutorialStep.Quest, Storage, QuestFinish, DailyLogin];

    [Theory, BothLayouts]
    public void A_new_player_is_led_from_the_name_to_the_daily_gift(bool landscape)
    {
        using var game = Play.NewPlayer(landscape);
        game.ChooseName();
        LearnToGarden(game);
        LearnToSell(game);
        ReachLevelTwo(game);
        LearnOfQuests(game);
        LearnOfTheStorage(game);
        HandInTheQuest(game);

        game.CollectDailyGift();
        game.HearDialog("Tutorial_Quest_19_01_new", "Tutorial_Quest_19_02_new");
        Assert.True(MainUI.Instance.QuestMarker.Active);
        // The whole run sends a single call for its lessons.
        Assert.Single(game.Network.Calls, call => call.StartsWith("api/user/tutorial"));

        game.Restart();
        // Time for any lesson or dialog that would wrongly start again after the restart.
        game.Wait(10);
        Assert.Equal(s_firstRun, game.SavedLessons);
        Assert.True(TutorialManager.IsQuiet);
        Assert.False(TutorialManager.Instance.TutorialIsRunning);
    }

    // A restart loses the rest of what was being said, so each run meets other moments: the second spares the pages.
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Closing_the_game_at_any_moment_traps_nobody_and_repeats_no_reward(bool alsoAtPages)
    {
        using var game = Play.NewPlayer();
        var (pupil, met) = (new Pupil(game), new HashSet<string>());
        // Ends when the pupil has graduated. The limit of 600 moves turns a player who is stuck
        // into a failure that names the moment.
        for (var moves = 0; !pupil.HasGraduated; moves++)
        {
            var (moment, move) = pupil.NextMove();
            Assert.True(moves < 600, $"The player is stuck at {moment}.");
            // Add is true only the first time, so a moment is interrupted once and then played on.
            // While pages are spared, the moment is not recorded either and can still be
            // interrupted after them.
            if ((alsoAtPages || !TutorialManager.Instance.SpeechbubbleActive()) && met.Add(moment))
            {
                // The server grants a level's rewards at once, the client only when they are collected.
                game.BooksMustAgree = !game.IsOpen<UILevelUp>();
                game.Restart();
                game.BooksMustAgree = true;
            }
            else
            {
                move();
            }
        }

        // Makes sure that the run has really interrupted each of these lessons, by the lesson's
        // name at the start of a moment.
        Assert.All(s_firstRun[..^1], lesson => Assert.Contains(met, moment => moment.StartsWith($"{lesson}:")));
        // Compared in sorted order, because restarts may change which lesson is finished first.
        Assert.Equal(s_firstRun[..^1].Order(), game.SavedLessons.Where(lesson => lesson != DailyLogin).Order());
        // However often the game was closed, the reward and the quest were each booked once.
        Assert.Equal([1], game.User.Rewards);
        Assert.Single(game.Network.Calls, "api/user/reward");
        Assert.Single(game.Network.Calls, "api/quest/complete");
        Assert.Equal(alsoAtPages ? 0 : 1, game.Network.Calls.Count(call => call == "api/garden/summerstorm"));
    }

    private static void LearnToGarden(Play game)
    {
        game.HearDialog("Start_01_01", "Start_01_02", "Start_01_03");
        game.Snapshot(nameof(UITutorialOverlay));
        // The fields are closed to the player while the introduction is still being told.
        Assert.False(game.CanClick(game.Fields[0]));
        game.HearDialog("Start_01_04", "Start_01_05", "Start_01_06", "Start_01_07", "Start_01_08", "Tutorial_01_01");

        // A free field outside the first six, which have the ids 0 to 5. Working on it must have
        // no effect during the lesson.
        var stray = game.Fields[FieldManager.GetAllFreeFields().First(id => id > 5)];
        game.Work(stray);
        Assert.Equal(FieldState.Empty, stray.FieldState);

        // The hint stays up while the row is sown, and must not be in the way.
        game.WaitForPage("Tutorial_Plant_01_03");

        // Nor on the way to a garden that the player has on another computer.
        game.Click(MainUI.Instance.SettingsButton);
        var settings = game.Screen<UISettings>();
        Assert.False(game.Shows("Tutorial_Plant_01_03".Translate()));
        game.CloseDialog(settings);
        game.WaitForPage("Tutorial_Plant_01_03");
        game.Wait(1.5);
        game.Snapshot("tutorial-plant");
        // The same call does what the fields need next: it sows here, waters after the next page,
        // and harvests at the end.
        game.Work(game.Fields[..6]);
        game.HearDialog("Tutorial_Water_01_04");
        game.Work(game.Fields[..6]);
        game.HearDialog("Tutorial_Water_01_06");
        game.WaitUntil(() => game.Fields[..6].All(field => field.FieldState == FieldState.Finished), seconds: 3);
        // Nobody comes to buy before the first harvest.
        Assert.Empty(game.Customers);
        var carrots = game.Stock(Carrot);
        game.Work(game.Fields[..6]);
        // Six fields bring two carrots each.
        Assert.Equal(carrots + 12, game.Stock(Carrot));
    }

    private static void LearnToSell(Play game)
    {
        game.HearDialog("Tutorial_01_10");
        game.WaitForPage("Tutorial_Customer_01_11_new");
        game.Snapshot("tutorial-customer");
        game.HearDialog("Tutorial_Customer_01_11_new");

        // However long the player takes, nobody else comes before the first sale.
        game.Wait(SubModule_Customer.Instance.SecondsToNextCustomer + 2);
        Assert.Single(game.Customers);
        game.FollowFinger();
        game.WaitForPage("Tutorial_Customer_01_12");
        game.Snapshot("tutorial-order");
        game.HearDialog("Tutorial_Customer_01_12");
        game.FollowFinger();
        game.ClickText("skip", game.Screen<UICustomerReward>());
        game.HearDialog(
            "Tutorial_Customer_01_15_new", "Tutorial_Customer_01_16_new", "Tutorial_Customer_01_17_new", "Tutorial_Customer_01_18_new");
        // After the lesson customers come again, and no two of them look alike.
        Assert.NotEmpty(game.Customers);
        Assert.Distinct(game.Customers.Select(customer => customer.CustomerSkin.Id));
    }

    private static void ReachLevelTwo(Play game)
    {
        game.AssertShows("QuestBubble_Tutorial_Level".Translate());
        // Growing on up to eleven free fields brings the experience that is missing for level 2.
        game.Grow([.. FieldManager.GetAllFreeFields().Take(11).Select(id => game.Fields[id])]);
        game.ClickText("Button_LevelUp", game.Screen<UILevelUp>());
    }

    private static void LearnOfQuests(Play game)
    {
        game.HearDialog("Tutorial_Quest_03_01_new", "Tutorial_Quest_03_02_new");
        game.Snapshot("tutorial-quest-button");
        // FollowFinger returns what it clicked, which shows that the finger pointed at the quest
        // button and not elsewhere.
        Assert.Same(MainUI.Instance.QuestButton, game.FollowFinger());
        game.WaitForPage("Tutorial_Quest_03_03_new");
        game.Snapshot("tutorial-quest");
        game.HearDialog("Tutorial_Quest_03_03_new", "Tutorial_Quest_03_04_new");
        // The lesson closes the screen itself after its last page.
        game.WaitUntilClosed<UIQuestDetail>();
    }

    private static void LearnOfTheStorage(Play game)
    {
        Assert.True(MainUI.Instance.StorageAnimation.IsPlaying(HudButton.BounceClip));
        // Taken once, before anything is sown. Later slices refer to the same fields even when
        // these are no longer free.
        var free = FieldManager.GetAllFreeFields().ConvertAll(id => game.Fields[id]);
        game.Work(free[6..]);
        // Two fields are worked on after the rest. One of them, free[4], is harvested below before
        // the storage is opened again.
        game.Work(free[4..6]);
        game.Click(MainUI.Instance.StorageButton);
        game.HearDialog("Tutorial_Storage_02_03");
        game.CloseDialog(game.Screen<UIProductSelection>());
        game.WaitUntilRipe();
        game.Work(free[4]);

        game.Click(MainUI.Instance.StorageButton);
        game.Wait(1);
        game.Snapshot("tutorial-storage");
        var discardable = game.FindAll<OneLineButton>().Where(row => row.DeleteButton.ActiveInScene);
        // Carrots alone may be thrown away here, so the player cannot lose the lettuce the quest
        // needs.
        Assert.Equal([Carrot], discardable.Select(row => row.GetProductInformation()?.Id));

        // The list is locked with the lettuce in view, its bar too.
        game.Click(game.Find<ScrollBar>());
        // The click on the bar must not have moved the list away from the row the finger points
        // at.
        game.FollowFinger();
        game.HearDialog("Tutorial_Storage_02_04");
        // Five fields are sown again, the one just harvested among them, and the same five are
        // harvested at the end of the lesson.
        game.Work(free[..5]);
        game.HearDialog("Tutorial_Storage_02_05_new");
        game.WaitUntilRipe();
        game.Work(free[..5]);
    }

    private static void HandInTheQuest(Play game)
    {
        game.HearDialog("Tutorial_Quest_Finished_03_03_new");
        Assert.True(MainUI.Instance.QuestButton.Animation.IsPlaying(HudButton.BounceClip));
        var lettuce = game.Stock(Lettuce);
        game.Click(MainUI.Instance.QuestButton);
        game.Wait(3);
        game.Snapshot("tutorial-hand-in");
        game.FollowFinger();
        game.WaitForPage("Tutorial_Quest_Finished_03_04_new");
        // The quest takes 12 lettuces, and they are gone from the stock by the time this page
        // appears.
        Assert.Equal(lettuce - 12, game.Stock(Lettuce));
        game.HearDialog("Tutorial_Quest_Finished_03_04_new");
        game.Screen<UIDailyLogin>();
    }
}
