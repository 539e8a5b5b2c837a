using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Core;

/// <summary>Lets any rule feed the achievements and badges. Steps are finished and announced with the player's next poll.</summary>
public static class Deeds
{
    extension(Player player)
    {
        /// <summary>The running total of a counted deed.</summary>
        public long Counted(Deed deed) => player.State<Tally>().Totals.GetValueOrDefault(deed);

        public void Count(Deed deed, long amount = 1) => player.Reach(deed, player.Counted(deed) + amount);

        /// <summary>Raises the total to a new best; a lower value changes nothing.</summary>
        public void Reach(Deed deed, long value) => player.State<Tally>().Totals[deed] = Math.Max(player.Counted(deed), value);
    }

    private sealed class Tally : IPlayerState
    {
        public static string Key => "deeds";

        public Dictionary<Deed, long> Totals { get; init; } = [];
    }
}
