using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Special;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>The healer's end of the wire: herb garden, stocks, pharmacy, hospital and quest line. This file holds the garden.</summary>
public sealed partial class Submodule_DwarfHealer : SubModule<Submodule_DwarfHealer>
{
    private const int BatchIntervalSeconds = 20;

    private readonly FieldActionQueue _queue;
    private bool _isCompleting;

    public Submodule_DwarfHealer() => _queue = new FieldActionQueue(Backend, BatchIntervalSeconds, GardenApply);

    public event Action<HerbGardenData>? OnGardenLoad;
    public event Action<string>? OnGardenLoadFail;
    public event Action? OnGardenBuy;
    public event Action<string>? OnGardenBuyFail;
    public event Action? OnSummerRain;
    public event Action<string>? OnSummerRainFail;
    public event Action? OnBoostField;

    /// <summary>Clearing all blockers was confirmed and paid at this price; the listener clears the fields.</summary>
    public event Action<int>? OnRemove;

    public event Action<string>? OnRemoveFail;

    /// <summary>The skip of a removal was confirmed and paid: field and price.</summary>
    public event Action<int, int>? OnComplete;

    public event Action<string>? OnCompleteFail;

    public bool HasHerbGarden { get; private set; }

    /// <summary>The garden as the server last told it.</summary>
    public HerbGardenData? HerbGardenData { get; private set; }

    private static FernConfigData Config => ConfigManager.Config;

    public bool CheckGardenProtection() => FernDateTime.UtcNow <= HerbGardenData?.ProtectedUntil;

    public bool GetProtectionStatus(int eventId) =>
        CheckGardenProtection() || SubModule_Garden.Instance.Protections.GetValueOrDefault($"{eventId}") > FernDateTime.UtcNow;

    public void AddFieldAction(FieldActionType type, int fieldId, int herbId = -1, int eventId = -1, int currencyId = 0) =>
        _queue.Add(new(fieldId, type, eventId, herbId, type == FieldActionType.remove ? currencyId : null));

    /// <summary>Sends the queued actions, before a call whose result depends on them.</summary>
    public void SendFieldBulks() => _queue.Flush();

    /// <summary>Puts the next automatic batch off by a whole interval.</summary>
    public void ResetFieldBulkCheck() => _queue.RestartInterval();

    public void LoadGarden() => _queue.Flush(() => Post(ApiCalls_DwarfHealer.LoadGarden,
        garden =>
        {
            HerbGardenData = garden;
            OnGardenLoad?.Invoke(garden);
        },
        error => OnGardenLoadFail?.Invoke(error)));

    public void BuyGarden(int currencyId, int amount) => Post(ApiCalls_DwarfHealer.BuyGarden, new(currencyId),
        garden =>
        {
            HerbGardenData = garden;
            HasHerbGarden = true;
            Pay(currencyId, amount);
            OnGardenBuy?.Invoke();
        },
        error => OnGardenBuyFail?.Invoke(error));

    public void StartSummerRain(int currencyId, int amount) => _queue.Flush(() => Post(ApiCalls_DwarfHealer.Summerrain, new(currencyId),
        _ =>
        {
            Pay(currencyId, amount);
            Config.CountStorm(User, SubModule_Garden.Instance.SummerStormCount, currencyId);
            OnSummerRain?.Invoke();
        },
        error => OnSummerRainFail?.Invoke(error)));

    // Earlier harvests go first, so that the server cannot take them for boosted ones.
    public void BoostField(int[] fieldIds) => _queue.Flush(() => Post(ApiCalls_DwarfHealer.BoostField, new(fieldIds),
        garden =>
        {
            HerbGardenData = garden;
            User.BoostFields -= fieldIds.Length;
            OnBoostField?.Invoke();
        },
        Backend.RaiseCriticalError));

    /// <summary>Asks to clear all blockers of the garden.</summary>
    public void Remove() => _queue.Flush(() => Post(ApiCalls_DwarfHealer.Remove,
        charge =>
        {
            Pay(CurrencyIds.Premium, charge.Price);
            OnRemove?.Invoke(charge.Price);
        },
        error => OnRemoveFail?.Invoke(error)));

    /// <summary>Pays to finish a field's removal at once; ignored while another skip is under way.</summary>
    public void HerbGardenComplete(int fieldId)
    {
        if (_isCompleting)
        {
            return;
        }

        _isCompleting = true;
        _queue.Flush(() => Post(ApiCalls_DwarfHealer.Complete, new(fieldId),
            charge =>
            {
                _isCompleting = false;
                Pay(CurrencyIds.Premium, charge.Price);
                OnComplete?.Invoke(fieldId, charge.Price);
            },
            error =>
            {
                _isCompleting = false;
                OnCompleteFail?.Invoke(error);
            }));
    }

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new HerbGardens(this));
        QuestManager.Instance.AddSpecialLine(new SingleQuestLine(ApiCalls_DwarfHealer.QuestLine));
        Backend.OnSaving += SendFieldBulks;
        Initialized = true;
    }

    private void Pay(int currencyId, int amount) => Backend.SubModulePlayer.RemoveCurrency(currencyId, amount);

    private void GardenApply(Dictionary<DateTime, List<FieldAction>> actions, Action<bool> settled) => Post(
        ApiCalls_DwarfHealer.GardenApply,
        new(actions.ToDictionary(group => group.Key, group => group.Value.ConvertAll(HerbFieldAction.Of))),
        _ => settled(true),
        error =>
        {
            settled(false);
            Backend.RaiseCriticalError(error);
        });
}
