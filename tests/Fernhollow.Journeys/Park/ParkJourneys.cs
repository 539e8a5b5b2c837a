/*
 * Plays through the player's own parks by clicking: the lesson, buying and placing pieces, fences
 * and paths, land, the well and the ready-made parks. A test starts a game with
 * Play.AfterTutorial, whose callback arranges the player on the server, acts through the verbs of
 * ParkVerbs, and then checks the client's objects. Where something has to last, the game is
 * restarted before the check. The managers are reached through their Instance each time, because a
 * restart or a change of park replaces what they show.
 */
using Fernhollow.Engine.Figures;
using Fernhollow.Engine.Input;
using Fernhollow.Engine.Tiles;
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Decorations;
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;
using Fernhollow.Server.Park;

namespace Fernhollow.Journeys.Park;

public class ParkJourneys
{
    /// <summary>
    /// Only the park lesson is left unlearned, so it is the one that starts. The steps depend on
    /// each other: each dialog has to be heard and each pointed button clicked before the lesson
    /// goes on.
    /// </summary>
    [Theory, BothLayouts]
    public void The_lesson_leads_through_the_town_places_the_bench_and_empties_the_well(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Rich(player, level: 10).KnowAllLessons(but: [TutorialStep.Park]), landscape);
        // Read before the lesson, since the check at the end counts from here.
        var coins = game.Coins;

        game.HearDialog("Tutorial_Park_15_01");
        game.FollowFinger();
        game.EnterTown();
        game.FollowFinger();
        game.WaitForPark();
        game.HearDialog("Tutorial_Park_15_02");
        // While the lesson leads, buttons it does not point at are shut; the last assertion of the
        // test checks that clicking is free again.
        Assert.False(game.CanClick(game.ParkHud.QuestButton));
        game.FollowFinger();
        game.Screen<UIDecorationInventory>();
        game.FollowFinger();
        // The finger reaches the apply button only once the bench is in hand, so this wait also
        // keeps the snapshot from being taken too early.
        game.WaitUntil(() => game.Pointed == game.ParkMenu.ApplyButton);
        game.Snapshot("Park-lesson");
        game.FollowFinger();
        game.HearDialog("Tutorial_Park_15_03");
        game.WaitUntil(() => game.Pointed == game.ParkShown.WishingWell.CollectButton);
        game.Snapshot("Park-well");
        game.FollowFinger();
        game.AssertShows("+ 25");
        game.HearDialog("Tutorial_Park_15_04");
        game.FollowFinger();
        game.WaitUntil(() => game.Pointed == UICity.Shown?.ToGardenButton);
        game.FollowFinger();
        game.HearDialog("Tutorial_Park_15_05");

