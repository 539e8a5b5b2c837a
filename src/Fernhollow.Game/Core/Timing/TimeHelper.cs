/*
 * Turns seconds, spans and end dates into text made of numbers and translated unit letters. The
 * GetTimeString overloads choose a layout by TimeType and hand over to the method that writes it,
 * which can also be called directly. Span splits the seconds into units; Largest then joins them
 * and keeps empty units after the first, while Part drops every empty one. Whatever depends on the
 * present moment reads FernDateTime, and so follows the corrected clock.
 */
namespace Fernhollow.Game.Core.Timing;

/// <summary>Writes durations as the short texts of the screens, in the player's language.</summary>
public static class TimeHelper
{
    private const int Minute = 60;
    private const int Hour = 60 * Minute;

    /// <summary>The whole seconds left of the server's day.</summary>
    public static int GetTimeTillUTCMidnight
    {
        get
        {
            var now = FernDateTime.UtcNow;
            // The cast drops the fraction: at 23:59:30.5 this gives 29, within the last second 0,
            // and at midnight itself the full 86400.
            return (int)(now.Date.AddDays(1) - now).TotalSeconds;
        }
    }

    /// <summary>
    /// The unit letters are looked up at each use and not kept, so none can outlive a change of
    /// language.
    /// </summary>
    private static string D => "short_days".Translate();
    private static string H => "short_hours".Translate();
    private static string M => "short_minutes".Translate();
    private static string S => "short_seconds".Translate();
    private static string Ms => "short_milliseconds".Translate();

    /// <summary>The last day of what ends then: at midnight it is over on the day that begins.</summary>
    public static DateTime LastDayBefore(DateTime end) => end.AddTicks(-1).Date;

    /// <summary>A moment as the player's own clock showed it. The days of the game itself are the server's, and are not moved.</summary>
    /// <param name="format">One of the standard formats: "d" for the day alone, "g" with the time, "G" with its seconds too.</param>
    public static string GetLocalText(DateTime moment, string format) => Time.ToLocal(moment).ToString(format, GameManager.CurrentCulture);

    /// <summary>The time left until <paramref name="endDate"/>; a date in the past reads as no time.</summary>
    public static string GetTimeString(TimeType type, DateTime endDate) => GetTimeString(type, endDate - FernDateTime.UtcNow);

    /// <summary>
    /// The clamp turns a negative span into 0 and keeps a very long one within int, so the cast
    /// cannot overflow.
    /// </summary>
    public static string GetTimeString(TimeType type, TimeSpan span) =>
        GetTimeString(type, (int)Math.Clamp(span.TotalSeconds, 0, int.MaxValue));

    /// <summary>
    /// Whole seconds have no milliseconds to show, so DHMSMSfloat and HMSMSfloat share the last arm
    /// with HMS.
    /// </summary>
    public static string GetTimeString(TimeType type, int seconds) => type switch
    {
        TimeType.OnlyOne => GetOneTimeString(seconds),
        TimeType.DHMS => GetDHMSString(seconds),
        TimeType.OnlyTwo => GetTwoTimeString(seconds),
        TimeType.OnlyThree => GetThreeTimeString(seconds),
        TimeType.DHMSSmall => GetDHMSSmallString(seconds),
        _ => GetHMSString(seconds),
    };

    /// <summary>
    /// Fractions count here: 1.5 reads "1s 500ms" as OnlyTwo, while HMS and DHMS leave the
    /// milliseconds out.
    /// </summary>
    public static string GetTimeString(TimeType type, float seconds) => type switch
    {
        TimeType.OnlyOne => GetOneTimeString(seconds),
        TimeType.DHMS => GetDHMSString(seconds),
        TimeType.OnlyTwo => GetTwoTimeString(seconds),
        TimeType.OnlyThree => GetThreeTimeString(seconds),
        TimeType.DHMSSmall => GetDHMSSmallString(seconds),
        TimeType.DHMSMSfloat => GetDHMSMSString(seconds),
        TimeType.HMSMSfloat => GetHMSMSString(seconds, showOver24Hours: true),
        _ => GetHMSString(seconds, showOver24Hours: true),
    };

    /// <summary>
    /// Integer division rounds down, and hours are the largest unit: 7199 gives "1h" and 90000
    /// gives "25h".
    /// </summary>
    public static string GetOneTimeString(int seconds) => seconds switch
    {
        < Minute => seconds + S,
        < Hour => seconds / Minute + M,
        _ => seconds / Hour + H,
    };

