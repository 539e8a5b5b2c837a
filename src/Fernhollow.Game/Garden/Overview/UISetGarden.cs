/*
 * Edits a garden's name and icon apart from its record. OnOpened loads both, the icon popup
 * receives this screen so that it can call ChangeIcon, and Save writes both back, refreshes the
 * selection and closes.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>Lets the player name a garden and choose its icon. Nothing is kept until they save.</summary>
public sealed partial class UISetGarden : Screen<GardenIdData>
{
    /// <summary>
    /// Only a start value: OnOpened replaces it with the record's icon, so saving without a new
    /// choice writes the same icon back.
    /// </summary>
    private GardenIcon _icon = new("", default);

    public void ChangeIcon(GardenIcon icon)
    {
        _icon = icon;
        _picture.Show(icon.Picture);
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        OpenIconSelectionButton.Clicked.Add(() => GameManager.OpenPopup<UIGardenIconSelection>(new GardenIconSelectionData(this)));
        SetGardenButton.Clicked.Add(Save);
        NameInputField.Submitted.Add(_ => Save());
    }

    protected override void OnOpened()
    {
        var record = GardenManager.Instance.RecordOf(Data.GardenType, Data.GardenId);
        NameInputField.Text = record.GardenName;
        NameInputField.Focus();
        ChangeIcon(GardenIcon.Of(record));
    }

    private void Save()
    {
        GardenManager.Instance.SetGarden(Data.GardenType, Data.GardenId, NameInputField.Text, _icon.Name, _icon.Type);
        GardenManager.Instance.RefreshGardenSelection(Data.GardenId);
        OnClickClose();
    }
}
