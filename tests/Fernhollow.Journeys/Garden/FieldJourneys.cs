/*
 * Drives planting, watering, harvesting, boosting and the removal of blockers, and checks that
 * client and server end up with the same crops and stock. Actions change the client's fields at
 * once and reach the server later, in batches sent through the `Apply` call, so some journeys
 * force a batch at a chosen moment to test what arrives in which order. The player is prepared by
 * `Seasoned`, at times with additions, and a restart shows what was stored. Ranges leave out their
 * end: `[0..6]` means fields 0 to 5.
 */
using System.Net;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;

namespace Fernhollow.Journeys.Garden;

public class FieldJourneys
{
    /// <summary>
    /// A carrot field adds two to the stock and planting it takes none, while each tomato or
    /// lettuce planted takes one from the stock. The expected amounts below rest on this.
    /// </summary>
    private const int Carrot = 1, Lettuce = 2, Tomato = 5, Home = 2000;
    private const string Apply = "api/garden/apply";

    /// <summary>A level whose end no journey here reaches, with the weeds kept away.</summary>
    internal static void Seasoned(Player player)
    {
        player.User.Level = 25;
        player.AddProtection(FieldBlockedState.BlockedWeed, TimeSpan.FromDays(9));
        player.AddProtection(FieldBlockedState.BlockedMole, TimeSpan.FromDays(9));
        player.AddProtection(FieldBlockedState.BlockedAphids, TimeSpan.FromDays(9));
        // The protections cover three kinds only, so plots are also cleared of whatever blocker
        // they already carry.
        Array.ForEach(player.Garden(Home).Plots, plot => plot.Blocker = null);
        player.Stock.Add(Tomato, 20);
    }

    [Theory, BothLayouts]
    public void Dragging_plants_waters_and_harvests_and_the_harvest_survives_a_restart(bool landscape)
    {
        using var game = Play.AfterTutorial(Seasoned, landscape);
        var carrots = game.Stock(Carrot);
        game.Work(game.Fields[0..6]);
        FieldManager.ChangeSelectedProduct(Tomato);
        game.Work(game.Fields[6..12]);
        game.Wait(250);
        game.Work(game.Fields[12..18]);
        game.Wait(3);
        game.Drag(game.Fields[12].WorldCenter, game.Fields[13].WorldCenter);
        game.MoveTo(game.Fields[6].WorldCenter);
        game.Press();
        game.MoveTo(game.Fields[9].WorldCenter);
        game.Wait(0.25);
        game.Snapshot("garden-watering");
        game.Release();

        // Two strokes of six tomato seeds leave 20 - 12 = 8.
        Assert.Equal(8, game.Stock(Tomato));
        // Field 5 is a ripe carrot, 9 is where the watering stroke ended, and 10 lies just beyond
        // it.
        Assert.Equal([FieldState.Finished, FieldState.Watered, FieldState.Dry],
            [.. game.Fields.Where(each => each.FieldId is 5 or 9 or 10).Select(each => each.FieldState)]);
        // Both fields were planted in one stroke, so only the watering sets them apart. It takes a
        // tenth off the time left, hence about 0.9.
        Assert.InRange(game.Fields[9].GetRemainingProductionTime() / (double)game.Fields[10].GetRemainingProductionTime(), 0.89, 0.91);

        game.DragOver(game.Fields[0..6]);
        game.Wait(0.15);
        game.Snapshot("garden-harvested");
        game.Restart();
        Assert.Equal(carrots + 12, game.Stock(Carrot));
        Assert.Equal(12, game.User.Experience);
        Assert.Equal(Tomato, FieldManager.SelectedProduct?.Id);
    }

    [Fact]
    public void Crops_grow_on_while_the_game_is_closed_or_minimised()
    {
        using var game = Play.AfterTutorial(Seasoned);
        game.Work(game.Fields[0]);
        FieldManager.ChangeSelectedProduct(Tomato);
        game.Work(game.Fields[1..4]);
        // A second pass waters field 2, so the three tomatoes differ: one dry, one watered and,
        // after the next line, one with aphids.
        game.Work(game.Fields[2]);
        game.Fields[3].SpreadAphids();
        // ToList reads the end times now. A lazy query would read the fields after the restart and
        // compare them with themselves.
        var ends = game.Fields[1..4].Select(each => each.GetEndTime()).ToList();

        game.Minimise(TimeSpan.FromSeconds(100));
        // The server's plot gets aphids as well, dated back from field 2's end time and not from
        // the moment of the restart.
        game.Restart(
            player => player.Garden(Home).Plots[3].Block(FieldBlockedState.BlockedAphids, ends[1].AddSeconds(-432)),
            away: TimeSpan.FromSeconds(100));

        Assert.Equal([FieldState.Finished, FieldState.Dry, FieldState.Watered], game.Fields[0..3].Select(each => each.FieldState));
        Assert.All(ends.Zip(game.Fields[1..4]), pair => Assert.Equal(pair.First, pair.Second.GetEndTime(), TimeSpan.FromSeconds(2.5)));
    }

