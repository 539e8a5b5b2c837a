using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Foundation.Ui.Popups.Library;

namespace Fernhollow.Foundation.AccountDeletion;

/// <summary>Leads the player through deleting their account; a game's subclass does the deleting.</summary>
public abstract class UserAccountDeletionService : Component, ITranslatedTextService
{
    private const int PopupLayer = 1001;

    public event Action? EventDeletionSuccessful;

    /// <summary>One of the service's pop-ups has opened.</summary>
    public event Action<Node>? SpawnedTextEvent;

    public bool IsPortalAccount { get; init; }

    /// <summary>The translation file, as a path below the content folder.</summary>
    public string Translations { get; init; } = "";

    public PopupTemplate? PrefabPopupDefault { get; init; }

    public PopupTemplate? PrefabPopupSuccess { get; init; }

    public PopupTemplate? PrefabPopupError { get; init; }

    private DeletionRequirementLanguageHelper.LanguageEntry Texts => field ??= DeletionRequirementLanguageHelper.Choose(
        File.ReadAllText(Path.Combine(Application.ContentFolder, Translations)), LanguageHelper.DeviceLanguage);

    /// <summary>Labels a button of a game's screen and makes it open the request.</summary>
    public void SetUpDeleteButton(Button button, TextNode caption)
    {
        caption.Text = Texts.DeleteButtonText;
        button.Clicked.Add(OpenDefaultPopup);
    }

    public void OpenDefaultPopup()
    {
        var (text, button) = IsPortalAccount
            ? (Texts.PortalPopupText, Texts.PortalButtonText)
            : (Texts.DefaultPopupText, Texts.DefaultButtonText);
        var request = new UserAccountDeletionRequestPopupData(Texts.ConfirmationText, button, ForceCustomDeletion) { Description = text };
        Open(PrefabPopupDefault, request);
    }

    /// <summary>Deletes the account, and then calls <see cref="DeletionSuccess"/> or <see cref="DeletionFailed"/>.</summary>
    protected abstract void ForceCustomDeletion();

    protected void DeletionSuccess()
    {
        Open(PrefabPopupSuccess, new BasePopupData { Description = Texts.DeletionSuccessfulText, Uncloseable = true });
        EventDeletionSuccessful?.Invoke();
    }

    protected void DeletionFailed() =>
        Open(PrefabPopupError, new BasePopupData { Description = Texts.DeletionErrorText, Uncloseable = true });

    private void Open(PopupTemplate? template, BasePopupData data)
    {
        var headed = data with { Header = Texts.PopupHeaderText };
        if (ServiceManager.GetService<PopupService>().ShowPopup<BasePopup>(template, headed, PopupLayer) is { } popup)
        {
            SpawnedTextEvent?.Invoke(popup);
        }
    }
}
