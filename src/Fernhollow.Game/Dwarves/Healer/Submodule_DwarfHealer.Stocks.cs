using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves;

namespace Fernhollow.Game.Dwarves.Healer;

// The client's book of herbs and medicine. Callers check room and amounts first.
public sealed partial class Submodule_DwarfHealer
{
    public event Action<int>? OnHerbUnlocked;
    public event Action<int, long>? OnHerbsChanged;
    public event Action<int, long>? OnMedicineChanged;
    public event Action? OnProductDelete;
    public event Action<string>? OnProductDeleteFail;
    public event Action? OnMedicineDelete;
    public event Action<string>? OnMedicineDeleteFail;

    /// <summary>A herb's storage has grown: herb, currency and price. The listener pays.</summary>
    public event Action<int, int, int>? OnUpgradeProduct;

    public event Action<string>? OnUpgradeProductFail;

    /// <summary>A medicine's storage has grown: medicine, currency and price. The listener pays.</summary>
    public event Action<int, int, int>? OnMedicineUpgrade;

    public event Action<string>? OnMedicineUpgradeFail;

    public Dictionary<int, Item> UserHerbs { get; } = [];
    public Dictionary<int, Item> UserMedicine { get; } = [];
    public List<int> HerbLicenses { get; private set; } = [];

    public long HerbAmount(int id) => UserHerbs.GetValueOrDefault(id)?.Amount ?? 0;

    public long MedicineAmount(int id) => UserMedicine.GetValueOrDefault(id)?.Amount ?? 0;

    /// <summary>Adds herbs, which unlocks them even if there are none.</summary>
    public void AddHerbAmount(int id, int amount)
    {
        if (Entry(UserHerbs, id).Add(amount))
        {
            OnHerbUnlocked?.Invoke(id);
        }

        OnHerbsChanged?.Invoke(id, amount);
    }

    /// <remarks>A developer's account keeps what it hands in for a quest.</remarks>
    public void RemoveHerbAmount(int id, int amount, bool isQuest = false)
    {
        UserHerbs[id].Amount -= isQuest ? User.Charged(amount) : amount;
        OnHerbsChanged?.Invoke(id, -amount);
    }

    /// <summary>Reserves free herbs for a market offer.</summary>
    public void LockHerbAmount(int id, int amount)
    {
        UserHerbs[id].Reserve(amount);
        OnHerbsChanged?.Invoke(id, amount);
    }

    /// <summary>Ends a reservation; the herbs are gone unless <paramref name="increaseAmount"/> brings them back.</summary>
    public void UnlockHerbAmount(int id, int amount, bool increaseAmount)
    {
        // The news of a sale may come before the overview, which then has it booked already.
        var herb = Entry(UserHerbs, id);
        herb.Add(increaseAmount ? amount : 0);
        herb.Locked = Math.Max(herb.Locked - amount, 0);
        OnHerbsChanged?.Invoke(id, amount);
    }

    public void AddMedicineAmount(int id, int amount)
    {
        Entry(UserMedicine, id).Add(amount);
        OnMedicineChanged?.Invoke(id, amount);
    }

    /// <inheritdoc cref="RemoveHerbAmount"/>
    public void RemoveMedicineAmount(int id, int amount, bool isQuest = false)
    {
        UserMedicine[id].Amount -= isQuest ? User.Charged(amount) : amount;
        OnMedicineChanged?.Invoke(id, -amount);
    }

    public void DeleteProduct(int herbId, int amount) => Post(ApiCalls_DwarfHealer.DeleteProduct, new(herbId, amount),
        _ =>
        {
            RemoveHerbAmount(herbId, amount);
            OnProductDelete?.Invoke();
        },
        error => OnProductDeleteFail?.Invoke(error));

    public void DeleteMedicine(int medicineId, int amount) => Post(ApiCalls_DwarfHealer.MedicineStorageDelete, new(medicineId, amount),
        _ =>
        {
            RemoveMedicineAmount(medicineId, amount);
            OnMedicineDelete?.Invoke();
        },
        error => OnMedicineDeleteFail?.Invoke(error));

    public void UpgradeProductStorage(int herbId, int currencyId, int amount) => Post(
        ApiCalls_DwarfHealer.UpgradeProduct, new(herbId, currencyId),
        _ =>
        {
            UserHerbs[herbId].Level++;
            OnUpgradeProduct?.Invoke(herbId, currencyId, amount);
        },
        error => OnUpgradeProductFail?.Invoke(error));

    public void UpgradeMedicineStorage(int medicineId, int currencyId, int amount) => Post(
        ApiCalls_DwarfHealer.MedicineStorageUpgrade, new(medicineId, currencyId),
        _ =>
        {
            UserMedicine[medicineId].Level++;
            OnMedicineUpgrade?.Invoke(medicineId, currencyId, amount);
        },
        error => OnMedicineUpgradeFail?.Invoke(error));

    private static Item Entry(Dictionary<int, Item> stock, int id)
    {
        stock.TryAdd(id, new Item());
        return stock[id];
    }
}
