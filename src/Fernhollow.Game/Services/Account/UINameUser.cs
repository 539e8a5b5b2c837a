/*
 * Asks for the player's first name or a new one. OnOpened sets the price and clears the input,
 * each edit runs CheckName, and the button or the submit key leads to StartUserNameCheck, which
 * sends the name. The answer arrives in one of two handlers: success turns the dialog into a
 * confirmation, failure shows the reason and goes back to the input. Success hides the input and
 * makes the button close the screen, so OnOpened has to restore both.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Account;

/// <summary>Chooses or changes the player's name. A player without one cannot leave.</summary>
public sealed partial class UINameUser : Screen
{
    protected override bool CanClose => HasName;

    protected override bool AllowsInputOnClose => false;

    private static bool HasName => !string.IsNullOrEmpty(GameManager.User.UserName);

    public static void OpenIfNameless()
    {
        // A nameless player cannot close this screen, so it is not opened offline.
        if (!HasName && !GameManager.SaveModule.Offline)
        {
            GameManager.OpenPopup<UINameUser>();
        }
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        NameInput.ValueChanged.Add(CheckName);
        NameInput.Submitted.Add(_ => SubmitByKey());
        GameManager.SaveModule.SubModulePlayer.OnNameUpdated += HandleNameCheckResponse;
        GameManager.SaveModule.SubModulePlayer.OnNameUpdatedFail += HandleNameCheckResponseFail;
    }

    protected override void OnOpened()
    {
        var freeChanges = GameManager.User.UsernameChangeCount;
        var price = ConfigManager.Config.NameChangePrice(freeChanges);
        NameButton.SetButton(() => StartUserNameCheck(price), CurrencyIds.Premium, price);
        // With free changes left, the button shows words in place of the price and its icon.
        if (freeChanges > 0)
        {
            NameButton.Text = "Name_ChangeName".Translate();
            NameButton.CurrencyIcon.Active = false;
        }

        _dialog.Title.Text = "Name_Header".Translate();
        _prompt.Text = (HasName ? "Name_Prompt_Change" : "Name_Prompt_First").Translate();
        NameInput.Active = true;
        _dialog.CloseButton.Active = HasName;
        NameButton.Interactable = false;
        _response.Text = "";
        // Set without notice, because CheckName would otherwise run on the empty text and
        // overwrite the button state and response set above.
        NameInput.SetTextWithoutNotify("");
        NameInput.Focus();
    }

    private void CheckName(string text)
    {
        // Only the length is judged here; whether the name is accepted is known when the answer
        // comes.
        NameButton.Interactable = text.Length is >= PlayerNames.MinLength and <= PlayerNames.MaxLength;
        Respond(NameButton.Interactable ? "" : "invalid_length".Translate(), isFault: true);
    }

    // A change that costs something is left to its button.
    private void SubmitByKey()
    {
        if (NameButton.IsUsable && GameManager.User.UsernameChangeCount > 0)
        {
            NameButton.Click();
        }
        else
        {
            NameInput.Focus();
        }
    }

    private void StartUserNameCheck(int price)
    {
        _response.Text = "";
        // The screen offers no close button while the request runs. A failure brings it back if
        // the player already has a name; after success, NameButton does the closing.
        _dialog.CloseButton.Active = false;
        GameManager.SaveModule.SubModulePlayer.UpdateName(NameInput.Text, price);
    }

    private void HandleNameCheckResponse()
    {
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.User, LogTarget.Change, "Name");
        _dialog.Title.Text = "Name_Header_Success".Translate();
        _prompt.Text = "Name_Prompt_Success".TranslateFormatted(GameManager.User.UserName);
        Respond("Namecheck_true".Translate(), isFault: false);
        NameInput.Active = NameButton.CurrencyIcon.Active = false;
        NameButton.Text = "NameCheck_Button_success".Translate();
        NameButton.Interactable = true;
        // Set replaces the purchase bound in OnOpened, so a further click closes the screen
        // instead of sending the name again.
        NameButton.Clicked.Set(OnClickClose);
    }

    private void HandleNameCheckResponseFail(string key)
    {
        Respond(key.Translate(), isFault: true);
        _dialog.CloseButton.Active = HasName;
        ReturnTo(NameInput);
    }

    private void Respond(string text, bool isFault)
    {
        _response.Text = text;
        _response.MarkLacking(isFault);
    }
}
