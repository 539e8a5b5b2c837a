using Fernhollow.Foundation.Helpers;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend;

/// <summary>A large answer kept in the data folder between starts: gzip of a JSON string whose value is the answer's JSON.</summary>
internal sealed class AnswerCache(string fileName)
{
    private static IBackendModuleCompressor Compressor => BackendCoreModule.Module.Compressor;

    private string FilePath => Path.Combine(Application.DataFolder, fileName);

    /// <summary>The stored answer, or null if there is none or it cannot be read.</summary>
    public T? Read<T>(Func<string, T> parse) where T : class =>
        SpareFile.Read(FilePath, path => parse(Wire.Read<string>(Compressor.Decompress(File.ReadAllBytes(path)))));

    /// <summary>Keeps an answer that is already in use, so a failure costs only another download.</summary>
    public void Write(string json) => SpareFile.TryUse(() => AtomicFile.Write(FilePath, Compressor.Compress(Wire.Write(json))));

    public void Delete() => SpareFile.TryUse(() => File.Delete(FilePath));
}
