namespace Fernhollow.Server.Core;

/// <summary>Compares moments with the player's present, of which the client's clock and a click's way leave some doubt.</summary>
/// <remarks>The doubt is the player's gain, and no question about a missing moment is answered with yes.</remarks>
public static class Waits
{
    private static readonly TimeSpan s_grace = TimeSpan.FromSeconds(5);

    /// <summary>The day that a player's clock showed, or was about to show, at a moment.</summary>
    public static DateTime DayOf(DateTime moment) => (moment + s_grace).Date;

    extension(Player player)
    {
        /// <summary>The day that the player's clock shows or is about to show.</summary>
        public DateTime Today => DayOf(player.Now);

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
}
