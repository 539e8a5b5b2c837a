/*
 * Keeps the player's mines and makes the calls that change them. Each method posts a call and
 * touches local data only in the handler of its answer: it books costs or finds, replaces the mine
 * in Mines and then raises an event, so listeners see finished data. Errors change nothing here
 * and go out through OnMineFail or OnRainFail. OnRegister signs up for rain and fetches the
 * overview once the feature is unlocked.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.Attractions.Mines;

/// <summary>The player's mines. A storm falls on all of them at once.</summary>
public sealed class SubModule_Mine : SubModule<SubModule_Mine>, IRainTarget
{
    /// <summary>A mine was unlocked, staffed, started or rained on.</summary>
    public event Action? OnMinesChanged;

    /// <summary>A layer or a run is over, and what it held is booked.</summary>
    public event Action<MineFinishResponseData>? OnMineFinished;
    public event Action<string>? OnMineFail;
    public event Action? OnRain;
    public event Action<string>? OnRainFail;

    /// <summary>By level; a locked one is missing.</summary>
    public Dictionary<int, DataMine> Mines { get; } = [];

    SummerrainType? IRainTarget.RainType => SummerrainType.Mine;

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// A mine that isn't digging has no End, and comparing null gives false, so it doesn't count.
    /// </summary>
    public bool IsMineFinished() => Mines.Values.Any(mine => mine.End < FernDateTime.UtcNow);

    public void GetOverview() => Post(ApiCalls_Mine.Overview, answer => Store(answer.Mines));

    public void UnlockMine(DataMineUnlocks unlock) => Post(ApiCalls_Mine.Unlock, new(unlock.Level),
        answer =>
        {
            // Paid before Store, whose event makes the galleries redraw.
            Pay(unlock.SC, unlock.HC);
            Store([answer.Mine]);
        },
        Fail);

    /// <summary>
    /// Mark books the dwarf's new place and returns it, or null if the player owns none with this
    /// id, and Staff puts the result into the mine.
    /// </summary>
    public void PlaceDwarf(int level, int dwarfId) =>
        Post(ApiCalls_Mine.PlaceDwarf, new(dwarfId, level), _ => Staff(level, Mark(dwarfId, DataMine.DwarfMark)), Fail);

    public void RemoveDwarf(int level, int dwarfId) => Post(ApiCalls_Mine.RemoveDwarf, new(dwarfId, level),
        _ =>
        {
            Mark(dwarfId, place: null);
            Staff(level, dwarf: null);
        },
        Fail);

    public void StartMine(int level, bool pickaxe) => Post(ApiCalls_Mine.Start, new(pickaxe, level),
        answer =>
        {
            // Price and pickaxe are due once a run, with its first layer; later layers cost only
            // the drop they need.
            if (answer.Mine.CurrentLayer == DataMine.FirstLayer && Config.MineLevel(level) is { } row)
            {
                Pay(row.StartPriceSC, row.StartPriceHC);
                User.Pickaxes -= answer.Mine.HasPickaxe ? 1 : 0;
            }

            // The pattern fails on null, so a layer without a need takes nothing from storage.
            if (answer.Mine.Need is var (productId, amount, type))
            {
                SubModule_Product.Instance.RemoveDropAmount(productId, amount, type);
            }

            Store([answer.Mine]);
        },
        Fail);

    public void FinishMine(int level) => Post(ApiCalls_Mine.Finish, new(level),
        answer =>
        {
            // Compares with the old entry, so it has to run before that is overwritten. If the
            // answer no longer has the dwarf, the old one is freed for other work.
            if (answer.Mine.Dwarf is null && Mines[level].Dwarf is { } dwarf)
            {
                Mark(dwarf.DwarfId, place: null);
            }

            // Stored directly and not through Store, so that OnMineFinished alone reports the
            // change, after the finds are booked.
            Mines[level] = answer.Mine;
            User.Pickaxes += answer.FindsPickaxe ? 1 : 0;
            MineRewards.Grant(answer);
            OnMineFinished?.Invoke(answer);
        },
        Fail);

    public void BuyRain(int currency, int price) => Post(ApiCalls_Mine.Summerrain, new(currency),
        answer =>
        {
            // Only the currency is sent; the price is booked here once the server has agreed.
            SubModule_Garden.Instance.BookStorm(currency, price);
            Store(answer.Mines);
            OnRain?.Invoke();
        },
        error => OnRainFail?.Invoke(error));

    string IRainTarget.DescribeRain(string time) => $"{time} {"Rainbow_Description_SnailProduction".Translate()}";

    void IRainTarget.SpawnRain() => EventManager.Instance.SpawnSummerRain(random: false);

    protected override void OnRegister()
    {
        GardenManager.Instance.AddRainTarget(this);
        FeatureManager.WhenUnlocked(FeatureType.Mine, GetOverview);
        Initialized = true;
    }

    private static SingingDwarfData? Mark(int dwarfId, int? place)
    {
        // A null place frees the dwarf; an unknown id changes nothing and gives null.
        var dwarf = Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(dwarfId);
        dwarf?.PlacedInGardenId = place;
        return dwarf;
    }

    private void Staff(int level, SingingDwarfData? dwarf)
    {
        // The mine must already be in Mines, or the lookup throws.
        Mines[level].Dwarf = dwarf;
        OnMinesChanged?.Invoke();
    }

    private void Store(List<DataMine> mines)
    {
        // Replaces the given levels and leaves others as they are; the event follows once, after
        // the last of them.
        mines.ForEach(mine => Mines[mine.Level] = mine);
        OnMinesChanged?.Invoke();
    }

    private void Pay(int coins, int premium)
    {
        Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Money, coins);
        Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, premium);
    }

    private void Fail(string error) => OnMineFail?.Invoke(error);
}
