/*
 * Plays the storage screen, which serves as seed picker and as stock list: choosing a plant,
 * enlarging a slot, discarding stock, drops, locked plants and the lesson mode. Stocked prepares
 * the player, OpenStorage brings up the picker, and Cell and Row find a product in it by id.
 * Purchases and discards open screens of their own on top of the picker, so a journey closes these
 * before it goes on with the list. Several journeys restart the game near the end, to show that a
 * result was kept and not merely displayed.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Garden;

public class StorageJourneys
{
    private const int Carrot = 1, Lettuce = 2, Radish = 3, Artichoke = 13, FirstOfDunes = 101, Dunes = 2, HoneyDrops = 2;

    [Theory, BothLayouts]
    public void The_picked_seed_is_planted_and_the_chosen_view_is_remembered(bool landscape)
    {
        // Stocked returns the player it was given, so a journey can go on arranging in the same
        // expression.
        using var game = Play.AfterTutorial(player => Stocked(player).Stock.Entry(Radish).Locked = 4, landscape);
        var picker = OpenStorage(game);
        game.AssertShows($"{"Storage_LockedDescription".Translate()} 4", Cell(game, Radish));
        var reserved = game.Find<Node>(node => node.Name == "Reserved", Cell(game, Radish));
        // The reserved part is drawn inside the bar, so its right edge is a share of the whole
        // bar; dividing by the bar's value turns it into a share of the stock. Were the bar at 0.4
        // with 20 held, 4 locked would end at 0.08, and 0.08 / 0.4 is 4 / 20.
        Assert.Equal(4f / game.User.Products[Radish].TotalAmount, reserved.AnchorMax.X / ((ProgressBar)reserved.Parent!).Value, 0.01f);
        game.Snapshot(nameof(UIProductSelection));
        game.Click(Cell(game, Lettuce));
        game.WaitUntilClosed<UIProductSelection>();
        game.Work(game.Fields[0..2]);
        Assert.Equal(Lettuce, game.Fields[1].GetPlantedProduct());

        game.Click(OpenStorage(game).ChangeContentTypeButton);
        game.Restart();
        picker = OpenStorage(game);
        // IsType wants the exact class, so this proves that the grid view outlived the restart.
        // Row would fail here, as it expects the cells of the list view.
        Assert.IsType<OnlyImageButton>(Cell(game, Carrot));
        game.Snapshot("UIProductSelection-grid");

        // Without its licence a premium plant leads to the store.
        game.Click(game.ScrollUntil<ProductCell>(picker.CurrentList, cell => cell.GetProductInformation()?.Id == Artichoke));
        game.Screen<UIStore>();
        // The player holds three artichokes, yet the click must neither select the plant nor close
        // the picker: the lettuce chosen before the restart stays selected.
        Assert.Equal((Lettuce, false), (FieldManager.SelectedProduct?.Id, picker.IsClosing));
    }

    [Theory, BothLayouts]
    public void A_full_storage_is_enlarged_from_its_note_and_thinned_out_from_the_picker(bool landscape)
    {
        // Stocked runs before the argument is evaluated, so the room is measured on the finished
        // player and the slot ends up exactly full.
        using var game = Play.AfterTutorial(player => Stocked(player).Stock.Add(Carrot, player.Stock.Room(Carrot)), landscape);
        var (levels, coins) = (ConfigManager.Config.OrderedStorage[Carrot], game.User.Money[CurrencyIds.Money]);
        game.Grow(game.Fields[0]);

        // No building takes donations yet.
        var note = game.Find<StorageNote>();
        game.AssertShows("StorageNote_Discard".Translate(), note);
        Assert.DoesNotContain(game.FindAll<HudButton>(), button => button.WorldBounds.Overlaps(note.WorldBounds));
        game.Click(note.UpgradeButton);
        var upgrade = game.Screen<UIStorageUpgrade>();
        game.AssertShows($"{levels[2].Capacity}", upgrade);
        game.Snapshot(nameof(UIStorageUpgrade));
        Assert.Null(game.Find<Label>(label => label.Text == $"{levels[2].Capacity}", upgrade).Outline);

        // Nothing closes a screen that waits for its answer.
        upgrade.BuyButton.Click();
        // Called straight after the purchase, with no waiting in between, so that the answer is
        // still due. A wait here would let the screen finish by itself and the check would prove
        // nothing.
        upgrade.OnClickClose();
        Assert.False(upgrade.IsClosing);
        game.WaitUntilClosed<UIStorageUpgrade>();
        game.Wait(4);
        game.Work(game.Fields[0]);

        OpenStorage(game);
        game.Click(Row(game, Carrot).DeleteButton);
        var discard = game.Screen<UIDeleteProducts>();
        // The slot was full at level 1, and the harvest that did not fit came in after the
        // upgrade, so the stock is the old capacity plus one harvest.
        var held = levels[1].Capacity + ConfigManager.Config.Products[Carrot].HarvestAmount;
        // Typed amounts are held between 1 and the stock: 9999 becomes everything held, 0 becomes
        // 1, and 25 stays. Text and slider have to agree each time.
        foreach (var (typed, amount) in new[] { ("9999", held), ("0", 1), ("25", 25) })
        {
            game.Type(discard.InputField, typed);
            Assert.Equal(($"{amount}", amount), (discard.InputField.Text, (int)discard.Slider.Value));
        }

        game.Snapshot(nameof(UIDeleteProducts));
        game.Click(discard.DeleteButton);
        game.WaitUntilClosed<UIDeleteProducts>();
        game.AssertShows($"{held - 25}/{levels[2].Capacity}", Row(game, Carrot));

        game.Restart();
        Assert.Equal((2, held - 25), (game.User.Products[Carrot].Level, game.User.Products[Carrot].Amount));
        // The cost of an upgrade stands with the level that is left, not with the one reached,
        // hence levels[1] for the step to level 2.
        Assert.Equal(coins - levels[1].UpgradeCost, game.User.Money[CurrencyIds.Money]);
    }

    [Theory, BothLayouts]
    public void Without_a_store_the_last_seeds_may_go_only_while_the_plant_grows_in_some_garden(bool landscape)
    {
        const int DunesGarden = 2100;
        using var game = Play.AfterTutorial(
            player => Stocked(player, level: 3).Grant(new RewardItem(RewardType.Garden, DunesGarden, 1)), landscape);
        DiscardAllLettuce();
        game.Screen<UILastSeeds>();
        game.Snapshot(nameof(UILastSeeds));
        // Nothing grows yet, so discarding the whole stock brings up the warning, and the seeds
        // are kept.
        game.KeepLastSeeds(Lettuce);
        Close<UIDeleteProducts>(game);

        game.Click(Cell(game, Lettuce));
        game.WaitUntilClosed<UIProductSelection>();
        game.Work(game.Fields[0]);
        // The lettuce now grows in the garden being left. The second discard is made from the
        // other garden, to show that a plant in a garden out of sight counts as well.
        GardenManager.Instance.ChangeGarden(DunesGarden);
        game.WaitUntil(() => GardenManager.Instance.AreFieldsInPlay);
        game.Restart();
        DiscardAllLettuce();
        game.WaitUntilClosed<UIDeleteProducts>();
        Assert.Equal(0, game.Stock(Lettuce));

        void DiscardAllLettuce()
        {
            // The list follows the drop-down, so its first entry is chosen before the row is
            // looked for, whichever garden is on show.
            OpenStorage(game).DropDownMenu.SelectFirst();
            game.Wait(0.5);
            game.Click(Row(game, Lettuce).DeleteButton);
            var discard = game.Screen<UIDeleteProducts>();
            game.Type(discard.InputField, "9999");
            game.Click(discard.DeleteButton);
        }
    }

    [Fact]
    public void Refusals_change_nothing_and_the_last_level_sells_no_more()
    {
        // The highest key of the ordered storage is the last level, which leaves nothing to sell
        // for lettuce.
        using var game = Play.AfterTutorial(player =>
            Stocked(player).Stock.Entry(Lettuce).Level = player.Config.OrderedStorage[Lettuce].Keys.Max());
        game.Network.Refuse(ApiCalls_Product.UpgradeStorage.Path, "product_not_unlocked");
        game.Network.Refuse(ApiCalls_Product.DeleteProducts.Path, "product_not_unlocked");
        OpenStorage(game);

        game.Click(Row(game, Carrot).UpgradeButton);
        var upgrade = game.Screen<UIStorageUpgrade>();
        game.Click(upgrade.BuyPremiumButton);
        game.DismissError();
        // After a refusal the screen must stay open and its buttons must come back, so that the
        // player can try again.
        game.WaitUntil(() => game.CanClick(upgrade.BuyButton));
        Close<UIStorageUpgrade>(game);

        game.Click(Row(game, Carrot).DeleteButton);
        var discard = game.Screen<UIDeleteProducts>();
        game.Click(discard.DeleteButton);
        game.DismissError();
        Assert.True(game.CanClick(discard.DeleteButton));
        Close<UIDeleteProducts>(game);

        game.Click(Row(game, Lettuce).UpgradeButton);
        game.AssertShows("Storage_SlotFullyUpgraded".Translate(), game.Screen<UIStorageUpgrade>());
        Assert.DoesNotContain(game.FindAll<CurrencyButton>(upgrade), button => button.IsUsable);
    }

    [Fact]
    public void Drops_have_a_tab_and_a_storage_of_their_own_and_cannot_be_planted()
    {
        using var game = Play.AfterTutorial(player => Stocked(player).Stock.AddDrops(Lettuce, 7, HoneyDrops));
        var picker = OpenStorage(game);
        game.ClickText("drop_storage");
        game.Click(Cell(game, Lettuce));
        // The click on a drop is without effect: the carrot selected from the start remains, and
        // the picker stays open.
        Assert.Equal((Carrot, false), (FieldManager.SelectedProduct?.Id, picker.IsClosing));

        game.Click(Row(game, Lettuce).UpgradeButton);
        game.Click(game.Screen<UIStorageUpgrade>().BuyPremiumButton);
        game.WaitUntilClosed<UIStorageUpgrade>();
        game.AssertShows($"7/{ConfigManager.Config.OrderedStorage[Lettuce][2].Capacity}");
        // Drops share the capacity table of their product but keep a level of their own: the drop
        // slot rises to 2 while the lettuce slot stays at 1.
        Assert.Equal((2, 1), game.OnServer(player => (player.Stock.Drop(Lettuce, HoneyDrops).Level, player.Stock.Entry(Lettuce).Level)));
        game.Wait(4);
        game.Snapshot("UIProductSelection-drops");
    }

    [Fact]
    public void A_new_biome_is_offered_at_once_and_its_locked_plants_tell_their_way()
    {
        using var game = Play.AfterTutorial(player => Stocked(player));
        // The picker is opened and closed once before the biome is unlocked. Without this the
        // journey would not notice a list that is built at the first opening and then reused.
        OpenStorage(game);
        Close<UIProductSelection>(game);
        game.User.UnlockedBiomes.Add(Dunes);

        var picker = OpenStorage(game);
        game.Click(picker.DropDownMenu.ExpandButton);
        game.ClickText(nameof(Dunes));
        game.AssertShows($"{"Level".Translate()} 11", Cell(game, FirstOfDunes + 1));
        game.Snapshot("UIProductSelection-locked");
        game.Click(Row(game, FirstOfDunes).LockedButton);
        Assert.Equal(ConfigManager.Config.Biomes[Dunes].UnlockedByQuestId, game.Screen<UIQuestDetail>().Data.QuestId);
    }

    [Fact]
    public void Every_mode_lists_in_both_views_and_a_lesson_holds_the_screen_until_the_choice()
    {
        using var game = Play.AfterTutorial(player => Stocked(player));
        foreach (var mode in Enum.GetValues<ProductSelectionType>())
        {
            var screen = game.Open<UIProductSelection>(new ProductSelectionPopupData { SelectionType = mode });
            // The upgrade buttons belong to the plain product mode; in the other modes the rows
            // must not offer them.
            Assert.Equal(mode == ProductSelectionType.Product, game.FindAll<OneLineButton>().Exists(row => row.UpgradeButton.IsUsable));
            Assert.NotEmpty(screen.CurrentList);
            game.Click(screen.ChangeContentTypeButton);
            // The second click goes back to the list view. The choice is remembered, so a single
            // click would leave the next mode in the grid, where no OneLineButton is found.
            game.Click(screen.ChangeContentTypeButton);
            Close<UIProductSelection>(game);
        }

        var picker = game.Open<UIProductSelection>(new ProductSelectionPopupData { SelectionType = ProductSelectionType.Product });
        picker.OnTutorialActive();
        Assert.False(game.CanClick(Row(game, Carrot).SlotButton));
        // The lesson blocks the row of the first plant but leaves the second one open to clicks,
        // and choosing that one closes the picker.
        game.Click(Assert.IsType<OneLineButton>(picker.GetSecondProduct()));
        game.WaitUntilClosed<UIProductSelection>();
        Assert.Equal(Lettuce, FieldManager.SelectedProduct?.Id);
    }

    private static Player Stocked(Player player, int level = 5)
    {
        player.StandAt(level);
        player.Wallet.Add(CurrencyIds.Money, 5000);
        player.Wallet.Add(CurrencyIds.Premium, 100);
        player.Stock.Add(Lettuce, 20);
        player.Stock.Add(Artichoke, 3);
        return player;
    }

    private static UIProductSelection OpenStorage(Play game)
    {
        // Repeated at each opening, so that the storage button also works after a restart has
        // loaded the client anew.
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Storage);
        game.Click(MainUI.Instance.StorageButton);
        return game.Screen<UIProductSelection>();
    }

    private static void Close<T>(Play game) where T : Game.Ui.Screens.Screen
    {
        game.Click("Close", game.Screen<T>());
        game.WaitUntilClosed<T>();
    }

    /// <summary>
    /// Works in both views, since list rows and grid buttons are both product cells. Cells without
    /// product information are passed over.
    /// </summary>
    private static ProductCell Cell(Play game, int id) => game.Find<ProductCell>(cell => cell.GetProductInformation()?.Id == id);

    /// <summary>
    /// Needs the list view, and fails at once if the picker shows the grid.
    /// </summary>
    private static OneLineButton Row(Play game, int id) => Assert.IsType<OneLineButton>(Cell(game, id));
}
