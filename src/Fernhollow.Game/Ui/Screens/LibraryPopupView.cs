/*
 * Builds a dialog from the game's own controls and hands its pieces to a PopupView, through which
 * the libraries fill and animate it. Buttons are given as factories, so that each call makes a new
 * one.
 */
using Fernhollow.Foundation.Ui.Popups.Library;

namespace Fernhollow.Game.Ui.Screens;

/// <summary>Dresses the libraries' pop-ups like the game's own screens.</summary>
public static class LibraryPopupView
{
    /// <param name="content">What the pop-up shows between its description and its buttons.</param>
    public static PopupView Create(Node? content = null, DialogSize size = DialogSize.Small)
    {
        var description = new Label(TextStyle.Body);
        var buttons = new ButtonRow().Hidden();
        // Without content, a hidden empty node takes its place in the dialog.
        var dialog = new Dialog(size: size) { description, content ?? new Node().Hidden(), buttons };
        var root = new Node("View") { PopupLook.Dimmer(), dialog }.Fill();
        // The clips move the root and the dialog, so both must exist first, and the player joins
        // the root only afterwards. The closing clip is registered under PopupView's name, not
        // under the one that screens use.
        var clips = new ClipPlayer(PopupLook.Opening(Screen.OpenClip, root, dialog), PopupLook.Closing(PopupView.CloseClip, root, dialog))
        {
            DefaultClip = Screen.OpenClip,
        };
        return new PopupView(root.With(clips))
        {
            BtnClose = dialog.CloseButton,
            TxtHeader = dialog.Title,
            TxtDescription = description,
            ButtonLayout = buttons,
            BtnSubmitPrefab = () => PlainButton(ButtonStyle.Green),
            BtnDeclinePrefab = () => PlainButton(ButtonStyle.Red),
            BtnValuePrefab = ValueButton,
            Animator = clips,
        };
    }

    private static PopupButton PlainButton(ButtonStyle style)
    {
        var button = new TextButton(style: style);
        return new PopupButton(button, button.Label);
    }

    private static ValuePopupButton ValueButton()
    {
        var button = new TextButton(style: ButtonStyle.Blue);
        // The button's own label is joined by a second one, since this kind takes two labels and
        // an icon.
        return new ValuePopupButton(button, button.Label, button.Add(new Label(TextStyle.Button)), button.Icon);
    }
}
