using System.Buffers;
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
    /// <summary>No route takes more.</summary>
    public const int MaxBodyBytes = 256 << 10;

    private byte[]? _unpacked;

    public string Method => method;
    public Uri Url => url;

    /// <summary>The address that the request came from; empty within the process.</summary>
    public string Sender { get; init; } = "";

    /// <summary>The path without the slashes around it, and without the blank that some calls end in.</summary>
    public string Path { get; } = Uri.UnescapeDataString(url.AbsolutePath).Trim('/', ' ');

    /// <summary>What stood in the path at the route's <c>{placeholders}</c>.</summary>
    public IReadOnlyDictionary<string, string> Route { get; internal set; } = new Dictionary<string, string>();

    /// <summary>The body, unpacked if it is gzip.</summary>
    public ReadOnlySpan<byte> Body => _unpacked ?? throw new InvalidOperationException("The body has not been read yet.");

    /// <summary>The body as text.</summary>
    public string Text => field ??= Encoding.UTF8.GetString(Body);

    public string? Header(string name) => header(name);

    public string? Query(string name) => Field(url.Query, name);

    /// <summary>A field of a URL-encoded form body.</summary>
    public string? Form(string name) => Field(Text, name);

    /// <summary>The body as a record, refusing the request if it is not one.</summary>
    public T Json<T>() => RequestJson.Bind<T>(RequestJson.Parse<JToken>(Text));

    internal static Refusal TooLarge() => new("request_too_large", HttpStatusCode.RequestEntityTooLarge);

    /// <summary>Makes the <see cref="Body"/>, refusing one that is damaged or too large.</summary>
    internal void ReadBody(int mostBytes)
    {
        try
        {
            _unpacked ??= Unpack(mostBytes) ?? throw TooLarge();
        }
        catch (InvalidDataException)
        {
            throw new Refusal(Errors.InvalidRequest);
        }
    }

    private static string? Field(string fields, string name) => QueryHelpers.ParseQuery(fields).GetValueOrDefault(name).FirstOrDefault();

    // Stops at the limit, and then gives null.
    private byte[]? Unpack(int mostBytes)
    {
        if (body.Length > mostBytes || !Wire.IsGzip(body))
        {
            return body.Length > mostBytes ? null : body;
        }

        using var gzip = new GZipStream(new MemoryStream(body), CompressionMode.Decompress);
        var buffer = ArrayPool<byte>.Shared.Rent(mostBytes + 1);
        try
        {
            var length = gzip.ReadAtLeast(buffer.AsSpan(0, mostBytes + 1), mostBytes + 1, throwOnEndOfStream: false);
            return length > mostBytes ? null : buffer[..length];
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }
}
