/*
 * Connects the log-in form's inputs and buttons to the actions handed to Setup, which has to run
 * before the buttons do anything of use. The log-in itself and closing the form are left to those
 * actions.
 */
namespace Fernhollow.Foundation.Portal.Popups;

/// <summary>The portal's log-in form.</summary>
public sealed class PortalLoginPopup : Node
{
    public required TextInput Username { get; init; }

    public required TextInput Password { get; init; }

    public required Button LoginButton { get; init; }

    public required Button RegisterButton { get; init; }

    public required Button PasswordButton { get; init; }

    public required Button CloseButton { get; init; }

    public void Setup(PortalLoginPopupData data)
    {
        Username.TakesAllLetters = Password.Masked = true;
        Password.Submitted.Set(_ => OnClickLogin());
        LoginButton.Clicked.Set(OnClickLogin);
        RegisterButton.Clicked.Set(data.OnClickRegister);
        PasswordButton.Clicked.Set(data.OnClickPassword);
        CloseButton.Clicked.Set(data.OnClickClose);

        // Shared by the log-in button and by submitting the password field. With either field
        // empty nothing happens; spaces alone count as text, since nothing is trimmed.
        void OnClickLogin()
        {
            if (Username.Text.Length > 0 && Password.Text.Length > 0)
            {
                data.OnClickLogin(Username.Text, Password.Text);
            }
        }
    }
}

/// <summary>What the buttons of a <see cref="PortalLoginPopup"/> do; the log-in gets name and password.</summary>
public sealed record PortalLoginPopupData(
    Action<string, string> OnClickLogin, Action OnClickRegister, Action OnClickPassword, Action OnClickClose);
