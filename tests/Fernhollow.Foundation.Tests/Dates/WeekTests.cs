/*
 * Checks the bounds, numbering and neighbours of a week, and the parsing of weekday abbreviations.
 */
using Fernhollow.Foundation.Dates;

namespace Fernhollow.Foundation.Tests.Dates;

public sealed class WeekTests
{
    /// <summary>
    /// 4 May 2026 is a Monday and 10 May the Sunday after it, so both ends must lead to the same
    /// week.
    /// </summary>
    [Theory]
    [InlineData(4)]
    [InlineData(10)]
    public void A_week_starts_on_the_latest_start_day(int dayOfMay)
    {
        var week = Week.Containing(new DateTime(2026, 5, dayOfMay, 12, 0, 0), DayOfWeek.Monday);

        Assert.Equal("Week (2026-05-04 - 2026-05-10)", week.ToString());
        Assert.Equal((6, 18), (week.IndexOf(week[DayOfWeek.Sunday].AddHours(5)), week.CalendarWeekNumber));
        Assert.Equal(week[0], Week.GetCalendarWeek(2026, 18, DayOfWeek.Monday)[0]);
        Assert.Same(week, week.Next.Previous);
    }

    [Fact]
    public void Weekdays_are_read_exactly()
    {
        Assert.Equal([DayOfWeek.Monday, DayOfWeek.Sunday], WeekUtility.ParseDays(["Mo", "So"]));
        // Case counts: Mo is read, mo is refused.
        Assert.Throws<ArgumentException>(() => WeekUtility.ParseDays(["mo"]));
    }
}
