using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Core;

/// <summary>Compares moments with the player's present, of which the client's clock and a click's way leave some doubt.</summary>
/// <remarks>The doubt is the player's gain, and no question about a missing moment is answered with yes.</remarks>
public static class Waits
{
    private static readonly TimeSpan s_grace = TimeSpan.FromSeconds(5);

    // For as long as a call is tried.
    private static readonly TimeSpan s_longestWay = TimeSpan.FromMinutes(2);

    extension(Player player)
    {
        /// <summary>The day that the player's clock showed as the call was made. What is to be had once a day counts for it.</summary>
        public DateTime Today
        {
            get
            {
                var (earliest, latest) = (player.Now - s_longestWay, player.Latest);
                if (earliest.Date == latest.Date)
                {
                    return latest.Date;
                }

                // It never turns back, or a clock that is set to and fro would bring a day's gifts again and again.
                var (night, called) = (player.State<Night>(), player.Believe(player.Session.Departure.Time));
                var shown = (called > earliest ? called : earliest).Date;
                if (night.Day < shown || night.Day > latest)
                {
                    night.Day = shown;
                }

                return night.Day;
            }
        }

        private DateTime Latest => player.Now + s_grace;

        /// <summary>A moment by the player's clock, which cannot lie in the future.</summary>
        public DateTime Believe(DateTime stamp) => stamp < player.Latest ? stamp : player.Latest;

        /// <summary>The whole days that have passed.</summary>
        public int DaysSince(DateTime moment) => (player.Now + s_grace - moment).Days;

        /// <summary>Whether something is over, and may be collected.</summary>
        public bool HasReached(DateTime? moment) => player.Now + s_grace >= moment;

        /// <summary>Whether something still runs, and may be hurried along.</summary>
        public bool IsBefore(DateTime? moment) => player.Now - s_grace < moment;

        /// <summary>The whole seconds that are left to be skipped for a price; none of what is over.</summary>
        public int SecondsToSkip(DateTime end) => player.HasReached(end) ? 0 : (int)(end - player.Now).TotalSeconds;

        /// <summary>Whether a pause keeps the player from something.</summary>
        public bool MustWaitFor(DateTime? moment) => player.Now + s_grace < moment;
    }

    /// <summary>The day that was shown last around a midnight.</summary>
    private sealed class Night : IPlayerState
    {
        public static string Key => "night";

        public DateTime Day { get; set; }
    }
}
