using Newtonsoft.Json;

namespace Fernhollow.Foundation.Portal;

/// <summary>One exchange with the portal's form endpoint. Neither the password nor the answer is ever logged.</summary>
public sealed class PortalConnectionHandler(
    PortalConnectionData connection, Action<PortalLoginResponse> onComplete, Action<PortalError> onError)
{
    private const string NetworkError = "Network or Http error.";

    // The start waits for the log-in, so a silent portal must not hold it for good.
    private static readonly TimeSpan s_timeout = TimeSpan.FromSeconds(30);

    public IEnumerator<Wait> Login(string username, string password)
    {
        Log.Info($"portal communication starts: {username}");
        return Send([new("action", "login"), new("username", username), new("password", password)]);
    }

    public IEnumerator<Wait> Register(string username, string password, string email)
    {
        Log.Info($"portal register starts: {username}");
        return Send([new("action", "register"), new("username", username), new("password", password), new("email", email)]);
    }

    private static T? Read<T>(string json) where T : class
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(json);
        }
        catch (JsonException)
        {
            // Such as a proxy's own page, which the caller reports as an unknown failure.
            return null;
        }
    }

    private IEnumerator<Wait> Send(KeyValuePair<string, string>[] fields)
    {
        using var request = WebRequest.PostForm(connection.BaseEndpoint, [.. fields, new("key", connection.AppKey)]);
        request.Timeout = s_timeout;
        yield return request.Send();
        if (!request.Succeeded)
        {
            Log.Info($"{request.Error}");
            onError(new PortalError(PortalErrorCode.FailedUnknown, NetworkError));
        }
        else if (Read<PortalLoginResponse>(request.Text) is { AccessToken.Length: > 0, Secret.Length: > 0 } tokens)
        {
            onComplete(tokens);
        }
        else
        {
            var error = Read<PortalError>(request.Text) ?? new PortalError(0, NetworkError);
            onError(error.ErrorCode == 0 ? error with { ErrorCode = PortalErrorCode.FailedUnknown } : error);
        }
    }
}
