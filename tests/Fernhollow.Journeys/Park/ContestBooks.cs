/*
 * Turns contest progress and cashbacks into text lines for client and server through one shared
 * `Entries`, with town contests before park contests on both sides.
 */
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;
using Fernhollow.Server.Park.Contests;

namespace Fernhollow.Journeys.Park;

/// <summary>The points, the collected thresholds and the cashback of every contest.</summary>
internal sealed class ContestBooks : IBooks
{
    public IEnumerable<string> OnClient(Play game) =>
        Entries([.. SubModule_Contest.Instance.Contests, .. SubModule_Park.Instance.ParkContests], SubModule_Contest.Instance.Cashbacks);

    public IEnumerable<string> OnServer(Player player) => Entries([.. player.ContestProgress(ofPark: false), .. player.ContestProgress(ofPark: true)], player.Contests.Cashbacks);

    /// <summary>
    /// Entries at zero are dropped, so a side that keeps an empty record matches a side that keeps
    /// none.
    /// </summary>
    private static IEnumerable<string> Entries(List<ParkContests> progress, List<CashbackData> cashbacks) =>
    [
        .. progress.Where(entry => entry.Points > 0).Select(entry => $"{entry}"),
        .. cashbacks.Where(entry => entry.TotalCoins > 0).Select(entry => $"{entry}"),
    ];
}
