/*
 * Makes the pop-ups that the deletion service receives as factories. Each builds its content, has
 * Create wrap it in a library view and colour the ribbon, and hands that view to the library's
 * popup class.
 */
using Fernhollow.Foundation.AccountDeletion;
using Fernhollow.Foundation.Ui.Popups.Library;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Services.Deletion;

/// <summary>The look of the account deletion's pop-ups.</summary>
public static class DeletionTemplates
{
    public static UserAccountDeletionRequestPopup Request()
    {
        // Tick and button are made without a text, and their labels are passed to the popup along
        // with them.
        var tick = new CheckBox();
        var delete = new TextButton(style: ButtonStyle.Red, icon: KitArt.Bin);
        var view = Create(new Section { new Card { tick }, new ButtonRow { delete } }, Palette.Red);
        return new UserAccountDeletionRequestPopup(view, tick, tick.Label, delete, delete.Label);
    }

    public static UserAccountDeletionSuccessPopup Success() => new(Create(Picture("Notices/asleep"), Palette.Green));

    public static UserAccountDeletionErrorPopup Error() => new(Create(Picture("Notices/wilted"), Palette.Red));

    private static Stack Picture(string sprite) => [new Spotlight { new Icon(IconSize.Huge, Art.Get(sprite)) }];

    private static PopupView Create(Node content, Shade ribbon)
    {
        var view = LibraryPopupView.Create(content);
        // Hidden nodes are searched too, as the view need not be active yet. If no dialog is
        // found, the assignment is skipped and the ribbon keeps its colour.
        view.Root.Find<Dialog>(includeInactive: true)?.Ribbon = ribbon;
        return view;
    }
}
