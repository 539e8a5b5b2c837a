namespace Fernhollow.Game.Core.Backend;

/// <summary>The error keys that the client makes itself, and those of the server that it treats specially.</summary>
public static class BackendErrors
{
    public const string Offline = "Offline";
    public const string Maintenance = "Maintenance";
    public const string NoResponse = "NoResponse";
    public const string EmptyResponse = "empty_response";
    public const string ParsingError = "parsing_error_base_response";
    public const string ServerError = "server_error";
    public const string WrongTime = "wrong_time";

    /// <summary>A refusal whose reason could not be read; no handler hears of it.</summary>
    public const string Fail = "Fail";

    public const string AccountBanned = "account_has_been_banned";
    public const string InvalidCredentials = "invalid_credentials";
    public const string InvalidApiKey = "invalid_api_key";
    public const string TooManyRequests = "too_many_requests";
    public const string PopupNotFound = "popup_not_found";
}
