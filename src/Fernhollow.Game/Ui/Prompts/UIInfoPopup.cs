using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Ui.Prompts;

/// <summary>A message with up to two buttons, each of which also closes it.</summary>
public sealed partial class UIInfoPopup : Screen<InfoPopupData>
{
    protected override void OnOpened()
    {
        (_dialog.Title.Text, _description.Text) = (Data.HeaderText, Data.DescriptionText);
        SetUp(_cancelButton, Data.CancelButtonText, Data.CancelButtonMethod);
        SetUp(_okayButton, Data.OkayButtonText, Data.OkayButtonMethod);
    }

    private void SetUp(TextButton button, string text, Action? method)
    {
        (button.Text, button.Active) = (text, !string.IsNullOrEmpty(text));
        button.Clicked.Set(method + OnClickClose);
    }
}
