namespace Fernhollow.Game.Core.Timing;

/// <summary>The corrected clock: the device's time brought in line with the server's, which rules all that the player sees.</summary>
public static class FernDateTime
{
    /// <summary>How far the server's clock was ahead of the device's when the save game last loaded.</summary>
    public static TimeSpan Offset { get; set; }

    public static DateTime UtcNow => Time.UtcNow + Offset;
}
