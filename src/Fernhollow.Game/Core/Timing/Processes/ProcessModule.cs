namespace Fernhollow.Game.Core.Timing.Processes;

/// <summary>The process clock: a date that advances with game time, and so stands still while the application is paused.</summary>
public static class ProcessModule
{
    private static double s_anchor;

    public static DateTime InitialTime { get; private set; }

    public static void SetTime(DateTime time)
    {
        InitialTime = time;
        s_anchor = Time.Now;
    }

    public static DateTime GetNow() => InitialTime.AddSeconds(Time.Now - s_anchor);
}
