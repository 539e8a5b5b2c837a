/*
 * Takes mines through unlocking, digging, flooding and caving in, and checks what the screen tells
 * a player who lacks a dwarf or drops. The entries of UIMine.Layers each stand for a mine, and a
 * test follows one through its Status: unlocked, running, finished, and in the end cooldown. The
 * same StartButton starts a dig and collects its finds, so each click on it has to wait for the
 * right status first. Miner prepares the player for the tests that need a full kit.
 */
using Fernhollow.Game.Attractions.Mines;
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Attractions;

public sealed class MineJourneys
{
    /// <summary>
    /// Used both in the server's grant and in the rewritten answer, which have to name the same
    /// offer.
    /// </summary>
    private const string SnailBooster = "0ffe40000000000021000001";

    [Theory, BothLayouts]
    public void A_mine_is_dug_layer_by_layer_and_then_floods_and_frees_its_dwarf(bool landscape)
    {
        using var game = Play.AfterTutorial(Miner, landscape);
        var screen = game.Visit<UIMine>(FeatureType.Mine);
        var mine = screen.Layers[1];
        // The third mine is still closed at the level Prosper sets, 28; the booster test raises
        // the level to 31 to open it.
        Assert.False(screen.Layers[3].UnlockButton.Interactable);
        game.Click(mine.UnlockButton);
        game.WaitUntil(() => mine.Status == MineStatus.Unlocked);
        game.Click(screen.Layers[2].UnlockButton);
        game.WaitUntil(() => screen.Layers[2].Status == MineStatus.Unlocked);
        game.PickDwarf(mine.DwarfButton, dwarfId: 1);
        game.Click(mine.PickaxeButton);
        // Here a layer is one dig of the same mine. The second is finished by a storm instead of
        // by waiting, so both ways to the end of a dig are covered.
        foreach (var layer in Enumerable.Range(1, 3))
        {
            game.Click(mine.StartButton);
            game.WaitUntil(() => mine.Status == MineStatus.Running);
            // Miner gives one pickaxe, and after the click on PickaxeButton it is in use by the
            // mine, so none is left until the mine floods.
            Assert.Equal(0, game.User.Pickaxes);
            if (layer == 2)
            {
                game.Wait(2);
                game.Snapshot(nameof(UIMine));
                game.Click(screen.RainButton);
                game.CallStorm();
            }
            else
            {
                game.Wait(TimeSpan.FromMinutes(13));
            }

            game.WaitUntil(() => mine.Status == MineStatus.Finished, seconds: 2);
            game.Click(mine.StartButton);
            game.ClickText("minereward_button", game.Screen<UIRewardPopup>());
            game.WaitUntilClosed<UIRewardPopup>();
        }

        game.Wait(8);
        game.Snapshot("UIMine-flooded");
        Assert.Equal((MineStatus.Cooldown, 1), (mine.Status, game.User.Pickaxes));
        // Of the 20 drops from Miner, three digs have used between 5 and 7.
        Assert.InRange(game.Drops(1, dropType: 1), 13, 15);
        Assert.False(Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(1)!.IsInUse);

        // Read before the second storm, which has to bring the end of the flood forward.
        var dryAt = SubModule_Mine.Instance.Mines[1].Cooldown;
        game.Click(screen.RainButton);
        game.CallStorm();
        Assert.True(SubModule_Mine.Instance.Mines[1].Cooldown < dryAt);
    }

