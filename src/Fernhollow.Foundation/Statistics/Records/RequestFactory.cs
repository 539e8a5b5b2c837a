/*
 * Chooses the request class for a stored route by exact, case-sensitive match. The result holds no
 * record until RestoreContent is called on it.
 */
namespace Fernhollow.Foundation.Statistics.Records;

/// <summary>Makes the empty request into which a stored one is restored; no file can bring forth anything else.</summary>
public static class RequestFactory
{
    /// <summary>
    /// A request stored as "/add" comes back as a LogRequest, whose Route is "/log", so the next
    /// save writes "/log".
    /// </summary>
    public static IRequest? CreateRequestByRoute(string? route) => route switch
    {
        "/log" or "/add" => new LogRequest(),
        "/level" => new LogLevelRequest(),
        "/payment" => new LogPaymentRequest(),
        "/custom" => new LogCustomRequest(),
        "/achievement" => new LogAchievementRequest(),
        "/tutorial" => new LogTutorialRequest(),
        "/player/update/currency" => new LogCurrencyUpdateRequest(),
        "/player/edit/role" => new EditPlayerRoleRequest(),
        "/language" => new LogLanguageRequest(),
        "/device" => new LogDeviceRequest(),
        "/region" => new LogRegionRequest(),
        "/player" => new LogPlayerRequest(),
        "/session" => new LogSessionRequest(),
        _ => Unknown(route),
    };

    private static IRequest? Unknown(string? route)
    {
        // A null route lands here too; the null result makes QueueFile skip that request and keep
        // the others.
        Log.Warning($"[GameStats] RequestFactory cant find mapping for '{route}'");
        return null;
    }
}
