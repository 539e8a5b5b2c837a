using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Model.Core;
using Fernhollow.Model.Services;

namespace Fernhollow.Game.Services.Portal;

/// <summary>Takes the portal's tokens to the game server. A refusal is shown by the backend's error screen.</summary>
public sealed class SubModule_Portal : SubModule<SubModule_Portal>
{
    public event Action<ValidateResponseData>? OnPortalLogin;
    public event Action<string>? OnPortalLoginFail;
    public event Action? OnPortalFetch;
    public event Action<string>? OnPortalFetchFail;

    /// <summary>Asks to link this player with the portal account.</summary>
    public void PortalLogin(PortalTokens tokens) =>
        Post(ApiCalls_Portal.Validate, tokens, answer => OnPortalLogin?.Invoke(answer), error => OnPortalLoginFail?.Invoke(error));

    /// <summary>Leaves this player for the one that the portal account is linked with.</summary>
    public void FetchPortalAccount(PortalTokens tokens) =>
        Post(ApiCalls_Portal.Fetch, tokens, HandlePortalFetch, error => OnPortalFetchFail?.Invoke(error));

    /// <summary>At the start, loads the portal account's player or, failing that, the one whom the device already knows.</summary>
    public void FetchPortalAccountLogin(PortalTokens tokens)
    {
        var call = ApiCalls_Portal.Fetch;
        var payload = call.Payload(tokens);
        var body = new JsonGenerator("", "", Backend.Compressor).GetData(payload, call.SignedText(payload));
        Backend.AddPostRequest(body, Backend.BaseUrl + call.Path, HandlePortalFetchLogin, HandlerPortalFetchLoginFail);
    }

    private void HandlePortalFetch(PortalFetchResponseData account)
    {
        if (TakeOver(account))
        {
            Backend.DeleteSaveGame(deletePlayerPrefs: false);
            GameManager.Instance.ReloadScene(save: false);
            OnPortalFetch?.Invoke();
        }
    }

    private void HandlePortalFetchLogin(string json)
    {
        TakeOver(Wire.Read<PortalFetchResponseData>(json));
        Backend.LoadUser();
    }

    private void HandlerPortalFetchLoginFail(string error)
    {
        OnPortalFetchFail?.Invoke(error);
        Backend.LoadUser();
    }

    private bool TakeOver(PortalFetchResponseData account)
    {
        var stored = Credentials.TryStore(account.UserId, account.Passphrase);
        if (!stored)
        {
            Backend.RaiseError(BackendErrors.ParsingError);
        }

        return stored;
    }
}
