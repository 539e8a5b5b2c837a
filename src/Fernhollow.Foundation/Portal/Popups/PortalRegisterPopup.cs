/*
 * Collects the data for a new portal account and checks it before handing it on. Setup puts the
 * form in its starting state and wires it; a click on the register button then consults
 * FirstFault, and either shows the fault or passes the texts to the given action. ShowFault
 * decides whether the button or the error text is visible, while the terms toggle decides whether
 * the button is interactable.
 */
using System.Net.Mail;

namespace Fernhollow.Foundation.Portal.Popups;

/// <summary>The portal's registration form.</summary>
public sealed class PortalRegisterPopup : Node
{
    /// <summary>
    /// The fault text in FirstFault spells this number out, so the two must change together.
    /// </summary>
    private const int ShortestPassword = 6;

    public required TextInput Username { get; init; }

    public required TextInput Email { get; init; }

    public required TextInput Password { get; init; }

    public required Toggle Terms { get; init; }

    /// <summary>Takes the register button's place until a field has been edited.</summary>
    public required TextNode ErrorText { get; init; }

    public required Button RegisterButton { get; init; }

    public required Button AgbButton { get; init; }

    public required Button PrivacyButton { get; init; }

    public required Button CloseButton { get; init; }

    private string? FirstFault =>
        Username.Text.Length == 0 ? "no valid username"
        : !IsValidEmail(Email.Text) ? "no valid email address"
        : Password.Text.Length < ShortestPassword ? "no valid password - at least 6 symbols"
        : !Terms.IsOn ? "please accept the terms"
        : null;

    /// <summary>
    /// TryCreate also takes a display name before the address, but Address then holds only the bare
    /// address, so the comparison turns such a text down.
    /// </summary>
    public static bool IsValidEmail(string text) => MailAddress.TryCreate(text, out var parsed) && parsed.Address == text;

    public void Setup(PortalRegisterPopupData data)
    {
        Password.Masked = true;
        Terms.IsOn = RegisterButton.Interactable = false;
        ShowFault(null);
        Terms.ValueChanged.Set(accepted => RegisterButton.Interactable = accepted);
        RegisterButton.Clicked.Set(() => OnClickRegister(data));
        AgbButton.Clicked.Set(data.OnClickAgb);
        PrivacyButton.Clicked.Set(data.OnClickData);
        CloseButton.Clicked.Set(data.OnClickClose);
        foreach (var input in new[] { Username, Email, Password })
        {
            input.EditEnded.Set(_ => ShowFault(null));

            // While the button is hidden there is nothing to click that would end the edit.
            input.ValueChanged.Set(_ => ShowFault(null));
        }
    }

    private void OnClickRegister(PortalRegisterPopupData data)
    {
        if (FirstFault is { } fault)
        {
            ShowFault(fault);
        }
        else
        {
            // All three are strings, so the compiler would not notice a swap: the password goes
            // before the e-mail address here.
            data.OnClickRegister(Username.Text, Password.Text, Email.Text);
        }
    }

    private void ShowFault(string? fault)
    {
        ErrorText.Text = fault ?? "";
        ErrorText.Active = fault is not null;
        RegisterButton.Active = fault is null;
    }
}

/// <summary>What the buttons of a <see cref="PortalRegisterPopup"/> do; the registration gets name, password and e-mail address.</summary>
public sealed record PortalRegisterPopupData(
    Action<string, string, string> OnClickRegister, Action OnClickAgb, Action OnClickData, Action OnClickClose);
