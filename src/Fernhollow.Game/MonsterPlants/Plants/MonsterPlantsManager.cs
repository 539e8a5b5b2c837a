/*
 * Adapts the monster plant module to the shared garden manager: it supplies the type, texts, icons
 * and statistics of these gardens and decides when a plant is hungry. Initialize ties the module's
 * events to the rest of the game, so that a finished harvest scores contest points, a payment
 * reloads the dwarfs and a feeding is shown on its stage.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.MonsterPlants.Plants;

/// <summary>The monster gardens, in each of which one giant plant grows and is fed.</summary>
public sealed class MonsterPlantsManager(Submodule_MonsterPlants plants) : ChoirManager(plants)
{
    public override GardenType Type => GardenType.Monster;
    public override SummerrainType? RainType => SummerrainType.MonsterGarden;
    public override ProductSelectionType? Stock => ProductSelectionType.MonsterPlant;
    public override string NameKey => "GardenSelection_MonsterPlants";
    public override string Scenery => "Monster";
    public override Dictionary<int, int> Statistics => GameManager.Instance.MonsterPlantStatistics;

    public override GardenIcons Icons => new(GardenIconType.MonsterPlant, SpriteAtlasName.MonsterPlantsIconAtlas, Config.MonsterPlants.Values.Select(row => $"Icon_Monsterpflanzen_{row.ProductName}"));

    public override ChoirTexts Texts { get; } = new(
        "header_monsterplantfeature", "description_monsterplantfeature", "monsterplant_start_header", "monsterplant_start_description",
        "monstergarden_noplant", "monsterplant_garden_already_growing");

    protected override int ChosenProduct => FieldManager.SelectedMonsterPlantId;

    public override void Initialize()
    {
        base.Initialize();
        // The event names only the field, so the garden current at that moment is taken. With no
        // current garden the id is -1, and SetBlockerRemoved does nothing for an id without a
        // garden.
        SubModule_Premium.Instance.OnMonsterBuy += fieldId => plants.SetBlockerRemoved(fieldId, CurrentId ?? -1);
        // The harvested product must be among the player's crops, because the points are worked
        // out from that crop's record and the harvest's size.
        plants.OnFinish += (_, harvest) => ContestManager.ScorePoints(
            ParkContestType.monsterplant, Config.MonsterPlantPoints(plants.Crop(harvest.ProductId)!, harvest.Size));
        // Runs after each successful payment, whatever was bought, and replaces the dwarf records,
        // so none should be kept across it.
        PaymentManager.Instance.EventPaymentSuccess += _ => plants.GetSingingDwarfOverview();
        // A garden without a stage is passed over; the feeding itself is already booked by then.
        plants.OnFeedMonsterPlant += garden => StageOf(garden)?.Display.ShowFeeding();
    }

    /// <summary>
    /// Hands out the saved record, or has one set up for a garden that has none yet.
    /// </summary>
    public override NamedGarden RecordOf(int gardenId) =>
        Gardens.MonsterGardenSaveData.GetValueOrDefault(gardenId) ?? Gardens.SetMonsterGarden(gardenId);

    protected override void Return(int gardenId) => Show();

    /// <summary>
    /// Hungry means still growing and past the cooldown. With a cooldown until 10:00 and an end at
    /// 12:00, the plant is hungry from 10:00 until just before 12:00. The negated comparison also
    /// makes a null cooldown count as hungry, since a comparison with null is false.
    /// </summary>
    protected override bool IsHungry(Growth growth) =>
        FernDateTime.UtcNow < growth.End && growth is MonsterPlantsGardenData plant && !(FernDateTime.UtcNow < plant.FeedingCooldown);
}
