/*
 * Checks the back key once a frame. A press goes to the current pop-up, or, with none, opens the
 * quit question if that is switched on and has a template.
 */
namespace Fernhollow.Foundation.Ui.Popups;

// The back key: it closes the current pop-up, or asks whether to quit.
public sealed partial class PopupModule : IUpdate
{
    public bool AutoClosePopupsOnEsc { get; set; } = true;

    public bool CloseAppWhenPressingEscOrBackIfCloseAppPopupIsOpen { get; set; }

    public int CloseAppPopupMinLayer { get; set; } = 1;

    /// <summary>The template of an <see cref="ICloseGamePopup"/>.</summary>
    public PopupTemplate? CloseGamePopup { get; set; }

    public bool UseCloseGamePopup { get; set; }

    void IUpdate.Update()
    {
        if (!AutoClosePopupsOnEsc || !Keyboard.BackPressed)
        {
            return;
        }

        if (CurrentPopup is not null)
        {
            CurrentPopup.OnClickClose();
            if (CurrentPopup is ICloseGamePopup && CloseAppWhenPressingEscOrBackIfCloseAppPopupIsOpen)
            {
                Application.Quit();
            }
        }
        else if (UseCloseGamePopup && CloseGamePopup is not null)
        {
            // With nothing open and a minimum of 5 this gives layer 5.
            var question = (ICloseGamePopup)OpenPopup(CloseGamePopup, null, Math.Max(CloseAppPopupMinLayer, CurrentMaxLayer + 1));
            // The pool may return an instance that is already subscribed; removing first keeps it
            // to one subscription.
            question.EventCloseGame -= Application.Quit;
            question.EventCloseGame += Application.Quit;
        }
    }
}
