using Fernhollow.Foundation.Helpers;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Game.Core.Config;

/// <summary>The last accepted configuration's file: gzip of a JSON string whose value is the server's whole answer.</summary>
internal sealed class ConfigCache(IBackendModuleCompressor compressor)
{
    private readonly string _path = Path.Combine(Application.DataFolder, "config.dat");

    /// <summary>The stored answer, or null if there is none or it cannot be read.</summary>
    public ConfigAnswer? Read()
    {
        try
        {
            return File.Exists(_path) ? ConfigAnswer.Parse(Wire.Read<string>(compressor.Decompress(File.ReadAllBytes(_path)))) : null;
        }
        catch (Exception exception) when (exception is JsonException or IOException)
        {
            Log.Warning($"The configuration cache cannot be read and is fetched again: {exception.Message}");
            return null;
        }
    }

    public void Write(string answer) => AtomicFile.Write(_path, compressor.Compress(Wire.Write(answer)));

    public void Delete() => File.Delete(_path);
}
