/*
 * Gives the houses of different helpers one screen, on which a helper is looked after or chosen. A
 * subclass supplies the roster and describes each helper; ShowRows turns both kinds of entry into
 * fill actions for reusable rows, and a row's select action passes the helper to InvokeCallback.
 */
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>What the houses of the dwarfs and of the bees share: a list in which a helper is levelled, boosted or picked.</summary>
public abstract class HelperHouse<THelper, TData>(string headerKey, string emptyKey, string allBusyKey) : LendingHouse<THelper, TData>
    where THelper : OwnedHelper
    where TData : HelperHousePopUpData<THelper>
{
    private readonly EmptyMessage _nobody = new(emptyKey);
    private readonly Label _allBusy = new(TextStyle.Small, allBusyKey);

    public CardList<HelperHouseEntry> Rows { get; } = new(() => new HelperHouseEntry(), HelperHouseEntry.RowHeight);

    protected abstract List<THelper> Roster { get; }

    /// <summary>The rows above the roster, while nobody is being picked.</summary>
    protected virtual List<SpecialDwarfData> Specials => [];

    protected abstract HelperRow Describe(THelper helper);

    protected override Node Build() => new Dialog(headerKey, DialogSize.Large) { Balances, _nobody, _allBusy, Rows.Grow() };

    protected override void OnOpened()
    {
        base.OnOpened();
        // FindIndex gives -1 when all are in use, which Max below turns into the first row.
        var first = Data.SelectFirstUnused ? Roster.FindIndex(helper => !helper.IsInUse) : 0;
        After(Wait.EndOfFrame, () => Rows.ScrollToIndex(Math.Max(first, 0), centered: true));
    }

    protected override void ShowRows()
    {
        var specials = Data.IsPlacing ? [] : Specials;
        List<Action<HelperHouseEntry>> fills =
        [
            .. from special in specials select (Action<HelperHouseEntry>)(row => row.SetEntry(special)),
            .. from helper in Roster select (Action<HelperHouseEntry>)(row => Fill(row, helper)),
        ];
        // Of the special dwarfs, only a conductor keeps the message away from an empty roster.
        _nobody.Active = Roster is [] && !specials.Exists(special => special.DwarfType == DwarfType.Conductor);
        Rows.Active = fills.Count > 0;
        // Rows.Active rules out an empty roster, for which TrueForAll would be true as well.
        _allBusy.Active = Data.IsPlacing && Rows.Active && Roster.TrueForAll(helper => helper.IsInUse);
        Rows.Show(fills, (row, fill) => fill(row));
    }

    private void Fill(HelperHouseEntry row, THelper helper) =>
        row.SetEntry(Describe(helper), Data.UseCase, Data.IsPlacing ? () => InvokeCallback(helper) : null);
}
