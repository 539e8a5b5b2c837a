using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>Where a monster plant or a honey stands.</summary>
public enum GrowthState { Resting, Growing, Ripe }

/// <summary>The keys of the texts in which monster and bee gardens differ.</summary>
public sealed record ChoirTexts(
    string InfoHeader, string Info, string StartHeader, string StartQuestion, string NothingGrows, string AlreadyGrowing);

/// <summary>A monster or bee garden as a kind of garden: it shows one on the shared stage, and starts and harvests its crop.</summary>
public abstract class ChoirManager(IChoirModule module) : GardenKind
{
    private const float QuestTextSeconds = 3;

    private int? _currentId;

    /// <summary>The manager of the garden that is shown, if that is a monster or bee garden.</summary>
    public static ChoirManager? Shown => Gardens.ActiveKind as ChoirManager;

    public IChoirModule Module => module;

    public abstract ChoirTexts Texts { get; }

    /// <summary>The name of its landscape.</summary>
    public abstract string Scenery { get; }

    public override bool IsKnown => module.Crops.Count > 0;

    public override int? CurrentId => _currentId;

    public override ShownStock ShownStock => new(Selected is { } next ? IconOf(next.ProductId) : null);

    public override string? RainHindrance => State switch
    {
        GrowthState.Growing => null,
        GrowthState.Resting => Texts.NothingGrows.Translate(),
        _ => "",
    };

    /// <summary>The current garden. Answers replace its record, so it is not to be kept.</summary>
    public ChoirGarden Garden =>
        module.Garden(_currentId ?? -1) ?? throw new InvalidOperationException($"No {Type} garden has been entered.");

    public GrowthState State =>
        Garden.Growth is not { } growth ? GrowthState.Resting : FernDateTime.UtcNow < growth.End ? GrowthState.Growing : GrowthState.Ripe;

    public int CurrentSize =>
        module.Family.SizeOf(Garden, Dwarfs.SingingDwarfs, Dwarfs.ConductorDwarf?.Level ?? 0, FernDateTime.UtcNow);

    /// <summary>What the next start uses: the player's choice, or their first kind while they do not own that.</summary>
    public OwnedCrop? Selected => module.Crop(ChosenProduct) ?? module.Crops.FirstOrDefault();

    /// <summary>How often the player has started each kind.</summary>
    public abstract Dictionary<int, int> Statistics { get; }

    protected abstract int ChosenProduct { get; }

    private static Submodule_MonsterPlants Dwarfs => Submodule_MonsterPlants.Instance;

    public Sprite? IconOf(int productId) => module.Family.Crop(productId).Icon;

    /// <summary>Whether a garden is the one in view; an answer may come after the player has gone elsewhere.</summary>
    public bool Shows(ChoirGarden garden) => Shown == this && garden.GardenId == _currentId;

    public override void Initialize()
    {
        module.OnBuyGarden += RaiseBuy;
        module.OnBuyGardenFail += RaiseBuyFail;
        module.OnSummerRain += RaiseRain;
        module.OnSummerRainFail += RaiseRainFail;
        module.OnStart += HandleStart;
        module.OnFinish += HandleFinish;
        module.OnDwarfChanged += (garden, fieldId) => StageOf(garden)?.ShowField(fieldId);
    }

    public override void Hide() => MonsterGardenStage.Instance.Active = false;

    public override List<GardenEntryData> Rows() =>
    [
        .. from row in IsKnown ? module.Family.Gardens : []
           where module.Garden(row.Id) is not null
           select new GardenEntryData(row.Id, Type),
    ];

    public override void RefreshRecord()
    {
        if (_currentId is { } id && RecordOf(id) is VisitedGarden record)
        {
            record.LastVisited = FernDateTime.UtcNow;
        }
    }

    public override IEnumerable<GardenCrop> Growing(int gardenId) => module.Garden(gardenId)?.Growth is { } growth
        ? [new(IconOf(growth.ProductId), FernDateTime.UtcNow >= growth.End, IsHungry(growth))]
        : [];

