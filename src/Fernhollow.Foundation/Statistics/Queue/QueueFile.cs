/*
 * Saves the queue of statistics requests to one file and rebuilds it from there. Writing turns
 * each request into a graph object holding its route and its record, whose public properties are
 * found by reflection. Reading goes the other way: the route alone selects the request class
 * through RequestFactory, a blank record is made, and stored values are copied over it by property
 * name. Requests outside the age window are then dropped. Both directions share the member names,
 * so these must stay in step.
 */
using System.Formats.Nrbf;
using System.Reflection;
using Fernhollow.Foundation.Helpers;
using Fernhollow.Foundation.Statistics.Records;

namespace Fernhollow.Foundation.Statistics.Queue;

/// <summary>The statistics queue as a binary object graph. The type names in the file are never used to build anything.</summary>
public static class QueueFile
{
    public const string FileName = "GameStatsLog2.dat";

    private const string Payload = "_payload", Pairs = "KeyValuePairs", PairKey = "key", PairValue = "value";
    private const string OfIntegers = "`2[[System.Int32],[System.Int32]]";

    /// <summary>
    /// The limits are measured from the present clock time; the allowance ahead tolerates records
    /// stamped by a clock running up to 14 hours fast.
    /// </summary>
    private static readonly TimeSpan s_maxAgeInPast = TimeSpan.FromDays(31), s_maxAgeInFuture = TimeSpan.FromHours(14);

    private static string FilePath => Path.Combine(Application.DataFolder, FileName);

    /// <summary>The stored requests that the server would still take; none if the file is missing or damaged.</summary>
    public static List<IRequest> Read() => SpareFile.Read(
        FilePath,
        path => FilterRequestsByAge(ObjectGraph.ReadList(path).Select(ToRequest).OfType<IRequest>()),
        exception => Log.Error($"[GameStatsHandler] Error reading gamestats offlinedata: \r\n {exception}")) ?? [];

    /// <summary>Stores the queue. If that fails, it still holds everything in memory, and its next change tries again.</summary>
    public static void Write(IEnumerable<IRequest> requests)
    {
        var content = ObjectGraph.WriteList(typeof(IRequest), requests.Select(ToGraph));
        SpareFile.TryUse(() => AtomicFile.Write(FilePath, content));
    }

    private static List<IRequest> FilterRequestsByAge(IEnumerable<IRequest> requests)
    {
        var now = Time.Clock.GetUtcNow();
        var (oldest, newest) = ((now - s_maxAgeInPast).ToUnixTimeMilliseconds(), (now + s_maxAgeInFuture).ToUnixTimeMilliseconds());
        // Both bounds are exclusive, so a record exactly 31 days old is dropped. The spread also
        // runs the lazy conversion here, inside the callback given to SpareFile.Read.
        return [.. requests.Where(request => request.TimeStamp > oldest && request.TimeStamp < newest)];
    }

    /// <summary>
    /// Reflection ignores the JSON attributes, which is how IsForced reaches this file. Renaming a
    /// record property orphans the values stored under its old name.
    /// </summary>
    private static PropertyInfo[] Members(BaseRequestData record) => record.GetType().GetProperties();

    private static GraphObject ToGraph(IRequest request) => new(
        request.GetType(),
        (Payload, request.GetContent() is { } record ? ToGraph(record) : null),
        (nameof(request.Route), request.Route));

    private static GraphObject ToGraph(BaseRequestData record) => new(
        record.GetType(),
        [.. Members(record).Select(member => (member.Name, ToGraphValue(member.GetValue(record))))]);

    private static object? ToGraphValue(object? value) => value is not Dictionary<int, int> map ? value : new GraphObject(
        $"System.Collections.Generic.Dictionary{OfIntegers}",
        ("Version", map.Count),
        ("Comparer", null),
        ("HashSize", map.Count),
        (Pairs, map.Select(ToGraph).ToArray()));

    private static GraphObject ToGraph(KeyValuePair<int, int> pair) =>
        new($"System.Collections.Generic.KeyValuePair{OfIntegers}", (PairKey, pair.Key), (PairValue, pair.Value));

    private static IRequest? ToRequest(ClassRecord stored)
    {
        var request = RequestFactory.CreateRequestByRoute(stored.GetString(nameof(IRequest.Route)));
        // A new request has no record; the empty JSON object gives it one with default values that
        // can be filled below.
        request?.RestoreContent("{}");
        if (request?.GetContent() is not { } record || stored.GetClassRecord(Payload) is not { } payload)
        {
            return null;
        }

        // A property missing from the file keeps its default: without a stored Timestamp the
        // record counts as made now and passes the age filter.
        foreach (var member in Members(record).Where(member => payload.HasMember(member.Name)))
        {
            var value = payload.GetRawValue(member.Name);
            member.SetValue(record, value is ClassRecord map ? ToMap(map) : value);
        }

        return request;
    }

    /// <summary>
    /// A repeated key makes ToDictionary throw rather than overwrite the earlier pair.
    /// </summary>
    private static Dictionary<int, int> ToMap(ClassRecord map) =>
        ObjectGraph.Elements(map, Pairs).ToDictionary(pair => pair.GetInt32(PairKey), pair => pair.GetInt32(PairValue));
}
