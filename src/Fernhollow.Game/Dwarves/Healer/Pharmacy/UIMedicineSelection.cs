using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Dwarves.Healer.Pharmacy;

/// <summary>Opens the list of medicines; without an action it is only their storage.</summary>
public sealed record MedicineSelectionPopupData(Action<int>? ButtonAction = null) : IPopupData;

/// <summary>Every medicine with its stock and recipe, to choose one for a slot or to manage its storage.</summary>
public sealed class UIMedicineSelection : Screen<MedicineSelectionPopupData>
{
    private readonly Label _source = new(TextStyle.Small, "Medicine_Source");

    public CardList<MedicineEntry> Rows { get; } = new(() => new MedicineEntry(), MedicineEntry.RowHeight);

    protected override Node Build() => new Dialog("ProductSelection_Header", DialogSize.Large) { _source, Rows.Grow() };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        Submodule_DwarfHealer.Instance.OnMedicineUpgrade += (_, _, _) => SetView();
        Submodule_DwarfHealer.Instance.OnMedicineChanged += (_, _) => SetView();
    }

    protected override void OnOpened()
    {
        Submodule_DwarfHealer.Instance.SendFieldBulks();
        _source.Active = Data.ButtonAction is null;
        SetView();
    }

    private void SetView() => Rows.Show(
        ConfigManager.Config.Medicine.Values.OrderBy(medicine => medicine.NeededHealerLevel),
        (row, medicine) => row.SetEntry(medicine, Data.ButtonAction is null ? null : OnClickedEntry));

    private void OnClickedEntry(int medicineId)
    {
        Data.ButtonAction?.Invoke(medicineId);
        OnClickClose();
    }
}
