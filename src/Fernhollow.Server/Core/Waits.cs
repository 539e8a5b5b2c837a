namespace Fernhollow.Server.Core;

/// <summary>Compares moments with the player's present, of which the client's clock and a click's way leave some doubt.</summary>
/// <remarks>The doubt is the player's gain, and no question about a missing moment is answered with yes.</remarks>
public static class Waits
{
    private static readonly TimeSpan s_grace = TimeSpan.FromSeconds(5);

    extension(Player player)
    {
        /// <summary>Whether something is over, and may be collected.</summary>
        public bool HasReached(DateTime? moment) => player.Now + s_grace >= moment;

        /// <summary>Whether something still runs, and may be hurried along.</summary>
        public bool IsBefore(DateTime? moment) => player.Now - s_grace < moment;

        /// <summary>Whether a pause keeps the player from something.</summary>
        public bool MustWaitFor(DateTime? moment) => player.Now + s_grace < moment;
    }
}
