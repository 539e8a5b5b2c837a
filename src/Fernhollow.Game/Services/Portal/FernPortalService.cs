using Fernhollow.Foundation.Portal;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Services;

namespace Fernhollow.Game.Services.Portal;

/// <summary>Binds the portal to the game server: linking, switching to a linked garden, and fetching it at the start.</summary>
public sealed class FernPortalService : PortalService
{
    private const float LinkDelay = 1;

    // The tokens of the last log-in for linking, kept for a possible switch.
    private PortalTokens? _pendingLoginResponse;

    protected override PortalConnectionData GetDefaultPortalConnectionData() =>
        new(GameSettings.Current.ServerUrl + ApiCalls_Portal.Form, GameSettings.Current.PortalKey);

    protected override long? GetPortalIdFromUser() => GameManager.User.PortalId;

    protected override void OnCreate() => After(Wait.Until(() => SubModule_Portal.HasInstance), SetHandler);

    protected override void StartGameLogin(PortalLoginResponse response)
    {
        if (Credentials.AreIncomplete)
        {
            // The start has failed for want of them, so it takes a fresh one.
            SubModule_Portal.Instance.FetchPortalAccount(TokensOf(response));
        }
        else
        {
            SubModule_Portal.Instance.FetchPortalAccountLogin(TokensOf(response));
        }
    }

    protected override void OnGameLoginFailed() => GameManager.SaveModule.LoadUser();

    protected override void PortalAccessTokensOnComplete(PortalLoginResponse response)
    {
        var tokens = _pendingLoginResponse = TokensOf(response);
        After(LinkDelay, () => SubModule_Portal.Instance.PortalLogin(tokens));
    }

    protected override void OnSubmitPortalLogin()
    {
        if (_pendingLoginResponse is { } tokens)
        {
            SubModule_Portal.Instance.FetchPortalAccount(tokens);
        }
    }

    private static PortalTokens TokensOf(PortalLoginResponse response) => new(response.AccessToken, response.Secret, response.Language);

    private void SetHandler()
    {
        var server = SubModule_Portal.Instance;
        server.OnPortalLogin += answer => GamePortalValidateOnComplete(answer.Result, answer.UserName, answer.UserLevel);
        server.OnPortalFetch += () => _pendingLoginResponse = null;
        server.OnPortalFetchFail += _ => HandleFetchFail();
    }

    // The log-in was stored for a switch that did not happen, and would still take the player away at the next start.
    private void HandleFetchFail()
    {
        if (_pendingLoginResponse is not null)
        {
            PortalCredentials.PortalDataRemoveFromPlayerPrefs();
        }
    }
}
