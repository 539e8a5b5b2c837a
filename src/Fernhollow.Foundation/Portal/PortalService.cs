using System.Globalization;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Localization;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Portal;

/// <summary>Logs the player in at the web portal, or registers them; a game's subclass takes the tokens to its server.</summary>
public abstract partial class PortalService : Component, ILanguageConstraint, ITranslatedTextService
{
    // The results of the game server's link check.
    public const int SUCCESS = 200;
    public const int FAILURE_CREDENTIAL_INVALID = 401;
    public const int FAILURE_PORTAL_ALREADY_LINKED = 409;
    public const int FAILURE_GAME_ACCOUNT_ALREADY_LINKED = 410;

    // The credentials of the attempt under way.
    private PortalLoginData? _loginPortalData;

    public PortalLanguageAsset Language { get => field ?? throw new MissingReferenceException("The portal has no texts."); init; }

    private PortalLanguageEntry Texts => Language.GetForCurrentLanguage();

    public void GetValidLanguages(Action<IReadOnlyCollection<SystemLanguage>> onCompletion) =>
        onCompletion([.. Language.SupportedLanguages]);

    public static bool IsPortalLoginPossible() => PortalCredentials.PortalDataLoadFromPlayerPrefs() is not null;

    /// <summary>Logs in with the stored credentials; ends in <see cref="StartGameLogin"/> or <see cref="OnGameLoginFailed"/>.</summary>
    public void StartPortalLoginWithExistingData()
    {
        var stored = PortalCredentials.PortalDataLoadFromPlayerPrefs()
            ?? throw new InvalidOperationException("No portal credentials are stored.");
        var exchange = new PortalConnectionHandler(GetDefaultPortalConnectionData(), StartGameLogin, error =>
        {
            OnPortalCommunicationError(error);
            OnGameLoginFailed();
        });
        StartRoutine(exchange.Login(stored.Name, stored.Password));
    }

    /// <summary>Logs in without linking, to go on with the portal account's own game account.</summary>
    public void StartLoginPortal(string username, string password) =>
        StartRoutine(Begin(username, password, StartGameLogin).Login(username, password));

    public void StartValidatePortal(string username, string password) =>
        StartRoutine(Begin(username, password, PortalAccessTokensOnComplete).Login(username, password));

    public void StartRegisterPortal(string username, string password, string email) =>
        StartRoutine(Begin(username, password, PortalAccessTokensOnComplete).Register(username, password, email));

    /// <summary>Acts on the game server's answer to the link request.</summary>
    /// <param name="userName">The name of the game account that is linked already; the level is its level.</param>
    public void GamePortalValidateOnComplete(int result, string? userName, long? userLevel)
    {
        switch (result)
        {
            case SUCCESS when _loginPortalData is not null:
                PortalCredentials.PortalDataSaveToPlayerPrefs(_loginPortalData);
                this.LogInfo("Account successfully connected.");
                RefreshLastView();
                OpenMessage(Texts.PortalConnectionSuccessfullTitle, Texts.PortalConnectionSuccessfullDescription);
                break;
            case FAILURE_PORTAL_ALREADY_LINKED:
                OfferSwitch(userName, userLevel);
                break;
            case FAILURE_CREDENTIAL_INVALID:
                GiveUp(Texts.PortalLoginCredentialsInvalidTitle, Texts.PortalLoginCredentialsInvalidDescription);
                break;
            case FAILURE_GAME_ACCOUNT_ALREADY_LINKED:
                GiveUp(Texts.PortalLoginAlreadyLinkedTitle, Texts.PortalLoginAlreadyLinkedDescription);
                break;
            default:
                var description = Texts.PortalLoginGenericErrorDescription.Replace("$error$", $"{result}");
                GiveUp(Texts.PortalLoginGenericErrorTitle, description);
                break;
        }
    }

    protected abstract PortalConnectionData GetDefaultPortalConnectionData();

    /// <summary>The portal account that the game account is linked with, if any.</summary>
    protected abstract long? GetPortalIdFromUser();

    /// <summary>A log-in without linking succeeded: fetch the game account.</summary>
    protected abstract void StartGameLogin(PortalLoginResponse response);

    /// <summary>The start-up log-in failed, and the player has been told.</summary>
    protected abstract void OnGameLoginFailed();

    /// <summary>A log-in for linking succeeded: ask the game server, then call <see cref="GamePortalValidateOnComplete"/>.</summary>
    protected abstract void PortalAccessTokensOnComplete(PortalLoginResponse response);

    /// <summary>The player wants to go on with the game account that the portal account is linked with.</summary>
    protected abstract void OnSubmitPortalLogin();

    private PortalConnectionHandler Begin(string username, string password, Action<PortalLoginResponse> onComplete)
    {
        ClosePopup();
        _loginPortalData = new PortalLoginData(username, password);
        return new PortalConnectionHandler(GetDefaultPortalConnectionData(), onComplete, OnPortalCommunicationError);
    }

    private void OnPortalCommunicationError(PortalError error)
    {
        this.LogError("Portal communication error");
        _loginPortalData = null;
        OpenErrorPopup(error);
    }

    private void GiveUp(string title, string description)
    {
        _loginPortalData = null;
        OpenMessage(title, description);
    }

    private void OfferSwitch(string? userName, long? userLevel)
    {
        var description = Texts.PortalLoginInfoDescription
            .Replace("$user$", userName)
            .Replace("$level$", userLevel?.ToString(CultureInfo.InvariantCulture));
        OpenBasePopup(new(Texts.PortalLoginInfoTitle, description, Texts.YesButtonText, Switch, ClosePopup));
        this.LogInfo("Account already connected, try logging in...");

        void Switch()
        {
            if (_loginPortalData is not null)
            {
                PortalCredentials.PortalDataSaveToPlayerPrefs(_loginPortalData);
                this.LogInfo("Started portal login");
                OnSubmitPortalLogin();
            }

            ClosePopup();
        }
    }
}
