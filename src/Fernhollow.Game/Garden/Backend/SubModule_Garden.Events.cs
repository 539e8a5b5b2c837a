using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Backend;

// The garden events: protections against blockers, paid ends of them, and the summer storm.
public sealed partial class SubModule_Garden
{
    /// <summary>A protection began or grew longer: its event id as text, and its end.</summary>
    public event Action<string, DateTime>? OnProtectionAdded;

    public event Action? OnSummerStormUpgrade;
    public event Action<string>? OnSummerStormUpgradeFail;

    /// <summary>The end of each protection by event id as text; moles, weeds and aphids always have an entry.</summary>
    public Dictionary<string, DateTime> Protections { get; private set; } = [];

    /// <summary>Today's paid storms by currency.</summary>
    public Dictionary<int, int> SummerStormCount { get; private set; } = [];

    protected override DateTime? ProtectedUntil => ActualGarden?.ProtectedUntil;

    /// <summary>Books a protection that the server has granted.</summary>
    public void AddProtection(string eventId, TimeSpan span)
    {
        var end = Protections[eventId] = GardenRules.ExtendProtection(Protections.GetValueOrDefault(eventId), span, FernDateTime.UtcNow);
        OnProtectionAdded?.Invoke(eventId, end);
    }

    /// <summary>The price of the next storm, which may lie above the cap that stops its rise.</summary>
    public int GetSummerStormPrice(int base1, int base2, int currency, int currencyCap) => ConfigManager.Config.IsStormFree(User)
        ? 0
        : GardenRules.StormPrice(base1, base2, SummerStormCount.GetValueOrDefault(currency), currencyCap);

    /// <summary>Pays and counts a storm that the server has started, in any kind of garden or in the mine.</summary>
    public void BookStorm(int currencyId, int price)
    {
        Backend.SubModulePlayer.RemoveCurrency(currencyId, price);
        ConfigManager.Config.CountStorm(User, SummerStormCount, currencyId);
    }

    public void UpgradeSummerStorm(int currencyId, int currencyAmount) => Post(
        ApiCalls_Garden.GardenSummerStormUpgrade, None.Value,
        _ =>
        {
            Backend.SubModulePlayer.RemoveCurrency(currencyId, currencyAmount);
            User.SummerStormLevel++;
            OnSummerStormUpgrade?.Invoke();
        },
        error => OnSummerStormUpgradeFail?.Invoke(error));

    protected override void PostSummerStorm(int currencyId, Action<None> answered, Action<string> failed) =>
        Post(ApiCalls_Garden.GardenSummerStorm, new(ActualGardenId, currencyId), answered, failed);

    protected override void PostComplete(int fieldId, Action<RemovalChargeData> answered, Action<string> failed) =>
        Post(ApiCalls_Garden.GardenComplete, new(fieldId, ActualGardenId), answered, failed);

    protected override void PostRemove(Action<RemovalChargeData> answered, Action<string> failed) =>
        Post(ApiCalls_Garden.GardenRemove, new(ActualGardenId), answered, failed);

    protected override void PostBoostFields(int[] fieldIds, Action answered) =>
        Post(ApiCalls_Garden.PlaceBoosterField, new(ActualGardenId, fieldIds),
            garden =>
            {
                ActualGarden = garden;
                answered();
            },
            Backend.RaiseCriticalError);
}
