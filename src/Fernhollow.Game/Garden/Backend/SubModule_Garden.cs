using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Backend;

/// <summary>The player's normal gardens: loading and buying them, their field actions, protections, boosts and storms.</summary>
public sealed partial class SubModule_Garden : TendedModule<SubModule_Garden>
{
    private const string NoGardens = "Error";

    /// <summary>A garden was bought or won.</summary>
    public event Action<int>? OnGardenUnlocked;

    public event Action<GardenRecord>? OnGardenLoad;
    public event Action<string>? OnGardenLoadFail;

    /// <summary>A purchase was confirmed and paid: garden, currency and price.</summary>
    public event Action<int, int, int>? OnGardenBuy;

    public event Action<string>? OnGardenBuyFail;

    /// <summary>The normal garden that was loaded last; it stays set while another kind is shown.</summary>
    public GardenRecord? ActualGarden { get; private set; }

    /// <summary>The player's gardens; one gained since the start holds only its id.</summary>
    public List<GardenRecord> AllGarden { get; private set; } = [];

    /// <summary>The wandering dwarfs that came today and did not leave uncollected.</summary>
    public int MinigameCollected { get; private set; }

    private int ActualGardenId => ActualGarden?.Id ?? throw new InvalidOperationException("No garden has been loaded.");

    public bool IsGardenUnlocked(int id) => AllGarden.Exists(garden => garden.Id == id);

    public void AddGarden(int gardenId)
    {
        if (!IsGardenUnlocked(gardenId))
        {
            AllGarden.Add(new GardenRecord { Id = gardenId });
            OnGardenUnlocked?.Invoke(gardenId);
        }
    }

    /// <summary>Loads a garden, once the server has the actions of the one before.</summary>
    public void LoadGarden(int gardenId)
    {
        SendFieldBulks();
        Post(ApiCalls_Garden.GardenLoad, new(gardenId),
            garden =>
            {
                ActualGarden = garden;
                OnGardenLoad?.Invoke(garden);
            },
            error =>
            {
                OnGardenLoadFail?.Invoke(error);
                Backend.RaiseCriticalError(error);
            });
    }

    /// <summary>Ignored while another purchase is under way.</summary>
    public void BuyGarden(int gardenId, int currencyId, int currencyAmount)
    {
        if (!Backend.IsPending(ApiCalls_Garden.GardenBuy))
        {
            Post(ApiCalls_Garden.GardenBuy, new(gardenId, currencyId),
                _ => HandleBuyGarden(gardenId, currencyId, currencyAmount),
                error => OnGardenBuyFail?.Invoke(error));
        }
    }

    public void IncreaseMinigameCollected() => MinigameCollected++;

    public void DecreaseMinigameCollected() => MinigameCollected = Math.Max(MinigameCollected - 1, 0);

    /// <summary>Starts the count anew unless it began today.</summary>
    public void ResetMinigameCollected()
    {
        if (User.MinigameFirstCollect.Date != FernDateTime.UtcNow.Date)
        {
            MinigameCollected = 0;
            User.MinigameFirstCollect = FernDateTime.UtcNow;
        }
    }

    /// <summary>Reports a collected dwarf, whose currency the caller books.</summary>
    public void MinigameCollect() => Post(ApiCalls_Garden.MinigameCollect, failed: Backend.RaiseCriticalError);

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new NormalGardens(this));
        Backend.OnSaveLoaded += HandleSaveLoaded;
        Backend.OnNewDay += () => (SummerStormCount, MinigameCollected) = ([], 0);
    }

    private void HandleSaveLoaded()
    {
        LoadAllGarden();
        MinigameCollected = User.MinigameCollected;
    }

    private void LoadAllGarden()
    {
        Log.Info("GardenSubModule: Try to Load ALl garden");
        Post(ApiCalls_Garden.GardenAll, HandleLoadAllGarden, HandleLoadAllGardenFail);
    }

    private void HandleLoadAllGardenFail(string message)
    {
        Log.Info("GardenSubModule: NOT loaded all Garden");
        Backend.RaiseCriticalError(message);
    }

    private void HandleLoadAllGarden(GardenListData answer)
    {
        Log.Info("GardenSubModule: Loaded all Garden");
        (AllGarden, Protections, SummerStormCount) = (answer.Gardens ?? [], answer.Protections ?? [], answer.UsedSummerstorms ?? []);
        foreach (var blocker in BlockerRules.Preventable)
        {
            Protections.TryAdd(blocker.ToString("D"), default);
        }

        Initialized = AllGarden.Count > 0;
        if (!Initialized)
        {
            HandleLoadAllGardenFail(NoGardens);
        }
    }

    private void HandleBuyGarden(int gardenId, int currencyId, int currencyAmount)
    {
        AllGarden.Add(new GardenRecord { Id = gardenId });
        Backend.SubModulePlayer.RemoveCurrency(currencyId, currencyAmount);
        OnGardenBuy?.Invoke(gardenId, currencyId, currencyAmount);
        OnGardenUnlocked?.Invoke(gardenId);
    }
}
