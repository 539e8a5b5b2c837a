/*
 * Checks moves between gardens, town and park when answers are slow or refused, or when the game
 * is paused elsewhere. LateProfile arranges the player, and StartInContest adds a contest so that
 * each entry in Gardens.Kinds has an owned garden to go to. A test starts a move, in places
 * without waiting for it to end, and then looks at the place in view, the active garden or its
 * fields to see where the player ended up.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Park;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Park;
using Fernhollow.Journeys.RandomInput;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;
using Fernhollow.Server.Garden;

namespace Fernhollow.Journeys.Garden;

/// <summary>Getting from one place to another: gardens of every kind, town and park.</summary>
public sealed class PlaceJourneys
{
    private const int Home = 2000, Carrot = 1;

    private static GardenManager Gardens => GardenManager.Instance;

    [Fact]
    public void Of_two_places_asked_for_on_a_slow_line_only_the_later_one_comes_into_view()
    {
        using var game = StartInContest();
        game.DelayAnswers(() => 1.2);
        (string Name, Action Go)[] ways =
        [
            .. Gardens.Kinds.Select(kind => ($"{kind.Type}", (Action)(() => kind.GoTo(kind.FirstOwned!.Value)))),
            ("Park", () => ParkManager.Instance.EnterPark(1)),
            ("Town", UICity.Open),
        ];
        // Every ordered pair of different places is tried in one game, so a pair starts from
        // wherever the previous one ended.
        foreach (var (first, second) in from first in ways from second in ways where first != second select (first, second))
        {
            first.Go();
            // Answers take 1.2 seconds, so at 0.7 the second place is asked for about half a
            // second before the first answer is due.
            game.Wait(0.7);
            second.Go();
            game.WaitUntil(() => Whereabouts.Instance.Awaited is null && game.IsPlaying, 20);
            // The extra 3 seconds give a late first answer time to show itself, either by
            // replacing the second place or by adding another scene.
            game.Wait(3);
            var place = Whereabouts.Instance.InView switch { GardenKind kind => $"{kind.Type}", UICity => "Town", _ => "Park" };
            Assert.Equal((second.Name, 1), (place, game.ScenesInView.Count));
        }
    }

    [Fact]
    public void The_garden_left_behind_takes_no_clicks_while_the_next_is_long_in_coming()
    {
        using var game = Play.AfterTutorial(LateProfile.Arrange);
        game.DelayAnswers(() => 1.2);
        Gardens.ChangeHerbGarden();
        game.Wait(0.7);
        Assert.False(game.CanClick(game.Fields[0]));
        game.AssertShows("PleaseWait_1".Translate());
        game.WaitUntil(() => Gardens.ActiveGardenType == GardenType.Herb);
        Assert.True(game.CanClick(game.Fields[0]));
    }

    [Fact]
    public void The_display_offers_what_belongs_to_the_garden_whatever_changes()
    {
        using var game = StartInContest();
        var display = MainUI.Instance;
        foreach (var kind in Gardens.Kinds)
        {
            kind.GoTo(kind.FirstOwned!.Value);
            game.WaitUntil(() => Gardens.ActiveKind == kind && game.IsPlaying);
            var before = (display.StorageButton.Icon.Sprite, display.StorageButton.Enabled);
            game.User.BoostFields++;
            SubModule_Product.Instance.AddProductAmount(Carrot, 1);
            // The boost and the carrot were added from code without telling the server, so the
            // check that both sides agree is switched off. Neither change may alter the storage
            // button.
            game.BooksMustAgree = false;
            display.Refresh();
            Assert.Equal(before, (display.StorageButton.Icon.Sprite, display.StorageButton.Enabled));
            Assert.Equal(kind.Type is GardenType.Normal or GardenType.Herb, display.BoostFieldsButton.Active);
        }
    }

    [Fact]
    public void Rain_that_was_bought_in_the_mine_leaves_the_crops_at_home_alone()
    {
        using var game = Play.AfterTutorial(player =>
        {
            LateProfile.Arrange(player);
            // With three hours to ripen, the crop is still growing when the test ends, so its end
            // time would move if the rain reached it.
            player.Garden(Home).Plots[0].Crop = new Crop { ProductId = Carrot, PlantedAt = player.Now, RipeAt = player.Now.AddHours(3) };
        });
        var ripeAt = game.Fields[0].GetEndTime();
        game.EnterTown();
        Gardens.RainTargets.Single(target => target.RainType == SummerrainType.Mine).SpawnRain();
        game.LeaveTown();
        game.Wait(30);
        Assert.Equal(ripeAt, game.Fields[0].GetEndTime(), TimeSpan.FromSeconds(2));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_refused_garden_leads_back_to_where_the_player_was(bool fromTown)
    {
        using var game = Play.AfterTutorial(LateProfile.Arrange);
        game.Network.Refuse(ApiCalls_DwarfHealer.LoadGarden.Path, "not_available");
        // From town the error is confirmed and the town left by hand; from the garden the test
        // only waits. Both ways must end at Home with its fields in play and a single scene.
        if (fromTown)
        {
            game.EnterTown();
            Gardens.ChangeHerbGarden();
            game.ClickText("Button_OkayErrorPopup", game.Screen<UIError>());
            game.LeaveTown();
        }
        else
        {
            Gardens.ChangeHerbGarden();
        }

        game.WaitUntil(() => Gardens.AreFieldsInPlay && Gardens.ActualGardenId == Home);
        Assert.Single(game.ScenesInView);
    }

    [Fact]
    public void The_way_to_a_plant_ends_in_a_bed_that_takes_it_and_another_bed_says_where_it_grows()
    {
        using var game = Play.AfterTutorial(LateProfile.Arrange);
        var plant = ConfigManager.Config.Products.Values.First(product => product.Biome != GardenManager.FirstBiome);
        game.EnterTown();
        Gardens.GoToPlant(plant);
        game.WaitUntilClosed<UICity>();
        // The test selects no crop: GoToPlant has to choose both a garden whose biome takes the
        // plant and the plant itself, so that working field 3 plants it.
        game.Work(game.Fields[3]);
        Assert.Equal(plant.Id, game.Fields[3].GetPlantedProduct());

        // Carrots grow in Meadow, not in this garden's biome. The click must say so and leave the
        // field empty, which GetPlantedProduct reports as -1.
        FieldManager.ChangeSelectedProduct(Carrot);
        game.Click(game.Fields[4]);
        game.AssertShows("field_other_landscape".TranslateFormatted("productName_1".Translate(), "Meadow".Translate()));
        Assert.Equal(-1, game.Fields[4].GetPlantedProduct());
    }

    [Fact]
    public void A_pause_elsewhere_does_not_touch_the_bed_left_behind()
    {
        using var game = Play.AfterTutorial(player =>
        {
            LateProfile.Arrange(player);
            player.Garden(Home).Plots[0].Block(FieldBlockedState.BlockedStump, player.Now, key: 1);
        });
        game.PayRemoval(game.Fields[0], CurrencyIds.Money);
        game.EnterChoir(ChoirVerbs.MonsterGarden);
        game.Minimise(TimeSpan.FromHours(4));
        // There is no assertion here: the journey fails only if something throws, for instance
        // while the game runs on for these 5 seconds after the four-hour pause.
        game.Wait(5);
    }

    /// <summary>The late player during a contest, and so with a garden of every kind.</summary>
    private static Play StartInContest()
    {
        var game = Play.AfterTutorial(LateProfile.Arrange, data: ContestVerbs.Only(ParkContestType.garden));
        game.ReadEventNews();
        // Checking this here lets the tests read FirstOwned without a null check. The caller owns
        // the returned game and has to dispose it.
        Assert.All(Gardens.Kinds, kind => Assert.NotNull(kind.FirstOwned));
        return game;
    }
}
