/*
 * Holds the player's production gardens and unlocked productions, and makes the server calls that
 * change them. A call changes local state only once its answer arrives: the new data is stored,
 * the cost or gain is booked, and then events tell the views. Calls on a machine pass through
 * Work, or through Staff when they move a snail or dwarf, and both end in Replace, which swaps the
 * garden and raises OnMachineChanged. Finishing and summer rain post directly but use Replace as
 * well. Refusals raise a fail event with the error and book nothing.
 */
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.Production;

/// <summary>What a finished run has made.</summary>
public sealed record ProductionYield(int ProductId, int Drops, bool IsNewHighscore);

/// <summary>The player's productions and production gardens. An answer that carries a garden replaces it whole.</summary>
public sealed class SubModule_SnailProduction : SubModule<SubModule_SnailProduction>
{
    public event Action? OnBuySnailProductionGarden;
    public event Action<string>? OnBuySnailProductionGardenFail;
    public event Action? OnUpgradeSnailProduction;
    public event Action<string>? OnUpgradeSnailProductionFail;
    public event Action? OnSummerRain;
    public event Action<string>? OnSummerRainFail;

    /// <summary>A machine or one of its wagons has changed, and what that cost is booked.</summary>
    public event Action? OnMachineChanged;

    /// <summary>An unlocking, a start, a boost or a finish was refused.</summary>
    public event Action<string>? OnMachineFail;

    /// <summary>Raised with the product and the amount that went into the machine.</summary>
    public event Action<int, int>? OnStartProduction;

    /// <summary>Raised with the slot's id.</summary>
    public event Action<int>? OnBoostSnail;
    public event Action<ProductionYield>? OnFinishProduction;

    /// <summary>
    /// Replace and GetOverview put a new list here, so look a garden up again after an answer
    /// instead of keeping the list or its entry.
    /// </summary>
    public List<SnailProductionGardenData> SnailProductionGardens { get; private set; } = [];

    public List<SnailProductionDropData> SnailProductionDrops { get; private set; } = [];

    private static FernConfigData Config => ConfigManager.Config;

    public SnailProductionGardenData? GetSnailProductionOwnedGardenById(int? gardenId) =>
        SnailProductionGardens.Find(garden => garden.GardenId == gardenId);

    public SnailProductionDropData? GetOwnedSnailProductionDrop(int productId) => SnailProductionDrops.Of(productId);

    public int GetSnailProductionHighscore(int productId) => GetOwnedSnailProductionDrop(productId)?.Highscore ?? 0;

    /// <summary>The row of the level that a production stands at; null while it is locked.</summary>
    public DataSnailProductionLevels? GetSnailProductionLevelConfigData(int productId) =>
        Config.ProductionLevel(productId, GetOwnedSnailProductionDrop(productId)?.Level);

    /// <summary>
    /// The comparison is strict, and a missing End makes it false, so an idle machine does not
    /// count as finished.
    /// </summary>
    public bool IsSnailProductionFinished() => SnailProductionGardens.Exists(garden => garden.Production.End < FernDateTime.UtcNow);

    public void AddSnailProductionDrop(int productId) => SnailProductionDrops.Unlock(productId);

    /// <summary>
    /// The two answers arrive independently, so for a while one list can be new and the other old.
    /// Neither raises an event here.
    /// </summary>
    public void GetOverview()
    {
        Post(ApiCalls_SnailProduction.GardenOverview, answer => SnailProductionGardens = answer.Gardens);
        Post(ApiCalls_SnailProduction.InventoryOverview, answer => SnailProductionDrops = answer.UnlockedDrops);
    }

    /// <summary>
    /// The bought garden is added, since Replace only swaps gardens that are already in the list.
    /// Currency is taken before the event, so listeners see the new balance.
    /// </summary>
    public void SnailProductionGardenBuy(int currencyId, int gardenId, int currencyAmount) => Post(
        ApiCalls_SnailProduction.BuyGarden, new(gardenId, currencyId),
        answer =>
        {
            SnailProductionGardens.Add(answer.Garden);
            Backend.SubModulePlayer.RemoveCurrency(currencyId, currencyAmount);
            OnBuySnailProductionGarden?.Invoke();
        },
        error => OnBuySnailProductionGardenFail?.Invoke(error));

    public void UpgradeSnailProduction(int productionId, int currencyId, int currencyAmount) => Post(
        ApiCalls_SnailProduction.UpgradeProduction, new(productionId, currencyId),
        answer =>
        {
            // Must come before the log item is built, which reads the level back from this list:
            // production 5 raised from level 2 to 3 is logged as 5_3.
            SnailProductionDrops = answer.UnlockedDrops;
            Backend.SubModulePlayer.RemoveCurrency(currencyId, currencyAmount);
            var item = $"{productionId}_{GetOwnedSnailProductionDrop(productionId)?.Level}";
            GameManager.GameStats.LoggingHandler.Log(1, currencyAmount, currencyId, LogAction.Snailproduction, LogTarget.Upgrade, item);
            OnUpgradeSnailProduction?.Invoke();
        },
        error => OnUpgradeSnailProductionFail?.Invoke(error));

    public void UnlockSlot(int gardenId, int slotId, int currencyId, int currencyAmount) => Work(
        ApiCalls_SnailProduction.UnlockSlot, new(gardenId, slotId), () =>
            Backend.SubModulePlayer.RemoveCurrency(currencyId, currencyAmount));

    public void PlaceSnail(int snailId, int gardenId, int slotId) =>
        Staff(ApiCalls_SnailProduction.PlaceSnail, new(gardenId, snailId, slotId));

    public void PlaceDwarf(int dwarfId, int gardenId, int slotId) =>
        Staff(ApiCalls_SnailProduction.PlaceDwarf, new(gardenId, dwarfId, slotId));

