using System.Globalization;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Backend;

// The garden events: protections against blockers, paid ends of them, and the summer storm.
public sealed partial class SubModule_Garden
{
    private bool _isCompleting;

    /// <summary>A protection began or grew longer: its event id as text, and its end.</summary>
    public event Action<string, DateTime>? OnProtectionAdded;

    /// <summary>The skip of a removal was confirmed and paid: field and price.</summary>
    public event Action<int, int>? OnComplete;

    public event Action<string>? OnCompleteFail;

    /// <summary>Clearing all blockers was confirmed and paid at this price; the listener clears the fields.</summary>
    public event Action<int>? OnRemove;

    public event Action<string>? OnRemoveFail;
    public event Action? OnSummerStorm;
    public event Action<string>? OnSummerStormFail;
    public event Action? OnSummerStormUpgrade;
    public event Action<string>? OnSummerStormUpgradeFail;

    /// <summary>The end of each protection by event id as text; moles, weeds and aphids always have an entry.</summary>
    public Dictionary<string, DateTime> Protections { get; private set; } = [];

    /// <summary>Today's paid storms by currency.</summary>
    public Dictionary<int, int> SummerStormCount { get; private set; } = [];

    /// <summary>Whether the garden is protected against every event.</summary>
    public bool CheckGardenProtection() => FernDateTime.UtcNow <= ActualGarden?.ProtectedUntil;

    public bool GetProtectionStatus(int eventId) =>
        CheckGardenProtection() || Protections.GetValueOrDefault(eventId.ToString(CultureInfo.InvariantCulture)) > FernDateTime.UtcNow;

    /// <summary>Books a protection that the server has granted.</summary>
    public void AddProtection(string eventId, TimeSpan span)
    {
        var end = Protections[eventId] = GardenRules.ExtendProtection(Protections.GetValueOrDefault(eventId), span, FernDateTime.UtcNow);
        OnProtectionAdded?.Invoke(eventId, end);
    }

    /// <summary>Pays to finish a field's removal at once; ignored while another skip is under way.</summary>
    public void Complete(int fieldId)
    {
        if (_isCompleting)
        {
            return;
        }

        _isCompleting = true;
        _queue.Flush(() => Post(ApiCalls_Garden.GardenComplete, new(fieldId, ActualGardenId),
            charge =>
            {
                _isCompleting = false;
                Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, charge.Price);
                OnComplete?.Invoke(fieldId, charge.Price);
            },
            error =>
            {
                _isCompleting = false;
                OnCompleteFail?.Invoke(error);
            }));
    }

    /// <summary>Asks to clear all blockers of the garden.</summary>
    public void Remove() => _queue.Flush(() => Post(ApiCalls_Garden.GardenRemove, new(ActualGardenId),
        charge =>
        {
            Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, charge.Price);
            OnRemove?.Invoke(charge.Price);
        },
        error => OnRemoveFail?.Invoke(error)));

    public void StartSummerStorm(int currencyId, int currencyAmount) => _queue.Flush(() =>
        Post(ApiCalls_Garden.GardenSummerStorm, new(ActualGardenId, currencyId),
            _ =>
            {
                Backend.SubModulePlayer.RemoveCurrency(currencyId, currencyAmount);
                ConfigManager.Config.CountStorm(User, SummerStormCount, currencyId);
                OnSummerStorm?.Invoke();
            },
            error => OnSummerStormFail?.Invoke(error)));

    /// <summary>The price of the next storm, which may lie above the cap that stops its rise.</summary>
    public int GetSummerStormPrice(int base1, int base2, int currency, int currencyCap) => ConfigManager.Config.IsStormFree(User)
        ? 0
        : GardenRules.StormPrice(base1, base2, SummerStormCount.GetValueOrDefault(currency), currencyCap);

    public void UpgradeSummerStorm(int currencyId, int currencyAmount) => Post(
        ApiCalls_Garden.GardenSummerStormUpgrade, None.Value,
        _ =>
        {
            Backend.SubModulePlayer.RemoveCurrency(currencyId, currencyAmount);
            User.SummerStormLevel++;
            OnSummerStormUpgrade?.Invoke();
        },
        error => OnSummerStormUpgradeFail?.Invoke(error));
}
