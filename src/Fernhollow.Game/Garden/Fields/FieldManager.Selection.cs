using Fernhollow.Game.Attractions.Production;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Garden.Fields;

// What is chosen for planting, in every kind of garden.
public sealed partial class FieldManager
{
    public const string BlobKey = "SelectedProduct";

    private const int FirstProduct = 1;

    private FieldManagerSaveData _selection = new();
    private DataProduct? _takenAlong;

    /// <summary>What normal fields are planted with; null until the game has started.</summary>
    public static DataProduct? SelectedProduct =>
        Instance._selection.SelectedProductId is not 0 and var id ? Config.Products[id] : null;

    public static int SelectedHerbId => Instance._selection.SelectedHerbId;
    public static int SelectedMonsterPlantId => Instance._selection.SelectedMonsterPlantId;
    public static int SelectedHoneyProductId => Instance._selection.SelectedHoneyProductId;
    public static int SelectedSnailProductionId => Instance._selection.SelectedSnailProductionId;

    public static void ChangeSelectedProduct(int id) => ChangeSelectedProduct(Config.Products[id]);

    public static void ChangeSelectedProduct(DataProduct product)
    {
        Instance._selection.SelectedProductId = product.Id;
        MainUI.RefreshStorageButton();
        GardenTutorial.NoteSelectedProduct(product.Id);
    }

    /// <summary>Selects a plant for the garden in view, or for the awaited one, in place of what was planted there last.</summary>
    public static void TakeAlong(DataProduct product)
    {
        Instance._takenAlong = Whereabouts.Instance.Awaited is null ? null : product;
        ChangeSelectedProduct(product);
    }

    public static void ChangeSelectedHerb(int id)
    {
        Instance._selection.SelectedHerbId = Config.Herbs[id].Id;
        MainUI.RefreshStorageButton();
    }

    /// <summary>A plant or a honey that the player does not own counts as their first kind.</summary>
    public static void ChangeSelectedMonsterPlant(int id) => Instance._selection.SelectedMonsterPlantId = id;

    public static void ChangeSelectedHoneyProduct(int id) => Instance._selection.SelectedHoneyProductId = id;

    public static void ChangeSelectedSnailProductionProduct(int id)
    {
        if (SubModule_SnailProduction.Instance.GetOwnedSnailProductionDrop(id) is not null)
        {
            Instance._selection.SelectedSnailProductionId = id;
            MainUI.RefreshStorageButton();
            GardenStage.Instance.Find<UISnailProduction>()?.RefreshView();
        }
    }

    public override void Save()
    {
        if (Initialized)
        {
            GameManager.SaveModule.SetSaveData(BlobKey, _selection);
        }
    }

    internal static bool IsReleased(DataProduct product) => Releases.IsOut(product.ReleaseFeature);

    internal static void SelectProductFor(int gardenId)
    {
        var remembered = User.Settings.UseLastPlantedProduct ? null : GardenManager.Instance.GardenSaveData.GetValueOrDefault(gardenId);
        var product = Instance._takenAlong ?? Config.Products.GetValueOrDefault(remembered?.LastGardenProduct ?? 0) ?? SelectedProduct;
        Instance._takenAlong = null;
        var biome = Config.Garden[gardenId].Biome;
        if (product?.Biome != biome)
        {
            product = Config.Products.Values.FirstOrDefault(each => each.Biome == biome && IsReleased(each) && IsUnlocked(each)) ?? product;
        }

        if (product is not null)
        {
            ChangeSelectedProduct(product);
        }

        // The stock tells of the products that no level unlocks: a new player's, and those that come with a biome.
        static bool IsUnlocked(DataProduct product) =>
            product.ProductUnlock is null || User.Level >= product.ProductUnlock.Level || User.Products[product.Id].Level > 0;
    }

    private void RestoreSelection()
    {
        var saved = GameManager.SaveModule.TryToGetSaveData<FieldManagerSaveData>(BlobKey, out var blob) ? blob : new();

        // Only to begin with: what a new player chooses after that stays, also as they come back to the garden.
        var selected = GameManager.Instance.FirstStart ? FirstProduct : saved.SelectedProductId;
        _selection = new FieldManagerSaveData
        {
            SelectedProductId = Config.Products.TryGetValue(selected, out var product) && IsReleased(product)
                ? product.Id
                : Config.Products.Keys.First(),
            SelectedMonsterPlantId = OrFirst(saved.SelectedMonsterPlantId, Config.MonsterPlants.Values.Select(row => row.ProductId)),
            SelectedHoneyProductId = OrFirst(saved.SelectedHoneyProductId, Config.Honeys.Values.Select(row => row.ProductId)),
            SelectedSnailProductionId =
                OrFirst(saved.SelectedSnailProductionId, Config.SnailProductions.Values.Select(row => row.ProductId)),
            SelectedHerbId = OrFirst(saved.SelectedHerbId, Config.Herbs.Keys),
        };

        // The data may have lost what was chosen.
        static int OrFirst(int saved, IEnumerable<int> configured) => configured.Contains(saved) ? saved : configured.FirstOrDefault();
    }
}

/// <summary>The save blob of what is chosen for planting.</summary>
public sealed class FieldManagerSaveData
{
    public int SelectedProductId { get; set; }
    public int SelectedMonsterPlantId { get; set; }
    public int SelectedHoneyProductId { get; set; }
    public int SelectedSnailProductionId { get; set; }
    public int SelectedHerbId { get; set; }
}
