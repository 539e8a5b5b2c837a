using System.IO.Compression;
using System.Net;
using System.Text;
using Microsoft.AspNetCore.WebUtilities;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Hosting;

/// <summary>An HTTP request, however it reached the server.</summary>
/// <param name="header">Looks up a header by its name.</param>
public sealed class Incoming(string method, Uri url, Func<string, string?> header, byte[] body)
{
    public const int MaxBodyBytes = 1 << 20;
    public const int MaxUnpackedBytes = 4 << 20;

    public string Method => method;
    public Uri Url => url;
    public byte[] Body => body;

    /// <summary>The path without the slashes around it, and without the blank that some calls end in.</summary>
    public string Path { get; } = Uri.UnescapeDataString(url.AbsolutePath).Trim('/', ' ');

    /// <summary>What stood in the path at the route's <c>{placeholders}</c>.</summary>
    public IReadOnlyDictionary<string, string> Route { get; internal set; } = new Dictionary<string, string>();

    /// <summary>The body as text, unpacked if it is gzip.</summary>
    public string Text => field ??= Wire.IsGzip(body) ? Unpack(body) : Encoding.UTF8.GetString(body);

    public string? Header(string name) => header(name);

    public string? Query(string name) => Field(url.Query, name);

    /// <summary>A field of a URL-encoded form body.</summary>
    public string? Form(string name) => Field(Text, name);

    /// <summary>The body as a record, refusing the request if it is not one.</summary>
    public T Json<T>() => RequestJson.Bind<T>(RequestJson.Parse<JToken>(Text));

    internal static Refusal TooLarge() => new("request_too_large", HttpStatusCode.RequestEntityTooLarge);

    private static string? Field(string fields, string name) => QueryHelpers.ParseQuery(fields).GetValueOrDefault(name).FirstOrDefault();

    private static string Unpack(byte[] packed)
    {
        using var gzip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var text = new MemoryStream();
        Span<byte> chunk = stackalloc byte[4096];
        try
        {
            for (int count; (count = gzip.Read(chunk)) > 0;)
            {
                text.Write(text.Length + count <= MaxUnpackedBytes ? chunk[..count] : throw TooLarge());
            }
        }
        catch (InvalidDataException)
        {
            throw new Refusal(Errors.InvalidRequest);
        }

        return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }
}