    [Fact]
    public void A_layer_may_hold_a_booster_and_a_mine_that_is_left_too_long_caves_in_by_itself()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Miner(player);
            // Must follow Miner, because Prosper inside it sets the level to 28.
            player.StandAt(level: 31);
        });
        var mine = game.Visit<UIMine>(FeatureType.Mine).Layers[3];
        game.Click(mine.UnlockButton);
        game.WaitUntil(() => mine.Status == MineStatus.Unlocked);
        game.PickDwarf(mine.DwarfButton, dwarfId: 1);
        game.Click(mine.StartButton);
        game.Settle();
        game.Wait(TimeSpan.FromMinutes(5));
        game.WaitUntil(() => mine.Status == MineStatus.Finished);
        // The booster is forced rather than left to chance: the server's player receives it, and
        // the answer to the client is rewritten to report it, so both sides hold the same snails.
        game.OnServer(player => player.Grant(new RewardItem(RewardType.Offer, 0, 1) { OfferId = SnailBooster }));
        game.Network.Rewrite(ApiCalls_Mine.Finish.Path, answer => answer["Rewards"]!["Offer"] = SnailBooster);
        game.Click(mine.StartButton);
        var finds = game.Screen<UIRewardPopup>();
        game.Wait(2);
        game.Snapshot("UIMine-booster");
        game.ClickText("minereward_button", finds);
        game.WaitUntil(() => SubModule_Snails.Instance.Snails.Sum(snail => snail.Amount) == 3);
        // Ends the rewriting, so that answers after the restart arrive as the server gives them.
        game.Network.Restore();

        game.Restart(away: TimeSpan.FromHours(4));
        // The screen is opened and the mine looked up anew, since the earlier one belongs to the
        // client that was shut down.
        mine = game.Visit<UIMine>(FeatureType.Mine).Layers[3];
        game.WaitUntil(() => mine.Status == MineStatus.Cooldown, seconds: 3);
        game.AssertShows("mine_collapsed".Translate());
    }

    [Theory, BothLayouts]
    public void A_player_without_a_dwarf_or_without_drops_is_told_where_to_get_them(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.StandAt(level: 26);
                player.Wallet.Add(CurrencyIds.Money, 30_000);
            },
            landscape);
        var mine = game.Visit<UIMine>(FeatureType.Mine).Layers[1];
        game.Click(mine.UnlockButton);
        game.WaitUntil(() => mine.Status == MineStatus.Unlocked);
        game.Click(mine.StartButton);
        game.AssertShows("mine_no_dwarf".Translate());
        game.Click(mine.DwarfButton);
        game.AssertShows("SingingDwarf_House_NoDwarfs".Translate(), game.Screen<UISingingDwarfHouse>());
        game.Snapshot("UISingingDwarfHouse-empty");

        game.Click("Close", game.Screen<UISingingDwarfHouse>());
        game.WaitUntilClosed<UISingingDwarfHouse>();
        game.OnServer(player => player.Grant(new RewardItem(RewardType.Dwarf, 1, 1)));
        // The dwarf was granted on the server only, so the client's module is told as well;
        // otherwise the picker would still find none.
        Submodule_MonsterPlants.Instance.AddSingingDwarf(1, amount: 1);
        game.PickDwarf(mine.DwarfButton, dwarfId: 1);
        game.Click(mine.StartButton);
        game.Settle();
        game.Wait(TimeSpan.FromMinutes(5));
        game.WaitUntil(() => mine.Status == MineStatus.Finished);
        game.Click(mine.StartButton);
        game.ClickText("minereward_button", game.Screen<UIRewardPopup>());
        game.WaitUntilClosed<UIRewardPopup>();
        // The one dig was still affordable, but the drops for the next are lacking, so the button
        // is disabled and DropsButton explains where to find more.
        Assert.False(mine.StartButton.Interactable);
        game.Snapshot("UIMine-lacking");
        game.Click(mine.DropsButton);
        game.AssertShows("DropSource_MonsterPlant".TranslateFormatted("Carrot"), game.Screen<UIInfoPopup>());
        game.Snapshot("UIMine-drops");
        game.ClickText("okay", game.Screen<UIInfoPopup>());
        game.WaitUntilClosed<UIInfoPopup>();

        // The only dwarf is taken.
        var second = game.Screen<UIMine>().Layers[2];
        game.Click(second.UnlockButton);
        game.WaitUntil(() => second.Status == MineStatus.Unlocked);
        // Dwarf 1 is still assigned to the first mine, so the picker has to say that all are busy,
        // not that there are none.
        game.Click(second.DwarfButton);
        game.AssertShows("SingingDwarf_House_AllBusy".Translate(), game.Screen<UISingingDwarfHouse>());
        game.Snapshot("UISingingDwarfHouse-busy");
    }

    [Theory, BothLayouts]
    public void The_summary_shows_its_rewards(bool landscape)
    {
        using var game = Play.AfterTutorial(Miner, landscape);
        game.Visit<UIMine>(FeatureType.Mine);
        RewardItem[] finds = [new(RewardType.Currency, CurrencyIds.Money, 640), new(RewardType.Pickaxe, 0, 1)];
        // The popup is opened directly with invented finds, so its layout is checked without
        // digging a mine to the end.
        GameManager.OpenPopup<UIMineFinish>(new MineFinishPopUpData { Rewards = [.. finds.Select(find => RewardData.Of(find))] });
        game.Wait(3);
        game.Snapshot(nameof(UIMineFinish));
        game.AssertShows("640", game.Screen<UIMineFinish>());
        game.ClickText("okay", game.Screen<UIMineFinish>());
        game.WaitUntilClosed<UIMineFinish>();
    }

    /// <summary>
    /// Samples two hours of the same day: an end at 10:00 UTC gives water, one at midnight gives
    /// acid.
    /// </summary>
    [Fact]
    public void The_flood_is_water_or_acid_by_the_hour_of_its_end()
    {
        Assert.True(MineLayer.IsWater(new DateTime(2026, 5, 15, 10, 0, 0, DateTimeKind.Utc)));
        Assert.False(MineLayer.IsWater(new DateTime(2026, 5, 15, 0, 0, 0, DateTimeKind.Utc)));
    }

    /// <summary>
    /// Adds to Prosper's dwarfs and money the two things a dig uses up or borrows: 20 drops of
    /// product 1 and a single pickaxe.
    /// </summary>
    private static void Miner(Player player)
    {
        player.Prosper();
        player.Stock.AddDrops(productId: 1, 20, dropType: 1);
        player.User.Pickaxes = 1;
    }
}
