using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Core;

/// <summary>How far the time stamps in a batch of actions are believed.</summary>
/// <remarks>
/// Sleep or a lost line can hold up the last minutes of play for hours, so one short stretch of old stamps counts for each silence.
/// Any other old stamp is moved up to the present, or idle hours could be played afterwards.
/// </remarks>
public static class ActionTimes
{
    // A batch is collected for 20 seconds and tried for two minutes, and the next is collected meanwhile.
    private static readonly TimeSpan s_usualDelay = TimeSpan.FromMinutes(2);
    private static readonly TimeSpan s_longestStretch = TimeSpan.FromMinutes(4);

    // Each kind of garden has a batch of its own, and the one that arrives first need not be the one that was begun first.
    private static readonly TimeSpan s_headStart = TimeSpan.FromMinutes(1);

    /// <summary>The time at which an action counts. Ask in the order of the stamps.</summary>
    /// <param name="notBefore">The time of the action before it: time runs neither backwards nor ahead of the server.</param>
    public static DateTime TimeOfAction(this Player player, DateTime stamp, DateTime notBefore)
    {
        var time = stamp > player.Now ? player.Now : stamp;
        if (time < notBefore)
        {
            time = notBefore;
        }

        var recent = player.Now - s_usualDelay;
        var heldUp = player.State<HeldUp>();
        if (time >= recent || heldUp.StretchHolds(time))
        {
            return time;
        }

        if (time < heldUp.SilenceEnd)
        {
            return recent;
        }

        heldUp.StretchStart = time - s_headStart;
        heldUp.SilenceEnd = recent;
        return time;
    }

    private sealed class HeldUp : IPlayerState
    {
        public static string Key => "held-up";

        public DateTime StretchStart { get; set; }
        public DateTime SilenceEnd { get; set; }

        public bool StretchHolds(DateTime time) => time >= StretchStart && time <= StretchStart + s_longestStretch;
    }
}
