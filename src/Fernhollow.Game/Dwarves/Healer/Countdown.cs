using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>The bars of brewing and of treatments.</summary>
internal static class Countdown
{
    /// <summary>A bar that has anything to show shows at least this much.</summary>
    public const float LeastFill = 0.1f;

    public static void CountDownTo(this ProgressBar bar, DateTime end, TimeSpan whole)
    {
        bar.Value = Math.Max(1 - (float)((end - FernDateTime.UtcNow) / whole), LeastFill);
        bar.Label.Text = TimeHelper.GetTimeString(TimeType.DHMS, end);
    }
}
