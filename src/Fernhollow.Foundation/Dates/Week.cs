using System.Collections;
using System.Globalization;

namespace Fernhollow.Foundation.Dates;

/// <summary>Seven days in a row.</summary>
public sealed class Week : IReadOnlyList<DateTime>, IEquatable<Week>
{
    public const int Length = 7;

    private readonly DateTime[] _days;
    private readonly Calendar _calendar;
    private Week? _next, _previous;

    public Week(DateTime startDay, Calendar? calendar = null)
    {
        _calendar = calendar ?? new GregorianCalendar();
        _days = WeekUtility.GetWeekdays(startDay.Date, startDay.DayOfWeek, _calendar);
        CalendarWeekNumber = WeekUtility.GetCalenderWeekIndex(startDay, startDay.DayOfWeek, _calendar);
    }

    public int CalendarWeekNumber { get; }
    public int Count => Length;
    public Week Next => _next ??= new Week(_calendar.AddWeeks(_days[0], 1), _calendar) { _previous = this };
    public Week Previous => _previous ??= new Week(_calendar.AddWeeks(_days[0], -1), _calendar) { _next = this };

    public DateTime this[int index] => _days[index];
    public DateTime this[DayOfWeek day] => _days[(day - _days[0].DayOfWeek + Length) % Length];

    public static Week StartWithDay(DateTime day, Calendar? calendar = null) => new(day, calendar);

    public static Week Containing(DateTime day, DayOfWeek startDay, Calendar? calendar = null) =>
        new(WeekUtility.GetWeekdayMostRecent(day, startDay, calendar), calendar);

    /// <summary>A week by its number, the year's first full week being 1.</summary>
    public static Week GetCalendarWeek(int year, int weekIndex, DayOfWeek startDay, Calendar? calendar = null) =>
        Containing(new DateTime(year, 1, Length).AddDays((weekIndex - 1) * Length), startDay, calendar);

    public int IndexOf(DateTime day) => Array.IndexOf(_days, day.Date);

    public bool Contains(DateTime dateTime) => IndexOf(dateTime) >= 0;

    /// <summary>Weeks of one number in one kind of calendar are equal, whatever their years.</summary>
    public bool Equals(Week? other) => other?.CalendarWeekNumber == CalendarWeekNumber && other._calendar.GetType() == _calendar.GetType();

    public override bool Equals(object? obj) => Equals(obj as Week);

    public override int GetHashCode() => HashCode.Combine(_calendar.GetType(), CalendarWeekNumber);

    public override string ToString() => ToString("yyyy-MM-dd");

    public string ToString(string dateFormat) =>
        $"Week ({_days[0].ToString(dateFormat, provider: null)} - {_days[^1].ToString(dateFormat, provider: null)})";

    public IEnumerator<DateTime> GetEnumerator() => _days.AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
