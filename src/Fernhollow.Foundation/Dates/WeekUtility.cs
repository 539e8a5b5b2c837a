using System.Globalization;

namespace Fernhollow.Foundation.Dates;

/// <summary>Finds the days of a week, in the Gregorian calendar unless another is given.</summary>
public static class WeekUtility
{
    private static readonly GregorianCalendar s_gregorianCalendar = new();
    private static readonly string[] s_abbreviations = ["So", "Mo", "Di", "Mi", "Do", "Fr", "Sa"];

    /// <summary>The latest such weekday that is not after the date, at the same time of day.</summary>
    public static DateTime GetWeekdayMostRecent(DateTime dateTime, DayOfWeek day, Calendar? calendar = null) =>
        dateTime.AddDays(-(((calendar ?? s_gregorianCalendar).GetDayOfWeek(dateTime) - day + Week.Length) % Week.Length));

    public static DateTime[] GetWeekdays(DateTime day, DayOfWeek startDay, Calendar? calendar = null) =>
        [.. Enumerable.Range(0, Week.Length).Select(offset => GetWeekdayMostRecent(day, startDay, calendar).AddDays(offset))];

    public static int GetCalenderWeekIndex(DateTime dateTime, DayOfWeek startDay, Calendar? calendar = null) =>
        (calendar ?? s_gregorianCalendar).GetWeekOfYear(dateTime, CalendarWeekRule.FirstFullWeek, startDay);

    /// <summary>Reads the German abbreviations of weekdays.</summary>
    public static DayOfWeek[] ParseDays(string[]? weekdays) => Array.ConvertAll(weekdays ?? [], name =>
        Array.IndexOf(s_abbreviations, name) is >= 0 and var day
            ? (DayOfWeek)day : throw new ArgumentException($"Unrecognized weekday {name}"));
}