        // The 25 coins are those the well announced with "+ 25", and no bench is left in store
        // because the lesson had it placed.
        Assert.Equal((coins + 25, 0), (game.Coins, game.Piece("Bench").Stored));
        Assert.Contains(TutorialStep.Park, game.SavedLessons);
        Assert.True(game.CanClick(MainUI.Instance.QuestBubble.AvatarButton));
    }

    /// <summary>
    /// Takes two benches through the whole placement, including a spot that is refused, and then
    /// reads them back from a park that was loaded anew.
    /// </summary>
    [Theory, BothLayouts]
    public void Bought_benches_are_dragged_mirrored_and_placed_and_stand_there_after_a_restart(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Rich(player), landscape);
        game.EnterPark();
        // Closing the purchase leaves the shop open, so BuyDecoration below goes straight to the
        // list without clicking the shop button.
        game.OpenPurchase("Bench");
        game.Snapshot(nameof(UIBuyDecoration));
        game.CloseDialog(game.Screen<UIBuyDecoration>());
        game.Snapshot(nameof(UIDecorationShop));
        game.BuyDecoration("Bench");
        game.TakeFromStore("Bench");

        // Taken by its far half, which stays under the pointer.
        var (x, y) = game.InHand.Cells.Origin;
        // The grip is one cell to the right of the origin, so letting go at (6, 5) leaves the
        // origin at (5, 5).
        game.Drag(game.PointOf(x + 1, y), game.PointOf(6, 5));
        Assert.Equal(new GridPoint(5, 5), game.InHand.Cells.Origin);
        game.ApplyPlacement();
        // The spot was refused: a piece leaves the store only when it is placed, and both benches
        // are still counted.
        Assert.Equal(2, game.Piece("Bench").Stored);
        game.Snapshot("Park-blocked");
        // The click and the Top button bring the first bench to (3, 2). Applying it brings the
        // next one into hand at (4, 2), still mirrored, and the second apply places that too.
        game.ClickCell(3, 1);
        game.Click(game.ParkMenu.MirrorButton);
        game.Click("Top", game.ParkMenu);
        game.ApplyPlacement();
        game.Snapshot("Park-placing");
        game.ApplyPlacement();

        (GridPoint, bool)[] benches = [(new(3, 2), true), (new(4, 2), true)];
        // Both benches are used up, so the placement ends without being declined.
        Assert.Null(ParkManager.Instance.Placement);
        // Each bench counts ten: two give 20 here, and 10 remains once one is removed below.
        game.AssertShows("20 / 30", game.ParkHud);
        game.Restart();
        game.EnterPark();
        // Sorted by column, so the check does not hang on the order in which the loaded park lists
        // its pieces.
        Assert.Equal(
            benches, game.ParkShown.Decorations.Select(bench => (bench.Origin, bench.IsMirrored)).OrderBy(bench => bench.Origin.X));

        // A mirrored bench stretches along y, so this cell belongs to the bench whose origin is
        // (3, 2).
        game.ClickCell(3, 3);
        game.Click(game.ParkMenu.RemoveButton);
        game.AssertShows("10 / 30", game.ParkHud);
        Assert.Equal(1, game.Piece("Bench").Stored);
    }

    /// <summary>
    /// Ends a placement in three ways, by opening a menu, by the lock and by changing parks, and
    /// checks that no piece is lost or left behind in the wrong park.
    /// </summary>
    [Fact]
    public void A_held_decoration_goes_back_when_a_menu_or_another_park_ends_the_placement_and_the_lock_keeps_it_down()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Rich(player).Store("Fountain", 2);
            player.Parks.Site(1).Place(ParkDecorationType.decoration, IdOf(player, "Fountain"), 2, 2);
            player.Parks.Add(2);
        });
        game.EnterPark();
        // The second point of a GridRect is its size: the fountain covers (2, 2) to (3, 3), which
        // is why a click on (3, 3) picks it up.
        var (fountain, home) = (game.ParkShown.Decorations.Single(), new GridRect(new(2, 2), new(2, 2)));

        game.ClickCell(3, 3);
        // With a piece in hand, a click on a cell moves it there; only TempOrigin changes until
        // the placement is applied.
        game.ClickCell(8, 2);
        Assert.Equal(new GridPoint(8, 2), fountain.TempOrigin);
        game.Click(game.ParkHud.ShopButton);
        game.CloseDialog(game.Screen<UIDecorationShop>());
        // Back home, the fountain also occupies its cells again, so they count as not free.
        Assert.Equal((home, false), (fountain.Footprint, game.ParkShown.Ground.CheckCells(home)));

        game.Click(game.ParkHud.LockButton);
        game.ClickCell(3, 3);
        Assert.Null(ParkManager.Instance.Placement);

        // The piece's picture is still on its way when the other park arrives.
        game.TakeFromStore("Fountain");
        // Nothing is waited for between the two calls, so the piece is asked for while the parks
        // are changing. It must turn up in neither the hand nor the new park.
        ParkManager.Instance.EnterPark(2);
        ParkManager.Instance.PlaceDecoration(game.Piece("Fountain"));
        game.Wait(1);
        Assert.Equal((null, 2), (ParkManager.Instance.Placement, ParkManager.Instance.ActualPark?.ParkConfigId));
        Assert.Empty(game.ParkShown.Decorations);
        game.Restart();
        Assert.True(ParkManager.Instance.PlacementLocked);
    }

    /// <summary>
    /// Five fences are stored and five are placed, so the placement closes by itself. The first
    /// stands unmirrored; the turn made for the second carries over to the three that follow.
    /// </summary>
    [Fact]
    public void A_fence_goes_on_the_way_the_player_turned_it_by_clicking_on_the_spot()
    {
        using var game = Play.AfterTutorial(player => Rich(player).Store("PicketFence", 5));
        game.EnterPark();
        game.TakeFromStore("PicketFence");
        game.ClickCell(9, 1);
        game.ApplyPlacement();
        game.ClickCell(9, 2);
        game.Click(game.ParkMenu.MirrorButton);
        game.ApplyPlacement();
        for (var clicks = 0; clicks < 3; clicks++)
        {
            // Clicks without moving the pointer: each click places the fence in hand and the row
            // moves one cell on, from (9, 3) to (9, 5).
            game.ClickAt(Pointer.Position);
            game.Wait(0.2);
        }

        Assert.Null(ParkManager.Instance.Placement);
        Assert.Equal(
            [(new(9, 1), false), (new(9, 2), true), (new(9, 3), true), (new(9, 4), true), (new GridPoint(9, 5), true)],
            game.ParkShown.Decorations.Select(fence => (fence.Origin, fence.IsMirrored)).OrderBy(fence => fence.Origin.Y));
    }

    /// <summary>
    /// Moves the view so that the bench comes near the sides and the lower or upper edge, where
    /// buttons around it would run into the display.
    /// </summary>
    [Theory, BothLayouts]
    public void The_placing_buttons_keep_clear_of_the_display(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Rich(player), landscape);
        game.EnterPark();
        game.TakeFromStore("Bench");
        var (view, bench) = (ParkStage.Instance.View, ParkWorld.Grid.FootOf(game.InHand.Cells.Origin));
        foreach (var place in new Vector2[] { new(0.3f, -0.15f), new(0.4f, -0.3f), new(-0.4f, -0.2f), new(-0.3f, -0.45f) })
        {
            // Puts the bench at the given share of the view from its middle: with 0.3 for x it
            // stands three tenths of the view's width to the right. Dividing by the zoom turns the
            // view's size into distances in the park.
            view.Focus = bench - place * view.Size / view.Zoom;
            game.Wait(0.1);
            // A button counts as clear when a click on its centre hits that button first and
            // nothing lying over it.
            Assert.All(game.ParkMenu.FindAll<IconButton>(), button => Assert.Same(button, Scene.HitFirst(button.WorldCenter)));
        }
    }

    /// <summary>
    /// Checks the tiles chosen from their neighbours: they have to change when a path is laid and
    /// again when a part of it is taken up.
    /// </summary>
    [Fact]
    public void Paths_join_round_a_corner_stop_at_unbought_land_and_can_be_taken_up()
    {
        using var game = Play.AfterTutorial(player => Rich(player).Store("Water", 2));
        game.EnterPark();
        game.TakeFromStore("GravelPath");

        // The row turns by itself where the player's land ends.
        game.ClickCell(10, 1);
        // The first two applies lay (10, 1) and (11, 1). Column 12 is not yet bought, so the third
        // tile goes to (11, 2) and makes (11, 1) a corner.
        game.ApplyPlacement();
        game.ApplyPlacement();
        game.Click("Right", game.ParkMenu);
        game.ApplyPlacement();
        game.Click(game.ParkMenu.DeclineButton);
        var paths = game.ParkShown.Ground.PathTilemap;
        Assert.Equal(("GravelPath_Tile_corner", 1), (paths.DataAt(new(11, 1)).Sprite?.Name, paths.DataAt(new(11, 1)).QuarterTurns));
        // The tile in hand was declined, so (11, 3) stays empty and three tiles in all have left
        // the store.
        Assert.Equal((5, null), (game.Piece("GravelPath").Stored, paths[new(11, 3)]));

        game.TakeFromStore("Water");
        game.ClickCell(8, 3);
        game.ApplyPlacement();
        // The second apply uses up the water, so there is nothing to decline before the inventory
        // is opened.
        game.ApplyPlacement();
        Assert.Equal("Water_Tile_end", game.ParkShown.Ground.ThirdGroundTilemap.DataAt(new(9, 3)).Sprite?.Name);

        game.Click(game.ParkHud.InventoryButton);
        var inventory = game.Screen<UIDecorationInventory>();
        Assert.Equal(2, game.Piece("Grass").Stored);
        game.Snapshot(nameof(UIDecorationInventory));
        game.Click(inventory.Filter.ExpandButton);
        game.ClickText("Path", inventory.Filter);
        game.Click(inventory.RemovePathButton);
        game.WaitUntilClosed<UIDecorationInventory>();
        // The tool for taking up comes into hand a moment after the inventory closes, as a piece
        // does in TakeFromStore.
        game.Wait(1);
        game.ClickCell(11, 2);
        game.ApplyPlacement();
        game.Snapshot("Park-paths");

        // The tile at (11, 2) went back into the store, from 5 to 6, and the hand moved on to the
        // next tile of the path. Without that neighbour the corner at (11, 1) turns into a
        // straight piece.
        Assert.Equal((6, new GridPoint(11, 1)), (game.Piece("GravelPath").Stored, game.InHand.Cells.Origin));
        Assert.Equal("GravelPath_Tile_straight", paths.DataAt(new(11, 1)).Sprite?.Name);
    }

    /// <summary>
    /// One long purchase run, in which later steps need earlier ones: the level for the land, the
    /// park selection opened at the well for the upgrade and the new park, and the restart to see
    /// what was kept.
    /// </summary>
    [Theory, BothLayouts]
    public void Land_a_bigger_well_and_a_second_park_are_bought(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player => Rich(player, level: 11).Grant(new RewardItem(RewardType.ParkRanger, 0, 2)), landscape);
        game.EnterPark();
        game.ClickCell(9, 14);
        game.AssertShows("Extension_Locked_By_Level".Translate());
        game.ClickCell(14, 14);
        game.AssertShows("Text_BlockedExtensionLevel".Translate(), game.Screen<UIBuyExtension>());
        game.CloseDialog(game.Screen<UIBuyExtension>());

        // Earns enough for the next level, after which land that was locked by level carries a
        // sign for sale.
        game.EarnXp((int)ConfigManager.Config.Levels[11].NeededXp);
        game.ClickText("Button_LevelUp", game.Screen<UILevelUp>());
        game.WaitUntilClosed<UILevelUp>();
        Assert.Equal("Sign_forSale", game.ParkShown.Ground.DecorationTilemap.DataAt(new(3, 15)).Sprite?.Name);

        game.ClickCell(14, 2);
        var land = game.Screen<UIBuyExtension>();
        game.Snapshot(nameof(UIBuyExtension));
        game.Click(land.Prices.SoftButton);
        game.WaitUntil(() => OpenCells() > 0);
        // The land opens a few cells at a time, so the first look must find some cells open but
        // not yet all 36.
        Assert.InRange(OpenCells(), 1, 8);
        game.WaitUntil(() => OpenCells() == 36);

        // The well stands on this cell, and clicking it opens the park selection, which stays open
        // below the dialogs that follow.
        game.ClickCell(6, 6);
        var parks = game.Screen<UIParkSelection>();
        game.Click(parks.UpgradeButton);
        var upgrade = game.Screen<UIUpgradeWishingWell>();
        game.Snapshot(nameof(UIUpgradeWishingWell));
        game.Click(upgrade.UpgradeButton);
        game.WaitUntilClosed<UIUpgradeWishingWell>();
        Assert.Equal("WishingWell_2", game.Find<Figure>(within: game.ParkShown.WishingWell).SkinName);

        game.Click(parks.NewParkButton);
        var purchase = game.Screen<UIBuyPark>();
        game.Snapshot(nameof(UIBuyPark));
        game.Click(purchase.BuyButton);
        game.WaitUntilClosed<UIBuyPark>();
        game.Click(game.Find<ParkEntry>(entry => entry.ParkId == 2).EditButton);
        var naming = game.Screen<UIParkNaming>();
        // The tag is typed on purpose: the name has to be kept and shown as plain text, and is
        // compared letter by letter after the restart.
        game.Type(naming.NameField, "<b>WWWWWWWWWWWWWWWWW");
        game.Click(naming.FriendsToggle.Button);
        game.Snapshot(nameof(UIParkNaming));
        game.Click(naming.SaveButton);
        game.WaitUntilClosed<UIParkNaming>();
        game.Snapshot(nameof(UIParkSelection));
        game.Click(game.Find<ParkEntry>(entry => entry.ParkId == 2).GoButton);
        game.WaitUntil(() => ParkManager.Instance.World?.Ground.Land.Park.Id == 2);

        // A full well calls the player back, and the ranger finds two coins more in a hundred.
        game.Restart(away: TimeSpan.FromDays(2));
        Assert.True(MainUI.Instance.CityNotificationMarker.Active);
        game.EnterPark();
        var coins = game.Coins;
        game.Snapshot("Park-ranger");
        game.Click(game.ParkShown.WishingWell.RangerButton);
        // 714 is 700 coins and two in a hundred more, 700 × 1.02.
        game.WaitUntil(() => game.Coins == coins + 714);
        Assert.Equal((36, "<b>WWWWWWWWWWWWWWWWW"), (OpenCells(), ParkManager.Instance.GetParkSaveData(2).Name));

        // Counts the open cells of the bought piece of land, six by six from (12, 0), in whichever
        // park is shown.
        int OpenCells() => new GridRect(new(12, 0), new(6, 6)).Cells().Count(cell => !game.ParkShown.Ground.GetCell(cell).IsLocked);
    }

    /// <summary>
    /// EnterPark is never called, so the gain has to be worked out from the saved pieces without a
    /// park being shown.
    /// </summary>
    [Fact]
    public void The_well_calls_when_it_is_full_although_the_park_has_not_been_entered_since_the_start()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Rich(player).Store("Fountain");
            player.Parks.Site(1).Place(ParkDecorationType.decoration, IdOf(player, "Fountain"), 2, 2);
            player.Parks.Well.CurrentValue = player.Parks.Well.Storage - 40;
        });

        // With the fountain it gains 40 coins an hour, and not 30.
        Assert.False(SubModule_Park.Instance.ShowNotificationMarker);
        // The well lacks 40 coins. At 40 an hour it is full after 60 minutes; at 30 an hour, 61
        // minutes would bring only 30.5 and the marker would stay off.
        game.Minimise(TimeSpan.FromMinutes(61));
        Assert.True(SubModule_Park.Instance.ShowNotificationMarker);
    }

    /// <summary>
    /// Starts a fresh game for each look, so no park inherits pieces from the one before.
    /// </summary>
    [Fact]
    public void Every_ready_made_park_can_be_looked_at_from_near_and_far()
    {
        foreach (var look in Play.WithTriggers.Read<ParkLooks>(ParkLooks.FileName))
        {
            using var game = Play.AfterTutorial(player => look.Furnish(Rich(player)));
            // Entered by its id, since a look need not furnish the first park.
            ParkManager.Instance.EnterPark(look.ParkId);
            game.WaitForPark();
            game.Zoom(ParkStage.Instance.View, default, -1);
            game.Wait(7);
            game.Snapshot($"Park-{look.Name}");
            // Even well levels are zoomed one way and odd ones the other, so the looks between
            // them cover both ends without a third snapshot each.
            game.Zoom(ParkStage.Instance.View, default, look.WellLevel % 2 == 0 ? -20 : 20);
            game.Wait(1);
            game.Snapshot($"Park-{look.Name}-zoomed", ParkStage.Instance.View);
        }
    }

    /// <summary>
    /// Sets the level and adds enough of both currencies for the purchases here. Returns the same
    /// player, so that calls can be chained; the visit journeys use it too.
    /// </summary>
    internal static Player Rich(Player player, int level = 20)
    {
        player.StandAt(level);
        player.Wallet.Add(CurrencyIds.Money, 100_000);
        player.Wallet.Add(CurrencyIds.Premium, 100);
        return player;
    }

    /// <summary>
    /// Looks only among the pieces of type decoration, so the id belongs with
    /// ParkDecorationType.decoration. Throws if the name is missing or occurs twice.
    /// </summary>
    internal static int IdOf(Player player, string name) => player.Config.ParkDecoration.Values.Single(piece => piece.Name == name).Id;
}
