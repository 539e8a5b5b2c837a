/*
 * Resolves a date to its calendar season and its door. Both public methods ask ConfiguredOn first
 * and fall back only when no configured season covers the day, so season and door come from the
 * same source.
 */
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Model.Premium;

/// <summary>Finds the calendar and the door of a date. Where no calendar is configured, the weekly plan runs season after season.</summary>
public static class CalendarRules
{
    public const string PackageBase = "com.tolvan.fernhollow.calendar";
    public const int SeasonDays = 35;

    private static readonly DateTime s_firstMonday = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public static DataCalendar CalendarOn(this FernConfigData config, DateTime date)
    {
        // Floor, unlike a cast, also places dates before the first Monday in the right season.
        // February 10, 2024 is day 40, so season 1 runs from February 5 to March 10.
        var start = s_firstMonday.AddDays(Math.Floor((date.Date - s_firstMonday).TotalDays / SeasonDays) * SeasonDays);
        return ConfiguredOn(config, date.Date) ?? new DataCalendar { Start = start, End = start.AddDays(SeasonDays - 1) };
    }

    public static DataCalendarDoor? CalendarDoorOn(this FernConfigData config, DateTime date) =>
        ConfiguredOn(config, date.Date) is { } calendar
        ? config.CalendarDays.Values.FirstOrDefault(day => day.CalendarId == calendar.Id && day.Date.Date == date.Date)
        : config.CalendarWeek.Values.FirstOrDefault(day => day.Weekday == date.DayOfWeek);

    private static DataCalendar? ConfiguredOn(FernConfigData config, DateTime day) =>
        config.Calendar.Values.FirstOrDefault(calendar => calendar.Start <= day && day <= calendar.End);
}
