using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Plants;

// The roster of singing dwarfs, from which every feature borrows, and the conductor.
public sealed partial class Submodule_MonsterPlants
{
    public event Action? OnSingingDwarfOverview;

    /// <summary>Raised with the dwarf's id.</summary>
    public event Action<int>? OnSingingDwarfUpgrade;
    public event Action<string>? OnSingingDwarfUpgradeFail;

    /// <summary>Raised with the dwarf's id.</summary>
    public event Action<int>? OnBoostSingingDwarf;
    public event Action<string>? OnBoostSingingDwarfFail;

    /// <summary>Each overview replaces the records, so look a dwarf up again rather than keep him.</summary>
    public List<SingingDwarfData> SingingDwarfs { get; private set; } = [];

    /// <summary>Null while the player has no conductor.</summary>
    public SpecialDwarfData? ConductorDwarf { get; private set; }

    public SingingDwarfData? GetOwnedSingingDwarfById(int dwarfId) => SingingDwarfs.Kind(dwarfId);

    public int GetSingingDwarfLevel(int dwarfId) => GetOwnedSingingDwarfById(dwarfId)?.Level ?? 0;

    /// <summary>Whether some dwarf is free to be placed.</summary>
    public bool IsSingingDwarfAvailable() => SingingDwarfs.Exists(dwarf => !dwarf.IsInUse);

    public void AddSingingDwarf(int dwarfId, int amount) => SingingDwarfs.AddCopies(dwarfId, amount);

    public void AddConductorDwarf(int amount) => ConductorDwarf = new((ConductorDwarf?.Level ?? 0) + amount, DwarfType.Conductor);

    public void GetSingingDwarfOverview() => Post(ApiCalls_MonsterPlants.DwarfOverview, answer =>
    {
        (SingingDwarfs, ConductorDwarf) = (answer.Dwarfs, answer.Dirigent);
        OnSingingDwarfOverview?.Invoke();
    });

    public void UpgradeSingingDwarf(int dwarfId, int currencyId, int currencyAmount, int neededDwarfAmount) => Post(
        ApiCalls_MonsterPlants.UpgradeDwarf, new(dwarfId, Premium: false),
        answer =>
        {
            GetOwnedSingingDwarfById(dwarfId)?.RiseTo(answer.Level, neededDwarfAmount);
            Pay(currencyId, currencyAmount);
            OnSingingDwarfUpgrade?.Invoke(dwarfId);
        },
        error => OnSingingDwarfUpgradeFail?.Invoke(error));

    public void BoostSingingDwarf(int dwarfId, int currencyId, int currencyAmount) => Post(
        ApiCalls_MonsterPlants.BoostDwarf, new(dwarfId, currencyId == CurrencyIds.Premium),
        answer =>
        {
            GetOwnedSingingDwarfById(dwarfId)?.Boosts = answer.Boosts;
            Pay(currencyId, currencyAmount);
            OnBoostSingingDwarf?.Invoke(dwarfId);
        },
        error => OnBoostSingingDwarfFail?.Invoke(error));
}
