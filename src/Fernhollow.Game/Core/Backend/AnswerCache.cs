using Fernhollow.Foundation.Helpers;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Game.Core.Backend;

/// <summary>A large answer kept in the data folder between starts: gzip of a JSON string whose value is the answer's JSON.</summary>
internal sealed class AnswerCache(string fileName)
{
    private static IBackendModuleCompressor Compressor => BackendCoreModule.Module.Compressor;

    private string FilePath => Path.Combine(Application.DataFolder, fileName);

    /// <summary>The stored answer, or null if there is none or it cannot be read.</summary>
    public T? Read<T>(Func<string, T> parse) where T : class
    {
        try
        {
            return File.Exists(FilePath) ? parse(Wire.Read<string>(Compressor.Decompress(File.ReadAllBytes(FilePath)))) : null;
        }
        catch (Exception exception) when (exception is JsonException or IOException)
        {
            Log.Warning($"The cache {fileName} cannot be read and is fetched again: {exception.Message}");
            return null;
        }
    }

    public void Write(string json) => AtomicFile.Write(FilePath, Compressor.Compress(Wire.Write(json)));

    public void Delete() => File.Delete(FilePath);
}
