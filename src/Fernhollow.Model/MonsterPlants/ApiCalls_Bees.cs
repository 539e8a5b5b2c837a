using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.MonsterPlants;

/// <summary>The calls of the bees and their honey.</summary>
public static class ApiCalls_Bees
{
    private const string BeeId = nameof(BeeId);

    public static readonly Call<None, BeeOverviewResponseData> BeeOverview = new("api/bees/overview");
    public static readonly Call<None, HoneyOverviewResponseData> HoneyOverview = new("api/bees/honey/overview");

    public static readonly ChoirCalls<BeeGardenData> Gardens = new(new(
        Overview: "api/bees/garden/overview",
        Buy: "api/bees/garden/buy",
        Start: "api/bees/honey/start",
        Finish: "api/bees/honey/finish",
        Upgrade: "api/bees/honey/upgrade",
        RemoveBlocker: "api/bees/garden/blocker/remove",
        Rain: "api/bees/summerrain",
        Dwarfs: "api/bees/dwarf/"));

    public static readonly Call<MonsterPlantGardenIdRequestData, BeeGardenData> LoadBeeGarden =
        new("api/bees/garden/load", nameof(MonsterPlantGardenIdRequestData.GardenId));

    public static readonly Call<UpgradeBeeRequestData, HelperLevelAnswer> UpgradeBees = new("api/bees/upgrade", BeeId);
    public static readonly Call<BoostBeeRequestData, HelperBoostAnswer> BoostBees = new("api/bees/boost", BeeId);
    public static readonly Call<StartBeeRequestData, BeeGardenBuyResponseData> StartBees = new("api/bees/start", BeeId);
    public static readonly Call<StartBeeRequestData, BeeGardenBuyResponseData> CollectBees = new("api/bees/collect", BeeId);
}

/// <summary>The quests that bring the player honeys.</summary>
public sealed class HoneyQuests() : SpecialQuestCalls(
    SpecialQuestType.Honey, HoneyQuestLineId, FeatureType.HoneyHouse, nameof(FernConfigData.BeeQuests),
    "api/bees/quest/complete", "api/bees/quest/startnext")
{
    public const int HoneyQuestLineId = 9;

    public override IEnumerable<DataSpecialQuests> Rows(FernConfigData config) => config.BeeQuests.Values;
}

/// <summary>The player's bees, and the beekeeper if they have him.</summary>
public sealed record BeeOverviewResponseData(List<BeeData> Bees, SpecialDwarfData? Beekeeper);

/// <summary>The honeys that the player has unlocked.</summary>
public sealed record HoneyOverviewResponseData(List<OwnedCrop> Honeys);

/// <summary>Buys a bee's next level.</summary>
public sealed record UpgradeBeeRequestData(int BeeId);

/// <summary>Buys a bee's next boost.</summary>
public sealed record BoostBeeRequestData(int BeeId, bool Premium);

/// <summary>Sends a bee out, or collects what she has brought.</summary>
public sealed record StartBeeRequestData(int GardenId, int BeeId);

/// <summary>A garden after one of its bees was sent out or collected.</summary>
public sealed record BeeGardenBuyResponseData(BeeGardenData Garden, int BeeId);
