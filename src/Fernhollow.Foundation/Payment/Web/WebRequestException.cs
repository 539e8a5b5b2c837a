/*
 * Gives a failed request a kind that callers can branch on, with a default message for each kind.
 * WebRequestHandler gives up at once on Response4XX and tries again after the other kinds while it
 * has tries left.
 */
namespace Fernhollow.Foundation.Payment.Web;

/// <summary>The ways in which a request to the payment server fails.</summary>
public enum WebRequestExceptionKind { ConnectionError, ProtocolError, DataProcessingError, Response4XX, Response5XX }

/// <summary>A request got no answer, or an error status.</summary>
public sealed class WebRequestException(WebRequestExceptionKind kind, string? message = null) : Exception(message ?? MessageOf(kind))
{
    public WebRequestExceptionKind Kind => kind;

    /// <summary>
    /// Runs only when the constructor gets no message, and is static because the base constructor's
    /// argument is evaluated before the instance can be used. An undefined kind then makes the
    /// construction throw.
    /// </summary>
    private static string MessageOf(WebRequestExceptionKind kind) => kind switch
    {
        WebRequestExceptionKind.ConnectionError => "Failed to communicate with the server. "
            + "For example, the request couldn't connect or it could not establish a secure channel.",
        WebRequestExceptionKind.ProtocolError =>
            "The request succeeded in communicating with the server, but received an error as defined by the connection protocol.",
        WebRequestExceptionKind.DataProcessingError => "Error processing data. "
            + "The request succeeded in communicating with the server, but encountered an error when processing the received data.",
        WebRequestExceptionKind.Response4XX => "Fundamental communication succeeded but the server responded with a 4XX response code.",
        WebRequestExceptionKind.Response5XX => "Fundamental communication succeeded but the server responded with a 5XX response code.",
        _ => throw new ArgumentOutOfRangeException(nameof(kind)),
    };
}
