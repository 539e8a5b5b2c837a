using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden;

// What the garden list remembers of each garden. The client keeps this itself, in a save blob.
public sealed partial class GardenManager
{
    public Dictionary<int, GardenData> GardenSaveData { get; private set; } = [];
    public Dictionary<int, MonsterGardenSaveData> MonsterGardenSaveData { get; private set; } = [];
    public Dictionary<int, ContestGardenData> ContestGardenSaveData { get; private set; } = [];
    public Dictionary<int, BeeGardenSaveData> BeeGardenSaveData { get; private set; } = [];
    public Dictionary<int, SnailProductionGardenSaveData> SnailProductionGardenData { get; private set; } = [];
    public Dictionary<int, AnimalGardenSaveData> AnimalsGardenData { get; private set; } = [];
    public HerbGardenSaveData HerbGardenSaveData { get; private set; } = new();

    public static Sprite GetGardenIconSprite(string iconName, GardenIconType iconType) => SpriteService.GetSprite(
        Instance._kinds.Find(kind => kind.Icons?.Type == iconType)?.Icons?.Atlas
            ?? throw new ArgumentOutOfRangeException(nameof(iconType), iconType, $"No {nameof(GardenKind)} has such icons."),
        iconName);

    /// <summary>The icon of a normal garden that the player has not chosen one for: its biome's first plant.</summary>
    public static string FirstIconOf(int gardenId) =>
        $"Icon_{Config.Products.Values.First(product => product.Biome == Config.Garden[gardenId].Biome).ProductName}";

    /// <summary>Gives a garden a record with the defaults, as the following do for the other kinds.</summary>
    public GardenData SetGarden(int gardenId) => GardenSaveData[gardenId] = new(gardenId) { IconName = FirstIconOf(gardenId) };

    public MonsterGardenSaveData SetMonsterGarden(int gardenId) => MonsterGardenSaveData[gardenId] = new(gardenId);

    public ContestGardenData SetContestGarden(int contestId) => ContestGardenSaveData[contestId] = new(contestId);

    public BeeGardenSaveData SetBeeGarden(int gardenId) => BeeGardenSaveData[gardenId] = new(gardenId);

    public SnailProductionGardenSaveData SetSnailProductionGarden(int gardenId) => SnailProductionGardenData[gardenId] = new(gardenId);

    public AnimalGardenSaveData SetAnimalGarden(int gardenId) => AnimalsGardenData[gardenId] = new(gardenId);

    public HerbGardenSaveData SetHerbGarden() => HerbGardenSaveData = new();

    /// <summary>The record of a garden of any kind, made with the defaults if there is none yet.</summary>
    public NamedGarden RecordOf(GardenType kind, int id) => KindOf(kind).RecordOf(id);

    /// <summary>Gives a garden of any kind its name and icon, and uploads them at once.</summary>
    public void SetGarden(GardenType kind, int gardenId, string gardenName, string iconName, GardenIconType iconType)
    {
        var record = RecordOf(kind, gardenId);
        (record.GardenName, record.IconName, record.IconType) = (gardenName, iconName, iconType);
        GameManager.SaveModule.Save();
    }

    /// <summary>Whether a product stands on a field of any normal garden.</summary>
    public bool IsGrowing(int productId)
    {
        RefreshGardenData();
        return GardenSaveData.Values.Any(garden => garden.PlantedProducts.ContainsKey(productId));
    }

    /// <summary>Brings the record of the garden in view up to date.</summary>
    public void RefreshGardenData() => ActiveKind?.RefreshRecord();

    public override void Save()
    {
        RefreshGardenData();
        GameManager.SaveModule.SetSaveData(GardenEntrySaveData.BlobKey, new GardenEntrySaveData(
            OrNull(GardenSaveData), OrNull(MonsterGardenSaveData), OrNull(ContestGardenSaveData), OrNull(BeeGardenSaveData),
            OrNull(SnailProductionGardenData), OrNull(AnimalsGardenData), HerbGardenSaveData));

        static Dictionary<int, T>? OrNull<T>(Dictionary<int, T> records) => records.Count > 0 ? records : null;
    }

    private void ReadRecords()
    {
        var onDevice = GardenEntrySaveData.TakeFromDevice();
        GameManager.SaveModule.TryToGetSaveData<GardenEntrySaveData>(GardenEntrySaveData.BlobKey, out var blob);
        var stored = blob ?? onDevice;
        GardenSaveData = stored.GardenSaveData ?? [];
        MonsterGardenSaveData = stored.MonsterGardenSaveData ?? [];
        ContestGardenSaveData = stored.ContestGardenSaveData ?? [];
        BeeGardenSaveData = stored.BeeGardenSaveData ?? [];
        SnailProductionGardenData = stored.SnailProductionGardenSaveData ?? [];
        AnimalsGardenData = stored.AnimalsGardenSaveData ?? [];
        HerbGardenSaveData = stored.HerbGardenSaveData ?? SetHerbGarden();

        foreach (var (id, record) in AnimalsGardenData.Where(entry => entry.Value.IconType == GardenIconType.Animal))
        {
            record.IconName = AnimalGardenSaveData.IconOf(id);
        }

        foreach (var garden in Config.Garden.Values.Where(garden => !garden.IsHerbGarden && !GardenSaveData.ContainsKey(garden.Id)))
        {
            SetGarden(garden.Id);
        }
    }
}
