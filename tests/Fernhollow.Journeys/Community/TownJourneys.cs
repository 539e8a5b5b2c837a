/*
 * Plays through the town as a whole: its map, its buildings, the donations that open them and the
 * quests that begin there. The journeys enter with EnterTown or go straight to a building with
 * Visit, then compare what the screen shows with the state of the managers. Several restart the
 * game midway, which separates what is stored from what merely lived in the open screen. Player
 * levels are set before play begins, since they decide which buildings are open, for sale by
 * donation or grey.
 */
using Fernhollow.Engine.Drawing;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Premium.Bank;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Garden;

namespace Fernhollow.Journeys.Community;

public sealed class TownJourneys
{
    [Theory]
    [BothLayouts]
    public void The_town_keeps_its_names_and_zoom_and_gives_the_garden_back(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.User.Level = 12, landscape);
        var city = game.EnterTown();
        // While the town is open no garden is active; the wait after closing it checks the way
        // back.
        Assert.Equal(GardenType.None, GardenManager.Instance.ActiveGardenType);
        game.Snapshot(nameof(UICity), city.Map);

        var closedShop = game.Find<CityButtonData>(building => building.Feature == FeatureType.GeneralShop, city);
        city.Map.CenterOn(closedShop);
        game.Click(closedShop);
        game.AssertShows("City_GeneralShop".Translate());

        game.Click(city.ShowNamesButton);
        game.AssertShows("Museum".Translate());
        game.Zoom(city.Map, default, -20);
        // Zooming out by 20 stops at 0.5, and the later zoom by 20 the other way leaves the 1.25
        // that is expected after the restart.
        Assert.Equal(0.5f, city.Map.Zoom, 0.01f);
        game.Snapshot("UICity-far", city.Map);
        game.Zoom(city.Map, default, 20);
        game.Snapshot("UICity-near", city.Map);
        game.Click(city.CloseButton);
        // Both conditions count: the town must be closed and the fields back in play before the
        // restart.
        game.WaitUntil(() => GardenManager.Instance.AreFieldsInPlay && !game.IsOpen<UICity>());

        game.Restart();
        city = game.EnterTown();
        Assert.Equal(1.25f, city.Map.Zoom);
        // The button offers to hide the names, which shows that the choice to display them
        // outlived the restart.
        game.AssertShows("City_HideNames".Translate());
        game.LeaveTown();
    }

    [Fact]
    public void What_opens_in_play_wears_a_banner_until_the_first_visit()
    {
        // The 50 premium pay for completing the market's donation at once.
        using var game = Play.AfterTutorial(player => (player.User.Level, player.User.Money[CurrencyIds.Premium]) = (6, 50));
        var donation = game.Visit<UIDonation>(FeatureType.Market);
        Assert.Empty(New());
        game.Click(donation.DonateCompleteButton);
        game.WaitUntilClosed<UIDonation>();

        game.Restart();
        game.EnterTown();
        // The market became available through the donation, so after the restart it is the one
        // building with a banner.
        Assert.Equal([FeatureType.Market], New());
        game.Wait(2);
        game.Snapshot("UICity-banner");
        // This first visit takes the banner away. The restart below then proves that the visit was
        // stored and not just hidden on the open screen.
        game.CloseDialog(game.Visit<UIMarket>(FeatureType.Market));
        Assert.Empty(New());
        game.Restart();
        game.EnterTown();
        Assert.Empty(New());

        // Evaluated anew at each call from the buildings of the town screen, so the town must be
        // there whenever it is asked.
        IEnumerable<FeatureType> New() => game.Screen<UICity>().Buildings
            .Where(building => building.BanderoleObject.Active).Select(building => building.Feature);
    }

    [Fact]
    public void Five_taps_in_one_visit_find_the_hidden_quest()
    {
        using var game = Play.AfterTutorial(player =>
        {
            // The goods are in stock from the start, as nothing is grown before the quest is
            // solved.
            player.User.Level = 4;
            player.Stock.Add(1, 30);
            player.Stock.Add(3, 30);
        });
        // Four taps, a departure and four more make eight, yet the counter reads 4/5: leaving the
        // town starts the count again. One further tap in the same visit is the fifth and unlocks
        // the quest.
        game.TapStranger(4);
        game.LeaveTown();
        game.TapStranger(4);
        game.AssertShows("4/5");
        Assert.DoesNotContain(8, SubModule_Quest.Instance.ActualQuestLines.Keys);
        game.TapStranger(1);
        game.AssertShows("hiddenquest_unlocked".Translate());
        game.LeaveTown();

        game.Click(MainUI.Instance.QuestButton);
        game.Click<QuestEntry>(row => row.Quest?.Id == 3801, game.Screen<UIQuestMain>());
        var detail = game.Screen<UIQuestDetail>();
        game.Wait(1);
        game.Snapshot("quest-hidden");
        game.Click(detail.GetSolveButtonRect());
        game.WaitUntil(() => SubModule_Quest.Instance.ActualQuestLines[8].QuestId == 3802);
    }

    [Fact]
    public void The_biome_house_is_announced_a_level_ahead_and_its_story_starts_when_it_is_built()
    {
        // At level 8 the preview already pictures the house; the restart below lifts the player to
        // level 9, where its donation can be visited.
        using var game = Play.AfterTutorial(player => player.StandAt(level: 8, 3006));
        game.Click(MainUI.Instance.LevelPreviewButton);
        game.Find<Image>(image => image.Sprite?.Name == "Feature_BiomeHouse", game.Screen<UILevelPreview>());
        game.Snapshot("UILevelPreview-donation");

        game.Restart(player => (player.User.Level, player.User.Money[CurrencyIds.Premium]) = (9, 50));
        var screen = game.Visit<UIDonation>(FeatureType.BiomeHouse);
        Assert.DoesNotContain(7, SubModule_Quest.Instance.ActualQuestLines.Keys);
        game.Click(screen.DonateCompleteButton);
        game.WaitUntil(() => SubModule_Quest.Instance.ActualQuestLines.GetValueOrDefault(7)?.QuestId == 3501);
    }

    [Fact]
    public void A_building_opens_its_screen_collects_donations_or_says_why_it_is_grey()
    {
        // The biome house is already donated and the market is not, so the first opens its own
        // screen and the second its donation.
        using var game = Play.AfterTutorial(player =>
        {
            player.User.Level = 9;
            player.Donated(FeatureType.BiomeHouse);
        });
        Enter<UIBank>(FeatureType.Bank);
        Enter<UIPiggybank>(FeatureType.Piggybank);
        Enter<UIBiomeHouse>(FeatureType.BiomeHouse);
        Enter<UIDonation>(FeatureType.Market);
        Enter<UIGardenSelection>(FeatureType.GardenSelection);

        (FeatureType, string)[] locked =
            [(FeatureType.Mine, "level 24"), (FeatureType.Contracts, "level 12"), (FeatureType.Showcase, "Chapter 12")];
        foreach (var (feature, reason) in locked)
        {
            // No screen type is given here, because a locked building answers with a reason
            // instead of opening one.
            game.Visit(feature);
            game.AssertShows(reason);
            Assert.True(game.EnterTown().Building(feature).Picture.GreyScale);
        }

        // The type argument is the check: Visit must arrive at that very screen. Closing it lets
        // the next building be visited.
        void Enter<T>(FeatureType feature) where T : Screen => game.CloseDialog(game.Visit<T>(feature));
    }
}
