using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Services;

/// <summary>The calls that tie a game account to a portal account.</summary>
public static class ApiCalls_Portal
{
    /// <summary>The portal's own form endpoint, for log-in and registration.</summary>
    public const string Form = "api/mobile/deprecated";

    public static readonly Call<PortalTokens, ValidateResponseData> Validate = new("api/portal/account/validate");

    /// <summary>The tokens are its credentials: at the start it is sent with an empty id and passphrase.</summary>
    public static readonly Call<PortalTokens, PortalFetchResponseData> Fetch = new("api/portal/account/fetch", "token");
}

/// <summary>The proof of a log-in at the portal.</summary>
public sealed record PortalTokens(
    [property: JsonProperty("token")] string Token,
    [property: JsonProperty("token_secret")] string Secret,
    [property: JsonProperty("language")] string? Language);

/// <summary>How a link request ended; name and level are those of the game account that the portal account has already.</summary>
public sealed record ValidateResponseData(int Result, string? UserName = null, long? UserLevel = null);

/// <summary>The game account of a portal account.</summary>
public sealed record PortalFetchResponseData(string? UserId, string? Passphrase);
