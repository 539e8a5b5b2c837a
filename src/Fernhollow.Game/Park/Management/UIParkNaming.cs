/*
 * Edits a park's name and its visibility to friends. OnOpened copies both into the controls, and
 * only Save writes them back, so closing the dialog otherwise leaves the park as it was. The save
 * button and submitting the name field lead to the same Save.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Park.Management;

/// <summary>Opens <see cref="UIParkNaming"/>.</summary>
/// <param name="ApplyAction">Runs after saving.</param>
public sealed record ParkNamingPopupData(ParkSaveData ParkSaveData, Action ApplyAction) : IPopupData;

/// <summary>Renames a park, and sets whether it is the one that friends get to see.</summary>
public sealed class UIParkNaming : Screen<ParkNamingPopupData>
{
    private const int LongestName = 20;

    public TextField NameField { get; } = new() { CharacterLimit = LongestName };

    public ToggleEntry FriendsToggle { get; } = new();

    public TextButton SaveButton { get; } = new("ParkNaming_SaveButton");

    protected override Node Build() => new Dialog("Header_ParkNaming", DialogSize.Small)
    {
        new FormField("Header_ParkNaming_ParkName".Translate(), NameField),
        new FormField("Header_ParkNaming_Setting".Translate(), FriendsToggle),
        new ButtonRow { SaveButton },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        SaveButton.Clicked.Add(Save);
        NameField.Submitted.Add(_ => Save());
    }

    protected override void OnOpened()
    {
        NameField.Text = Data.ParkSaveData.Name;
        NameField.Focus();
        FriendsToggle.SetToggle(null, "ParkNaming_FriendsToggle".Translate(), null, Data.ParkSaveData.ShowFriend);
    }

    private void Save()
    {
        (Data.ParkSaveData.Name, Data.ParkSaveData.ShowFriend) = (NameField.Text, FriendsToggle.IsOn);
        // The new values are already in the save data at this point. ApplyAction comes last
        // because it may read them: UIParkSelection passes its refresh, which rebuilds the list
        // with the new name.
        GameManager.SaveModule.Save();
        OnClickClose();
        Data.ApplyAction();
    }
}
