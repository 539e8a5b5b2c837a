using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Garden;
using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>The herb garden and its stock, as they are for a player who has neither.</summary>
// TODO(dwarves): the calls, a FieldActionQueue, and the events OnGardenLoad, OnComplete, OnBoostField and OnHerbsChanged.
public sealed class Submodule_DwarfHealer : SubModule<Submodule_DwarfHealer>
{
    public bool HasHerbGarden => false;
    public HerbGardenData? HerbGardenData => null;
    public Dictionary<int, Item> UserHerbs { get; } = [];

    public Dictionary<int, Item> UserMedicine { get; } = [];

    public List<int> HerbLicenses { get; } = [];

    public bool GetProtectionStatus(int eventId) => false;

    public void AddFieldAction(FieldActionType type, int fieldId, int herbId = -1, int eventId = -1, int currencyId = 0) { }

    public void SendFieldBulks() { }

    public void LoadGarden() { }

    public void BoostField(int[] fieldIds) { }

    public void AddHerbAmount(int id, int amount)
    {
        UserHerbs.TryAdd(id, new Item());
        UserHerbs[id].Amount += amount;
        UserHerbs[id].Level = Math.Max(UserHerbs[id].Level, 1);
    }

    public void LockHerbAmount(int id, int amount)
    {
        UserHerbs[id].Amount -= amount;
        UserHerbs[id].Locked += amount;
    }

    public void UnlockHerbAmount(int id, int amount, bool increaseAmount)
    {
        UserHerbs[id].Amount += increaseAmount ? amount : 0;
        UserHerbs[id].Locked -= amount;
    }

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new HerbGardens(this));
        Initialized = true;
    }
}
