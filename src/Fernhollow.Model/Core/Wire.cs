using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Model.Core;

/// <summary>How records are written, read, signed and packed between client and server.</summary>
public static class Wire
{
    private static readonly JsonSerializerSettings Writing = CreateSettings(NullValueHandling.Include);
    private static readonly JsonSerializerSettings WithoutNulls = CreateSettings(NullValueHandling.Ignore);

    public static JsonSerializerSettings CreateSettings(NullValueHandling nulls) => new()
    {
        ContractResolver = RecordContracts.Shared,
        NullValueHandling = nulls,
        DateTimeZoneHandling = DateTimeZoneHandling.Utc,
        // Texts that look like dates stay texts, so that save blobs and signed members pass through unchanged.
        DateParseHandling = DateParseHandling.None,
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
    };

    public static string Write(object? value) => JsonConvert.SerializeObject(value, Writing);

    /// <summary>Reads a record; a null member keeps its default.</summary>
    /// <exception cref="JsonException">The text is not such a record.</exception>
    public static T Read<T>(string json) =>
        JsonConvert.DeserializeObject<T>(json, WithoutNulls) ?? throw new JsonSerializationException($"Expected a {typeof(T).Name}.");

    public static JObject ToObject(object record, bool omitNulls = false) =>
        JObject.FromObject(record, JsonSerializer.Create(omitNulls ? WithoutNulls : Writing));

    /// <summary>The signature of a call; an empty <paramref name="signedText"/> signs the player's id.</summary>
    [SuppressMessage("Security", "CA5351", Justification = "The protocol fixes the digest.")]
    public static string Signature(string signedText, string playerId, string passphrase)
    {
        var text = signedText.Length == 0 ? JsonConvert.ToString(playerId) : signedText;
        return Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text + passphrase)));
    }

    public static byte[] Gzip(string text)
    {
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
        {
            gzip.Write(Encoding.UTF8.GetBytes(text));
        }

        return packed.ToArray();
    }

    public static bool IsGzip(ReadOnlySpan<byte> bytes) => bytes is [0x1f, 0x8b, ..];
}