    public void RemoveSnail(int gardenId, int slotId) => Staff(ApiCalls_SnailProduction.RemoveSnail, new(gardenId, slotId));

    public void RemoveDwarf(int gardenId, int slotId) => Staff(ApiCalls_SnailProduction.RemoveDwarf, new(gardenId, slotId));

    /// <summary>
    /// OnStartProduction is raised while booking, so its listeners run after the garden is swapped
    /// but before OnMachineChanged. The garden view relies on this to set its quiet time before it
    /// refreshes.
    /// </summary>
    public void StartProduction(int gardenId, int productionId, int feedAmount) => Work(
        ApiCalls_SnailProduction.StartProduction, new(gardenId, productionId), () =>
        {
            var started = GameManager.Instance.SnailProductionStatistics;
            // A production without a count yet starts from 0, so its first start stores 1.
            started[productionId] = started.GetValueOrDefault(productionId) + 1;
            SubModule_Product.Instance.RemoveProductAmount(productionId, feedAmount);
            OnStartProduction?.Invoke(productionId, feedAmount);
        });

    public void BoostSnail(int gardenId, int slotId, int productId, int productAmount) => Work(
        ApiCalls_SnailProduction.BoostSnail, new(gardenId, slotId), () =>
        {
            SubModule_Product.Instance.RemoveProductAmount(productId, productAmount);
            OnBoostSnail?.Invoke(slotId);
        });

    /// <param name="productionId">What the machine has been making, whatever is selected by now.</param>
    public void FinishProduction(int gardenId, int productionId) => Post(ApiCalls_SnailProduction.FinishProduction, new(gardenId),
        answer =>
        {
            // Read before the highscore is overwritten below, or no result could beat it. With a
            // best of 120, a result of 150 is a new highscore, while another 120 is not.
            var best = GetSnailProductionHighscore(productionId);
            var made = new ProductionYield(productionId, Config.DropsFor(answer.Result), IsNewHighscore: answer.Result > best);
            GetOwnedSnailProductionDrop(productionId)?.Highscore = Math.Max(best, answer.Result);
            SubModule_Product.Instance.AddDropAmount(productionId, made.Drops, Config.SnailProductionDropType);
            // Here the result event comes after OnMachineChanged, unlike at a start: views have
            // already refreshed with the new garden when they hear what was made. The rosters are
            // fetched again as part of the booking.
            Replace(answer.Garden, FetchRosters);
            OnFinishProduction?.Invoke(made);
        },
        error => OnMachineFail?.Invoke(error));

    /// <summary>
    /// Refusals go to OnSummerRainFail, not OnMachineFail, so listeners of machine failures do not
    /// hear of them. Success raises OnSummerRain first and then OnMachineChanged through Replace.
    /// </summary>
    public void SnailProductionSummerRain(int gardenId, int currency, int currencyAmount) => Post(
        ApiCalls_SnailProduction.Summerrain, new(gardenId, currency),
        answer => Replace(answer.Garden, () =>
        {
            SubModule_Garden.Instance.BookStorm(currency, currencyAmount);
            OnSummerRain?.Invoke();
        }),
        error => OnSummerRainFail?.Invoke(error));

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new ProductionGardens(this));
        // The overviews are tied to the feature's unlocking, so registering alone does not request
        // them directly.
        FeatureManager.WhenUnlocked(FeatureType.SnailProductionHouse, GetOverview);
        Initialized = true;
    }

    private static void FetchRosters()
    {
        SubModule_Snails.Instance.GetSnailOverview();
        Submodule_MonsterPlants.Instance.GetSingingDwarfOverview();
    }

    /// <summary>
    /// Shared path for calls that change a machine but not its team. The booking is passed in and
    /// runs only on success, so a refused call costs nothing.
    /// </summary>
    private void Work<TRequest>(Call<TRequest, BuySnailProductionGardenResponseData> call, TRequest request, Action book)
        where TRequest : class => Post(call, request, answer => Replace(answer.Garden, book), error => OnMachineFail?.Invoke(error));

    // A refusal means that the rosters are behind the server: whoever was chosen has just been taken elsewhere.
    private void Staff<TRequest>(Call<TRequest, BuySnailProductionGardenResponseData> call, TRequest request)
        where TRequest : class => Post(
            call,
            request,
            answer =>
            {
                // Must precede Replace, whose event makes views redraw from the rosters. Only
                // those now in a slot are marked: someone just removed keeps the old mark until
                // the fetched roster arrives.
                MarkTeams(answer.Garden);
                Replace(answer.Garden, FetchRosters);
            },
            error =>
            {
                FetchRosters();
                OnMachineFail?.Invoke(error);
            });

    // Or they could be chosen again until the rosters have come.
    private static void MarkTeams(SnailProductionGardenData garden)
    {
        foreach (var slot in garden.Production.Slots)
        {
            // An empty place looks up id 0, and the assignment is skipped when no owned snail is
            // found. The dwarf's line works the same way.
            SubModule_Snails.Instance.GetOwnedSnailById(slot.Snail?.SnailId ?? 0)?.Racing = garden.GardenId;
            Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(slot.Dwarf?.DwarfId ?? 0)?.PlacedInGardenId = garden.GardenId;
        }
    }

    /// <summary>
    /// The order matters: the garden is swapped first, so that the booking and its events see the
    /// new machine, and OnMachineChanged comes last, when the costs are booked. A garden id that is
    /// not in the list changes nothing there, but the booking and the event still run.
    /// </summary>
    private void Replace(SnailProductionGardenData garden, Action book)
    {
        SnailProductionGardens = SnailProductionGardens.ConvertAll(owned => owned.GardenId == garden.GardenId ? garden : owned);
        book();
        OnMachineChanged?.Invoke();
    }
}
