using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;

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
