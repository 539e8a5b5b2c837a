/*
 * Plays the snails' production from the first licence to the paid drops, and the choice of snails
 * while the server answers slowly or refuses. The first test raises a product in the production
 * house, buys the garden, harnesses two wagons and ends the run after a restart. The second starts
 * from a finished late profile and deals only with placing snails. Both reach the yard through
 * EnterYard and judge the result by the wagons, the stock and the client module.
 */
using Fernhollow.Game.Attractions.Production;
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;
using static Fernhollow.Journeys.Attractions.CreatureVerbs;

namespace Fernhollow.Journeys.Attractions;

public sealed class ProductionJourneys
{
    private const int SnailDrops = 3;

    private static SubModule_SnailProduction Module => SubModule_SnailProduction.Instance;

    [Theory, BothLayouts]
    public void A_run_pays_the_drops_shown_for_what_it_made_whatever_is_selected_by_then(bool landscape)
    {
        using var game = Play.AfterTutorial(Distiller, landscape);
        var house = game.Visit<UISnailProductionHouse>(FeatureType.SnailProductionHouse);
        // The locked row leads to a quest; only when that is solved can coins raise the product to
        // level 2.
        game.Click(Row().LockedButton);
        game.SolveShownQuest();
        game.Click(Row().CoinButton);
        game.WaitUntil(() => Module.GetOwnedSnailProductionDrop(Lettuce)?.Level == 2);
        game.Wait(3);
        game.Snapshot(nameof(UISnailProductionHouse));
        game.Click(house.GardenButton);
        game.BuyTendedGarden(GardenType.SnailProduction);

        var works = game.EnterYard<UISnailProduction>(GardenType.SnailProduction, SnailGarden);
        FieldManager.ChangeSelectedSnailProductionProduct(Lettuce);
        // No team is harnessed yet, so the start must be answered with a notice and begin nothing.
        game.Click(works.StartButton);
        game.AssertShows("snailProduction_noWagon_description".Translate(), game.Screen<UIInfoPopup>());
        game.ClickText("okay", game.Screen<UIInfoPopup>());
        game.WaitUntilClosed<UIInfoPopup>();
        game.Click(works.Wagons[1].UnlockButton);
        game.WaitUntil(() => works.Wagons[1].Team.Active);
        game.Harness(works.Wagons[0].Team, snailId: 1, dwarfId: 1);
        game.Snapshot("UISnailProduction-idle");
        game.Harness(works.Wagons[1].Team, snailId: 2, dwarfId: 2);
        game.Click(works.StartButton);
        game.WaitUntil(() => works.Wagons[0].Team.BoostButton.Active);
        // Only the first wagon is fed, which is why its snail is expected ahead and why the meal
        // counts once in the sum.
        game.Click(works.Wagons[0].Team.BoostButton);
        game.Wait(4);
        Assert.True(works.Wagons[0].Team.Shift.X > 150, "the snail that was fed runs ahead");
        game.Snapshot(nameof(UISnailProduction));
        game.Click(MainUI.Instance.SummerRainButton);
        game.CallStorm();

        game.Restart(away: TimeSpan.FromHours(3));
        works = game.EnterYard<UISnailProduction>(GardenType.SnailProduction, SnailGarden);
        game.Click(MainUI.Instance.StorageButton);
        // Strawberry is selected while the lettuce run is still open; the run must go on paying
        // lettuce.
        game.Click("Strawberry", game.Screen<UIProductSelection>());
        game.WaitUntilClosed<UIProductSelection>();

        // Three hours and ten minutes of rain at 6 + 10 + 12 points, and 100 for the meal.
        game.AssertShows("54", works);
        // The button that began the run now ends it and brings up the result.
        game.Click(works.StartButton);
        Assert.Equal(new(54, IsNewHighscore: true), game.Screen<UISnailProductionFinish>().Data);
        game.Wait(3);
        game.Snapshot(nameof(UISnailProductionFinish));
        // 190 minutes at 28 points make 5320, and the meal's 100 bring 5420. The 54 drops are the
        // full hundreds in that, and the highscore keeps the whole sum. Strawberry gets none,
        // although it is selected.
        Assert.Equal((54, 0, 5420),
            (game.Drops(Lettuce, SnailDrops), game.Drops(Strawberry, SnailDrops), Module.GetSnailProductionHighscore(Lettuce)));

        // Looks the row up anew at each call, as the quest and the purchase change it in between.
        SnailProductionHouseEntry Row() => game.Find<SnailProductionHouseEntry>(row => row.ProductId == Lettuce);
    }

    [Fact]
    public void A_snail_at_work_is_not_offered_again_on_a_slow_line_and_a_refused_one_restarts_nothing()
    {
        using var game = Play.AfterTutorial(LateProfile.Arrange);
        var wagons = game.EnterYard<UISnailProduction>(GardenType.SnailProduction, SnailGarden).Wagons;
        // Only the overview is held back, by five seconds. Placing a snail is answered at once, so
        // for a while the client must know by itself that snail 1 is taken.
        game.DelayAnswers(() => game.Network.Calls[^1].EndsWith("overview") ? 5 : 0);
        Choose(wagons[0], snailId: 1);
        game.WaitUntil(() => wagons[0].Team.SnailId == 1);
        game.Click(wagons[1].Team.SnailAddButton);
        Assert.False(Row(1).SelectButton.ActiveInScene);
        game.CloseDialog(game.Screen<UISnailHouse>());

        game.Network.Refuse(ApiCalls_SnailProduction.PlaceSnail.Path, "snail_already_placed");
        // The house closes although the placing is refused, so Choose returns before the error is
        // dealt with.
        Choose(wagons[1], snailId: 2);
        game.ClickText("Button_OkayErrorPopup", game.Screen<UIError>(seconds: 20));
        game.Network.Restore();
        // The same wagon objects are used after the error, which holds only if the yard was not
        // built anew.
        Choose(wagons[1], snailId: 2);
        game.WaitUntil(() => wagons[1].Team.SnailId == 2);

        SnailHouseEntry Row(int snailId) =>
            game.ScrollUntil<SnailHouseEntry>(game.Screen<UISnailHouse>().Rows, row => row.SnailId == snailId);

        // Returns as soon as the house has closed, which may be before the snail is placed;
        // callers that need it wait for Team.SnailId.
        void Choose(SnailProductionWagon wagon, int snailId)
        {
            game.Click(wagon.Team.SnailAddButton);
            game.Click(Row(snailId).SelectButton);
            game.WaitUntilClosed<UISnailHouse>();
        }
    }

    /// <summary>
    /// Gives two racers for the two wagons, lettuce in stock, and strawberry as a second product to
    /// switch to during the run.
    /// </summary>
    private static void Distiller(Player player)
    {
        player.Prosper();
        player.OwnRacers(1, 2);
        player.Stock.Add(Lettuce, 20);
        player.Grant(new RewardItem(RewardType.SnailProduction, Strawberry, 1));
    }
}
