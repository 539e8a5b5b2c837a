/*
 * Keeps the player's crops and gardens of one family and wraps the server calls that change them.
 * A method posts its request and books the answer: first the data, then the payment if there is
 * one, and the event last, so that listeners such as ChoirManager read the new state. Purchases,
 * upgrades and rain report a failure through an event, while starting, finishing and removing a
 * blocker raise a critical error. Because answers replace garden records, PostFor and ChangeDwarf
 * find the garden by its id when the answer comes.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>The calls and bookings that the sub-modules of the monster plants and of the bees have in common.</summary>
/// <param name="statisticsName">What the game's statistics call the crop.</param>
public abstract class ChoirModule<TSelf, TGarden>(ChoirCalls<TGarden> calls, string statisticsName) : SubModule<TSelf>, IChoirModule
    where TSelf : ChoirModule<TSelf, TGarden>
    where TGarden : ChoirGarden
{
    public event Action? OnBuyGarden;
    public event Action<string>? OnBuyGardenFail;
    public event Action? OnAddCrop;
    public event Action? OnUpgradeCrop;
    public event Action<string>? OnUpgradeCropFail;
    public event Action? OnSummerRain;
    public event Action<string>? OnSummerRainFail;
    public event Action<ChoirGarden>? OnStart;
    public event Action<ChoirGarden, CropYield>? OnFinish;
    /// <summary>
    /// Carries the garden and the field's id, and is raised after refused changes too, so that the
    /// field is drawn again.
    /// </summary>
    public event Action<ChoirGarden, int>? OnDwarfChanged;

    public abstract CropFamily Family { get; }

    public List<OwnedCrop> Crops { get; protected set; } = [];

    public List<TGarden> Gardens { get; private set; } = [];

    /// <summary>
    /// ChoirManager asks this before it starts or harvests, so that a second click sends no second
    /// call while the first is unanswered. Upgrades, rain and dwarf changes do not count as busy.
    /// </summary>
    public bool IsBusy => Backend.IsPending(calls.Start) || Backend.IsPending(calls.Finish) || Backend.IsPending(calls.RemoveBlocker);

    /// <summary>
    /// Take and Any give false for a family without crops, where First would throw.
    /// </summary>
    public bool OwnsFirstCrop => Family.Crops.Take(1).Any(first => Crop(first.ProductId) is not null);

    public OwnedCrop? Crop(int productId) => Crops.Find(crop => crop.ProductId == productId);

    public TGarden? Garden(int gardenId) => Gardens.Find(garden => garden.GardenId == gardenId);

    /// <summary>
    /// Explicit, because a method that returns TGarden cannot itself fulfil an interface member
    /// that returns ChoirGarden.
    /// </summary>
    ChoirGarden? IChoirModule.Garden(int gardenId) => Garden(gardenId);

    /// <summary>Books a kind that the server has granted.</summary>
    public void AddCrop(int productId)
    {
        // A kind already owned keeps its level and highscore, and no event is raised.
        if (Crop(productId) is null)
        {
            Crops.Add(new OwnedCrop { ProductId = productId });
            OnAddCrop?.Invoke();
        }
    }

    /// <summary>
    /// The server gets the garden and the currency but not the price, which the caller must give
    /// correctly for the local booking.
    /// </summary>
    public void BuyGarden(int gardenId, int currency, int price) => Post(calls.Buy, new(gardenId, currency),
        answer =>
        {
            Gardens.Add(answer.Garden);
            FetchNewHelpers();
            Pay(currency, price);
            OnBuyGarden?.Invoke();
        },
        error => OnBuyGardenFail?.Invoke(error));

    public void UpgradeCrop(int productId, int currency, int price) => Post(calls.Upgrade, new(productId, currency),
        answer =>
        {
            // The level is taken from the answer instead of being counted up, so the local crop
            // follows the server.
            Crop(productId)?.Level = answer.NewLevel;
            // The detail joins product and new level: product 12 raised to level 3 is logged as
            // 12_3.
            GameManager.GameStats.LoggingHandler.Log(
                1, price, currency, statisticsName, nameof(LogTarget.Upgrade), $"{productId}_{answer.NewLevel}");
            Pay(currency, price);
            OnUpgradeCrop?.Invoke();
        },
        error => OnUpgradeCropFail?.Invoke(error));

    public void Start(int gardenId, int productId) => Post(calls.Start, new(gardenId, productId),
        answer =>
        {
            // The old garden object is out of date from here on; the event hands out the new one,
            // whose growth HandleStart in ChoirManager reads.
            Replace(answer.Garden);
            OnStart?.Invoke(answer.Garden);
        },
        Backend.RaiseCriticalError);

    public void Finish(int gardenId, int productId) => PostFor(gardenId, calls.Finish, new(gardenId), (garden, answer) =>
    {
        // A crop missing from the list gets a temporary record, so that its yield can still be
        // worked out.
        var crop = Crop(productId) ?? new OwnedCrop { ProductId = productId };
        // Worked out first and handed to OnFinish, as the garden is already cleared when the
        // listeners run.
        var harvest = Family.YieldOf(crop, answer.Size, FernDateTime.UtcNow);
        garden.Clear();
        // A smaller harvest never lowers the highscore: after 120, a size of 95 leaves 120 and a
        // size of 130 makes it 130.
        crop.Highscore = Math.Max(crop.Highscore, answer.Size);
        OnFinish?.Invoke(garden, harvest);
    });

    public void SummerRain(int gardenId, int currency, int price) => Post(calls.Rain, new(gardenId, currency),
        answer =>
        {
            // The answer holds the total, so it is set and not added. A garden without a crop is
            // passed over.
            Garden(gardenId)?.Growth?.Boosts = answer.BoostTotal;
            SubModule_Garden.Instance.BookStorm(currency, price);
            OnSummerRain?.Invoke();
        },
        error => OnSummerRainFail?.Invoke(error));

    /// <summary>
    /// The field is freed only when the answer comes; until then IsBusy holds back starting and
    /// harvesting.
    /// </summary>
    public void RemoveBlocker(int gardenId, int fieldId, int currency) =>
        PostFor(gardenId, calls.RemoveBlocker, new(gardenId, fieldId, currency), (garden, _) => garden.Unblock(fieldId));

    public void PlaceSingingDwarf(int gardenId, int fieldId, SingingDwarfData dwarf)
    {
        // Marked at once, so that he cannot be chosen for a second field before the answer.
        dwarf.PlacedInGardenId = gardenId;
        // If the server refuses, ChangeDwarf fetches the dwarfs anew, to bring the early mark back
        // in line with what the server knows.
        ChangeDwarf(calls.PlaceDwarf, gardenId, fieldId, dwarf.DwarfId, garden =>
        {
            garden.Dwarfs.Add(new() { FieldId = fieldId, DwarfId = dwarf.DwarfId, PlacedInGardenId = gardenId });
            // Looked up again by id, since an overview fetched meanwhile may have put another
            // object in the place of the one passed in.
            Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(dwarf.DwarfId)?.PlacedInGardenId = gardenId;
        });
    }

    public void RemoveSingingDwarf(int gardenId, int fieldId, int dwarfId) =>
        ChangeDwarf(calls.RemoveDwarf, gardenId, fieldId, dwarfId, garden =>
        {
            // Goes by the field and not by the dwarf, and does nothing if the field is already
            // empty.
            garden.Dwarfs.RemoveAll(dwarf => dwarf.FieldId == fieldId);
            Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(dwarfId)?.PlacedInGardenId = null;
        });

    // A refused pin stays away until the garden is shown again.
    public void CollectSingingDwarfPin(int gardenId, int fieldId) => Post(calls.CollectPin, new(gardenId, fieldId), answer =>
    {
        if (Garden(gardenId) is { } garden)
        {
            // The crop may have been harvested or the dwarf removed before the answer came, hence
            // the null checks; the boosts are again a total.
            garden.Growth?.Boosts = answer.BoostTotal;
            garden.DwarfOn(fieldId)?.NextPin = answer.NextPin;
            OnDwarfChanged?.Invoke(garden, fieldId);
        }
    });

    protected void GetGardenOverview() => Post(calls.Overview, answer => Gardens = answer.Gardens);

    /// <summary>A new garden comes with helpers, of whom only the server knows.</summary>
    protected virtual void FetchNewHelpers() => Submodule_MonsterPlants.Instance.GetSingingDwarfOverview();

    /// <summary>
    /// Swaps the record in its place, so the order of the gardens stays. A garden that is not in
    /// the list is not added.
    /// </summary>
    protected void Replace(TGarden garden)
    {
        var index = Gardens.FindIndex(owned => owned.GardenId == garden.GardenId);
        if (index >= 0)
        {
            Gardens[index] = garden;
        }
    }

    /// <summary>
    /// Lowers the local balance only. It is called from the answers to accepted calls, so a refused
    /// one costs nothing.
    /// </summary>
    protected void Pay(int currency, int price) => Backend.SubModulePlayer.RemoveCurrency(currency, price);

    // A player who leaves and comes back before the answer may ask for the same again, which is refused and does no harm.
    private void ChangeDwarf(
        Call<MonsterPlantDwarfIdRequestData, None> call, int gardenId, int fieldId, int dwarfId, Action<TGarden> book)
    {
        // The request is filled in the order garden, dwarf, field, unlike the parameters above;
        // all are ints, so a swap would still compile. Success books the change and a refusal
        // fetches the dwarfs instead, and both go through Settle.
        Post(call, new(gardenId, dwarfId, fieldId),
            _ => Settle(book), _ => Settle(_ => Submodule_MonsterPlants.Instance.GetSingingDwarfOverview()));

        void Settle(Action<TGarden> settle)
        {
            // If the garden is no longer in the list when the answer comes, nothing is booked and
            // no event is raised.
            if (Garden(gardenId) is { } garden)
            {
                settle(garden);
                OnDwarfChanged?.Invoke(garden, fieldId);
            }
        }
    }

    /// <summary>
    /// Posts a call about one garden and hands its current record to the booking, which is skipped
    /// if the list no longer holds that garden.
    /// </summary>
    private void PostFor<TRequest, TAnswer>(int gardenId, Call<TRequest, TAnswer> call, TRequest request, Action<TGarden, TAnswer> book)
        where TRequest : class
        where TAnswer : class => Post(call, request,
            answer =>
            {
                if (Garden(gardenId) is { } garden)
                {
                    book(garden, answer);
                }
            },
            Backend.RaiseCriticalError);
}
