using Fernhollow.Foundation.Ui.Popups.Library;

namespace Fernhollow.Foundation.AccountDeletion;

/// <summary>Asks whether to delete the account; its button works only while the confirmation is ticked.</summary>
public sealed class UserAccountDeletionRequestPopup : BasePopup<UserAccountDeletionRequestPopupData>
{
    private readonly Toggle _toggle;
    private readonly TextNode _toggleText, _okText;

    public UserAccountDeletionRequestPopup(PopupView view, Toggle toggle, TextNode txtLabel, Button btnOk, TextNode txtButton) : base(view)
    {
        (_toggle, _toggleText, _okText) = (toggle, txtLabel, txtButton);
        btnOk.Interactable = toggle.IsOn;
        btnOk.Clicked.Add(OnClickOk);
        toggle.ValueChanged.Add(ticked => btnOk.Interactable = ticked);
    }

    // The pop-up is pooled, and an old tick must not stand for a new one.
    protected override void Refresh()
    {
        _toggleText.Text = Data?.Confirmation ?? "";
        _okText.Text = Data?.Button ?? "";
        _toggle.IsOn = false;
    }

    private void OnClickOk()
    {
        if (_toggle.IsOn && !IsClosing)
        {
            Data?.OnClickAccept();
            Close();
        }
    }
}

/// <summary>What the <see cref="UserAccountDeletionRequestPopup"/> is opened with.</summary>
public sealed record UserAccountDeletionRequestPopupData(string Confirmation, string Button, Action OnClickAccept) : BasePopupData;

/// <summary>Tells how the deletion ended.</summary>
public abstract class UserAccountDeletionPopup(PopupView view) : BasePopup<BasePopupData>(view)
{
    protected override void Refresh() { }
}

/// <summary>The account is gone, and the game is over for this run.</summary>
public sealed class UserAccountDeletionSuccessPopup(PopupView view) : UserAccountDeletionPopup(view);

/// <summary>The account could not be deleted.</summary>
public sealed class UserAccountDeletionErrorPopup(PopupView view) : UserAccountDeletionPopup(view);
