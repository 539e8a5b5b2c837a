using Fernhollow.Model.Core;
using Fernhollow.Server.Core;
using Fernhollow.Server.Hosting;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Park;

/// <summary>Where a player has picked up rainbow coins today, and what visitors have earned them.</summary>
public sealed class ParkVisits : IPlayerState
{
    public static string Key => "park-visits";

    /// <summary>The day that <see cref="Hosts"/> is about.</summary>
    public DateTime Day { get; set; }

    public HashSet<string> Hosts { get; init; } = [];

    /// <summary>The coins that wait for the next poll, by the visitor who brought them.</summary>
    public Dictionary<string, int> Unpaid { get; init; } = [];
}

/// <summary>The rule of the rainbow coins, for people and neighbours alike.</summary>
public static class RainbowCoinRules
{
    extension(Player visitor)
    {
        public bool CanCollectAt(string hostId) =>
            visitor.State<ParkVisits>() is var visits && (visits.Day != visitor.Now.Date || !visits.Hosts.Contains(hostId));

        /// <summary>Picks up coins in a friend's park, which ends the visitor's collecting there for the day.</summary>
        public void CollectAt(Player host, int amount)
        {
            Refuse.If(amount < 1 || amount > visitor.Config.VisitParkCollectCurrencyLimit, Errors.InvalidAmount);
            Refuse.Unless(visitor.CanCollectAt(host.Id), "park_already_collected");
            var (visits, unpaid) = (visitor.State<ParkVisits>(), host.State<ParkVisits>().Unpaid);
            if (visits.Day != visitor.Now.Date)
            {
                visits.Day = visitor.Now.Date;
                visits.Hosts.Clear();
            }

            visits.Hosts.Add(host.Id);
            visitor.Wallet.Add(CurrencyIds.RainbowCoins, amount);
            visitor.Count(Deed.ParkVisits);
            unpaid[visitor.Id] = unpaid.GetValueOrDefault(visitor.Id) + amount;
        }
    }
}
