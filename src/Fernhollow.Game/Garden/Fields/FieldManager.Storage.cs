using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Fields;

// The rules of the storage: reserved units take room, but only free ones can be used.
public sealed partial class FieldManager
{
    /// <summary>A harvest of this product did not fit.</summary>
    public event Action<int>? OnStorageFull;

    public event Action<int>? OnHerbStorageFull;

    /// <summary>The player was told that a plant's last seeds cannot be given away.</summary>
    public event Action? OnLastSeedsKept;

    /// <summary>Negative when rewards have overfilled the storage.</summary>
    public static long GetFreeStorageAmount(int id) => Config.Products[id].FreeStorageAmount;

    public static long GetFreeHerbStorageAmount(int id, int storageToUse)
    {
        var herb = Submodule_DwarfHealer.Instance.UserHerbs[id];
        return Config.OrderedStorage[storageToUse][herb.Level].Capacity - herb.TotalAmount;
    }

    public static bool CheckStorage(int productId, int amount) => User.Products.GetValueOrDefault(productId)?.Amount >= amount;

    /// <summary>Whether there are enough free units of every product.</summary>
    public static bool DictionaryCheckStorage(IReadOnlyDictionary<int, int> products) =>
        products.All(product => CheckStorage(product.Key, product.Value));

    public static bool CheckDropStorage(int productId, int amount, int dropType) =>
        User.DropInventory.GetValueOrDefault(dropType)?.StoredDrops.GetValueOrDefault(productId)?.Amount >= amount;

    /// <summary>Whether a harvest's drops fit; the first of a kind always do.</summary>
    public static bool CheckDropRoom(int productId, int amount, int dropType) =>
        User.DropInventory.GetValueOrDefault(dropType)?.StoredDrops.GetValueOrDefault(productId) is not { } held
        || held.Amount + amount <= Config.OrderedStorage[productId][held.Level].Capacity;

    /// <summary>Whether these goods leave seeds of each plant; if not, the player is told. Ask before any call that takes them.</summary>
    public static bool CheckSeedsRemain(IEnumerable<(int ProductId, int Amount)> goods)
    {
        if (User.DevMode || FeatureManager.IsUnlocked(FeatureType.Shop))
        {
            return true;
        }

        foreach (var (id, amount) in goods)
        {
            var plant = Config.Products[id];
            if (!plant.CanBeSown(User.Products[id].Amount - amount, GardenManager.Instance.IsGrowing(id)))
            {
                GameManager.OpenPopup<UILastSeeds>(new LastSeedsPopupData(plant));
                Instance.OnLastSeedsKept?.Invoke();
                return false;
            }
        }

        return true;
    }

    /// <summary>Books a harvest if it fits, and flies it from its field to the storage button.</summary>
    public static void AddToStorage(int id, int amount, Vector2 startPosition, int boostMultiplier, bool addXp)
    {
        if (!CheckRoom(id, amount * boostMultiplier))
        {
            return;
        }

        var product = Config.Products[id];
        SubModule_Product.Instance.AddProductAmount(id, amount * boostMultiplier);
        if (addXp)
        {
            var xp = product.HarvestXp * boostMultiplier;
            var bonus = Config.BonusXp(xp, ActualBiome.Id, FernDateTime.UtcNow);
            PlayerManager.Instance.AddXp(xp + bonus, startPosition, showParticles: true, bonusXp: bonus > 0);
        }

        FlyToStorage(amount * boostMultiplier, product.ProductIcon, startPosition);
    }

    public static void AddToHerbStorage(int id, int storageToUse, Vector2 startPosition, int boostMultiplier)
    {
        if (CheckHerbRoom(id, storageToUse, boostMultiplier))
        {
            var herb = Config.Herbs[id];
            Submodule_DwarfHealer.Instance.AddHerbAmount(id, boostMultiplier);
            PlayerManager.Instance.AddXp(herb.HarvestXp * boostMultiplier, startPosition, showParticles: true);
            FlyToStorage(boostMultiplier, herb.ProductIcon, startPosition);
        }
    }

    /// <summary>Takes free units, if there are enough.</summary>
    public static bool RemoveFromStorage(int id, int amount)
    {
        if (amount == 0 || !CheckStorage(id, amount))
        {
            return amount == 0;
        }

        SubModule_Product.Instance.RemoveProductAmount(id, amount);
        MainUI.Instance.StorageFillbarParticleSystem.Play();
        return true;
    }

    /// <summary>Whether a harvest fits; if not, the player is told.</summary>
    internal static bool CheckRoom(int id, int amount) =>
        Check(User.Products.ContainsKey(id) && GetFreeStorageAmount(id) >= amount, Instance.OnStorageFull, id);

    internal static bool CheckHerbRoom(int id, int storageToUse, int amount) => Check(
        Submodule_DwarfHealer.Instance.UserHerbs.ContainsKey(id) && GetFreeHerbStorageAmount(id, storageToUse) >= amount,
        Instance.OnHerbStorageFull, id);

    private static void FlyToStorage(int amount, Sprite? icon, Vector2 from) => SpawnFlyingIconsService.Instance.SpawnProducts(
        amount, icon, from, MainUI.Instance.StorageButton.WorldCenter, MainUI.Instance.OnStorageButtonReached);

    private static bool Check(bool fits, Action<int>? full, int id)
    {
        if (!fits)
        {
            full?.Invoke(id);
        }

        return fits;
    }
}
