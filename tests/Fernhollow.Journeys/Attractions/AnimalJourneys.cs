/*
 * Plays the animal enclosures through the client's screens and checks the outcome in client state.
 * Each test builds its own game from a delegate that prepares the player on the server, Farmer in
 * all but the first, where the animals come from quests instead. Enclosures are reached through
 * EnterYard or the animal house, and feeding goes through Feed, which returns only once the animal
 * is no longer hungry, so stock can be read straight after it. Product ids and animal ids overlap,
 * and several checks exist to show that the two are kept apart.
 */
using Fernhollow.Game.Attractions.Animals;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Park;
using Fernhollow.Journeys.Services;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Attractions.Animals;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Attractions.Animals;
using Fernhollow.Server.Core;
using static Fernhollow.Journeys.Attractions.CreatureVerbs;

namespace Fernhollow.Journeys.Attractions;

public sealed class AnimalJourneys
{
    /// <summary>
    /// Looked up at each use, so a test reads whichever instance is current at that moment.
    /// </summary>
    private static SubModule_Animals Module => SubModule_Animals.Instance;

    /// <summary>
    /// Follows one hen from quest to sale. Two quests supply the animals, a storm shortens one
    /// wait, and the eggs are then sold to a customer waiting at the fence.
    /// </summary>
    [Theory, BothLayouts]
    public void A_hen_from_a_quest_is_fed_and_her_eggs_are_sold_at_her_fence(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player => player.Prosper(), landscape, data: ContestVerbs.OnlyMini(ParkContestType.minicustomer));
        game.ReadEventNews();
        HandIn(game, 5401);
        game.Visit<UIAnimalHouse>(FeatureType.AnimalHouse);
        game.Snapshot(nameof(UIAnimalHouse));
        game.Click(game.Find<AnimalHouseEntry>(row => row.AnimalId == Chicken).GardenButton);
        game.WaitUntilClosed<UICity>();
        game.Wait(1);

        var hen = game.Find<Animal>();
        // The record and the stock are read before the feeding, because the assertion compares the
        // stock left with the stock before minus this meal's amount: 80 in stock and a meal of 5
        // would have to leave 75.
        var meal = hen.Record;
        var stock = game.Stock(hen.Record.NeededProductId);
        game.Feed(hen);
        Assert.Equal((stock - meal.NeededProductAmount, 1), (game.Stock(meal.NeededProductId), Module.GetProductAmount(Chicken)));
        var spot = hen.Position;
        // Proves that the hen walks about: she has to get more than 100 units away from where she
        // was fed.
        game.WaitUntil(() => Vector2.Distance(hen.Position, spot) > 100);

        // Twenty minutes' wait, of which the storm takes ten.
        game.Click(MainUI.Instance.SummerRainButton);
        game.CallStorm();
        game.Wait(TimeSpan.FromMinutes(10));
        game.Feed(hen);
        // Handing in this quest uses up the eggs collected so far, so the count is expected back
        // at 0, and it puts a second animal in the enclosure.
        HandIn(game, 5402);
        game.WaitUntil(() => game.FindAll<Animal>().Count == 2);
        Assert.Equal(0, Module.GetProductAmount(Chicken));

        // The customer who wants the fewest eggs keeps the loop below short. The indexer throws if
        // a customer of this type does not ask for Chicken's product, and with no such customer at
        // all MinBy gives null.
        var buyer = game.Customers.OfType<CustomerDataDefault>().MinBy(customer => customer.Customer.RequiredProducts[Chicken])!;
        // Only the first hen is fed, once per round of 21 minutes, until her eggs cover the order.
        // The number of rounds depends on the order, so it is not fixed here.
        while (!buyer.CanBeServed)
        {
            game.Wait(TimeSpan.FromMinutes(21));
            game.Feed(hen);
        }

