using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>What the houses of the dwarfs and of the bees share: a list in which a helper is levelled, boosted or picked.</summary>
public abstract class HelperHouse<THelper, TData>(string headerKey, string emptyKey, string allBusyKey) : Screen<TData>
    where THelper : OwnedHelper
    where TData : HelperHousePopUpData<THelper>
{
    private readonly CurrencyInfoPart _balances = new();
    private readonly EmptyMessage _nobody = new(emptyKey);
    private readonly Label _allBusy = new(TextStyle.Small, allBusyKey);
    private Action<THelper?>? _callback;

    public CellList<HelperHouseEntry> Rows { get; } =
        new(() => new HelperHouseEntry(), HelperHouseEntry.RowHeight) { CellBreadth = Landscape ? 1100 : null, Alignment = Anchor.Top };

    protected abstract List<THelper> Roster { get; }

    /// <summary>The rows above the roster, while nobody is being picked.</summary>
    protected virtual List<SpecialDwarfData> Specials => [];

    /// <summary>Hands the opener a choice, or null for none; only the first call of an opening counts.</summary>
    public void InvokeCallback(THelper? helper)
    {
        (var callback, _callback) = (_callback, null);
        callback?.Invoke(helper);
    }

    protected abstract HelperRow Describe(THelper helper);

    protected override Node Build() => new Dialog(headerKey, DialogSize.Large) { _balances, _nobody, _allBusy, Rows.Grow() };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
    }

    protected override void OnOpened()
    {
        _callback = Data.Callback;
        SetView();
        var first = Data.SelectFirstUnused ? Roster.FindIndex(helper => !helper.IsInUse) : 0;
        After(Wait.EndOfFrame, () => Rows.ScrollToIndex(Math.Max(first, 0), centered: true));
    }

    protected override void OnClosing() => InvokeCallback(null);

    protected override void OnHidden() => InvokeCallback(null);

    /// <summary>Locks the list until the purchase's answer, whose events lead to <see cref="HandleAnswer"/>.</summary>
    protected void Buy(Action request)
    {
        AwaitAnswer(showOverlay: false);
        request();
    }

    protected void HandleAnswer()
    {
        StopAwaiting();
        SetView();
    }

    /// <summary>Lists the roster as it is now, which a feature may have changed since the screen was opened.</summary>
    protected void SetView()
    {
        if (!ActiveInScene)
        {
            return;
        }

        var specials = Data.IsPlacing ? [] : Specials;
        List<Action<HelperHouseEntry>> fills =
        [
            .. from special in specials select (Action<HelperHouseEntry>)(row => row.SetEntry(special)),
            .. from helper in Roster select (Action<HelperHouseEntry>)(row => Fill(row, helper)),
        ];
        _nobody.Active = Roster is [] && !specials.Exists(special => special.DwarfType == DwarfType.Conductor);
        Rows.Active = fills.Count > 0;
        _allBusy.Active = Data.IsPlacing && Rows.Active && Roster.TrueForAll(helper => helper.IsInUse);
        Rows.Show(fills, (row, fill) => fill(row));
    }

    private void Fill(HelperHouseEntry row, THelper helper) =>
        row.SetEntry(Describe(helper), Data.UseCase, Data.IsPlacing ? () => InvokeCallback(helper) : null);
}
