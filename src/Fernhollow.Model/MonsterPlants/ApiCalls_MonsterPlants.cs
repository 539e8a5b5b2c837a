using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.MonsterPlants;

/// <summary>The calls of the monster plants and the singing dwarfs.</summary>
public static class ApiCalls_MonsterPlants
{
    public static readonly Call<None, MonsterHouseOverviewResponseData> HouseOverview = new("api/monsterhouse/overview");

    public static readonly ChoirCalls<MonsterGardenData> Gardens = new(new(
        Overview: "api/monstergarden/overview",
        Buy: "api/monstergarden/buy",
        Start: "api/monstergarden/plant/place",
        Finish: "api/monstergarden/plant/finish",
        Upgrade: "api/monsterhouse/plant/upgrade",
        RemoveBlocker: "api/monstergarden/blocker/remove",
        Rain: "api/monstergarden/summerrain",
        Dwarfs: "api/dwarfs/"));

    public static readonly Call<FeedMonsterPlantRequestData, FeedMonsterPlantResponseData> Feed =
        new("api/monstergarden/plant/feed", nameof(FeedMonsterPlantRequestData.GardenId));

    public static readonly Call<BlockerPaymentData, None> BlockerPayment = new(
        "api/monstergarden/premium/process/offer",
        nameof(BlockerPaymentData.OfferId), nameof(BlockerPaymentData.GardenId), nameof(BlockerPaymentData.FieldId))
    {
        IsRefresh = true,
    };

    public static readonly Call<None, SingingDwarfOverviewResponseData> DwarfOverview = new("api/dwarfs/overview");

    public static readonly Call<UpgradeSingingDwarfRequestData, HelperLevelAnswer> UpgradeDwarf =
        new("api/dwarfs/upgrade", nameof(UpgradeSingingDwarfRequestData.DwarfId));

    public static readonly Call<UpgradeSingingDwarfRequestData, HelperBoostAnswer> BoostDwarf =
        new("api/dwarfs/boost", nameof(UpgradeSingingDwarfRequestData.DwarfId));
}

/// <summary>The quests that bring the player monster plants.</summary>
public sealed class MonsterQuests() : SpecialQuestCalls(
    SpecialQuestType.Monster, MonsterQuestLineId, FeatureType.MonsterHouse, nameof(FernConfigData.MonsterQuests),
    "api/monsterquest/complete", "api/monsterquest/startnext")
{
    public const int MonsterQuestLineId = 6;

    public override IEnumerable<DataSpecialQuests> Rows(FernConfigData config) => config.MonsterQuests.Values;
}

/// <summary>The kinds of plant that the player has unlocked.</summary>
public sealed record MonsterHouseOverviewResponseData(List<OwnedCrop> Plants);

/// <summary>Feeds a garden's plant a number of meals.</summary>
public sealed record FeedMonsterPlantRequestData(int GardenId, int Amount);

/// <summary>The plant after its meal.</summary>
public sealed record FeedMonsterPlantResponseData(MonsterPlantsGardenData Plant);

/// <summary>The roster, and the conductor if the player has him.</summary>
public sealed record SingingDwarfOverviewResponseData(List<SingingDwarfData> Dwarfs, SpecialDwarfData? Dirigent);

/// <summary>Buys a dwarf's next level or boost.</summary>
public sealed record UpgradeSingingDwarfRequestData(int DwarfId, bool Premium);

/// <summary>The level that a dwarf or a bee has reached.</summary>
public sealed record HelperLevelAnswer(int Level);

/// <summary>The boost level that a dwarf or a bee has reached.</summary>
public sealed record HelperBoostAnswer(int Boosts);
