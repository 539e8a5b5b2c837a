using Newtonsoft.Json;

namespace Fernhollow.Foundation.Portal;

/// <summary>The portal's form endpoint, and the application's key there.</summary>
public sealed record PortalConnectionData(string BaseEndpoint, string AppKey);

/// <summary>The tokens with which a logged-in player proves their portal account to the game server.</summary>
public sealed record PortalLoginResponse(
    [property: JsonProperty("token")] string AccessToken,
    [property: JsonProperty("token_secret")] string Secret,
    [property: JsonProperty("language")] string? Language);

/// <summary>Why the portal refused a form.</summary>
public sealed record PortalError(
    [property: JsonProperty("code")] PortalErrorCode ErrorCode, [property: JsonProperty("error")] string? ErrorText);

/// <summary>The portal's numbers for its refusals.</summary>
public enum PortalErrorCode
{
    RegisterBadConsumerKey = 10,
    RegisterFailed = 11,
    RegisterInvalidName = 12,
    RegisterInvalidEmail = 13,
    RegisterInvalidPassword = 14,
    FailedUnknown = 15,
    RegisterMissingUsername = 100,
    RegisterMissingPassword = 101,
    LoginInvalidCredentials = 102,
    LoginSecureActive = 103,
    LoginBlockedAccount2 = 104,
    LoginBlockedAccount = 245,
}

/// <summary>A portal account's credentials. Not a record, whose text form would show the password.</summary>
public sealed class PortalLoginData(string name, string password)
{
    public string Name => name;

    public string Password => password;
}
