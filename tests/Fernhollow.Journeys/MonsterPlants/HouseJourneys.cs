using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Core;
using Fernhollow.Server.MonsterPlants;

namespace Fernhollow.Journeys.MonsterPlants;

public sealed class HouseJourneys
{
    [Theory, BothLayouts]
    public void A_dwarf_is_boosted_and_then_levelled_which_takes_his_copy_and_his_boost(bool landscape)
    {
        using var game = Play.AfterTutorial(Collector, landscape);
        var coins = game.Coins;
        var house = game.Open<UISingingDwarfHouse>(new SingingDwarfHousePopUpData());
        game.Snapshot(nameof(UISingingDwarfHouse));
        var row = game.ScrollUntil<HelperHouseEntry>(house.Rows, entry => entry.Helper?.Id == 1);
        var dwarf = row.Helper!;

        game.Click(row.ChargeButton);
        game.WaitUntil(() => dwarf.Boosts == 1);
        game.Click(game.Find<HelperHouseEntry>(entry => entry.Helper == dwarf).LevelUpButton);
        game.WaitUntil(() => dwarf.Level == 2);

        Assert.Equal((0, 0, coins - 400 - 1600), (dwarf.Amount, dwarf.Boosts, game.Coins));
        game.Click("0/2", house);
        game.AssertShows("Collect more cards of Bodo first!");
    }

    [Theory, BothLayouts]
    public void A_house_hands_its_opener_one_choice_or_none_and_never_a_helper_in_use(bool landscape)
    {
        using var game = Play.AfterTutorial(Collector, landscape);
        List<BeeData?> chosen = [];
        var pick = new BeeHousePopUpData { Callback = chosen.Add, UseCase = HelperUseCase.GuildContest };
        var house = game.Open<UIBeeHouse>(pick);
        game.Snapshot("UIBeeHouse-picking");
        Assert.False(game.Find<HelperHouseEntry>(entry => entry.Helper?.Id == 1).SelectButton.Active);
        game.Click(game.Find<HelperHouseEntry>(entry => entry.Helper?.Id == 2).SelectButton);
        game.Click("Close", house);
        game.WaitUntilClosed<UIBeeHouse>();
        game.Click("Close", game.Open<UIBeeHouse>(pick));
        game.WaitUntilClosed<UIBeeHouse>();
        Assert.Equal([2, null], chosen.Select(bee => bee?.BeeId));

        // The same rows serve the view without a choice.
        game.Open<UIBeeHouse>(new BeeHousePopUpData());
        game.Snapshot(nameof(UIBeeHouse));
        Assert.False(game.Shows("bee_already_placed".Translate()) || game.Shows("Helper_Select".Translate()));
        game.Click(game.Find<HelperHouseEntry>(entry => entry.Helper?.Id == 2).ChargeButton);
        game.WaitUntil(() => chosen[0]!.Boosts == 1);
    }

    private static void Collector(Player player)
    {
        player.StandAt(level: 23);
        player.Open(FeatureType.MonsterHouse, FeatureType.DwarfHouse, FeatureType.HoneyHouse, FeatureType.BeeHouse);
        player.Grant(player.Config.Dwarfs.Keys.Select(id => new RewardItem(RewardType.Dwarf, id, 1)));
        player.Grant(player.Config.Bees.Keys.Select(id => new RewardItem(RewardType.Bee, id, 1)));
        player.Grant(new RewardItem(RewardType.Dirigent, 1, 2), new RewardItem(RewardType.Beekeeper, 1, 1));
        player.BeeRoster.Owned(1).Placed = true;
    }
}
