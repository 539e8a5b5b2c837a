using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Exceptions;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Payment.Web;

/// <summary>Sends a request, tries again after a passing failure, and reads the answer.</summary>
public static class WebRequestHandler
{
    private const int MaxTries = 3;
    private const float RetryDelay = 10;

    // Without one, a server that never answers would leave a purchase pending for the whole run.
    private static readonly TimeSpan s_timeout = TimeSpan.FromSeconds(30);

    /// <typeparam name="T">The answer's record, or <see cref="string"/> for its plain text.</typeparam>
    /// <param name="owner">Ends the request when it is destroyed, so that no answer outlives its scene.</param>
    public static IAwaitable<T> Process<T>(WebRequestBuilder builder, SceneObject owner)
    {
        var result = new SyncOneshot<T>();
        owner.StartRoutine(Send(builder, result));
        return result;
    }

    private static IEnumerator<Wait> Send<T>(WebRequestBuilder builder, SyncOneshot<T> result)
    {
        var failures = new ExceptionPool(null);
        for (var tries = 1; ; tries++)
        {
            using var request = builder.BuildTransportRequest();
            request.Timeout = s_timeout;
            yield return request.Send();

            if (Read(request, out T? answer) is not { } failure)
            {
                failures.Clear();
                result.SetResult(answer!);
                yield break;
            }

            Log.Info($"Add fail {failure}");
            failures.Add(failure);
            if (tries == MaxTries || failure is not WebRequestException { Kind: not WebRequestExceptionKind.Response4XX })
            {
                result.SetFailed(failures.IntoException() ?? failure);
                yield break;
            }

            yield return Wait.Seconds(RetryDelay);
        }
    }

    /// <returns>The failure, or null when there is an answer.</returns>
    private static Exception? Read<T>(WebRequest request, out T? answer)
    {
        answer = default;
        var failed = $"Request to route '{request.Url}' failed with status";
        if (request.Result == WebResult.ConnectionError)
        {
            return new WebRequestException(WebRequestExceptionKind.ConnectionError, $"{failed} {request.Result}");
        }

        if (!request.Succeeded)
        {
            var isServerFault = request.StatusCode >= (int)System.Net.HttpStatusCode.InternalServerError;
            return new WebRequestException(
                isServerFault ? WebRequestExceptionKind.Response5XX : WebRequestExceptionKind.Response4XX,
                $"{failed} code {request.StatusCode} - {request.Text}");
        }

        try
        {
            answer = request.Text is T text ? text : JsonConvert.DeserializeObject<T>(request.Text);
            return answer is null ? new JsonSerializationException("The answer is empty.") : null;
        }
        catch (JsonException exception)
        {
            return exception;
        }
    }
}
