using System.IO.Compression;
using System.Text;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend.Requests;

/// <summary>Packs request bodies and cache files, and unpacks them and the server's answers.</summary>
public interface IBackendModuleCompressor
{
    byte[] Compress(string data);

    string Decompress(byte[] data);
}

/// <summary>Gzip of UTF-8 text; bytes that are not gzip are taken as the text itself.</summary>
public sealed class BackendModuleGZipCompressor : IBackendModuleCompressor
{
    public byte[] Compress(string data) => Wire.Gzip(data);

    public string Decompress(byte[] data)
    {
        if (!Wire.IsGzip(data))
        {
            return Encoding.UTF8.GetString(data);
        }

        try
        {
            using var reader = new StreamReader(new GZipStream(new MemoryStream(data), CompressionMode.Decompress), Encoding.UTF8);
            return reader.ReadToEnd();
        }
        catch (Exception exception) when (exception is InvalidDataException or IOException)
        {
            // Whoever reads the text finds it damaged and knows what to do about that.
            return Encoding.UTF8.GetString(data);
        }
    }
}
