using Fernhollow.Foundation.Helpers;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>The research table's file: gzip of a JSON string whose value is the table's JSON.</summary>
internal static class ResearchCache
{
    /// <summary>The version of a table that must be fetched again whatever the configuration's is.</summary>
    public const int Outdated = -1;

    private static string FilePath => Path.Combine(Application.DataFolder, "researchconfig.dat");

    /// <summary>The stored table, or null if there is none or it cannot be read.</summary>
    public static ResearchInfoData? Read(IBackendModuleCompressor compressor)
    {
        try
        {
            return File.Exists(FilePath)
                ? Wire.Read<ResearchInfoData>(Wire.Read<string>(compressor.Decompress(File.ReadAllBytes(FilePath))))
                : null;
        }
        catch (Exception exception) when (exception is JsonException or IOException)
        {
            Log.Warning($"The research cache cannot be read and is fetched again: {exception.Message}");
            return null;
        }
    }

    public static void Write(ResearchInfoData table, IBackendModuleCompressor compressor) =>
        AtomicFile.Write(FilePath, compressor.Compress(Wire.Write(Wire.Write(table))));
}
