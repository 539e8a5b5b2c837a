using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Premium.Bank;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Ui.Screens;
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
        Assert.Equal(GardenType.None, GardenManager.Instance.ActiveGardenType);
        game.Snapshot(nameof(UICity), city.Map);

        game.Click(city.ShowNamesButton);
        game.AssertShows("Museum".Translate());
        game.Zoom(city.Map, default, -20);
        Assert.Equal(0.5f, city.Map.Zoom, 0.01f);
        game.Snapshot("UICity-far", city.Map);
        game.Zoom(city.Map, default, 20);
        game.Snapshot("UICity-near", city.Map);
        game.Click(city.CloseButton);
        game.WaitUntil(() => GardenManager.Instance.AreFieldsInPlay && !game.IsOpen<UICity>());

        game.Restart();
        city = game.EnterTown();
        Assert.Equal(1.25f, city.Map.Zoom);
        game.AssertShows("City_HideNames".Translate());
        game.LeaveTown();
    }

    [Fact]
    public void A_building_opens_its_screen_collects_donations_or_says_why_it_is_grey()
    {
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

        (FeatureType, string)[] locked = [(FeatureType.Mine, "level 24"), (FeatureType.Contracts, "level 12"), (FeatureType.Showcase, "Chapter 12")];
        foreach (var (feature, reason) in locked)
        {
            game.Visit(feature);
            game.AssertShows(reason);
            Assert.True(game.EnterTown().Building(feature).Picture.GreyScale);
        }

        Assert.All(CitySite.Working, site => Assert.True(
            ConfigManager.Config.DonationLevels.ContainsKey(site.Feature) ^ ConfigManager.Config.GetDataFeatureUnlock(site.Feature) is not null,
            $"{site.Feature} needs either a donation or an unlock rule."));

        void Enter<T>(FeatureType feature) where T : Screen => game.CloseDialog(game.Visit<T>(feature));
    }
}
