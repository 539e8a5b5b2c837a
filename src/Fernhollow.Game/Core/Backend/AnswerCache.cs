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

    /// <summary>Keeps an answer that is already in use, so a failure costs only another download.</summary>
    public void Write(string json)
    {
        try
        {
            AtomicFile.Write(FilePath, Compressor.Compress(Wire.Write(json)));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The cache {fileName} cannot be written: {exception.Message}");
        }
    }

    public void Delete() => File.Delete(FilePath);
}
