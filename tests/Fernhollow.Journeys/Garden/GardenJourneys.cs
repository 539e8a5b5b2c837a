/*
 * Plays through garden purchases, storage limits, crop selection and saved garden records in a
 * running game. The callback given to AfterTutorial arranges money, gardens and plots as the
 * starting point; a test then drives the game and reads back what it holds or has saved. Some
 * tests restart or save before they assert, because their subject is what a garden's record keeps.
 * Settle, WaitUntil and WaitUntilRipe let pending work finish, so an assertion moved ahead of them
 * may read the state too early.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Journeys.Dwarves;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Garden;

namespace Fernhollow.Journeys.Garden;

public class GardenJourneys
{
    private const int Home = 2000, Tomato = 5;

    private static GardenManager Gardens => GardenManager.Instance;

    [Fact]
    public void A_bought_garden_is_named_and_entered_and_a_restart_opens_there()
    {
        const int Oasis = 2101;
        using var game = Play.AfterTutorial(player =>
        {
            FieldJourneys.Seasoned(player);
            player.Wallet.Add(CurrencyIds.Money, 12_000);
            player.User.UnlockedBiomes.Add(2);
        });
        FieldManager.ChangeSelectedProduct(Tomato);
        game.Work(game.Fields[0..2]);
        game.Work(game.Fields[1]);
        // Field 1 has now been worked twice and field 0 once. A record keeps one EndDate per
        // product, not per field, and this is the time the home garden's record must still hold
        // for tomatoes after the restart.
        var firstRipe = game.Fields[1].GetEndTime();
        Assert.Equal([GardenState.Bought, GardenState.Unlocked, GardenState.LockedByQuest, GardenState.None],
            [.. new[] { Home, Oasis, 2100, 7 }.Select(Gardens.GetGardenState)]);

        SubModule_Garden.Instance.BuyGarden(Oasis, CurrencyIds.Money, 12_000);
        // The same purchase is asked for again before the first has settled. The assertions below
        // expect the outcome of a single purchase: 2101 owned, 2102 still for sale and 2100 listed
        // but locked.
        SubModule_Garden.Instance.BuyGarden(Oasis, CurrencyIds.Money, 12_000);
        game.Settle();
        Assert.Equal([2102], Gardens.GetUnboughtGarden(2).Select(garden => garden.Id));
        Assert.Equal([(2100, true), (Oasis, false)], Gardens.GetNormalGardens(2).Select(row => (row.Id, row.Locked)));
        Gardens.SetGarden(GardenType.Normal, Oasis, "Oasis", "Icon_Tomato", GardenIconType.Normal);
        game.EnterGarden(Oasis);
        game.Restart();

        Assert.Equal((Oasis, "Oasis"), (Gardens.ActualGardenId, Gardens.GardenSaveData[Oasis].GardenName));
        Assert.Equal(firstRipe, Gardens.GardenSaveData[Home].PlantedProducts[Tomato].EndDate, TimeSpan.FromSeconds(0.1));
        game.EnterGarden(Home);
        // Nothing selects tomatoes again after the restart; the choice has to come back with the
        // home garden.
        Assert.Equal(Tomato, FieldManager.SelectedProduct?.Id);
    }

    [Fact]
    public void Reserved_units_take_room_but_cannot_be_used_and_only_a_first_drop_is_capped()
    {
        const int Honey = 2;
        using var game = Play.AfterTutorial(FieldJourneys.Seasoned);
        var products = SubModule_Product.Instance;
        products.LockProductAmount(Tomato, 5);
        // Free room of 80 beside 20 units in store makes a capacity of 100, so the 5 reserved
        // units still take up room. Only 20 - 5 = 15 can be used, which makes 16 the smallest
        // request that must fail.
        Assert.Equal((80, false), (FieldManager.GetFreeStorageAmount(Tomato), FieldManager.RemoveFromStorage(Tomato, 16)));
        products.UnlockProductAmount(Tomato, 5, increaseAmount: true);

        Assert.False(FieldManager.CheckDropStorage(Tomato, 0, Honey));
        for (var delivery = 0; delivery < 2; delivery++)
        {
            products.AddDropAmount(Tomato, 500, Honey);
            game.OnServer(player => player.Stock.AddDrops(Tomato, 500, Honey));
        }

        // The first delivery of 500 is cut to the storage size of 100 and the second is added in
        // full: 100 + 500 = 600.
        Assert.Equal(600, game.User.DropInventory[Honey].StoredDrops[Tomato].Amount);

        products.UpgradeStorage(Tomato, CurrencyIds.Money, 100);
        products.OnStorageUpgrade += (_, currency, price, _, _) => GameManager.SaveModule.SubModulePlayer.RemoveCurrency(currency, price);
        game.Settle();
        Assert.Equal(140 - 20, FieldManager.GetFreeStorageAmount(Tomato));
    }

    [Fact]
    public void Every_biome_opens_with_a_crop_of_its_own_selected()
    {
        int[] gardens = [2100, 2200, 2300, 2400];
        using var game = Play.AfterTutorial(player =>
        {
            FieldJourneys.Seasoned(player);
            foreach (var id in gardens)
            {
                player.AddGarden(id);
                Array.ForEach(player.Garden(id).Plots, plot => plot.Blocker = null);
                player.Stock.Add(player.Config.BiomeProducts[player.Config.Garden[id].Biome][0].Id, 0);
            }
        });
        foreach (var id in gardens)
        {
            game.EnterGarden(id);
            // The test chooses no crop, so what gets planted is the game's own selection. The
            // ranges exclude their end: at the snapshot fields 0 to 8 are ripe, 12 to 14 have been
            // worked twice and 15 to 20 once, which puts several stages in one picture.
            game.Work(game.Fields[0..9]);
            game.WaitUntilRipe();
            game.Work(game.Fields[12..21]);
            game.Work(game.Fields[12..15]);
            game.Wait(3);
            game.Snapshot($"garden-{FieldManager.ActualBiome.Name}");
            Assert.Equal(FieldManager.ActualBiome.Id, ConfigManager.Config.Products[game.Fields[0].GetPlantedProduct()].Biome);
        }
    }

    [Fact]
    public void The_records_of_an_older_version_are_taken_over_once_and_a_broken_file_is_dropped()
    {
        using var game = new Play();
        game.StorePlayer();
        // The old files have to be in place before Start for the game to find them. The Restart
        // after it shows that the records live on once the files are gone.
        File.WriteAllBytes(Path.Combine(Application.DataFolder, "garden.dat"), Wire.Gzip(
            """{"2001":{"GardenId":2001,"GardenName":"Old","PlantedProducts":{"5":{"ProductId":5,"EndDate":"2026-01-01T00:00:00Z"}}}}"""));
        File.WriteAllText(Path.Combine(Application.DataFolder, "beegarden.dat"), "rubbish");
        game.Start();
        game.Restart();

        Assert.Empty(Directory.GetFiles(Application.DataFolder, "*garden.dat"));
        var blob = game.User.Blobs[GardenEntrySaveData.BlobKey];
        // Values the old record lacks are filled in, such as product 1 and Icon_Karotte, and
        // EndDateSet is true beside the end date that was taken over.
        Assert.Equal(
            """{"GardenId":2001,"LastGardenProduct":1,"GardenState":2,"LastTimeActive":"0001-01-01T00:00:00Z","PlantedProducts":"""
            + """{"5":{"ProductId":5,"EndDate":"2026-01-01T00:00:00Z","EndDateSet":true"""
            + """}},"GardenName":"Old","IconName":"Icon_Karotte","IconType":0}""",
            Wire.Write(blob["GardenSaveData"]?["2001"]));
        Assert.Equal("null", Wire.Write(blob["BeeGardenSaveData"]));
    }

    [Fact]
    public void A_herb_is_selected_from_the_first_run()
    {
        using var game = Play.NewPlayer();
        Assert.Equal(ConfigManager.Config.Herbs.Keys.First(), FieldManager.SelectedHerbId);
    }

    [Fact]
    public void The_bed_serves_a_herb_garden_and_leaves_the_normal_gardens_record_alone()
    {
        using var game = Play.AfterTutorial(player =>
        {
            FieldJourneys.Seasoned(player);
            player.OpenHealerHouses();
            player.AddGarden(HealerVerbs.HerbGarden);
            var plot = player.Garden(HealerVerbs.HerbGarden).Plots[1];
            plot.Crop = new() { ProductId = HealerVerbs.Aloe, PlantedAt = player.Now, RipeAt = player.Now.AddMinutes(30) };
            plot.Block(FieldBlockedState.BlockedAphids, player.Now);
        });
        game.Work(game.Fields[0]);
        Gardens.ChangeHerbGarden();
        game.WaitUntil(() => Gardens.AreFieldsInPlay);
        game.Work(game.Fields[2]);
        // The save happens while the herb garden is in view. The home garden's record must still
        // hold only the one crop planted in its field 0, with no entry for the herb.
        Gardens.Save();

        Assert.Equal((FieldState.Watered, FieldBlockedState.BlockedAphids), (game.Fields[1].FieldState, game.Fields[1].FieldBlockedState));
        Assert.Equal((1, -1), (game.Fields[2].GetPlantedHerb(), game.Fields[2].GetPlantedProduct()));
        Assert.Single(Gardens.GardenSaveData[Home].PlantedProducts);
    }
}
