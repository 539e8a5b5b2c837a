/*
 * Checks what the main display shows as the player's level, balances, quests, unlocks and stock
 * change. Most journeys arrange a player, then either click or change the client's managers
 * directly, and read the result from Hud. Changes made to the client alone leave the server
 * behind, so a journey must undo them or switch off the comparison of books. Icons and texts need
 * time to land or fade, hence the waits before many checks.
 */
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Journeys.Quests;
using Fernhollow.Server.Quests;

namespace Fernhollow.Journeys.Ui;

public class HudJourneys
{
    private const int Carrot = 1, Lettuce = 2;

    /// <summary>
    /// Asks for the instance at each use, so after a restart it yields the current display, where a
    /// stored reference could be out of date.
    /// </summary>
    private static MainUI Hud => MainUI.Instance;

    [Theory, BothLayouts]
    public void The_display_shows_level_and_balances_and_every_title_fits(bool landscape)
    {
        using var game = Play.AfterTutorial(player =>
        {
            (player.User.Level, player.User.Experience) = (14, player.Config.Levels[14].NeededXp / 2);
            player.User.Money[CurrencyIds.Money] = 123_456_789;
        }, landscape);
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Storage);
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Summerrain);
        game.Wait(1);

        Assert.Equal(("Level 14", "123,456,789"), (Hud.LevelText.Text, Hud.MoneyText.Text));
        // Half of the experience that level 14 needs was given above, so the bar stands in the
        // middle.
        Assert.Equal(0.5f, Hud.LevelPreviewButton.LevelSlider.Value, 0.01f);
        game.Snapshot(nameof(MainUI));

        foreach (var level in ConfigManager.Config.Levels.Keys)
        {
            Hud.LevelPreviewButton.Show(level, experience: 0);
            // One step lets the new title be laid out before it is measured.
            game.Step();
            Assert.False(Hud.LevelPreviewButton.TitleText.IsCutOff, Hud.LevelPreviewButton.TitleText.Text);
        }
    }

    [Theory, BothLayouts]
    public void A_grey_button_names_its_requirement_and_works_once_unlocked(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        game.Click(Hud.CommunityButton);
        game.Click(Hud.SummerRainButton);
        game.Wait(0.2);
        // Both locked buttons were clicked. The text tells the hint for the summer rain from the
        // one for the community button, which names level 11.
        var hint = game.Find<FlyingText>(text => text.Label.Text.Contains("Chapter 3"));
        Assert.True(hint.WorldBounds.Min.Y > Hud.QuestBubble.Slider.WorldBounds.Max.Y, "The hint lies over the quest's bar.");

        Assert.Equal((ButtonStyle.Grey, true), (Hud.CommunityButton.Style, Hud.CommunityButton.Icon.GreyScale));
        game.AssertShows("Level 11");
        game.AssertShows("Chapter 3");
        game.Snapshot("hud-locked");

        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Relationships);
        game.Click(Hud.CommunityButton);

        Assert.Equal((ButtonStyle.Blue, false), (Hud.CommunityButton.Style, Hud.CommunityButton.Icon.GreyScale));
        game.Screen<UIFriends>();
    }

    [Theory, BothLayouts]
    public void The_portrait_toggles_a_bubble_with_what_the_quest_still_needs(bool landscape)
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 2);
            player.Stock.Entry(Lettuce).Amount = 1;
        }, landscape);
        var bubble = Hud.QuestBubble;
        // The bubble first opens by itself. Clicking before it has closed again would shut it
        // instead of opening it.
        game.WaitUntil(() => bubble.Text.Length > 0 && !bubble.IsOpen);

        game.Click(bubble.AvatarButton);
        game.Wait(1);
        Assert.StartsWith("Gather:<br><br><sprite name=\"2\">  1 / ", bubble.Text);
        Assert.Equal((true, 0.1f), (bubble.IsOpen, bubble.Slider.Value));
        game.Snapshot("hud-quest");

        // Sets the text directly from the quest with the most products, to show the largest bubble
        // without having to reach that quest.
        bubble.Text = QuestGoalText.GetQuestBubbleText(
            new LineQuestPage(ConfigManager.Config.Quests.Values.MaxBy(quest => quest.Products.Length)!));
        game.Step();
        game.Snapshot("hud-longest-quest");

        game.Click(bubble.AvatarButton);
        Assert.False(bubble.IsOpen);

        // With 50 lettuces the quest is ready from the start. From here on the bubble is read
        // through Hud, since the local variable belongs to the display before the restart.
        game.Restart(player => player.Stock.Entry(Lettuce).Amount = 50);
        // Hiding has no lasting effect while a quest is ready: the bubble is open when it is
        // checked.
        Hud.HideQuestText();
        Hud.RefreshMoneyLevelUi();
        Assert.Equal((true, "100 %"), (Hud.QuestBubble.IsOpen, Hud.QuestBubble.Slider.Label.Text));
        game.AssertShows("All done!");
        Assert.True(Hud.QuestMarker.Active, "Nothing marks the quest that was ready when the game started.");

        // Each sound takes the next of the voices.
        var voice = SoundManager.Instance.PlayNormalSound(SoundName.Tab);
        QuestManager.Instance.CheckForQuestsReady();
        // The call returns the number of the voice used, and five voices take turns, so after 4
        // comes 0. Had the check above rung the bell, it would have taken voice + 1 and this sound
        // would be one further.
        Assert.True(SoundManager.Instance.PlayNormalSound(SoundName.Timer) == (voice + 1) % 5, "The bell rings for a quest that is marked.");
    }

    [Theory, BothLayouts]
    public void The_gnome_speaks_of_a_ready_quest_first_then_of_an_open_one_and_else_of_what_locks_the_next(bool landscape)
    {
        const int Tulips = 3013, Melons = 3207, Wager = 3301, Almanac = 3401, Radishes = 4006;
        using var game = Play.AfterTutorial(player =>
        {
            player.StandAt(level: 14, Tulips, Melons, Wager, Almanac);
            // Enough of both products makes a quest ready, and that message comes before the
            // others.
            player.Stock.Entry(3).Amount = player.Stock.Entry(Lettuce).Amount = 50;
            player.Quests.Daily = [new() { Id = "today", QuestId = Radishes, ValidUntil = player.Now.AddHours(1) }];
        }, landscape);
        Assert.Equal("QuestBubble_Quest_Complete".Translate(), Hud.QuestBubble.Text);

        // With fewer lettuces nothing is ready any more, so the bubble turns to a quest that is
        // open and still lacks something.
        game.Restart(player => player.Stock.Entry(Lettuce).Amount = 10);
        Assert.Contains("sprite name=\"103\"", Hud.QuestBubble.Text);

        game.Restart(player =>
        {
            player.Quests.Daily[0].Completed = true;
            // Moves each quest line to its first quest above level 14, and with the daily one
            // completed nothing is left to work on. First throws if a line has no such quest.
            foreach (var line in player.Quests.Lines.Values)
            {
                line.QuestId = player.Config.Quests.Values.First(quest => quest.QuestLine == line.QuestLine && quest.MinLevel > 14).Id;
            }
        });
        Hud.ShowQuestText(10);
        game.Wait(1);
        game.Snapshot("hud-quest-locked");
        Assert.Contains("Opens at level 15", Hud.QuestBubble.Text);
    }

    [Fact]
    public void Unlocks_put_a_badge_on_the_town_until_it_is_clicked()
    {
        using var game = Play.AfterTutorial();
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.City);
        Assert.True(Hud.CityNotificationMarker.Active);

        game.Click(Hud.CityButton);
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Summerrain);
        // The town has been entered by now, so a further unlock does not bring the badge back.
        Assert.False(Hud.CityNotificationMarker.Active);
    }

    [Fact]
    public void Experience_reaches_the_bar_when_its_star_lands()
    {
        using var game = Play.AfterTutorial(player => (player.User.Level, player.User.Experience) = (10, 0));
        // The experience is added to the client alone, so its books and the server's differ on
        // purpose.
        game.BooksMustAgree = false;
        var bar = Hud.LevelPreviewButton.LevelSlider;

        PlayerManager.Instance.AddXp(ConfigManager.Config.Levels[10].NeededXp / 2, Vector2.Zero, showParticles: true);
        game.Wait(0.5);
        // Half a second in, the star is still flying and the bar shows 0.05, its reading at zero
        // experience.
        Assert.Equal(0.05f, bar.Value);

        game.WaitUntil(() => game.FindAll<FlyingIcon>().Count == 0);
        Assert.Equal(0.5f, bar.Value, 0.01f);
    }

    [Fact]
    public void A_harvest_flies_to_the_storage_button_whose_bar_rises()
    {
        using var game = Play.AfterTutorial(Garden.FieldJourneys.Seasoned);
        game.Work(game.Fields[0..12]);
        game.WaitUntilRipe();
        // Read when the crop is ripe but not yet gathered, so the rise can only come from the
        // harvest below.
        var before = Hud.StorageButton.Bar.Value;

        game.Work(game.Fields[0..12]);
        // First an icon must be seen over the button, which proves where it flies. Then all have
        // to land before the bar is compared.
        game.WaitUntil(() => game.FindAll<FlyingIcon>().Exists(icon => Hud.StorageButton.WorldBounds.Contains(icon.WorldCenter)));
        game.WaitUntil(() => game.FindAll<FlyingIcon>().Count == 0);

        Assert.True(Hud.StorageButton.Bar.Value > before);
    }

    [Theory, BothLayouts]
    public void The_storage_button_follows_the_stock_and_a_full_storage_leaves_one_short_note(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Storage);
        var stock = game.User.Products[Carrot];
        // The stock is overwritten below to try both ends of the bar, and this amount is put back
        // afterwards so that the client agrees with the server again.
        var held = stock.Amount;

        stock.Amount = 0;
        MainUI.RefreshStorageButton();
        Hud.SetupButtons();
        Assert.Equal((ButtonStyle.Red, 0), (Hud.StorageButton.Style, Hud.StorageButton.Bar.Value));

        // The capacity depends on the product and its storage level, so exactly this amount fills
        // the bar to 1.
        stock.Amount = ConfigManager.Config.OrderedStorage[Carrot][stock.Level].Capacity;
        MainUI.RefreshStorageButton();
        Assert.Equal((ButtonStyle.Green, 1), (Hud.StorageButton.Style, Hud.StorageButton.Bar.Value));
        stock.Amount = held;

        Hud.StorageFull(Carrot);
        game.Wait(2);
        game.Snapshot("hud-storage-full");
        // Comes two seconds after the first note. The text is gone 1.1 seconds later, so a
        // repeated call does not make the note stay for another full term.
        Hud.StorageFull(Lettuce);
        game.AssertShows("Your storage is full!");
        game.Wait(1.1);
        Assert.False(game.Shows("Your storage is full!"));
    }
}
