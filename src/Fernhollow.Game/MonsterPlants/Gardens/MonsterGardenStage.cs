/*
 * Builds the clearing once and shows whichever monster or bee garden is current. Show switches
 * between plant and hive, loads the fields and the centre, then starts the sound; after that a
 * ticker calls Refresh every second. ShowField, ShowStart and ShowHarvest bring in single changes
 * between the ticks. Refresh and these three read ChoirManager.Shown and do nothing when it is
 * null.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>The branch of the scene that monster and bee gardens share. It is built when the first of them is shown.</summary>
/// <remarks>Nothing here keeps a timer of its own: once a second everything is drawn anew from the garden's record and the clock.</remarks>
public sealed class MonsterGardenStage : Node
{
    private const int PinStars = 6;

    private static MonsterGardenStage? s_instance;

    private readonly GardenScenery _scenery = new();
    private readonly Figure _conductor = new PerformanceSkeletonGraphic("Dwarf", "conductor").Named("Conductor");

    /// <summary>
    /// The layout is read once, so places and scale stay fixed for the life of this stage.
    /// </summary>
    private MonsterGardenStage()
    {
        var layout = ClearingLayout.Current;
        var clearing = new Node("Clearing") { Scale = new Vector2(layout.Scale) }.At(Anchor.Bottom);
        // A field's id is its index in the layout, and ShowField relies on that. Each mirrored
        // pair gives the left place first: in the wide layout id 0 stands at (-570, 990) and id 1
        // at (570, 990).
        Fields = [.. layout.Fields.Select((place, id) => Stand(new MonsterGardenField(id), place))];
        // The pivot must be set before Stand, which places a thing by the pivot it has at that
        // moment.
        _conductor.Sized(200, MonsterGardenField.DwarfHeight).Pivot = Anchor.Bottom;
        Node[] things =
        [
            Stand(PlantField, layout.Centre), Stand(BeeHive, layout.Centre), .. Fields,
            Stand(_conductor, layout.Centre with { X = -ClearingLayout.Flank }),
        ];
        // Higher places come first, so that things further down are drawn over them. In the wide
        // layout the centre at 640 comes after the fields at 990 and before those at 620.
        clearing.With([.. things.OrderByDescending(thing => thing.Position.Y)]);
        this.Fill().With(_scenery.Fill(), clearing, Display, new SecondTicker(Refresh));
    }

    /// <summary>
    /// A destroyed stage counts as absent, and the next use builds a new one.
    /// </summary>
    public static MonsterGardenStage Instance =>
        s_instance.Exists() ? s_instance : s_instance = GardenStage.Instance.Parent!.Add(new MonsterGardenStage());

    /// <summary>The dwarfs' fields by id.</summary>
    public MonsterGardenField[] Fields { get; }

    public MonsterPlantField PlantField { get; } = new();

    public BeeHive BeeHive { get; } = new();

    public MonsterPlantGardenUI Display { get; } = new() { SortingOrder = SortingOrders.Hud };

    /// <summary>
    /// Follows the hive's Active flag, so Show sets that flag before it uses the centre.
    /// </summary>
    public CropCentre Centre => BeeHive.Active ? BeeHive : PlantField;

    /// <summary>Silences the garden that is shown.</summary>
    public void Leave()
    {
        Display.EndFeeding();
        SoundManager.Instance.ToggleBeeSound(false);
        SoundManager.Instance.StopDwarfEvent();
    }

    public void Show(ChoirManager manager)
    {
        Active = true;
        (BeeHive.Active, PlantField.Active) = (manager is BeeManager, manager is not BeeManager);
        _scenery.Show(manager.Scenery, Palette.Grass.Bottom);
        // Loading comes before Refresh, which needs each field's blocked state. Refresh takes its
        // manager from ChoirManager.Shown, so that must already be the garden passed in here.
        Array.ForEach(Fields, each => each.Load(manager));
        Centre.Load(manager);
        Refresh();
        SoundManager.Instance.StartDwarfEvent(manager.Type);
        Sing(manager);
    }

    public void Refresh()
    {
        // The ticker may fire while no garden is shown.
        if (ChoirManager.Shown is not { } manager)
        {
            return;
        }

        Centre.Refresh(manager);
        Display.Refresh(manager);
        Array.ForEach(Fields, each => each.Refresh(manager));

        var rests = manager.State == GrowthState.Resting;
        // At rest the conductor stands there if the player has one at all; once a crop has
        // started, the garden's own record decides.
        _conductor.Active = rests ? Submodule_MonsterPlants.Instance.ConductorDwarf is not null : manager.Garden.HasDirigent;
        var pose = rests ? SingingDwarfAnimationName.Idle : "conducting";
        // Playing the same pose again each second would restart its animation.
        if (_conductor.Animation?.Name != pose)
        {
            _conductor.Play(pose);
        }
    }

    /// <summary>A field's dwarf has come, gone or sung.</summary>
    public void ShowField(int fieldId)
    {
        if (ChoirManager.Shown is { } manager)
        {
            // Content first: it clears the wait for an answer and sets the blocked state, from
            // which Refresh derives pin and plus sign. The choir is left alone, as a dwarf placed
            // at rest sings only from ShowStart on.
            Fields[fieldId].ShowContent(manager);
            Refresh();
        }
    }

    public void ShowStart()
    {
        if (ChoirManager.Shown is { } manager)
        {
            // Brings the centre to the new state before it plays the start.
            Refresh();
            Centre.ShowStart(manager);
            Sing(manager);
        }
    }

    public void ShowHarvest(CropYield harvest)
    {
        if (ChoirManager.Shown is not { } manager)
        {
            return;
        }

        // The reverse of ShowStart: the centre plays the harvest before Refresh moves it on to the
        // garden's new state.
        Centre.ShowHarvest();
        Refresh();
        Sing(manager);
        var drop = ConfigManager.Config.DropTypes[manager.Module.Family.DropType].IconSprite;
        var storage = MainUI.Instance;
        SpawnFlyingIconsService.Instance.SpawnProducts(
            harvest.Drops, drop, Centre.WorldCenter, storage.StorageButton.WorldCenter, storage.StorageParticleSystem.Play);
        // Stays null until the queue runs the first callback, so the celebration does not count as
        // over while it waits, only once its text is destroyed.
        Node? praise = null;
        Celebrations.Instance.Add(
            _ => praise = FlyingTextService.Instance.SpawnFlyingTextFinishMonsterPlant(
                harvest.Size, harvest.IsRecord, harvest.Coins, harvest.Experience, harvest.Drops, Centre.Celebration, drop),
            isOver: () => praise is { IsDestroyed: true });
    }

    /// <summary>Lets a collected song fly to the crop.</summary>
    public void SpawnDwarfPinStars(Vector2 position) => SpawnFlyingIconsService.Instance.SpawnProducts(
        PinStars, Art.Get("MainElementsAtlas/rarity_gold"), position, Centre.WorldCenter, Centre.OnParticlesReached);

    private static T Stand<T>(T thing, Vector2 place)
        where T : Node => thing.At(Anchor.Center, thing.Pivot, place.X, place.Y);

    /// <summary>
    /// Hands over the full set of voices each time: none at rest, otherwise one for each dwarf that
    /// has a sound.
    /// </summary>
    private static void Sing(ChoirManager manager) => SoundManager.Instance.SingOnly(
    [
        .. from dwarf in manager.State == GrowthState.Resting ? [] : manager.Garden.Dwarfs
           let stem = ConfigManager.Config.Dwarfs[dwarf.DwarfId].SoundNameId
           where stem is not null
           select (SoundNameDwarf)stem,
    ]);
}