        Assert.Equal(MiniEventRewardType.sc, buyer.Pay.Raised);
        var coins = game.Coins;
        // Id 1 is both Chicken and a product on the shelves. An unchanged count after the sale
        // shows that the eggs were taken from the animal products and not from the stock under the
        // same id.
        var carrots = game.Stock(1);
        var order = game.Greet(buyer);
        game.Snapshot("UICustomer-animal");
        game.AssertShows("Eggs", order);
        game.Click(order.GetSellButton());
        game.WaitUntilClosed<UICustomer>();
        // No eggs may be left over, which holds because the loop stops as soon as the order can be
        // met.
        Assert.Equal((0, carrots, coins + buyer.Pay.Currencies[CurrencyIds.Money]),
            (Module.GetProductAmount(Chicken), game.Stock(1), game.Coins));
    }

    /// <summary>
    /// Visits each configured enclosure, then uses the last one to check customers, the storage
    /// filter and the donation list, and ends with an enclosure that the server refuses to load.
    /// </summary>
    [Theory, BothLayouts]
    public void Every_kind_has_its_enclosure_and_the_garden_gets_its_own_customers_back(bool landscape)
    {
        using var game = Play.AfterTutorial(Farmer, landscape);
        foreach (var kind in ConfigManager.Config.Animals.Values)
        {
            var pen = game.EnterYard<AnimalsUi>(GardenType.Animal, kind.Id);
            // The third animal in the chicken pen eats drops of product 1, which is what lowers
            // Farmer's 10 to the 8 or 9 asserted below. In the other pens the first animal is fed,
            // which Farmer has set to want Lettuce from the shelves.
            game.Feed(pen.ActiveAnimals[kind.Id == Chicken ? 2 : 0]);
            game.Wait(6);
            game.Snapshot($"Enclosure-{kind.Name}", pen);
        }

        Assert.InRange(game.Drops(1, dropType: 1), 8, 9);
        var waiting = game.Customers.Count;
        game.Click("Call a customer");
        game.Click<CurrencyButton>(within: game.Screen<UIRequestCustomer>());
        game.WaitUntilClosed<UIRequestCustomer>();
        game.Wait(TimeSpan.FromMinutes(5));
        // The wait is for exactly two more than before the paid call, so a third arrival would not
        // satisfy it.
        game.WaitUntil(() => game.Customers.Count == waiting + 2);
        game.Click("Send away", game.Greet(game.Customers[^1]));
        game.WaitUntilClosed<UICustomer>();
        // Assert.All passes on an empty list, but First in the next statement would then throw, so
        // an empty fence cannot slip through.
        Assert.All(game.Customers.OfType<CustomerDataDefault>(), customer => Assert.True(customer.Customer.AnimalCustomer));
        var wanted = game.Customers.OfType<CustomerDataDefault>().First().Customer.RequiredProducts.Keys.First();
        // The same id is asked for under both types: wanted as an animal product, not wanted as a
        // garden product.
        Assert.Equal(
            (true, false), (CustomerOrders.IsWanted(NeededType.AnimalProduct, wanted), CustomerOrders.IsWanted(NeededType.Product, wanted)));

        game.Click(MainUI.Instance.StorageButton);
        game.Screen<UIProductSelection>();
        game.Snapshot("UIProductSelection-animals");
        game.Click("Close", game.Screen<UIProductSelection>());
        game.WaitUntilClosed<UIProductSelection>();
        game.Open<UIProductSelection>(new ProductSelectionPopupData { SelectionType = ProductSelectionType.Donate });
        game.ClickText("drop_storage", game.Screen<UIProductSelection>());
        game.Click(game.Screen<UIProductSelection>().DropDownMenu.ExpandButton);
        Assert.Equal((true, false), (game.Shows("droptype_MonsterPlant".Translate()), game.Shows("droptype_Animal".Translate())));
        game.Click("Close", game.Screen<UIProductSelection>());
        game.WaitUntilClosed<UIProductSelection>();
        // Moves to enclosure 1 first, so that the refused trip to enclosure 2 is a real change of
        // garden.
        game.Click(game.ScrollUntil<GardenEntry>(game.ListGardens(GardenType.Animal).Rows, row => row.GardenId == 1).ChangeGardenButton);
        game.WaitUntilClosed<UIGardenSelection>();

        // An enclosure that does not load leaves the player in a garden, not in the void.
        game.Network.Refuse(ApiCalls_Animals.GardenLoad.Path, "not_available");
        game.Click(game.ScrollUntil<GardenEntry>(game.ListGardens(GardenType.Animal).Rows, row => row.GardenId == 2).ChangeGardenButton);
        // Waiting for at least one customer matters, since the check that no animal customer is
        // present would pass trivially on an empty fence.
        game.WaitUntil(() => GardenManager.Instance.AreFieldsInPlay && game.Customers.Count > 0);
        Assert.DoesNotContain(game.Customers, customer => customer is CustomerDataDefault { Customer.AnimalCustomer: true });
        Assert.Empty(game.FindAll<Animal>());
        game.DismissError();

        // Nor does it lock the gate of the town.
        var house = game.Visit<UIAnimalHouse>(FeatureType.AnimalHouse);
        // The refusal set up above is still in force, so this way in fails too and brings up a
        // second error to dismiss.
        game.Click(game.Find<AnimalHouseEntry>(row => row.AnimalId == 2, house).GardenButton);
        game.DismissError();
        game.Click("Close", house);
        game.WaitUntilClosed<UIAnimalHouse>();
        game.LeaveTown();
    }

    [Fact]
    public void A_video_calls_a_customer_to_the_fence_and_an_animal_tells_where_its_drops_come_from()
    {
        using var game = Play.AfterTutorial(player =>
        {
            Farmer(player);
            // Takes back the 10 drops that Farmer has just added, so the third animal finds
            // nothing to eat and a click on it opens the info popup instead of feeding it.
            player.Stock.TakeDrops(productId: 1, 10, 1);
        });
        var pen = game.EnterYard<AnimalsUi>(GardenType.Animal, Chicken);
        game.Wait(10);
        var waiting = game.Customers.Count;
        game.Click("Call a customer");
        game.ClickText("Video", game.Screen<UIRequestCustomer>());
        game.WatchVideo();
        game.WaitUntil(() => game.Customers.Count == waiting + 1);
        game.WaitUntilClosed<UIRequestCustomer>();

        game.WaitUntil(() => game.CanClick(pen.ActiveAnimals[2]));
        game.Click(pen.ActiveAnimals[2]);
        game.AssertShows("DropSource_MonsterPlant".TranslateFormatted("Carrot"), game.Screen<UIInfoPopup>());
    }

    [Fact]
    public void Market_days_bought_at_a_fence_have_the_garden_ask_for_customers_no_oftener()
    {
        using var game = Play.AfterTutorial(Farmer);
        game.EnterYard<AnimalsUi>(GardenType.Animal, Chicken);
        // The upgrade is given twice, once to the server's player and once to the client's payment
        // manager, so that both sides agree on it without a restart.
        game.OnServer(player => player.Grant(new RewardItem(RewardType.AccountUpgrades, (int)AccountUpgrades.NoCustomerCooldown, 1)));
        PaymentManager.Instance.AddAccountUpgrade(AccountUpgrades.NoCustomerCooldown, 1);
        game.Wait(70);
        game.Click(game.ScrollUntil<GardenEntry>(game.ListGardens(GardenType.Normal).Rows, row => row.GardenId > 0).ChangeGardenButton);
        game.WaitUntil(() => GardenManager.Instance.AreFieldsInPlay);
        game.Wait(2);

        // Counted after a pause of two seconds, so requests made while the garden loads are not
        // held against the ten seconds measured next.
        var asked = Asked();
        game.Wait(10);
        Assert.InRange(Asked() - asked, 0, 1);

        int Asked() => game.Network.Calls.Count(path => path == ApiCalls_Customer.CustomerOverview.Path);
    }

    /// <summary>
    /// Grants four animals of each configured kind, so two kinds would make eight rewards. The
    /// grant has to come before the last statement, which takes the first animal of each enclosure
    /// and would throw on an empty one.
    /// </summary>
    private static void Farmer(Player player)
    {
        player.Prosper();
        player.Stock.AddDrops(productId: 1, 10, dropType: 1);
        player.Grant(player.Config.Animals.Keys.SelectMany(id => Enumerable.Repeat(new RewardItem(RewardType.Animal, id, 1), 4)));
        player.Farm.Enclosures.Values.ToList().ForEach(animals => animals[0].NeededProductId = Lettuce);
    }

    /// <summary>
    /// Needs the quest to be listed and ready to solve. Rows without a quest compare as null and
    /// are passed over, and the book is closed again so that the next click reaches the screen
    /// behind it.
    /// </summary>
    private static void HandIn(Play game, int questId)
    {
        game.Click(MainUI.Instance.QuestButton);
        var book = game.Screen<UIQuestMain>();
        game.Click<QuestEntry>(row => row.Quest?.Id == questId, book);
        game.SolveShownQuest();
        game.Click("Close", book);
        game.WaitUntilClosed<UIQuestMain>();
    }
}
