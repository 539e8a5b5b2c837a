using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Content;

/// <summary>Turns a feature's undated plan into the dated rows that the game reads. Every implementation is found.</summary>
internal interface IRota
{
    void Expand(EventCalendar calendar);
}

/// <summary>One turn of a rota. No later turn has its number, so ids that are formed from it never carry progress over.</summary>
internal readonly record struct Period(int Number, DateTime Start)
{
    /// <summary>The entry of a plan whose turn it is.</summary>
    public T Pick<T>(IReadOnlyList<T> plan) => plan[Number % plan.Count];
}

/// <summary>A part of every period, measured from its start.</summary>
internal sealed record Stretch(TimeSpan From, TimeSpan Until);

/// <summary>The stretch of time for which the configuration holds events: from the last period to eight weeks ahead.</summary>
internal sealed class EventCalendar(DateTime monday, GameData data, JObject config)
{
    public const int Week = 7;

    /// <summary>How long a running server keeps its calendar: a new one restarts every game that is being played.</summary>
    public static readonly TimeSpan Life = TimeSpan.FromDays(4 * Week);

    private const int DaysAhead = 8 * Week;
    private static readonly DateTime s_firstMonday = new(2001, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    // A computer whose battery is empty starts in 1970 or so, and then has the events of this time, all of them to come.
    private static readonly DateTime s_earliest = s_firstMonday.AddYears(1);

    private static readonly JsonSerializer s_serializer = new() { ContractResolver = RecordContracts.Shared };

    /// <summary>The Monday of the week in which the calendar is drawn up.</summary>
    public DateTime Monday => monday;

    public static DateTime MondayOf(DateTime time) => PeriodAt(time < s_earliest ? s_earliest : time, Week).Start;

    /// <summary>Periods of a number of days that follow each other without a gap; those of whole weeks begin on a Monday.</summary>
    public IEnumerable<Period> Periods(int days)
    {
        for (var start = PeriodAt(monday, days).Start.AddDays(-days); start < monday.AddDays(DaysAhead); start = start.AddDays(days))
        {
            yield return PeriodAt(start, days);
        }
    }

    /// <inheritdoc cref="GameData.Read{T}"/>
    public T Read<T>(string name)
        where T : class => data.Read<T>(name);

    /// <summary>Adds a row, which has its own id, to a table of the configuration. It is checked like any other.</summary>
    public void Add(string table, object row)
    {
        var json = JObject.FromObject(row, s_serializer);
        if (!((JObject)config[table]!).TryAdd($"{json["Id"]}", json))
        {
            throw new ContentException($"{table}.json", $"row {json["Id"]}: a rota gives this id again");
        }
    }

    /// <summary>Overwrites a tuning value.</summary>
    public void Set(string name, object value) => config[name] = JToken.FromObject(value, s_serializer);

    /// <summary>Overwrites one member of a row that a file gives.</summary>
    public void Set(string table, int id, string member, object value) =>
        (config[table]![$"{id}"] ?? throw new ContentException($"{table}.json", $"row {id}: it is missing"))[member] =
            JToken.FromObject(value, s_serializer);

    private static Period PeriodAt(DateTime time, int days)
    {
        var number = (time - s_firstMonday).Days / days;
        return new(number, s_firstMonday.AddDays(number * days));
    }
}
