/*
 * Defines two save blobs, one with the garden list's records by kind, the other with the id of the
 * starting garden. TakeFromDevice fills the first from local files: Take reads, deletes and
 * unpacks them one at a time, and a file that is absent or unreadable gives null for its own kind
 * without stopping the rest.
 */
using System.IO.Compression;
using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Game.Garden.Records;

/// <summary>The save blob of the garden list's records; a kind without any is null.</summary>
public sealed record GardenEntrySaveData(
    Dictionary<int, GardenData>? GardenSaveData,
    Dictionary<int, MonsterGardenSaveData>? MonsterGardenSaveData,
    Dictionary<int, ContestGardenData>? ContestGardenSaveData,
    Dictionary<int, BeeGardenSaveData>? BeeGardenSaveData,
    Dictionary<int, SnailProductionGardenSaveData>? SnailProductionGardenSaveData,
    Dictionary<int, AnimalGardenSaveData>? AnimalsGardenSaveData,
    HerbGardenSaveData? HerbGardenSaveData)
{
    public const string BlobKey = "GardenEntries";

    /// <summary>Reads and deletes the files in which older versions kept the records.</summary>
    internal static GardenEntrySaveData TakeFromDevice() => new(
        Take<Dictionary<int, GardenData>>("garden.dat"),
        Take<Dictionary<int, MonsterGardenSaveData>>("monstergarden.dat"),
        Take<Dictionary<int, ContestGardenData>>("contestgarden.dat"),
        Take<Dictionary<int, BeeGardenSaveData>>("beegarden.dat"),
        Take<Dictionary<int, SnailProductionGardenSaveData>>("snailproductiongarden.dat"),
        Take<Dictionary<int, AnimalGardenSaveData>>("animalgarden.dat"),
        Take<HerbGardenSaveData>("herbgarden.dat"));

    private static T? Take<T>(string fileName) where T : class
    {
        var path = Path.Combine(Application.DataFolder, fileName);
        if (!File.Exists(path))
        {
            return null;
        }

        try
        {
            var packed = File.ReadAllBytes(path);
            // Deleted once its bytes are in memory and before they are unpacked, so a damaged file
            // is not tried again at the next start. From here on the returned record is the only
            // copy.
            File.Delete(path);
            using var reader = new StreamReader(new GZipStream(new MemoryStream(packed), CompressionMode.Decompress));
            return Wire.Read<T>(reader.ReadToEnd());
        }
        catch (Exception error) when (error is IOException or InvalidDataException or JsonException)
        {
            // File, unpacking and JSON errors end here as null; other exceptions, such as
            // UnauthorizedAccessException, reach the caller.
            Log.Warning($"{fileName} cannot be read: {error.Message}");
            return null;
        }
    }
}

/// <summary>The save blob that names the normal garden in which the game starts.</summary>
public sealed record GardenManagerSaveData(int GardenId)
{
    public const string BlobKey = "SelectedGarden";
}
