/*
 * Plays the dwarf, bee and monster plant houses through the client's own screens and checks what
 * the player's helpers, crops and coins come to. A journey arranges a player, opens a game that
 * `using` ends with the method, clicks, and waits for the model to follow before it asserts or
 * clicks on. Journeys about owned helpers start from `Collector`; the others arrange what they
 * need inline. Snapshots are taken on the way, so waits that precede them also settle what the
 * picture shows.
 */
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Houses;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Premium;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Core;
using Fernhollow.Server.MonsterPlants;

namespace Fernhollow.Journeys.MonsterPlants;

public sealed class HouseJourneys
{
    /// <summary>
    /// Boosting and levelling are done in this order so that the boost exists when the level is
    /// raised; a level-up on an unboosted dwarf could not show that it takes the boost with it.
    /// </summary>
    [Theory, BothLayouts]
    public void A_dwarf_is_boosted_and_then_levelled_which_takes_his_copy_and_his_boost(bool landscape)
    {
        using var game = Play.AfterTutorial(Collector, landscape);
        var coins = game.Coins;
        var house = game.Visit<UISingingDwarfHouse>(FeatureType.DwarfHouse);
        game.Snapshot(nameof(UISingingDwarfHouse));
        var row = game.ScrollUntil<HelperHouseEntry>(house.Rows, entry => entry.Helper?.Id == 1);
        var dwarf = row.Helper!;

        game.Click(row.ChargeButton);
        game.WaitUntil(() => dwarf.Boosts == 1);
        // The row is looked up again by its helper, so the click does not rely on the list keeping
        // the same row after the boost.
        game.Click(game.Find<HelperHouseEntry>(entry => entry.Helper == dwarf).LevelUpButton);
        game.WaitUntil(() => dwarf.Level == 2);

        // `Collector` gave one copy, so the level-up leaves 0. The balance was read before both
        // purchases, so they cost 400 + 1600 = 2000 coins together.
        Assert.Equal((0, 0, coins - 400 - 1600), (dwarf.Amount, dwarf.Boosts, game.Coins));
        // With no copy left the row's counter reads 0/2, and a click on it names the helper whose
        // cards are missing.
        game.Click("0/2", house);
        game.AssertShows("Collect more cards of Bodo first!");
    }

    [Theory, BothLayouts]
    public void A_house_hands_its_opener_one_choice_or_none_and_never_a_helper_in_use(bool landscape)
    {
        using var game = Play.AfterTutorial(Collector, landscape);
        // Both openings share this list through the callback, so it records how often the house
        // answers as well as what it answers.
        List<BeeData?> chosen = [];
        var pick = new BeeHousePopUpData { Callback = chosen.Add, UseCase = HelperUseCase.GuildContest };
        var house = game.Open<UIBeeHouse>(pick);
        game.Snapshot("UIBeeHouse-picking");
        // `Collector` has placed bee 1, which is why its row may not be selected while bee 2's
        // may.
        Assert.False(game.Find<HelperHouseEntry>(entry => entry.Helper?.Id == 1).SelectButton.Active);
        game.Click(game.Find<HelperHouseEntry>(entry => entry.Helper?.Id == 2).SelectButton);
        game.Click("Close", house);
        game.WaitUntilClosed<UIBeeHouse>();
        game.Click("Close", game.Open<UIBeeHouse>(pick));
        game.WaitUntilClosed<UIBeeHouse>();
        // The first opening yields bee 2 and the second, closed without a choice, yields null.
        // Exactly two items also mean that closing after a selection does not answer a second
        // time.
        Assert.Equal([2, null], chosen.Select(bee => bee?.BeeId));

        // The same rows serve the view without a choice.
        game.Visit<UIBeeHouse>(FeatureType.BeeHouse);
        game.Snapshot(nameof(UIBeeHouse));
        Assert.False(game.Shows("bee_already_placed".Translate()) || game.Shows("Helper_Select".Translate()));
        game.Click(game.Find<HelperHouseEntry>(entry => entry.Helper?.Id == 2).ChargeButton);
        // The boost is awaited on the bee received from the callback, so that object has to be the
        // one the house goes on updating.
        game.WaitUntil(() => chosen[0]!.Boosts == 1);
    }

