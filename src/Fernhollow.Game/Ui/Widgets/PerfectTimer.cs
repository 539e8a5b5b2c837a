/*
 * Splits a duration into four number-and-unit pairs, largest first. Nothing here counts down, so
 * the caller sets the text anew as time passes.
 */
using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Ui.Widgets;

/// <summary>A countdown in days, hours, minutes and seconds whose digits keep their places. Leading empty units are hidden.</summary>
public sealed class PerfectTimer : Row
{
    private readonly Unit _days, _hours, _minutes, _seconds;

    public PerfectTimer(TextStyle? style = null)
    {
        style ??= TextStyle.Strong;
        Spacing = Gap.Small;
        (_days, _hours) = (Add(new Unit(style, "short_days")), Add(new Unit(style, "short_hours")));
        (_minutes, _seconds) = (Add(new Unit(style, "short_minutes")), Add(new Unit(style, "short_seconds")));
    }

    /// <summary>
    /// An end date in the past gives 0, and fractions of a second are cut off.
    /// </summary>
    public void SetTimerText(DateTime endDate) =>
        SetTimerText((int)Math.Clamp((endDate - FernDateTime.UtcNow).TotalSeconds, 0, int.MaxValue));

    public void SetTimerText(int duration)
    {
        var span = TimeSpan.FromSeconds(duration);
        // The total decides what is shown, so an inner zero stays: 3600 seconds hide the days and
        // show 1, 0 and 0.
        _days.Show(span.Days, span.TotalDays >= 1);
        _hours.Show(span.Hours, span.TotalHours >= 1);
        _minutes.Show(span.Minutes, span.TotalMinutes >= 1);
        _seconds.Show(span.Seconds, shown: true);
    }

    private sealed class Unit : Row
    {
        private const float TwoDigits = 1.25f;

        private readonly Label _number;

        public Unit(TextStyle style, string key)
        {
            // The minimum width keeps the unit in place when 10 turns into 9.
            _number = Add(new Label(style).OneLine().Right().AtLeast(TwoDigits * style.Size));
            Add(new Label(style, key).OneLine());
        }

        public void Show(int number, bool shown)
        {
            _number.Text = $"{number}";
            Active = shown;
        }
    }
}
