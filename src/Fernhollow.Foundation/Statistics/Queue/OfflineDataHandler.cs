using System.Formats.Nrbf;
using Fernhollow.Foundation.Helpers;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Statistics.Queue;

/// <summary>A request in the older offline file, with its record as JSON.</summary>
public sealed record OfflineRequestDataEntry(string? RequestData, string? Route, bool IsForced = false);

/// <summary>Feeds the queue with what an earlier version of the game left in its offline file.</summary>
public sealed class OfflineDataHandler(GameStats stats)
{
    public const string FileName = "OfflineLogData.wtf";

    private const string ReadError = "Error reading gamestats offlinedata: ";

    private static string FilePath => Path.Combine(Application.DataFolder, FileName);

    /// <summary>Reads the file and deletes it, even if it is damaged.</summary>
    public static List<OfflineRequestDataEntry> ReadFromFile()
    {
        var entries = SpareFile.Read(
            FilePath, path => ObjectGraph.ReadList(path).ConvertAll(ToEntry), exception => Log.Error(ReadError + exception));
        SpareFile.TryUse(() => File.Delete(FilePath));
        return entries ?? [];
    }

    public static void WriteToFile(IEnumerable<OfflineRequestDataEntry> entries) =>
        AtomicFile.Write(FilePath, ObjectGraph.WriteList(typeof(OfflineRequestDataEntry), entries.Select(ToGraph)));

    public IEnumerator<Wait> LoadRequests()
    {
        foreach (var entry in ReadFromFile())
        {
            while (stats.RequestInProgress)
            {
                yield return Wait.Frame;
            }

            Restore(entry);
        }
    }

    private static OfflineRequestDataEntry ToEntry(ClassRecord stored) =>
        new(stored.GetString(nameof(OfflineRequestDataEntry.RequestData)), stored.GetString(nameof(OfflineRequestDataEntry.Route)));

    private static GraphObject ToGraph(OfflineRequestDataEntry entry) => new(
        typeof(OfflineRequestDataEntry),
        (nameof(entry.RequestData), entry.RequestData),
        (nameof(entry.Route), entry.Route),
        (nameof(entry.IsForced), entry.IsForced));

    private void Restore(OfflineRequestDataEntry entry)
    {
        try
        {
            stats.RestoreRequestFromData(entry.Route, entry.RequestData ?? "");
        }
        catch (JsonException exception)
        {
            // The file is gone by now, so one bad entry must not take those behind it along.
            Log.Error(ReadError + exception);
        }
    }
}
