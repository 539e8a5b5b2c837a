using System.Net;
using System.Text;

namespace Fernhollow.Server.Hosting;

/// <summary>An HTTP answer.</summary>
public sealed record Reply(byte[] Body, string ContentType, HttpStatusCode Status = HttpStatusCode.OK)
{
    public const string JsonType = "application/json";

    public IReadOnlyDictionary<string, string> Headers { get; init; } = new Dictionary<string, string>();

    public static Reply Json(object value, HttpStatusCode status = HttpStatusCode.OK) => Text(Wire.Write(value), JsonType, status);

    public static Reply Text(string text, string mediaType = "text/plain", HttpStatusCode status = HttpStatusCode.OK) =>
        new(Encoding.UTF8.GetBytes(text), $"{mediaType}; charset=utf-8", status);

    /// <param name="rest">Gzip of what comes after the text. Two such pieces in a row unpack to the whole.</param>
    public static Reply Packed(string text, byte[]? rest = null) => new([.. Wire.Gzip(text), .. rest ?? []], "application/octet-stream");

    public static Reply Error(string key, HttpStatusCode status) => Json(new ErrorResponse(key), status);
}
