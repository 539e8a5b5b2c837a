/*
 * Holds the player's bees, honeys, bee gardens and beekeeper, and makes the server calls about
 * them. Honeys are the Crops and bee gardens the Gardens of the base class, which also starts and
 * finishes a honey. The answer handlers change the local data first and raise their event last, so
 * listeners such as BeeManager find the new state.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Bees;

/// <summary>The player's bees, honeys and bee gardens, and the beekeeper.</summary>
public sealed class SubModule_Bees() : ChoirModule<SubModule_Bees, BeeGardenData>(ApiCalls_Bees.Gardens, "Honey")
{
    public event Action<int>? OnFinishBeeGardenLoad;
    public event Action? OnUpgradeBee;
    public event Action<string>? OnUpgradeBeeFail;
    public event Action? OnBoostBee;
    public event Action<string>? OnBoostBeeFail;

    /// <summary>Raised with the garden and the bee's id.</summary>
    public event Action<BeeGardenData, int>? OnStartBee;

    /// <summary>Raised with the garden and the bee's id.</summary>
    public event Action<BeeGardenData, int>? OnCollectBee;

    public override CropFamily Family => CropFamily.Honeys(ConfigManager.Config);

    public List<BeeData> Bees { get; private set; } = [];

    /// <summary>Null while the player has no beekeeper.</summary>
    public SpecialDwarfData? BeekeeperDwarf { get; private set; }

    /// <summary>
    /// Asks only whether a honey is set, not whether it is still growing.
    /// </summary>
    public bool IsHoneyActive() => Gardens.Exists(garden => garden.Honey is not null);

    public BeeData? GetOwnedBeeById(int beeId) => Bees.Kind(beeId);

    /// <summary>
    /// Level 0 stands for a bee the player does not own.
    /// </summary>
    public int GetBeeLevel(int beeId) => GetOwnedBeeById(beeId)?.Level ?? 0;

    public void AddBee(int beeId, int amount) => Bees.AddCopies(beeId, amount);

    /// <summary>
    /// The amount is added to the level: 1 makes a first keeper of level 1, and turns level 2 into
    /// 3.
    /// </summary>
    public void AddBeeKeeperDwarf(int amount) => BeekeeperDwarf = new((BeekeeperDwarf?.Level ?? 0) + amount, DwarfType.Beekeeper);

    public void GetOverview()
    {
        GetBeeOverview();
        Post(ApiCalls_Bees.HoneyOverview, answer => Crops = answer.Honeys);
        GetGardenOverview();
    }

    /// <summary>
    /// The list is replaced whole, so a BeeData taken from it earlier is no longer the one that
    /// later calls change.
    /// </summary>
    public void GetBeeOverview() => Post(ApiCalls_Bees.BeeOverview, answer => (Bees, BeekeeperDwarf) = (answer.Bees, answer.Beekeeper));

    public void LoadSpecificBeeGarden(int gardenId) => Post(ApiCalls_Bees.LoadBeeGarden, new(gardenId),
        garden =>
        {
            // Stored before the event, since BeeManager answers it by showing the garden from this
            // list.
            Replace(garden);
            OnFinishBeeGardenLoad?.Invoke(gardenId);
        },
        Backend.RaiseCriticalError);

    /// <summary>
    /// Only the bee's id is sent. Currency, price and needed amount serve the local booking, so the
    /// caller has to pass what the server really takes.
    /// </summary>
    public void UpgradeBee(int beeId, int currencyId, int currencyAmount, int neededAmount) => Post(ApiCalls_Bees.UpgradeBees, new(beeId),
        answer =>
        {
            GetOwnedBeeById(beeId)?.RiseTo(answer.Level, neededAmount);
            Pay(currencyId, currencyAmount);
            OnUpgradeBee?.Invoke();
        },
        error => OnUpgradeBeeFail?.Invoke(error));

    /// <summary>
    /// The server is told only whether the premium currency is used; the price itself is booked
    /// here alone.
    /// </summary>
    public void BoostBee(int beeId, int currencyId, int currencyAmount) => Post(
        ApiCalls_Bees.BoostBees, new(beeId, currencyId == CurrencyIds.Premium),
        answer =>
        {
            GetOwnedBeeById(beeId)?.Boosts = answer.Boosts;
            Pay(currencyId, currencyAmount);
            OnBoostBee?.Invoke();
        },
        error => OnBoostBeeFail?.Invoke(error));

    public void StartBee(int gardenId, int beeId) =>
        Drive(ApiCalls_Bees.StartBees, gardenId, beeId, garden => OnStartBee?.Invoke(garden, beeId));

    public void CollectBee(int gardenId, int beeId) =>
        Drive(ApiCalls_Bees.CollectBees, gardenId, beeId, garden => OnCollectBee?.Invoke(garden, beeId));

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new BeeManager(this));
        // Either feature is enough to load bees, honeys and gardens.
        FeatureManager.WhenAnyUnlocked([FeatureType.BeeHouse, FeatureType.HoneyHouse], GetOverview);
        Initialized = true;
    }

    protected override void FetchNewHelpers()
    {
        // BuyGarden ends up here: the base class asks for the singing dwarfs, and this adds the
        // bees and the keeper.
        base.FetchNewHelpers();
        GetBeeOverview();
    }

    /// <summary>
    /// Shared path of StartBee and CollectBee. The answer carries the whole garden, which is stored
    /// before the event is raised, so a bee who looks up her record finds her new state. A failure
    /// has no event of its own and goes to the critical error handler.
    /// </summary>
    private void Drive(Call<StartBeeRequestData, BeeGardenBuyResponseData> call, int gardenId, int beeId, Action<BeeGardenData> done) =>
        Post(call, new(gardenId, beeId),
            answer =>
            {
                Replace(answer.Garden);
                done(answer.Garden);
            },
            Backend.RaiseCriticalError);
}
