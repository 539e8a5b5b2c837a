/*
 * Holds the player's animal kinds, their product stock and the last loaded enclosure, and keeps
 * them in step with the server. GetOverview fills kinds and stock once the feature is unlocked,
 * and LoadGarden makes an enclosure the current one. Answers that carry animals go through
 * TakeAnimals, which updates the garden record and, for the current kind, CurrentAnimals.
 * OnRegister hooks the enclosures and the animal quests into their managers.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Quests;
using Fernhollow.Model.Attractions.Animals;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Attractions.Animals;

/// <summary>The player's kinds of animal, the stock of their products, and the enclosure that was loaded last.</summary>
public sealed partial class SubModule_Animals : SubModule<SubModule_Animals>
{
    public event Action? OnGardenLoad;
    public event Action? OnEnclosureLoadFail;

    /// <summary>The animals of the current enclosure have changed, or another has joined them.</summary>
    public event Action? OnAnimalsChanged;

    /// <summary>Raised with the kind and the animal's index.</summary>
    public event Action<int, int>? OnAnimalFeed;

    /// <summary>Raised with the kind and the animal's index.</summary>
    public event Action<int, int>? OnAnimalFeedFail;
    public event Action? OnSummerRain;
    public event Action<string>? OnSummerRainFail;

    /// <summary>The ids of the owned kinds.</summary>
    public List<int> Animals { get; private set; } = [];

    /// <summary>
    /// Keyed by the kind's id, which also serves as the id of its product. An owned kind may lack
    /// an entry, so readers must allow for that.
    /// </summary>
    public Dictionary<int, AnimalsInventoryData> Inventory { get; private set; } = [];

    /// <summary>The kind whose enclosure was loaded last.</summary>
    public int? CurrentAnimal { get; private set; }

    /// <summary>In the order of their indexes.</summary>
    public List<AnimalData> CurrentAnimals { get; private set; } = [];

    /// <summary>
    /// Tests the type of garden only, not which kind of animal is shown.
    /// </summary>
    private static bool IsShown => GardenManager.Instance.ActiveGardenType == GardenType.Animal;

    public int GetProductAmount(int animalProductId) => Inventory.GetValueOrDefault(animalProductId)?.Amount ?? 0;

    public void AddProductAmount(int animalProductId, int amount)
    {
        // Leaves an existing record alone. An amount of 0 therefore creates an empty record if
        // needed and still announces the stock.
        Inventory.TryAdd(animalProductId, new(animalProductId));
        Inventory[animalProductId].Amount += amount;
        SubModule_Product.Instance.AnnounceAnimalDrops(animalProductId);
    }

    public void RemoveProductAmount(int animalProductId, int amount)
    {
        if (Inventory.ContainsKey(animalProductId))
        {
            // User.Charged decides how much is really taken. The negated result goes through
            // AddProductAmount so that a removal is announced as well.
            AddProductAmount(animalProductId, -(int)User.Charged(amount));
        }
    }

    /// <summary>Books a granted animal. Only the server knows what it wants, so its enclosure is fetched.</summary>
    public void AddAnimal(int animalId)
    {
        // Union keeps a kind that is already owned from being listed twice. The list is replaced
        // and not changed, so a reference held from before does not see the newcomer.
        Animals = [.. Animals.Union([animalId])];
        AddProductAmount(animalId, 0);
        // Takes only the animals from the answer. CurrentAnimal stays as it is, so a granted
        // animal does not switch the enclosure on view.
        Post(ApiCalls_Animals.GardenLoad, new(animalId), answer => TakeAnimals(animalId, answer.Animals));
    }

    public void GetOverview() => Post(ApiCalls_Animals.Overview, answer =>
        (Animals, Inventory) = (answer.AnimalIds, answer.Inventory.ToDictionary(stock => stock.AnimalId)));

    public void LoadGarden(int animalId) => Post(ApiCalls_Animals.GardenLoad, new(animalId),
        answer =>
        {
            // Set before TakeAnimals, which fills CurrentAnimals only if the ids match.
            CurrentAnimal = answer.AnimalId;
            Inventory = answer.Inventory.ToDictionary(stock => stock.AnimalId);
            TakeAnimals(answer.AnimalId, answer.Animals);
            // Listeners open the yard on this event. The customers follow, and TakeCustomers
            // discards them if the active garden is not of the animal type.
            OnGardenLoad?.Invoke();
            TakeCustomers(new(answer.Customers, answer.LastCustomer), () => OnCustomerOverview?.Invoke());
        },
        _ => OnEnclosureLoadFail?.Invoke());

    public void FeedAnimal(int animalId, AnimalData animal)
    {
        // The server must have seen the last harvests before it checks the stock.
        Backend.SendFieldBulks();
        Post(ApiCalls_Animals.Feed, new(animal.Index, animalId),
            answer =>
            {
                // This is the record from before the feeding, so it names what was just eaten; the
                // answer's list holds the state after it. A drop type means that a drop of the
                // product was asked for and not the product itself.
                if (animal.NeededDropType is { } dropType)
                {
                    SubModule_Product.Instance.RemoveDropAmount(animal.NeededProductId, animal.NeededProductAmount, dropType);
                }
                else
                {
                    SubModule_Product.Instance.RemoveProductAmount(animal.NeededProductId, animal.NeededProductAmount);
                }

                // One feeding yields one product, booked under the kind's own id.
                AddProductAmount(animalId, 1);
                // Comes before the event, so that the animal on view already holds its new record
                // when it is told that it was fed.
                TakeAnimals(animalId, answer.Animals);
                OnAnimalFeed?.Invoke(animalId, animal.Index);
            },
            _ => OnAnimalFeedFail?.Invoke(animalId, animal.Index));
    }

    public void SummerRain(int currency) => Post(ApiCalls_Animals.Summerrain, new(currency, CurrentAnimal.GetValueOrDefault()),
        answer =>
        {
            TakeAnimals(answer.AnimalId, answer.Animals);
            // Currency and price are taken from the answer, so what is booked is what the server
            // charged.
            SubModule_Garden.Instance.BookStorm(answer.SummerRainCurrency, answer.SummerRainPrice);
            OnSummerRain?.Invoke();
        },
        error => OnSummerRainFail?.Invoke(error));

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new Enclosures(this));
        QuestManager.Instance.AddSpecialLine(new AnimalQuestLines());
        // Kind and quest line are registered at once; only the overview waits for the unlock.
        // Initialized does not wait for its answer, so the list of animals may still be empty
        // afterwards.
        FeatureManager.WhenUnlocked(FeatureType.AnimalHouse, GetOverview);
        Initialized = true;
    }

    private void TakeAnimals(int animalId, List<AnimalData> animals)
    {
        // Written for kinds that are not on view too, because Enclosures.Growing reads these
        // times. ToDictionary throws if two animals share an index.
        Enclosures.Record(animalId).Animals = animals.ToDictionary(animal => animal.Index, animal => animal.NextTime);
        if (animalId == CurrentAnimal)
        {
            // AnimalsUi adds one animal at a time and looks it up at its index less one. If record
            // 2 came before record 1, it would look for position 1 in a list of one.
            CurrentAnimals = [.. animals.OrderBy(animal => animal.Index)];
            OnAnimalsChanged?.Invoke();
        }
    }
}