    public override GardenOffer? Offer() => module.Family.Gardens.FirstOrDefault(row => module.Garden(row.Id) is null) is { } next
        ? GardenOffer.Of(next.Id, next.SCPrice, next.HCPrice)
        : null;

    public override void Buy(int gardenId, int currency, int price) => module.BuyGarden(gardenId, currency, price);

    public override string DescribeRain(string time) => $"{time} {"Rainbow_Description_MonsterGarden".Translate()}";

    public override void BuyRain(int currency, int price) => module.SummerRain(Garden.GardenId, currency, price);

    public override void SpawnRain()
    {
        EventManager.Instance.SpawnMonsterSummerRain(MonsterGardenStage.Instance.Fields.Select(each => each.Spot));
        MonsterGardenStage.Instance.Refresh();
    }

    /// <summary>Starts the selected kind, after asking if a dwarf who could sing for it would be left out.</summary>
    public void AskToStart()
    {
        if (module.IsBusy)
        {
            return;
        }

        if (Dwarfs.IsSingingDwarfAvailable() && IsEmptyFieldAvailable())
        {
            UIInfoPopup.AskToStart(Texts.StartHeader.Translate(), Texts.StartQuestion.Translate(), Start);
        }
        else
        {
            Start();
        }
    }

    /// <summary>Whether the drops of this crop would fit, were it harvested now.</summary>
    public bool HasRoomFor(int productId) =>
        FieldManager.CheckDropRoom(productId, module.Family.DropsFor(CurrentSize), module.Family.DropType);

    /// <summary>Harvests the ripe crop, unless there is no room for its drops.</summary>
    public void Harvest()
    {
        if (State != GrowthState.Ripe || module.IsBusy || Garden.Growth is not { ProductId: var productId })
        {
            return;
        }

        if (HasRoomFor(productId))
        {
            module.Finish(Garden.GardenId, productId);
        }
        else
        {
            UIStorageUpgrade.OfferRoomForDrops(productId, module.Family.DropType);
        }
    }

    protected override void Enter(int gardenId)
    {
        _currentId = gardenId;
        LoadingManager.Instance.Load(() => Return(gardenId));
    }

    protected override void Leave() => MonsterGardenStage.Instance.Leave();

    protected virtual bool IsHungry(Growth growth) => false;

    /// <summary>The stage, if it shows this garden.</summary>
    protected MonsterGardenStage? StageOf(ChoirGarden garden) => Shows(garden) ? MonsterGardenStage.Instance : null;

    protected void Show() => Arrive(
        () =>
        {
            MonsterGardenStage.Instance.Show(this);
            MainUI.Instance.ShowQuestText(QuestTextSeconds);
        },
        atlas: "Monster");

    private bool IsEmptyFieldAvailable() => Enumerable.Range(0, ChoirGarden.FieldCount).Any(Garden.IsFree);

    private void Start()
    {
        if (Shown == this && State == GrowthState.Resting && !module.IsBusy && Selected is { } crop)
        {
            module.Start(Garden.GardenId, crop.ProductId);
        }
    }

    private void HandleStart(ChoirGarden garden)
    {
        if (garden.Growth is { ProductId: var productId })
        {
            Statistics[productId] = Statistics.GetValueOrDefault(productId) + 1;
            StageOf(garden)?.ShowStart();
        }
    }

    private void HandleFinish(ChoirGarden garden, CropYield harvest)
    {
        SubModule_Product.Instance.AddDropAmount(harvest.ProductId, harvest.Drops, module.Family.DropType);
        GameManager.SaveModule.SubModulePlayer.AddCurrency(CurrencyIds.Money, harvest.Coins);
        PlayerManager.Instance.AddXp(harvest.Experience);
        StageOf(garden)?.ShowHarvest(harvest);
    }
}
