using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Game.Core.Backend.Requests;

/// <summary>How one try of a request ended.</summary>
internal abstract record Outcome
{
    /// <param name="Asked">When the request was sent, by the device's clock.</param>
    /// <param name="Written">When the server wrote the answer, by its own.</param>
    public sealed record Answer(string Json, DateTime Asked, DateTime Written) : Outcome;

    public sealed record Maintenance : Outcome;

    public sealed record Failure(Fault Fault, string Error, bool MayRetry = true) : Outcome;
}

/// <summary>What a failed try tells about the server.</summary>
internal enum Fault
{
    /// <summary>It gave no answer, and may have booked the request all the same.</summary>
    Silence,

    /// <summary>It understood the request and declined it.</summary>
    Refusal,

    /// <summary>It broke down over this request.</summary>
    Breakdown,

    /// <summary>It is out of reach for any request, which makes the game go offline.</summary>
    Absence,
}

/// <summary>One try of a request over HTTP.</summary>
internal static class Transfer
{
    private const int NoStatus = 0, BreakdownStatus = 500;
    private const int OfflineWaitSeconds = 15;
    private const int PostTimeoutSeconds = 30;
    private static readonly TimeSpan GetTimeout = TimeSpan.FromSeconds(10);

    // What players have written stays text, even in the form of a date that there never was.
    private static readonly JsonSerializerSettings s_plainTexts = new() { DateParseHandling = DateParseHandling.None };

    public static IEnumerator<Wait> Send(Request request, BackendCoreModule backend, Action<Outcome> ended)
    {
        var isPost = request.RequestType == RequestType.POST;
        for (var waited = 0; !Application.IsReachable;)
        {
            yield return Wait.RealSeconds(1);
            if (++waited == OfflineWaitSeconds)
            {
                ended(new Outcome.Failure(Fault.Absence, BackendErrors.Offline, MayRetry: !isPost));
                yield break;
            }
        }

        using var web = Build(request, backend.ApiKey);
        var (asked, deadline) = (Time.UtcNow, isPost ? Time.Real + PostTimeoutSeconds : double.PositiveInfinity);
        web.Send();
        yield return Wait.Until(() => web.IsDone || Time.Real > deadline);
        ended(web.IsDone ? Judge(web, isPost, asked, backend.Compressor) : new Outcome.Failure(Fault.Absence, BackendErrors.NoResponse));
    }

    private static WebRequest Build(Request request, string apiKey)
    {
        var web = request.Data is { } body ? WebRequest.Post(request.Url, body, "application/octet-stream") : WebRequest.Get(request.Url);
        if (request.Data is null)
        {
            web.Timeout = GetTimeout;
        }
        else
        {
            web.Headers["Content-Encoding"] = "gzip";
        }

        web.Headers["apiKey"] = apiKey;
        web.Headers["deviceId"] = DeviceIdProvider.DeviceId;
        web.Headers["clientVersion"] = Application.Version;
        return web;
    }

    private static Outcome Judge(WebRequest web, bool isPost, DateTime asked, IBackendModuleCompressor compressor)
    {
        var fault = FaultOf(web.StatusCode);
        if (!isPost && !web.Succeeded)
        {
            var reason = fault is Fault.Refusal && web.Data is { Length: > 0 } refusal ? ReadError(compressor.Decompress(refusal)) : null;

            // Only these refusals have a reason that the player can do something about. Others may come from somebody else's server.
            return new Outcome.Failure(
                fault, reason is BackendErrors.InvalidApiKey or BackendErrors.TooManyRequests ? reason : BackendErrors.EmptyResponse);
        }

        if (web.Data is not { Length: > 0 } body)
        {
            return new Outcome.Failure(isPost ? fault : Fault.Absence, BackendErrors.EmptyResponse);
        }

        var text = compressor.Decompress(body);
        return web.Succeeded ? ReadEnvelope(text, asked) : new Outcome.Failure(fault, ReadError(text), MayRetry: false);
    }

    private static Fault FaultOf(int status) => status switch
    {
        > BreakdownStatus => Fault.Absence,
        BreakdownStatus => Fault.Breakdown,
        NoStatus => Fault.Silence,
        _ => Fault.Refusal,
    };

    private static Outcome ReadEnvelope(string text, DateTime asked)
    {
        try
        {
            return JsonConvert.DeserializeObject<Envelope>(text, s_plainTexts) switch
            {
                null => new Outcome.Failure(Fault.Absence, BackendErrors.EmptyResponse),
                { Maintenance: true } => new Outcome.Maintenance(),

                // Not the server's words: taking them for a success would book what it may never have heard of.
                { Success: null } => new Outcome.Failure(Fault.Absence, BackendErrors.ParsingError),
                { UtcTime: var written } => new Outcome.Answer(text, asked, written),
            };
        }
        catch (JsonException)
        {
            return new Outcome.Failure(Fault.Absence, BackendErrors.ParsingError);
        }
    }

    private static string ReadError(string text)
    {
        try
        {
            return Wire.Read<ErrorResponse>(text).Error ?? BackendErrors.EmptyResponse;
        }
        catch (JsonException exception)
        {
            Log.Warning($"Can't parse Error Response | {exception.Message}");
            return BackendErrors.Fail;
        }
    }

    /// <summary>A <see cref="BaseResponse"/> that can tell a missing flag from a false one.</summary>
    private sealed record Envelope(bool? Success, bool Maintenance, DateTime UtcTime);
}
