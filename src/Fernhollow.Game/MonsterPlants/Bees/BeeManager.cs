/*
 * Makes bee gardens a kind of garden and ties the answers of SubModule_Bees to what the stage
 * shows. Entering a garden leads to Return, which requests it from the server; Show runs only when
 * OnFinishBeeGardenLoad reports the answer. Answers to starting and collecting are passed on to
 * the one bee concerned.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.MonsterPlants.Bees;

/// <summary>The bee gardens, in each of which a swarm makes one honey.</summary>
public sealed class BeeManager(SubModule_Bees bees) : ChoirManager(bees)
{
    public override GardenType Type => GardenType.Bee;
    public override SummerrainType? RainType => SummerrainType.BeeGarden;
    public override ProductSelectionType? Stock => ProductSelectionType.Honey;
    public override string NameKey => "GardenSelection_BeeGarden";
    public override string Scenery => "Bee";
    public override Dictionary<int, int> Statistics => GameManager.Instance.HoneyStatistics;

    public override GardenIcons Icons => new(GardenIconType.Honey, SpriteAtlasName.HoneyAtlas, Config.Honeys.Values.Select(row => $"Icon_Honey_{row.ProductName}"));

    public override ChoirTexts Texts { get; } = new(
        "header_honeyfeature", "description_honeyfeature", "honey_start_header", "honey_start_description",
        "beegarden_notstarted", "honey_already_started");

    protected override int ChosenProduct => FieldManager.SelectedHoneyProductId;

    public override void Initialize()
    {
        base.Initialize();
        bees.OnFinishBeeGardenLoad += gardenId =>
        {
            // The player may have entered another garden before this answer came.
            if (gardenId == CurrentId)
            {
                Show();
            }
        };
        PaymentManager.Instance.EventPaymentSuccess += _ => bees.GetBeeOverview();
        // The garden may be out of view, or the bee not yet let out of the hive; then nothing
        // flies, but the module has already stored the new record.
        bees.OnStartBee += (garden, beeId) => StageOf(garden)?.BeeHive.BeeOf(beeId)?.FlyAway();
        bees.OnCollectBee += (garden, beeId) =>
        {
            StageOf(garden)?.BeeHive.BeeOf(beeId)?.FlyInHive();
            // Follows FlyInHive, which has ended her hovering, so refreshed icons do not bring her
            // bubble back in flight.
            StageOf(garden)?.Refresh();
        };
    }

    public override NamedGarden RecordOf(int gardenId) =>
        Gardens.BeeGardenSaveData.GetValueOrDefault(gardenId) ?? Gardens.SetBeeGarden(gardenId);

    protected override void Return(int gardenId)
    {
        // The old place is covered first, because the garden appears only after the server's
        // answer.
        CoverLeftPlace();
        bees.LoadSpecificBeeGarden(gardenId);
    }
}
