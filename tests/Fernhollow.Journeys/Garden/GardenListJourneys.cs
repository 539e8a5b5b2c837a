/*
 * Drives the garden list, the purchase and naming screens and the biome house by clicks, then
 * compares what they show with the state of the game and the server. Wealthy arranges a player who
 * can pay, OpenList opens the list from the main display, and Row scrolls to one garden's row, so
 * Row needs the list to be open. A purchase opens a screen of its own, and the tests wait for it
 * to close before they go on with the list or house beneath.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using ApiCalls_Garden = Fernhollow.Model.Garden.ApiCalls_Garden;

namespace Fernhollow.Journeys.Garden;

public class GardenListJourneys
{
    /// <summary>
    /// BuyRow is used as a garden id too: the row that sells a new garden is looked up as id 0.
    /// SecondGarden can be bought, while QuestGarden is opened by a quest.
    /// </summary>
    private const int BuyRow = 0, SecondGarden = 2001, QuestGarden = 2002, Dunes = 2, Lagoon = 3;

    private static GardenManager Gardens => GardenManager.Instance;

    [Theory, BothLayouts]
    public void Gardens_are_bought_named_and_entered_in_every_biome(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Wealthy(player, biomes: [2, 3, 4, 5]), landscape);
        var (config, coins) = (ConfigManager.Config, game.User.Money[CurrencyIds.Money]);
        // ToList fixes the choice before anything is bought. GetUnboughtGarden answers differently
        // after a purchase, so a query evaluated again later would name other gardens than the
        // ones bought in the loop.
        var bought = config.Biomes.Keys.Select(biome => Gardens.GetUnboughtGarden(biome)[0]).ToList();
        foreach (var garden in bought)
        {
            var (list, biome) = (OpenList(game), config.Biomes[garden.Biome].Name);
            game.Click(Row(game, BuyRow).BuyNewGardenButton);
            var shop = game.Screen<UIBuyGarden>();
            SnapshotOnce("UIBuyGarden-choice");
            game.ClickText(biome, shop);
            SnapshotOnce(nameof(UIBuyGarden));
            game.Click(shop.Prices.BuyButton);
            game.WaitUntilClosed<UIBuyGarden>();
            Assert.Equal(biome.Translate(), list.DropDownMenu.Choice);
            game.AssertShows("new".Translate(), Row(game, garden.Id));

            game.Click(Row(game, garden.Id).ChangeNameButton);
            game.Type(game.Screen<UISetGarden>().NameInputField, $"My {biome}");
            game.ClickText("Button_Save");
            game.WaitUntilClosed<UISetGarden>();
            game.Click($"My {biome}", list);
            game.WaitUntilClosed<UIGardenSelection>();
            game.WaitUntil(() => Gardens.AreFieldsInPlay);
            // The test picks no crop; entering the garden has to switch the selection to one of
            // its own biome.
            Assert.Equal((garden.Id, garden.Biome), (Gardens.ActualGardenId, FieldManager.SelectedProduct?.Biome));

            // Takes a picture only in the Lagoon round, so the other biomes do not repeat the same
            // snapshot names.
            void SnapshotOnce(string name)
            {
                if (garden.Biome == Lagoon)
                {
                    game.Snapshot(name);
                }
            }
        }

        game.Restart();
        Assert.Equal(bought[^1].Id, Gardens.ActualGardenId);
        Assert.Equal(coins - bought.Sum(garden => garden.CurrencyAmount), game.User.Money[CurrencyIds.Money]);
        Assert.All(bought, garden => Assert.Equal($"My {config.Biomes[garden.Biome].Name}", Gardens.GardenSaveData[garden.Id].GardenName));
        Assert.False(game.Shows("new".Translate(), OpenList(game)));

        // The row of the garden that is shown only closes the list.
        game.Network.Calls.Clear();
        // Glade is the biome of the last garden bought, which is the one in view after the
        // restart. Its row is clicked in the list that the assertion above has opened.
        game.Click("My Glade");
        game.WaitUntilClosed<UIGardenSelection>();
        Assert.DoesNotContain(ApiCalls_Garden.GardenLoad.Path, game.Network.Calls);
        var picker = game.Open<UIProductSelection>(new ProductSelectionPopupData { SelectionType = ProductSelectionType.Product });
        Assert.Equal("Glade".Translate(), picker.DropDownMenu.Choice);
    }

    [Theory, BothLayouts]
    public void A_row_shows_what_is_ripe_and_keeps_a_new_sign_only_when_it_is_saved(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Wealthy(player).AddGarden(SecondGarden), landscape);
        game.Work(game.Fields[0..2]);
        game.WaitUntilRipe();
        game.Wait(1);
        FieldManager.ChangeSelectedProduct(3);
        game.Work(game.Fields[2..4]);
        OpenList(game);
        // Fields 0 and 1 are ripe with the same crop, and fields 2 and 3 have just been planted
        // with product 3. Exactly one mark is expected: one for the ripe crop rather than one per
        // field, and none for the crop still growing.
        Assert.Single(game.FindAll<Node>(Row(game, GardenRules.FirstGarden)), node => node.Name == "Ready");
        game.Snapshot(nameof(UIGardenSelection));

        // A case names the icon clicked, the button that leaves the screen and the icon the record
        // must hold afterwards. Closing after a click on Icon_Tomato keeps Icon_Karotte, while
        // saving after Icon_Corn stores it.
        foreach (var (icon, button, kept) in new[] { ("Icon_Tomato", "Close", "Icon_Karotte"), ("Icon_Corn", "Button_Save", "Icon_Corn") })
        {
            game.Click(Row(game, GardenRules.FirstGarden).ChangeNameButton);
            var sign = game.Screen<UISetGarden>();
            game.Click(sign.OpenIconSelectionButton);
            var grid = game.Screen<UIGardenIconSelection>();
            game.Snapshot(nameof(UIGardenIconSelection));
            game.Click(icon, grid);
            game.WaitUntilClosed<UIGardenIconSelection>();
            game.Type(sign.NameInputField, "<b>Corner</b>");
            game.Snapshot(nameof(UISetGarden));
            game.Click(button, sign);
            game.WaitUntilClosed<UISetGarden>();
            Assert.Equal(kept, Gardens.GardenSaveData[GardenRules.FirstGarden].IconName);
        }

        game.Restart();
        game.AssertShows("<b>Corner</b>", OpenList(game));
        Assert.Equal("Icon_Corn", Gardens.GardenSaveData[GardenRules.FirstGarden].IconName);
        game.Click(Row(game, QuestGarden).QuestButton);
        Assert.Equal(Gardens.GetRewardGardenQuest(QuestGarden)?.Id, game.Screen<UIQuestDetail>().Data.QuestId);
    }

    [Fact]
    public void The_choice_outlasts_a_change_of_balance_and_a_refused_purchase_can_be_tried_again()
    {
        using var game = Play.AfterTutorial(player => Wealthy(player));
        OpenList(game);
        game.Click(Row(game, BuyRow).BuyNewGardenButton);
        var shop = game.Screen<UIBuyGarden>();
        // One gem is taken on both sides, so that client and server agree. This happens while the
        // choice of biome is open: Dunes, which is not unlocked here, must not appear, and Meadow
        // must still be there to click.
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, 1);
        game.OnServer(player => player.Wallet.Pay(CurrencyIds.Premium, 1));
        Assert.False(game.Shows(nameof(Dunes).Translate(), shop));
        game.ClickText("Meadow", shop);

        game.Network.Refuse(ApiCalls_Garden.GardenBuy.Path, "biome_locked");
        game.Click(shop.Prices.BuyPremiumButton);
        game.DismissError();
        game.Network.Restore();
        // The purchase screen has to survive the refusal, because the same button is pressed again
        // once the network answers normally.
        game.Click(shop.Prices.BuyPremiumButton);
        game.WaitUntilClosed<UIBuyGarden>();
        Assert.True(game.OnServer(player => player.Gardens.Owned.ContainsKey(SecondGarden)));

        // The biome's view sells its next garden, which the gems left over do not cover.
        game.Click(Row(game, BuyRow).BuyNewGardenButton);
        game.Click(game.Screen<UIBuyGarden>().Prices.BuyPremiumButton);
        game.Screen<UINotEnoughMoney>();
    }

    [Theory, BothLayouts]
    public void The_biome_house_sells_gardens_until_none_is_left_and_points_to_quests(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Wealthy(player, biomes: [Dunes, Lagoon]), landscape);
        var house = game.Open<UIBiomeHouse>();
        // The count is read once, before the first purchase, and gives the number of rounds needed
        // to sell out. The entry is looked up anew in each round.
        for (var left = Gardens.GetUnboughtGarden(Dunes).Count; left > 0; left--)
        {
            game.Click(game.Find<BiomeHouseEntry>(nameof(Dunes)).Prices.BuyButton);
            game.Click(game.Screen<UIBuyGarden>().Prices.BuyButton);
            game.WaitUntilClosed<UIBuyGarden>();
            game.AssertShows("BuyGarden_Thanks".Translate());
            game.Wait(0.5);
            game.Snapshot($"{nameof(UIBuyGarden)}-thanks");
            game.Decline();
            game.Snapshot($"{nameof(UIBiomeHouse)}-owned");
        }

        game.AssertShows("garden_none_available".Translate(), house);
        game.Snapshot(nameof(UIBiomeHouse));
        game.Click(game.Find<BiomeHouseEntry>("Highlands").LockedButton);
        Assert.Equal(ConfigManager.Config.Biomes[4].UnlockedByQuestId, game.Screen<UIQuestDetail>().Data.QuestId);
    }

    [Fact]
    public void The_lists_behind_a_quest_show_what_it_has_opened()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Wealthy(player).StandAt(11, 3502, 3011);
            player.Donated(FeatureType.BiomeHouse);
            Array.ForEach([7, 8], product => player.Stock.Add(product, 40));
        });
        var house = game.Open<UIBiomeHouse>();
        // This entry is kept across the quest and not looked up again: it has to switch from its
        // quest button to its prices while the house stays open.
        var dunes = game.Find<BiomeHouseEntry>(nameof(Dunes));
        HandIn(dunes.LockedButton);
        Assert.Equal((false, true), (dunes.LockedButton.Active, dunes.Prices.Active));
        game.Click("Close", house);
        game.WaitUntilClosed<UIBiomeHouse>();

        OpenList(game);
        HandIn(Row(game, QuestGarden).QuestButton);
        Assert.True(game.CanClick(Row(game, QuestGarden).ChangeGardenButton));

        // Solves a quest through the button that leads to it and returns only when the details
        // have closed, so the screen beneath can be checked at once. The player must already meet
        // the quest's demands.
        void HandIn(Node quest)
        {
            game.Click(quest);
            game.Click("Quest_SolveButton", game.Screen<UIQuestDetail>());
            game.WaitUntilClosed<UIQuestDetail>();
        }
    }

    /// <summary>
    /// Changes the given player and returns it for chaining. Each biome passed is unlocked and gets
    /// 10 units of its first crop in stock; with none passed, the loop adds no biome and no crop.
    /// </summary>
    private static Player Wealthy(Player player, params int[] biomes)
    {
        player.StandAt(5);
        player.Wallet.Add(CurrencyIds.Money, 400_000);
        player.Wallet.Add(CurrencyIds.Premium, 50);
        foreach (var biome in biomes)
        {
            player.User.UnlockedBiomes.Add(biome);
            player.Stock.Add(player.Config.BiomeProducts[biome][0].Id, 10);
        }

        return player;
    }

    private static UIGardenSelection OpenList(Play game)
    {
        game.Click(MainUI.Instance.ChangeGardenButton);
        return game.Screen<UIGardenSelection>();
    }

    /// <summary>
    /// Scrolls because a row may lie out of view. Callers look a row up again for each use instead
    /// of keeping it while the list changes.
    /// </summary>
    private static GardenEntry Row(Play game, int gardenId) =>
        game.ScrollUntil<GardenEntry>(game.Screen<UIGardenSelection>().Rows, row => row.GardenId == gardenId);
}