    /// <summary>
    /// Keeps the fraction of the chosen unit: 5400 gives "1.5h", where the overload for whole
    /// seconds gives "1h".
    /// </summary>
    public static string GetOneTimeString(float seconds) => seconds switch
    {
        < 1 => Fraction(seconds * 1000) + Ms,
        < Minute => Fraction(seconds) + S,
        < Hour => Fraction(seconds / Minute) + M,
        _ => Fraction(seconds / Hour) + H,
    };

    public static string GetTwoTimeString(int seconds) => Largest(2, Span(seconds), withMilliseconds: false);

    public static string GetTwoTimeString(float seconds) => Largest(2, Span(seconds), withMilliseconds: true);

    public static string GetThreeTimeString(int seconds) => Largest(3, Span(seconds), withMilliseconds: false);

    public static string GetThreeTimeString(float seconds) => Largest(3, Span(seconds), withMilliseconds: true);

    public static string GetHMSString(int seconds) => ToSeconds(Span(seconds), foldDays: true);

    /// <summary>
    /// Without showOver24Hours the full days are left out and not folded into the hours: 93605
    /// gives "2h 5s" instead of "26h 5s".
    /// </summary>
    public static string GetHMSString(float seconds, bool showOver24Hours) => ToSeconds(Span(seconds), showOver24Hours);

    public static string GetHMSMSString(float seconds, bool showOver24Hours) => ToMilliseconds(Span(seconds), showOver24Hours);

    /// <summary>
    /// The days stand in front, so the hours must not be folded too, or a day would count twice:
    /// 93605 gives "1d 2h 5s".
    /// </summary>
    public static string GetDHMSString(int seconds) => Days(Span(seconds)) + ToSeconds(Span(seconds), foldDays: false);

    public static string GetDHMSString(float seconds) => Days(Span(seconds)) + ToSeconds(Span(seconds), foldDays: false);

    public static string GetDHMSMSString(float seconds) => Days(Span(seconds)) + ToMilliseconds(Span(seconds), foldDays: false);

    public static string GetDHMSSmallString(float seconds) => GetDHMSSmallString((int)seconds);

    public static string GetDHMSSmallString(int seconds)
    {
        var span = Span(seconds);
        // A unit appears once the whole time reaches it, even if its own share is zero: 3605 shows
        // 1h 0m 5s, but 5 shows only 5s.
        var hours = seconds >= Hour ? Small(span.Hours, H) + " " : "";
        var minutes = seconds >= Minute ? Small(span.Minutes, M) + " " : "";
        return hours + minutes + Small(span.Seconds, S);

        static string Small(int value, string unit) => $"{value}<size=60>{unit}</size>";
    }

    private static TimeSpan Span(int seconds) => TimeSpan.FromSeconds(seconds);

    /// <summary>
    /// Rounds to whole milliseconds before the split, so 1.9996 becomes 2 seconds and not 1 second
    /// and 999 milliseconds.
    /// </summary>
    private static TimeSpan Span(float seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0));

    private static string Fraction(float value) => value.ToString("G7", GameManager.CurrentCulture);

    /// <summary>Up to <paramref name="count"/> units, from the largest that is not empty downwards.</summary>
    private static string Largest(int count, TimeSpan span, bool withMilliseconds)
    {
        List<(int Value, string Unit)> parts = [(span.Days, D), (span.Hours, H), (span.Minutes, M), (span.Seconds, S)];
        if (withMilliseconds)
        {
            parts.Add((span.Milliseconds, Ms));
        }

        // If no unit is above zero the smallest is taken, so 0 gives "0s", or "0ms" with
        // milliseconds. For a count of 3, 93600 gives "1d 2h 0m", while 5 has only "5s" left to
        // give.
        var first = parts.FindIndex(part => part.Value > 0);
        return string.Join(' ', parts.Skip(first < 0 ? parts.Count - 1 : first).Take(count).Select(part => part.Value + part.Unit));
    }

    private static string ToSeconds(TimeSpan span, bool foldDays) => HoursAndMinutes(span, foldDays) + Part(span.Seconds, S, "");

    private static string ToMilliseconds(TimeSpan span, bool foldDays) =>
        HoursAndMinutes(span, foldDays) + Part(span.Seconds, S) + Part(span.Milliseconds, Ms, "");

    private static string Days(TimeSpan span) => Part(span.Days, D);

    private static string HoursAndMinutes(TimeSpan span, bool foldDays) =>
        Part(foldDays ? (int)span.TotalHours : span.Hours, H) + Part(span.Minutes, M);

    /// <summary>
    /// Zero yields neither unit nor separator, so a duration of 0 comes out empty in the layouts
    /// built from this. The separator follows its unit, which is why the smallest unit passes an
    /// empty one.
    /// </summary>
    private static string Part(int value, string unit, string separator = " ") => value > 0 ? value + unit + separator : "";
}
