/*
 * Holds the herb garden's record and ties the field handling of the base class to the healer's own
 * server calls. The base class decides when to post, and the overrides here choose the call and
 * pass the answer back through callbacks. Loading, buying and boosting each replace HerbGardenData
 * as a whole, before listeners or callbacks are told. Failures go to an event, to the caller's
 * callback or to the critical error handler.
 */
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>The healer's end of the wire: herb garden, stocks, pharmacy, hospital and quest line. This file holds the garden.</summary>
public sealed partial class Submodule_DwarfHealer : TendedModule<Submodule_DwarfHealer>
{
    public event Action<HerbGardenData>? OnGardenLoad;
    public event Action<string>? OnGardenLoadFail;
    public event Action? OnGardenBuy;
    public event Action<string>? OnGardenBuyFail;

    /// <summary>Another name of <see cref="TendedModule{TSelf}.OnPlaceBoostFields"/>.</summary>
    public event Action? OnBoostField
    {
        // Subscribers are passed on to the base event, so both names share one list and a handler
        // may be removed under either.
        add => OnPlaceBoostFields += value;
        remove => OnPlaceBoostFields -= value;
    }

    /// <summary>
    /// Set by buying the garden and by each medicine production overview, not by loading the
    /// garden.
    /// </summary>
    public bool HasHerbGarden { get; private set; }

    /// <summary>The garden as the server last told it.</summary>
    public HerbGardenData? HerbGardenData { get; private set; }

    /// <summary>
    /// Null until a garden has been loaded or bought; it then follows whichever record came last.
    /// </summary>
    protected override DateTime? ProtectedUntil => HerbGardenData?.ProtectedUntil;

    private static FernConfigData Config => ConfigManager.Config;

    public void LoadGarden()
    {
        // Waiting field actions go out first, since the garden in the answer replaces the record
        // and should already include them.
        SendFieldBulks();
        Post(ApiCalls_DwarfHealer.LoadGarden,
            garden =>
            {
                HerbGardenData = garden;
                OnGardenLoad?.Invoke(garden);
            },
            error => OnGardenLoadFail?.Invoke(error));
    }

    /// <summary>
    /// Only the currency is sent. The amount is the caller's figure and is deducted here once the
    /// server has agreed.
    /// </summary>
    public void BuyGarden(int currencyId, int amount) => Post(ApiCalls_DwarfHealer.BuyGarden, new(currencyId),
        garden =>
        {
            HerbGardenData = garden;
            HasHerbGarden = true;
            Pay(currencyId, amount);
            OnGardenBuy?.Invoke();
        },
        error => OnGardenBuyFail?.Invoke(error));

    /// <inheritdoc cref="BedModule{TSelf}.StartSummerStorm"/>
    public void StartSummerRain(int currencyId, int price) => StartSummerStorm(currencyId, price);

    /// <inheritdoc cref="TendedModule{TSelf}.Complete"/>
    public void HerbGardenComplete(int fieldId) => Complete(fieldId);

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new HerbGardens(this));
        // Set without waiting for any answer, so HerbGardenData can still be null afterwards.
        Initialized = true;
    }

    /// <summary>
    /// Actions stay grouped by their time: two at 10:00 and one at 10:05 are sent as two groups, of
    /// two and one. Nothing is done on success.
    /// </summary>
    protected override void SendFieldBulk(Dictionary<DateTime, List<FieldAction>> actions) => Post(
        ApiCalls_DwarfHealer.GardenApply,
        new(actions.ToDictionary(group => group.Key, group => group.Value.ConvertAll(HerbFieldAction.Of))),
        failed: Backend.RaiseCriticalError);

    protected override void PostSummerStorm(int currencyId, Action<None> answered, Action<string> failed) =>
        Post(ApiCalls_DwarfHealer.Summerrain, new(currencyId), answered, failed);

    protected override void PostComplete(int fieldId, Action<RemovalChargeData> answered, Action<string> failed) =>
        Post(ApiCalls_DwarfHealer.Complete, new(fieldId), answered, failed);

    protected override void PostRemove(Action<RemovalChargeData> answered, Action<string> failed) =>
        Post(ApiCalls_DwarfHealer.Remove, answered, failed);

    /// <summary>
    /// The record is replaced before the callback runs, so the base class goes on with the boosted
    /// fields in place. There is no callback for failure, so a refusal becomes a critical error.
    /// </summary>
    protected override void PostBoostFields(int[] fieldIds, Action answered) => Post(ApiCalls_DwarfHealer.BoostField, new(fieldIds),
        garden =>
        {
            HerbGardenData = garden;
            answered();
        },
        Backend.RaiseCriticalError);

    /// <summary>
    /// Lowers the balance held by the client and posts nothing. Call it from an answer, as the
    /// purchases here do, so that a refused call costs nothing.
    /// </summary>
    private void Pay(int currencyId, int amount) => Backend.SubModulePlayer.RemoveCurrency(currencyId, amount);
}
