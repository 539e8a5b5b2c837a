/*
 * Shows one of three states, maintenance, lost connection or a refused call, and decides which
 * ways out the player gets. OnOpened picks the first state from the save module; the handlers
 * subscribed in Initialize then redraw the same screen or reload the scene as things change. Each
 * state is drawn by Show, which also locks the close button, so a state that may be closed has to
 * unlock it afterwards.
 */
using Fernhollow.Foundation.Portal;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Services.Account;
using Fernhollow.Game.Services.Deletion;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Core.Screens;

/// <summary>Tells of a refused call, a lost connection or maintenance, and leads back into the game when that is over.</summary>
public sealed partial class UIError : Screen<ErrorPopupData>
{
    /// <summary>
    /// Seconds between deleting the save and reloading the scene.
    /// </summary>
    private const float NewAccountDelay = 0.5f;

    /// <summary>Whether the account left by a transfer or was deleted, here or on a linked device: only a new one can be played.</summary>
    private bool AccountMovedAway => Data.ErrorMessage == BackendErrors.InvalidCredentials
        && (Application.Settings.Has(UIAccountTransfer.SentKey(GameManager.User.Id))
            || Application.Settings.Has(FernUserAccountDeletionService.AskedKey(GameManager.User.Id))
            || PortalCredentials.PortalDataExistsInPlayerPrefs());

    /// <summary>
    /// A reload may close the screen in any state. Otherwise both flags must be false, and a
    /// missing save module counts as not closable. OnLogInFailed relies on this check too.
    /// </summary>
    protected override bool CanClose =>
        GameManager.Instance.IsReloading || GameManager.SaveModule is { Offline: false, Maintenance: false };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _okayButton.Clicked.Add(OnClickClose);
        _logInButton.Clicked.Add(LogIn);
        _newAccountButton.Clicked.Add(OnNewAccountButtonClicked);
        // This button is shown only once maintenance has ended while the screen was open.
        _reloadButton.Clicked.Add(() => GameManager.Instance.ReloadScene(save: true));
        _supportButton.Clicked.Add(WebPages.OpenSupport);
        GameManager.SaveModule.OnConnectionChanged += OnConnectionChanged;
        GameManager.SaveModule.OnMaintenanceChanged += OnMaintenanceChanged;
        GameManager.SubModulePortal.OnPortalFetchFail += OnLogInFailed;
    }

    protected override void OnOpened()
    {
        // Maintenance goes before offline when both are set, and the error message is looked at
        // only when neither is.
        if (GameManager.SaveModule.Maintenance)
        {
            SetMaintenance();
        }
        else if (GameManager.SaveModule.Offline)
        {
            SetOffline();
        }
        else
        {
            SetError();
        }
    }

    // A start whose call was refused never ends, and would leave the player in front of the loading screen.
    protected override void OnClosing()
    {
        // Reloads only if the game has not finished loading. The IsReloading check keeps a close
        // that comes from a reload from starting a second one.
        if (GameManager.Instance is { Loaded: false, IsReloading: false })
        {
            GameManager.Instance.ReloadScene(save: false);
        }
    }

    private void SetMaintenance() => Show(NoticePicture.Building, "Header_MaintenancePopup", "Maintenance_Active", _supportButton);

    private void SetOffline() => Show(NoticePicture.Asleep, "Header_OfflinePopup", "Offline", _supportButton);

    /// <summary>
    /// Goes from the most specific case to the general one: incomplete credentials, then a message
    /// that a transfer explains, then the rest. The first stays locked, since only logging in or a
    /// new account leads on.
    /// </summary>
    private void SetError()
    {
        if (Data.ErrorMessage == BackendErrors.InvalidCredentials && Credentials.AreIncomplete)
        {
            ShowLostKey("account_key_lost");
            return;
        }

        if (UIAccountTransfer.Explains(Data.ErrorMessage))
        {
            Show(NoticePicture.Blooming, "Transfer_GardenLeft_Header", "Transfer_GardenLeft", _supportButton, _newAccountButton);
            // Has to come after Show, which sets Closable to false.
            _notice.Closable = true;
            return;
        }

        // Picks the translation key: null or empty becomes the offline text, and
        // InvalidCredentials becomes "account_unknown_here" unless the account has moved away.
        // Anything else, including InvalidCredentials for a moved account, is itself the key.
        var message = Data.ErrorMessage switch
        {
            null or "" => BackendErrors.Offline,
            BackendErrors.InvalidCredentials when !AccountMovedAway => "account_unknown_here",
            var key => key,
        };
        // For a moved account the new-account button replaces the okay button, as the old garden
        // cannot be played on.
        Show(NoticePicture.Wilted, "Header_ErrorPopup", message, _supportButton, AccountMovedAway ? _newAccountButton : _okayButton);
        _notice.Closable = true;
        Keyboard.Focus = _okayButton;
    }

    /// <summary>
    /// Serves both the first message and a failed log-in, whose error becomes the text key, so the
    /// player can try again or start anew.
    /// </summary>
    private void ShowLostKey(string textKey) =>
        Show(NoticePicture.Wilted, "Header_ErrorPopup", textKey, _logInButton, _newAccountButton);

    /// <summary>
    /// Takes translation keys, not finished texts, and hides every button that is not passed.
    /// </summary>
    private void Show(NoticePicture picture, string headerKey, string textKey, params Button[] buttons)
    {
        _notice.Show(picture, headerKey.Translate(), textKey.Translate());
        _notice.ShowOnly(buttons);
        _notice.Closable = false;
    }

    /// <summary>
    /// A returned connection reloads at once, without asking; a new loss only redraws the screen.
    /// </summary>
    private void OnConnectionChanged(bool offline)
    {
        if (offline)
        {
            SetOffline();
        }
        else
        {
            GameManager.Instance.ReloadScene(save: true);
        }
    }

    /// <summary>
    /// Unlike a returned connection, the end of maintenance waits for the player to press reload,
    /// the only button then shown.
    /// </summary>
    private void OnMaintenanceChanged(bool maintenance)
    {
        if (maintenance)
        {
            SetMaintenance();
        }
        else
        {
            Show(NoticePicture.Blooming, "Header_MaintenancePopup", "Maintenance_Inactive", _reloadButton);
        }
    }

    private void OnLogInFailed(string error)
    {
        // CanClose keeps a late log-in failure from replacing the maintenance or offline message.
        if (Credentials.AreIncomplete && CanClose)
        {
            ShowLostKey(error);
        }
    }

    private static void LogIn()
    {
        // Raised before the popup opens, so that it lies above this screen.
        GameManager.PortalService.Node.SortingOrder = SortingOrders.LogInOverError;
        GameManager.PortalService.OpenLoginPopup(validate: false);
    }

    private static void OnNewAccountButtonClicked()
    {
        // The save is deleted first, and the later reload passes save: false so that it does not
        // store the old game again.
        GameManager.SaveModule.DeleteSaveGame(deletePlayerPrefs: true);

        // The manager waits, since this screen may be closed in the meantime.
        GameManager.Instance.After(NewAccountDelay, () => GameManager.Instance.ReloadScene(save: false));
    }
}
