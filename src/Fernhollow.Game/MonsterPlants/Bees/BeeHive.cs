/*
 * Stands in the middle of a bee garden and owns the bees that fly around it. Load and ShowStart
 * throw the old swarm away and let a new one out bee by bee, Refresh updates the keeper and the
 * bees' icons, and ShowHarvest sends the bees into the hive for good.
 */
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Bees;

/// <summary>The hive in the middle of a bee garden, with its keeper and, while a honey is made, its bees.</summary>
public sealed class BeeHive : CropCentre
{
    private const float SwarmingInterval = 0.5f;

    private readonly Node _swarm = new("Bees") { SortingOrder = GardenOrders.Particles };
    private Routine? _swarming;

    public BeeHive()
    {
        Body.Show(Art.Get("Garden_Monster/hive"));
        this.With(Root(Body), Glitter, Celebration, Beekeeper.At(Pivot, Anchor.Bottom, x: ClearingLayout.Flank), Root(_swarm));
    }

    public Beekeeper Beekeeper { get; } = new();

    /// <summary>
    /// Later bees are added at the end, so the last match is the newest; null until LoadBees has
    /// let that bee out.
    /// </summary>
    public Bee? BeeOf(int beeId) => _swarm.Children.OfType<Bee>().LastOrDefault(bee => bee.BeeId == beeId);

    public override void Load(ChoirManager manager)
    {
        base.Load(manager);
        ShowStart(manager);
    }

    public override void Refresh(ChoirManager manager)
    {
        base.Refresh(manager);
        Beekeeper.SetUp((BeeGardenData)manager.Garden, manager.State);
        _swarm.FindAll<Bee>().ForEach(bee => bee.ShowIcons());
    }

    public override void ShowStart(ChoirManager manager)
    {
        // Without this, a release still under way would go on adding old bees to the new swarm.
        _swarming?.Stop();
        _swarm.DestroyChildren();
        // The list is copied because LoadBees walks it over several seconds, in which the garden's
        // own list may change.
        _swarming = StartRoutine(LoadBees([.. ((BeeGardenData)manager.Garden).Bees]));
        SoundManager.Instance.ToggleBeeSound(manager.State != GrowthState.Resting);
    }

    public override void ShowHarvest()
    {
        _swarming?.Stop();
        _swarm.FindAll<Bee>().ForEach(bee => bee.HoneyFinished());
        SoundManager.Instance.ToggleBeeSound(false);
    }

    private IEnumerator<Wait> LoadBees(BeeInGardenData[] bees)
    {
        Vector2[] targets = [.. ClearingLayout.Current.BeeTargets];
        Chance.Source.Shuffle(targets);
        // Zip stops at the shorter side, so no two bees share an entry of the shuffled targets.
        foreach (var (bee, target) in bees.Zip(targets))
        {
            _swarm.Add(new Bee(bee.BeeId, target, this));
            yield return Wait.Seconds(SwarmingInterval);
        }
    }
}
