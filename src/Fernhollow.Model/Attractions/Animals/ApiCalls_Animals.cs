using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;
using Newtonsoft.Json;

namespace Fernhollow.Model.Attractions.Animals;

/// <summary>The calls of the animals' enclosures. One id names a kind of animal, its enclosure and its product.</summary>
public static class ApiCalls_Animals
{
    private const string AnimalId = nameof(AnimalId), CustomerId = nameof(CustomerId), QuestId = nameof(QuestId);

    public static readonly Call<None, AnimalsOverviewResponseData> Overview = new("api/animals/overview");
    public static readonly Call<AnimalsGardenLoadRequestData, AnimalsGardenLoadResponseData> GardenLoad =
        new("api/animals/garden/load", AnimalId);

    public static readonly Call<AnimalsFeedRequestData, AnimalsFeedResponseData> Feed = new("api/animals/feed", AnimalId);
    public static readonly Call<AnimalsSummerRainRequestData, AnimalsSummerRainResponseData> Summerrain =
        new("api/animals/summerrain", AnimalId);

    public static readonly Call<None, AnimalsCustomerOverviewResponse> CustomerOverview = new("api/animals/customer/overview");
    public static readonly Call<None, AnimalsCustomerOverviewResponse> CustomerRequest = new("api/animals/customer/request");

    public static readonly Call<AnimalsCustomerCompleteDismissRequestData, AnimalsCustomerOverviewResponse> CustomerComplete =
        new("api/animals/customer/complete", CustomerId) { OmitsNulls = true };

    public static readonly Call<AnimalsCustomerCompleteDismissRequestData, AnimalsCustomerOverviewResponse> CustomerDismiss =
        new("api/animals/customer/dismiss", CustomerId) { OmitsNulls = true };

    public static readonly Call<AnimalsQuestRequestData, None> QuestFinish = new("api/animals/quest/finish", QuestId);
    public static readonly Call<AnimalsQuestRequestData, AnimalsQuestStartNextResponseData> QuestStartNext =
        new("api/animals/quest/startnext", QuestId);
}

/// <summary>How far a player has got in the quest line of one animal.</summary>
public sealed class AnimalQuest : Quest
{
    [JsonProperty(Order = 1)]
    public int Animal { get; set; }
}

/// <summary>The animals' quests: a line for each kind.</summary>
public sealed class AnimalQuests() : SpecialQuests(SpecialQuestType.Animal, FeatureType.AnimalHouse, nameof(FernConfigData.AnimalQuests))
{
    /// <summary>The started lines of the animals, each with its animal.</summary>
    public static AnimalQuest[] Started(IReadOnlyDictionary<int, Quest> lines, FernConfigData config) =>
    [
        .. from animal in config.Animals.Values
           join line in lines.Values on animal.QuestLine equals line.QuestLine
           select new AnimalQuest
           {
               Animal = animal.Id, QuestLine = line.QuestLine, QuestId = line.QuestId, Completed = line.Completed,
           },
    ];

    public override IEnumerable<DataSpecialQuests> Rows(FernConfigData config) => config.AnimalQuests.Values;

    public override int LineOf(DataSpecialQuests quest, FernConfigData config) =>
        config.Animals.GetValueOrDefault(((DataAnimalQuests)quest).Animal)?.QuestLine ?? 0;

    public override Quest Start(DataSpecialQuests quest) => new AnimalQuest
    {
        QuestLine = quest.QuestLine,
        QuestId = quest.Id,
        AdditionalData = [],
        Animal = ((DataAnimalQuests)quest).Animal,
    };

    public override object? Tell(IReadOnlyDictionary<int, Quest> lines, FernConfigData config) =>
        Started(lines, config) is [_, ..] animals ? animals : null;

    public override IEnumerable<Quest> Hear(string overview, FernConfigData config)
    {
        var lines = Wire.Read<AnimalQuest[]>(overview);
        Array.ForEach(lines, line => line.QuestLine = config.Animals[line.Animal].QuestLine);
        return lines;
    }
}

/// <summary>Names the quest that is or was handed in; null asks for the very first.</summary>
public sealed record AnimalsQuestRequestData(int? QuestId);

/// <summary>Feeds one animal of an enclosure.</summary>
public sealed record AnimalsFeedRequestData(int Index, int AnimalId);

/// <summary>Names an enclosure.</summary>
public sealed record AnimalsGardenLoadRequestData(int AnimalId);

/// <summary>Names a customer.</summary>
public sealed record AnimalsCustomerCompleteDismissRequestData(string? CustomerId);

/// <summary>Buys a storm for an enclosure.</summary>
public sealed record AnimalsSummerRainRequestData(int Currency, int AnimalId);

/// <summary>The kinds that the player owns, and the stock of their products.</summary>
public sealed record AnimalsOverviewResponseData(List<int> AnimalIds, List<AnimalsInventoryData> Inventory);

/// <summary>An enclosure, with the whole stock and the customers.</summary>
public sealed record AnimalsGardenLoadResponseData(
    List<AnimalsInventoryData> Inventory, List<AnimalsCustomerData> Customers, DateTime? LastCustomer,
    int AnimalId, List<AnimalData> Animals);

/// <summary>An enclosure after a feeding.</summary>
public sealed record AnimalsFeedResponseData(int AnimalId, List<AnimalData> Animals);

/// <summary>Who is waiting, and the moment from which the pause before the next one counts.</summary>
public sealed record AnimalsCustomerOverviewResponse(List<AnimalsCustomerData> Customers, DateTime? LastCustomer);

/// <summary>The lines that have begun or moved on.</summary>
public sealed record AnimalsQuestStartNextResponseData(List<AnimalQuest> AnimalQuests);

/// <summary>What a storm has cost, and the enclosure after it.</summary>
public sealed record AnimalsSummerRainResponseData(int SummerRainCurrency, int SummerRainPrice, int AnimalId, List<AnimalData> Animals);
