/*
 * Declares the calls that run the snail production, the quest line that belongs to it, and the
 * records that the calls carry. Each call pairs a request type with an answer type and a path
 * under one root. Those that change a garden answer with that garden as it now stands, and
 * finishing a run adds its points. A run goes from placing snails and dwarfs through starting and
 * boosting to finishing, while upgrades act on the player's list of productions instead of a
 * garden.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;
using GardenAnswer = Fernhollow.Model.Attractions.Production.BuySnailProductionGardenResponseData;

namespace Fernhollow.Model.Attractions.Production;

/// <summary>The calls of the snail production.</summary>
public static class ApiCalls_SnailProduction
{
    private const string Root = "api/snailproduction/";
    /// <summary>
    /// Each constant is its own name as text, so the compiler does not tie it to the request
    /// records. Renaming a property such as SlotIdRequestData.SlotId means changing the constant by
    /// hand.
    /// </summary>
    private const string GardenId = nameof(GardenId), SlotId = nameof(SlotId), ProductionId = nameof(ProductionId);

    public static readonly Call<None, SnailProductionGardenOverviewRepsonseData> GardenOverview = new(Root + "garden/overview");
    public static readonly Call<None, SnailProductionInventoryResponseData> InventoryOverview = new(Root + "inventory/overview");
    public static readonly Call<MonsterPlantCurrencyIdRequestData, GardenAnswer> BuyGarden = new(Root + "garden/buy", GardenId);
    public static readonly Call<MonsterPlantCurrencyIdRequestData, GardenAnswer> Summerrain = new(Root + "summerrain", GardenId);
    public static readonly Call<SlotIdRequestData, GardenAnswer> UnlockSlot = new(Root + "slot/unlock", SlotId);
    /// <summary>
    /// A snail's speed counts only while its slot also holds a dwarf, because
    /// SnailProductionData.ScoreAt passes over slots without one.
    /// </summary>
    public static readonly Call<PlaceSnailProductionRequestData, GardenAnswer> PlaceSnail = new(Root + "snail/place", SlotId);
    public static readonly Call<PlaceDwarfProductionRequestData, GardenAnswer> PlaceDwarf = new(Root + "dwarf/place", SlotId);
    public static readonly Call<SlotIdRequestData, GardenAnswer> RemoveSnail = new(Root + "snail/remove", SlotId);
    public static readonly Call<SlotIdRequestData, GardenAnswer> RemoveDwarf = new(Root + "dwarf/remove", SlotId);
    /// <summary>
    /// ScoreAt pays each boost as the feeding multiplier times the dwarf's strength, rounded up:
    /// 0.5 * 15 gives 8 points, so three boosts give 24.
    /// </summary>
    public static readonly Call<SlotIdRequestData, GardenAnswer> BoostSnail = new(Root + "snail/boost", SlotId);
    /// <summary>
    /// Passes ProductionId as its key, although the request holds a GardenId too.
    /// </summary>
    public static readonly Call<StartSnailProductionRequestData, GardenAnswer> StartProduction = new(Root + "start", ProductionId);

    /// <summary>
    /// The points must be read from this answer: the garden comes back at rest, without start and
    /// end, and ScoreAt yields 0 for it.
    /// </summary>
    public static readonly Call<FinishSnailProductionRequestData, FinishSnailProductionResponseData> FinishProduction =
        new(Root + "finish", GardenId);

    /// <summary>
    /// Answers with the unlocked productions, since the level is kept there. A machine that is
    /// already running keeps the ProductionLevel of its start.
    /// </summary>
    public static readonly Call<UpgradeSnailProductionRequestData, SnailProductionInventoryResponseData> UpgradeProduction =
        new(Root + "upgrade", ProductionId);
}

/// <summary>The quests that bring the player productions.</summary>
public sealed class SnailProductionQuests() : SpecialQuestCalls(
    SpecialQuestType.SnailProduction, SnailProductionQuestLineId, FeatureType.SnailProductionHouse,
    nameof(FernConfigData.SnailProductionQuests), "api/snailproduction/quest/finish", "api/snailproduction/quest/start/next")
{
    /// <summary>
    /// A constant, so that it can be passed to the base constructor; it must differ from the ids of
    /// other quest lines, such as the 10 of SnailQuests.
    /// </summary>
    public const int SnailProductionQuestLineId = 12;

    /// <summary>
    /// Must read the same table that the constructor names to the base class.
    /// </summary>
    public override IEnumerable<DataSpecialQuests> Rows(FernConfigData config) => config.SnailProductionQuests.Values;
}

/// <summary>Starts a garden's machine on the production of a product.</summary>
public sealed record StartSnailProductionRequestData(int GardenId, int ProductionId);

/// <summary>Collects what a garden's machine has made.</summary>
public sealed record FinishSnailProductionRequestData(int GardenId);

/// <summary>Puts a snail on a wagon.</summary>
public sealed record PlaceSnailProductionRequestData(int GardenId, int SnailId, int SlotId);

/// <summary>Puts a dwarf on a wagon.</summary>
public sealed record PlaceDwarfProductionRequestData(int GardenId, int DwarfId, int SlotId);

/// <summary>Names a wagon.</summary>
public sealed record SlotIdRequestData(int GardenId, int SlotId);

/// <summary>Buys a production's next level.</summary>
public sealed record UpgradeSnailProductionRequestData(int ProductionId, int Currency);

/// <summary>The player's production gardens.</summary>
public sealed record SnailProductionGardenOverviewRepsonseData(List<SnailProductionGardenData> Gardens);

/// <summary>The productions that the player has unlocked.</summary>
public sealed record SnailProductionInventoryResponseData(List<SnailProductionDropData> UnlockedDrops);

/// <summary>A garden as a call has left it.</summary>
public sealed record BuySnailProductionGardenResponseData(SnailProductionGardenData Garden);

/// <summary>A run's points, and its garden at rest.</summary>
public sealed record FinishSnailProductionResponseData(int Result, SnailProductionGardenData Garden);
