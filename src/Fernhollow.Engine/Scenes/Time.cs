namespace Fernhollow.Engine.Scenes;

/// <summary>The running host's clocks.</summary>
public static class Time
{
    /// <summary>Seconds of game time since the start. It stands still while the application is paused.</summary>
    public static double Now => GameHost.Current.GameTime.TotalSeconds;

    /// <summary>Seconds of game time since the last frame.</summary>
    public static float Delta => GameHost.Current.Delta;

    /// <summary>Seconds since the start, pauses included.</summary>
    public static double Real => GameHost.Current.RealTime.TotalSeconds;

    public static long Frame => GameHost.Current.Frame;

    /// <summary>The device's clock. Nothing reads the date in any other way, so that tests can set it.</summary>
    public static TimeProvider Clock => GameHost.Current.Options.Clock;

    /// <summary>The device's clock as this frame began, to be compared with <see cref="Now"/>.</summary>
    public static DateTime FrameDate => GameHost.Current.FrameDate;

    public static DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;

    /// <summary>What the device's clock showed at a moment.</summary>
    public static DateTime ToLocal(DateTime utc) =>
        TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(utc, DateTimeKind.Utc), Clock.LocalTimeZone);
}