    [Fact]
    public void Seeds_and_room_limit_a_stroke_and_hovering_does_nothing()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Seasoned(player);
            player.Stock.Add(Lettuce, 2);
            // Leaves room for exactly four carrots, which is two harvests.
            player.Stock.Add(Carrot, player.Stock.Room(Carrot) - 4);
        });
        game.Hover(game.Fields[0]);
        FieldManager.ChangeSelectedProduct(Lettuce);
        game.Work(game.Fields[6..12]);
        // Two seeds serve the first two of six fields. Field 0 is missing from the list, so
        // hovering planted nothing.
        Assert.Equal([6, 7], game.Fields.Where(each => each.FieldState == FieldState.Dry).Select(each => each.FieldId));
        Assert.Single(game.ShownTexts(), "field_seeds_in_store".TranslateFormatted("productName_2".Translate()));

        FieldManager.ChangeSelectedProduct(Carrot);
        game.Grow(game.Fields[0..3]);

        // The first two harvests fill the store, and the third crop stays ripe on its field
        // instead of being lost.
        Assert.Equal([FieldState.Empty, FieldState.Empty, FieldState.Finished], game.Fields[0..3].Select(each => each.FieldState));
        Assert.Equal(0, FieldManager.GetFreeStorageAmount(Carrot));
        game.Wait(0.5);
        game.Find<StorageNote>();
        game.Snapshot("garden-storage-full");
    }

    [Theory]
    [InlineData(HttpStatusCode.BadRequest)]
    [InlineData(HttpStatusCode.InternalServerError)]
    public void Steady_play_costs_one_call_in_twenty_seconds_and_a_failed_batch_asks_for_a_reload(HttpStatusCode status)
    {
        using var game = Play.AfterTutorial(Seasoned);
        game.Work(game.Fields[0..12]);
        game.Work(game.Fields[0..12]);
        game.Wait(45);
        // Twelve plantings and twelve waterings share a single call.
        Assert.Single(game.Network.Calls, Apply);

        // One frame can take as long as the interval: the actions before it must not wait for twenty more.
        game.Work(game.Fields[12]);
        game.Step(TimeSpan.FromSeconds(20));
        game.Settle();
        Assert.Equal(2, game.Network.Calls.Count(path => path == Apply));

        if (status == HttpStatusCode.BadRequest)
        {
            game.Network.Refuse(Apply, "invalid_request");
        }
        else
        {
            game.Network.Answer(Apply, status);
        }

        game.Work(game.Fields[0]);
        game.SendBatch();
        game.Screen<UINeedReload>();
        // The failed batch leaves the client ahead of the server, so the two can't be expected to
        // agree when the game is disposed.
        game.BooksMustAgree = false;
    }

    [Fact]
    public void Actions_behind_a_batch_under_way_keep_their_stock_and_garden_and_a_storm_waiting_for_them_comes()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Seasoned(player);
            player.AddGarden(2001);
        });
        var (gardens, storms) = (SubModule_Garden.Instance, 0);
        gardens.OnSummerStorm += () => storms++;
        FieldManager.ChangeSelectedProduct(Tomato);
        game.Fields[0].PlantField();
        gardens.SendFieldBulks();
        game.Fields[1].PlantField();
        gardens.StartSummerStorm(CurrencyIds.Money, 0);
        gardens.SendFieldBulks();
        // Two plantings leave 20 - 2 = 18 tomatoes. The wait also ends if an answer from the
        // server overwrites that number, and then the missing storm fails the check.
        game.WaitUntil(() => storms > 0 || game.Stock(Tomato) != 18);
        Assert.Equal(1, storms);

        game.Fields[2].PlantField();
        gardens.SendFieldBulks();
        game.Fields[3].PlantField();
        game.EnterGarden(2001);

        // The fourth planting was still unsent when the garden changed, and it must be booked to
        // the garden it was made in.
        Assert.Equal(4, game.OnServer(player => player.Garden(Home).Plots.Count(plot => plot.Crop is not null)));
        Assert.Equal(4, game.Network.Calls.Count(path => path == Apply));
    }

    [Fact]
    public void What_depends_on_a_harvest_comes_after_it_though_a_batch_is_under_way()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Seasoned(player);
            player.User.BoostFields = 1;
        });
        game.Work(game.Fields[0..3]);
        game.WaitUntilRipe();
        // Sends the plantings first, so that the batches below hold harvests only.
        game.SendBatch();

        game.Fields[0].HarvestField();
        GameManager.SaveModule.SendFieldBulks();
        game.Fields[1].HarvestField();
        // The boost must reach the server after the harvest of field 1, or that harvest would
        // count double there.
        SubModule_Garden.Instance.PlaceBoostFields([1]);
        game.Fields[2].HarvestField();
        GameManager.SaveModule.SendFieldBulks();
        // The amount includes carrots just harvested, so the server needs those harvests before it
        // can delete all but one.
        SubModule_Product.Instance.DeleteProducts(Carrot, (int)game.Stock(Carrot) - 1);
        game.Settle();
        Assert.Equal(1, game.Stock(Carrot));
        game.CompareBooks();
    }

    [Theory, BothLayouts]
    public void Boosted_fields_harvest_double(bool landscape)
    {
        using var game = Play.AfterTutorial(player =>
        {
            Seasoned(player);
            player.User.BoostFields = 2;
        }, landscape);
        var carrots = game.Stock(Carrot);
        var panel = BoostFieldsUI.Instance;
        game.Click(MainUI.Instance.BoostFieldsButton);
        game.Click(game.Fields[9]);
        game.ClickText("boostField_no", panel);
        Assert.DoesNotContain(game.Fields, each => each.IsBoosted);

        game.Click(MainUI.Instance.BoostFieldsButton);
        // Three fields are clicked with two boosts to give, so the third click has no effect.
        Array.ForEach(game.Fields[0..3], game.Click);
        game.AssertShows("2/2", panel);
        game.Wait(0.5);
        game.Snapshot(nameof(BoostFieldsUI));
        game.ClickText("boostField_yes", panel);
        game.WaitUntil(() => !panel.Active);
        game.Grow(game.Fields[0..3]);
        game.Restart();

        // Fields 0 and 1 yield 4 each and field 2 yields 2, so 10.
        Assert.Equal(carrots + 10, game.Stock(Carrot));
        Assert.Equal([0, 1], game.Fields.Where(each => each.IsBoosted).Select(each => each.FieldId));
        Assert.False(MainUI.Instance.BoostFieldsButton.Active);
    }

    [Theory, BothLayouts]
    public void Blockers_stop_the_tools_and_a_removal_goes_on_across_a_restart(bool landscape)
    {
        // The kinds come in the order of their values, which decides the field each gets: 6 plus
        // its index.
        FieldBlockedState[] kinds =
            [.. Enum.GetValues<FieldBlockedState>().Where(kind => kind is > 0 and < FieldBlockedState.BlockedSingingDwarf)];
        using var game = Play.AfterTutorial(player =>
        {
            Seasoned(player);
            player.Wallet.Add(CurrencyIds.Money, 1000);
            foreach (var (index, kind) in kinds.Index())
            {
                player.Garden(Home).Plots[6 + index].Block(kind, player.Now);
            }
        }, landscape);
        game.Work([game.Fields[0], .. game.Fields[6..12]]);
        // Field 0 is free, and the third kind, on field 6 + 2 = 8, does not stop planting. The
        // others worked here do.
        Assert.Equal([0, 8], game.Fields.Where(each => each.FieldState == FieldState.Dry).Select(each => each.FieldId));

        var stone = game.Fields.Single(each => each.FieldBlockedState == FieldBlockedState.BlockedStone);
        game.PayRemoval(stone, CurrencyIds.Money);
        game.Wait(0.5);
        game.Snapshot("garden-blockers");
        // The restart builds the fields anew, so the id is kept to find this one again, and the
        // seconds left become a fixed end time to compare.
        var (id, left) = (stone.FieldId, stone.GetRemainingEventClearingTime());
        var end = game.Clock.GetUtcNow().AddSeconds(left);
        game.Restart();

        Assert.Equal(end, game.Clock.GetUtcNow().AddSeconds(game.Fields[id].GetRemainingEventClearingTime()), TimeSpan.FromSeconds(3));
        // The time left before the restart is the limit, so a removal that began again from the
        // start would run past it.
        game.WaitUntil(() => game.Fields[id].IsFree, left);
        game.Grow(game.Fields[id]);
    }
}
