using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Community.People;

/// <summary>Who has collected a friend's rainbow coins today, and what such visits have earned their hosts.</summary>
/// <remarks>Visits are kept apart from friendships, so that parting and making up again does not bring the coins back.</remarks>
public static class FriendVisits
{
    internal const string Schema = """
        CREATE TABLE friend_visits (
            visitor TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            host TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            time INTEGER NOT NULL,
            PRIMARY KEY (visitor, host));
        CREATE INDEX friend_visits_by_host ON friend_visits (host);
        """;

    extension(Player player)
    {
        /// <summary>Whether today's round of all friends at once is still to be had.</summary>
        public bool CanVisitAll => player.State<Visits>().LastRound.Date != player.Today;

        public void MarkVisitedAll() => player.State<Visits>().LastRound = player.Today;

        public bool CanCollectAt(Player host) => player.LastCollectedAt(host)?.Date != player.Today;

        public void MarkCollectedAt(Player host) =>
            player.Session.Database.Execute("REPLACE INTO friend_visits VALUES ($1, $2, $3)", player.Id, host.Id, player.Today.Ticks);

        /// <summary>Sets an amount aside; it reaches the wallet, on both sides, with the next list of relationships.</summary>
        public void HoldVisitEarnings(int currency, int amount)
        {
            var held = player.State<Visits>().Earnings;
            held[currency] = held.GetValueOrDefault(currency) + amount;
        }

        internal DateTime? LastCollectedAt(Player host) => player.Session.Database.Query<DateTime?>(
            "SELECT time FROM friend_visits WHERE visitor = $1 AND host = $2",
            row => new DateTime(row.GetInt64(0), DateTimeKind.Utc), player.Id, host.Id).FirstOrDefault();

        internal Dictionary<int, int>? PayVisitEarnings()
        {
            var visits = player.State<Visits>();
            var earned = visits.Earnings;
            visits.Earnings = [];
            foreach (var (currency, amount) in earned)
            {
                player.Wallet.Add(currency, amount);
            }

            return earned.Count > 0 ? earned : null;
        }
    }

    private sealed class Visits : IPlayerState
    {
        public static string Key => "friend-visits";

        public DateTime LastRound { get; set; }
        public Dictionary<int, int> Earnings { get; set; } = [];
    }
}
