/*
 * Asks a question whose wording, price and button actions come from its SimplePopupData.
 * Initialize wires the buttons to handlers that read Data at the click, and OnOpened resets texts
 * and buttons, so one instance can serve one question after another. A button runs its action and
 * closes the popup only if told to, which lets Question disable the buttons meanwhile and show an
 * error later.
 */
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sprites;

namespace Fernhollow.Game.Ui.Prompts;

/// <summary>A yes-or-no question, which can stay open while its answer is sent and then show what went wrong.</summary>
public partial class UISimplePopup : Screen<SimplePopupData>
{
    private const string NamePlaceholder = "%%Name%%";

    /// <summary>
    /// Set in OnOpened and untouched by SetText, so a second error replaces the first instead of
    /// piling up on it.
    /// </summary>
    private string _savedDescription = "";

    protected override bool AllowsInputOnClose => false;

    public void SetText(string text) => _description.Text = text;

    /// <summary>Shows a translated message above the question, in place of an earlier one.</summary>
    public void SetErrorText(string message) => SetText($"{message}<br>{_savedDescription}");

    public void SetButtonState(bool acceptButtonInteractable, bool declineButtonInteractable) =>
        (AcceptButton.Interactable, DeclineButton.Interactable) = (acceptButtonInteractable, declineButtonInteractable);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        AcceptButton.Clicked.Add(() => Answer(Data.AcceptAction, Data.CloseOnAccept || Data.AcceptAction is null));
        // Needs no fallback for a missing action, because OnOpened hides a decline button that
        // would neither act nor close.
        DeclineButton.Clicked.Add(() => Answer(Data.DeclineAction, Data.CloseOnDecline));
    }

    protected override void OnOpened()
    {
        // The previous question may have left the buttons disabled, as Question.Hold does.
        SetButtonState(true, true);
        _dialog.CloseButton.Active = !Data.DisableCloseButton;
        DeclineButton.Active = Data.DeclineAction is not null || Data.CloseOnDecline;
        DeclineButton.Text = LabelOf(Data.DeclineTranslationTag, "btn_decline");
        // A price of 0 still counts and shows "0"; NoPrice, -1, falls back to the text. A price of
        // 50 without a currency shows "50" and no icon.
        AcceptButton.Text = Data.Price >= 0 ? $"{Data.Price}" : LabelOf(Data.AcceptTranslationTag, "btn_ok");
        AcceptButton.Icon.Active = Data is { Price: >= 0, PriceCurrency: >= 0 };
        AcceptButton.Icon.Sprite = AcceptButton.Icon.Active ? SpriteService.IconOf(Data.PriceCurrency) : null;
        _dialog.Title.Text = Data.HeaderTranslationTag.Translate();
        // Escaped because the label reads rich text, where markup in a name would take effect.
        var name = $"<br><size=80>{RichText.Escape(Data.UserName)}</size><br>";
        _savedDescription = Data.GetDescriptionText().Replace(NamePlaceholder, name);
        SetText(_savedDescription);
    }

    protected override void OnClosing()
    {
        UIPremiumShop.Opened?.ActivateButtons();
        UIStore.Shown?.ActivateButtons();
    }

    private static string LabelOf(string? key, string usualKey) => (string.IsNullOrEmpty(key) ? usualKey : key).Translate();

    private void Answer(Action? action, bool closes)
    {
        action?.Invoke();
        if (closes)
        {
            OnClickClose();
        }
    }
}
