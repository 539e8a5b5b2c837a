/*
 * Runs the enclosures on the player's Farm, where Enclosures holds the animals of each kind and
 * Inventory the stock of their product, both keyed by animal id and created together in AddAnimal.
 * Feed turns the wanted food into one unit of stock, starts the animal's wait and chooses its next
 * food; Rain shortens the waits for a price. Claim offers animals as a reward and their products
 * as a need to other features. The quest calls both go through LinesAfter, and Repair fits a
 * stored farm to the present configuration.
 */
using Fernhollow.Model.Attractions.Animals;
using Fernhollow.Model.Quests;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Quests;

namespace Fernhollow.Server.Attractions.Animals;

/// <summary>The enclosures: a meal makes an animal give one of its product, and each kind's quests bring more animals.</summary>
internal sealed class AnimalFeature : ServerFeature, IOwner
{
    private const int LeastFood = 4, MostFood = 8, MostDrops = 2;

    /// <summary>Every animal whose index is a multiple of this lives on drops, if the player has any.</summary>
    private const int GourmetEvery = 3;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Animals.Overview, player =>
            new AnimalsOverviewResponseData([.. player.Farm.Enclosures.Keys], [.. player.Farm.Inventory.Values]));
        routes.Map(ApiCalls_Animals.GardenLoad, Load);
        routes.Map(ApiCalls_Animals.Feed, Feed);
        routes.Map(ApiCalls_Animals.Summerrain, Rain);
        routes.Map(ApiCalls_Animals.QuestStartNext, StartNext);
        routes.Map(ApiCalls_Animals.QuestFinish, FinishQuest);
    }

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Animal, (player, reward) => AddAnimal(player, reward.Id), config => config.Animals.Keys);
        // A kind without stock counts as 0, so such a need is simply unmet instead of failing on a
        // missing key.
        owners.Need(
            NeededType.AnimalProduct,
            (player, need) => player.Farm.Inventory.GetValueOrDefault(need.Id)?.Amount ?? 0,
            (player, need) => player.TakeAnimalProducts(need.Id, need.Amount));
    }

    public override void Repair(Player player)
    {
        var farm = player.Farm;
        var config = player.Config;
        farm.Enclosures.KeepKnown(config.Animals);
        farm.Inventory.KeepKnown(config.Animals);
        // One unknown animal among the needs is enough to send a customer away. This and the two
        // lines above must precede the loop, which looks up the configuration of each enclosure
        // that is left.
        farm.Customers.RemoveAll(customer => !customer.Needs.Keys.All(config.Animals.ContainsKey));
        foreach (var (id, animals) in farm.Enclosures)
        {
            farm.Inventory[id].Level =
                Repairs.NearestLevel(farm.Inventory[id].Level, config.OrderedStorage[config.Animals[id].StorageToUse].Keys);
            // Only animals whose food has left the configuration choose again; the others keep the
            // wish that the player has seen.
            animals.FindAll(animal => !config.Products.ContainsKey(animal.NeededProductId))
                .ForEach(animal => ChooseFood(player, id, animal));
        }
    }

    private static void AddAnimal(Player player, int animalId)
    {
        player.Farm.Enclosures.TryAdd(animalId, []);
        player.Farm.Inventory.TryAdd(animalId, new(animalId));
        var animals = player.Farm.Enclosures[animalId];
        var drops = player.KnownDrops();
        // Indexes start at 1, so the third, sixth and ninth animal of a kind are the gourmets. The
        // type of drop is settled here on arrival, and ChooseFood later keeps to it.
        var index = animals.Count + 1;
        var dropType = index % GourmetEvery == 0 && drops is not [] ? player.AnyOf(drops).Type : (int?)null;
        animals.Add(new AnimalData { Index = index, NeededDropType = dropType, NextTime = player.Now });
        ChooseFood(player, animalId, animals[^1]);
    }

    private static void ChooseFood(Player player, int animalId, AnimalData animal)
    {
        var pool = player.Config.Animals[animalId].ProductPool;
        var type = animal.NeededDropType;
        // Ordinary food is rolled between 4 and 8 units, drops between 1 and 2.
        animal.NeededProductAmount = type is null ? player.Roll(LeastFood, MostFood) : player.Roll(1, MostDrops);
        animal.NeededProductId = player.KnownDrops().FindAll(drop => drop.Type == type) is [_, ..] drops
            ? player.AnyOf(drops).ProductId
            : player.AnyFood(product => pool.Contains(product.Id));
    }

    private static AnimalsGardenLoadResponseData Load(Player player, AnimalsGardenLoadRequestData request)
    {
        var animals = player.Farm.Enclosures.Known(request.AnimalId);
        // Going through the customers' Overview means that loading an enclosure also lets the
        // customers arrive who are due.
        var (customers, last) = AnimalCustomerFeature.Overview(player);
        return new([.. player.Farm.Inventory.Values], customers, last, request.AnimalId, animals);
    }

    private static AnimalsFeedResponseData Feed(Player player, AnimalsFeedRequestData request)
    {
        var animals = player.Farm.Enclosures.Known(request.AnimalId);
        var stock = player.Farm.Inventory[request.AnimalId];
        var animal = animals.Find(each => each.Index == request.Index) ?? throw new Refusal(Errors.NotAvailable);
        // The wait and the storage are checked before any food is taken, so a refused meal costs
        // nothing.
        Refuse.Unless(player.HasReached(animal.NextTime), Errors.NotReadyYet);
        Refuse.If(stock.IsFull(player.Config), "Animaldrops_Storagefull");
        if (animal.NeededDropType is { } type)
        {
            player.Stock.TakeDrops(animal.NeededProductId, animal.NeededProductAmount, type);
        }
        else
        {
            player.TakeSparingSeeds(animal.NeededProductId, animal.NeededProductAmount);
        }

        stock.Amount++;
        // Counts from now and not from the old NextTime, so a late meal does not shorten the next
        // wait.
        animal.NextTime = player.Now.AddMinutes(player.Config.Animals[request.AnimalId].CooldownMinutes);
        ChooseFood(player, request.AnimalId, animal);
        player.Count(Deed.AnimalsFed);
        return new(request.AnimalId, animals);
    }

    private static AnimalsSummerRainResponseData Rain(Player player, AnimalsSummerRainRequestData request)
    {
        var animals = player.Farm.Enclosures.Known(request.AnimalId);
        // Remembered because the answer reports the cost as the difference between the balances
        // before and after the purchase.
        var before = player.Wallet[request.Currency];
        // At least one animal must still be waiting, so nobody pays for a rain that would change
        // nothing.
        Refuse.Unless(animals.Exists(animal => player.IsBefore(animal.NextTime)), Chores.NotRunning);
        var saved = TimeSpan.FromSeconds(player.BuyStorm(request.Currency));
        // Animals that are ready already are moved too, which has no effect, since Feed sets their
        // next time afresh.
        animals.ForEach(animal => animal.NextTime -= saved);
        return new(request.Currency, (int)(before - player.Wallet[request.Currency]), request.AnimalId, animals);
    }

    private static AnimalsQuestStartNextResponseData StartNext(Player player, AnimalsQuestRequestData request)
    {
        player.Require(FeatureType.AnimalHouse);
        var lines = LinesAfter(player, request.QuestId);
        // Answers with the lines that this request touched, not with every started one.
        return new([.. AnimalQuests.Started(player.Quests.SpecialLines, player.Config).Where(line => lines.Contains(line.QuestLine))]);
    }

    private static void FinishQuest(Player player, AnimalsQuestRequestData request)
    {
        var quest = player.Config.AnimalQuests.Known(request.QuestId.GetValueOrDefault());
        // Only the quest at which its line stands can be handed in, so neither a later nor an
        // earlier one passes.
        Refuse.Unless(player.Quests.SpecialLines.GetValueOrDefault(quest.QuestLine)?.QuestId == quest.Id, QuestFeature.NotActive);
        player.CompleteSpecialQuest(SpecialQuestType.Animal, quest.QuestLine);

        // At once, so that a game that ends before it has asked for them loses no line.
        LinesAfter(player, quest.Id);
    }

    /// <summary>Goes on with a quest's line and starts those that waited for it; with none, those that wait for nothing.</summary>
    private static List<int> LinesAfter(Player player, int? questId)
    {
        var quests = player.Config.AnimalQuests;
        // Sorting before grouping makes First the quest with the lowest id, whose NeededQuestId
        // tells what the whole line waits for. For quest 12 this picks the line that contains 12
        // and any line whose first quest needs 12.
        List<int> lines =
        [
            .. from line in quests.Values.OrderBy(quest => quest.Id).GroupBy(quest => quest.QuestLine)
               where line.First().NeededQuestId == questId || line.Any(quest => quest.Id == questId)
               select line.Key,
        ];
        if (questId is { } id)
        {
            var own = player.Quests.SpecialLines.GetValueOrDefault(quests.Known(id).QuestLine);
            // The line must have passed the quest or stand at it completed: for quest 12, a line
            // at 13 or a completed 12 will do, an open 12 will not. A request that follows
            // FinishQuest therefore still passes when the line has already moved on.
            Refuse.Unless(own is not null && (own.QuestId > id || (own.Completed && own.QuestId == id)), Errors.NotAvailable);
        }

        // Reached only after the check above, so a refused request starts no line.
        lines.ForEach(line => player.StartSpecialLine(SpecialQuestType.Animal, line));
        return lines;
    }
}
