using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Ui.Prompts;

/// <summary>A message with up to two buttons, each of which also closes it.</summary>
public sealed partial class UIInfoPopup : Screen<InfoPopupData>
{
    /// <summary>Tells the player something that only needs to be read.</summary>
    public static void Tell(string header, string text) => GameManager.OpenPopup<UIInfoPopup>(
        new InfoPopupData { HeaderText = header, DescriptionText = text, OkayButtonText = "okay".Translate() });

    /// <summary>Has the player confirm the start of something.</summary>
    public static void AskToStart(string header, string text, Action start) => GameManager.OpenPopup<UIInfoPopup>(new InfoPopupData
    {
        HeaderText = header,
        DescriptionText = text,
        OkayButtonText = "start".Translate(),
        CancelButtonText = "cancel".Translate(),
        OkayButtonMethod = start,
    });

    protected override void OnOpened()
    {
        (_dialog.Title.Text, _description.Text) = (Data.HeaderText, Data.DescriptionText);
        SetUp(_cancelButton, Data.CancelButtonText, Data.CancelButtonMethod);
        SetUp(_okayButton, Data.OkayButtonText, Data.OkayButtonMethod);
        Keyboard.Focus = _cancelButton.Active ? null : _okayButton;
    }

    private void SetUp(TextButton button, string text, Action? method)
    {
        button.Text = text;
        button.Active = !string.IsNullOrEmpty(text);
        button.Clicked.Set(method + OnClickClose);
    }
}
