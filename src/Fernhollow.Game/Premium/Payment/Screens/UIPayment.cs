/*
 * Shows a pending or failed purchase in one dialog. While the purchase is pending the Okay button
 * is disabled, and the payment manager's events move the screen on: success closes it, and failure
 * fills the same screen with the error and enables the button. If the failure calls for it,
 * closing then saves and reloads the scene.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Premium.Payment.Screens;

/// <summary>Opens <see cref="UIPayment"/> with translated texts.</summary>
/// <param name="NeedReload">Closing the screen reloads the game.</param>
public sealed record PaymentPopupData(
    string HeaderText, string DescriptionText, bool ButtonInteractable, bool NeedReload = false) : IPopupData
{
    public static PaymentPopupData Pending =>
        new("Payment_Header_Pending".Translate(), "Payment_Description_Pending".Translate(), ButtonInteractable: false);

    /// <summary>
    /// The message is escaped because the description is rich text, where its own tags would take
    /// effect. Whether a reload is needed is read from the manager now, when the data is made, and
    /// not at closing.
    /// </summary>
    public static PaymentPopupData Error(string message) => new(
        "Payment_Header_Error".Translate(),
        $"{"Payment_Description_Error".Translate()}<br>{RichText.Escape(message)}",
        ButtonInteractable: true,
        PaymentManager.Instance.FailureNeedsReload);
}

/// <summary>Tells how a purchase for money stands. It closes by itself when the purchase succeeds.</summary>
public sealed partial class UIPayment : Screen<PaymentPopupData>
{
    protected override void Initialize()
    {
        _okayButton.Clicked.Add(OnClickClose);
        PaymentManager.Instance.EventPaymentSuccess += _ => OnClickClose();
        PaymentManager.Instance.EventPaymentFailed += HandleError;
    }

    protected override void OnOpened()
    {
        (_dialog.Title.Text, _description.Text) = (Data.HeaderText, Data.DescriptionText);
        _okayButton.Interactable = Data.ButtonInteractable;
        _dialog.Ribbon = Data.ButtonInteractable ? Palette.Red : Palette.Blue;
        _reloadHint.Active = Data.NeedReload;
    }

    protected override void OnClosing()
    {
        if (Data.NeedReload)
        {
            // The reload starts a frame later, outside the closing call that is still running
            // here.
            GameManager.Instance.After(Wait.Frame, () => GameManager.Instance.ReloadScene(save: true));
        }
    }

    private void HandleError(string message)
    {
        // The subscription outlasts a single opening, so a failure can arrive while the screen is
        // closed or closing; it must not be filled again then.
        if (ActiveInScene && !IsClosing)
        {
            OnOpen(PaymentPopupData.Error(message));
        }
    }
}
