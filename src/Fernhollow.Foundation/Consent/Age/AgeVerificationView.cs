using System.Globalization;
using Fernhollow.Foundation.Localization;

namespace Fernhollow.Foundation.Consent.Age;

/// <summary>Asks for the player's age, once, and turns a child away. The game supplies the controls and their look.</summary>
public sealed class AgeVerificationView : Node
{
    private Action? _passed;

    public required TextNode TxtLabel { get; init; }

    public required TextNode TxtResponse { get; init; }

    public required TextNode TxtDataPrivacy { get; init; }

    public required TextInput InpAge { get; init; }

    public required Button BtnConfirmAge { get; init; }

    public required Button BtnResponseOk { get; init; }

    public required Node ViewQuestion { get; init; }

    /// <summary>The refusal, which takes the question's place.</summary>
    public required Node ViewResponse { get; init; }

    /// <param name="closeCallback">Runs once, when the player is old enough.</param>
    public void Setup(SDKLanguageHelper.LanguageEntry entry, Action closeCallback)
    {
        _passed = closeCallback;
        (TxtLabel.Text, InpAge.Placeholder.Text) = (entry.COPPAAgeLabel.Translate(), entry.COPPAEnterAge.Translate());
        (TxtResponse.Text, TxtDataPrivacy.Text) = (entry.COPPAResponse.Translate(), entry.LabelInfo.Translate());
        foreach (var button in new[] { BtnConfirmAge, BtnResponseOk })
        {
            button.Find<TextNode>(includeInactive: true)?.Text = entry.ButtonOk.Translate();
        }

        BtnConfirmAge.Active = ViewResponse.Active = false;
        BtnResponseOk.Clicked.Add(Application.Quit);
        BtnConfirmAge.Clicked.Add(() => OnSubmitAge(InpAge.Text));
        InpAge.Submitted.Add(OnSubmitAge);
        InpAge.ValueChanged.Add(text => BtnConfirmAge.Active = text.Length > 0);
        InpAge.Focus();
        CheckAge();
    }

    private void OnSubmitAge(string text)
    {
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var age))
        {
            Application.Settings.Set(SDKConsentService.KeyAge, age);
            CheckAge();
        }
        else
        {
            InpAge.Focus();
        }
    }

    private void CheckAge()
    {
        if (SDKConsentService.IsUnderAge)
        {
            (ViewQuestion.Active, ViewResponse.Active) = (false, true);
        }
        else if (Application.Settings.Has(SDKConsentService.KeyAge))
        {
            Active = false;
            _passed?.Invoke();
            Destroy();
        }
    }
}