    [Theory, BothLayouts]
    public void A_locked_plant_leads_to_its_quest_which_unlocks_it_for_upgrading(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.OpenChoirHouses();
                player.Grant(new RewardItem(RewardType.Product, ChoirVerbs.Carrot, 35));
            },
            landscape);
        var plants = Submodule_MonsterPlants.Instance;
        var house = game.Visit<UIMonsterPlantHouse>(FeatureType.MonsterHouse);
        // The garden button follows the plant's state: while the plant is locked it opens the
        // quest, and after the unlocking below it opens the garden selection.
        game.Click(house.GardenButton);
        game.Click("Close", game.Screen<UISpecialQuestDetail>());
        game.WaitUntilClosed<UISpecialQuestDetail>();
        game.Click(Carrots().LockedButton);
        var quest = game.Screen<UISpecialQuestDetail>();
        game.Wait(1);
        game.Snapshot(nameof(UISpecialQuestDetail));
        game.Click("Quest_SolveButton", quest);
        game.WaitUntilClosed<UISpecialQuestDetail>();
        game.WaitUntil(() => plants.OwnsFirstCrop);

        game.Click(Carrots().Prices.BuyButton);
        game.WaitUntil(() => plants.Crop(ChoirVerbs.Carrot)?.Level == 2);
        game.Wait(3);
        game.Snapshot(nameof(UIMonsterPlantHouse));
        game.Click(house.GardenButton);
        Assert.Equal("GardenSelection_MonsterPlants".Translate(), game.Screen<UIGardenSelection>().DropDownMenu.Choice);

        // Looking up quest 6002 after a restart is itself the check: the result is dropped, and
        // the step depends on the row being found.
        game.Restart();
        game.Click(MainUI.Instance.QuestButton);
        game.Find<QuestEntry>(row => row.Quest?.Id == 6002, game.Screen<UIQuestMain>());

        // Finds the row anew at each call, because the carrots are clicked both before and after
        // the quest changes their state.
        CropHouseEntry Carrots() => game.Find<CropHouseEntry>(row => row.ProductId == ChoirVerbs.Carrot, house);
    }

    /// <summary>
    /// The level alone is not enough: `OpenChoirHouses` is left out here, so the visit meets the
    /// donation's lock message.
    /// </summary>
    [Fact]
    public void Nobody_collects_for_the_dwarfs_house_before_the_first_monster_plant()
    {
        using var game = Play.AfterTutorial(player => player.StandAt(level: 23));
        game.Visit(FeatureType.DwarfHouse);
        game.AssertShows("Donation_Locked_By_MonsterPlant_1".Translate());
    }

    [Theory, BothLayouts]
    public void A_pack_shows_its_dwarfs_and_adds_them_to_the_roster(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.OpenChoirHouses();
                player.Wallet.Add(CurrencyIds.Money, 3000);
            },
            landscape);
        game.OpenShop(UIPremiumShop.BoosterTab);
        game.Click(game.Entry("DwarfPack").InfoButton);
        var information = game.Screen<UIDecorationBoosterInformation>();
        game.Snapshot("DwarfPack-information");
        game.Click("Close", information);
        game.WaitUntilClosed<UIDecorationBoosterInformation>();
        game.Click(game.Entry("DwarfPack").BuyButton);
        game.WaitUntil(() => game.Shows("OpenBooster_Hint".Translate()));
        game.Click("Chest", game.Screen<UIOpenBooster>());
        game.WaitUntil(() => game.Shows("OpenBooster_Close".Translate()));
        game.Snapshot("DwarfPack-opened");
        // No dwarfs are granted in this arrangement, unlike in `Collector`, so the three copies
        // counted over the whole roster are the pack's.
        Assert.Equal(3, Submodule_MonsterPlants.Instance.SingingDwarfs.Sum(dwarf => dwarf.Amount));
    }

    /// <summary>
    /// Grants one copy of each configured dwarf and bee, two of the conductor's reward and one of
    /// the beekeeper's. Bee 1 is marked as placed last, because it has to be owned before it can be
    /// fetched from the roster.
    /// </summary>
    private static void Collector(Player player)
    {
        player.OpenChoirHouses();
        player.Grant(player.Config.Dwarfs.Keys.Select(id => new RewardItem(RewardType.Dwarf, id, 1)));
        player.Grant(player.Config.Bees.Keys.Select(id => new RewardItem(RewardType.Bee, id, 1)));
        player.Grant(new RewardItem(RewardType.Dirigent, 1, 2), new RewardItem(RewardType.Beekeeper, 1, 1));
        player.BeeRoster.Owned(1).Placed = true;
    }
}
