/*
 * Rids garden plots of blockers by waiting, by paying or at once. TryStart and ClearInstantly both
 * begin a removal through Start, which only sets the end time in Blocker.RemovedAt; the blocker
 * stays on its plot until Unblock is called, as ClearInstantly and Skip do for a removal that is
 * running. A null RemovedAt therefore means that no removal has begun, and the methods branch on
 * it. CreditVideo has to come before a TryStart without a currency, which checks the flag that it
 * sets.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Services;

namespace Fernhollow.Server.Garden;

/// <summary>The ways to be rid of a blocker. No request names a price; where it depends on the time, the answer does.</summary>
public static class Removals
{
    /// <summary>Ends a running removal, or starts the shortest one; nothing is charged.</summary>
    public static void ClearInstantly(Player player, Plot plot)
    {
        if (plot.Blocker is { RemovedAt: not null })
        {
            plot.Unblock(player.Now);
        }
        else if (plot.Blocker is { } blocker)
        {
            Start(player, blocker, player.Now, video: true, instant: true);
        }
    }

    /// <summary>Starts a removal paid with a currency, or with a video if there is none.</summary>
    /// <returns>Whether the rules allow it.</returns>
    internal static bool TryStart(Player player, OwnedGarden garden, Plot plot, int? currency, DateTime time)
    {
        // The client reports each field of a joint removal, and the first report has paid for and started them all.
        if (plot.Blocker is not { RemovedAt: null, Kind: var kind })
        {
            return plot.Blocker is not null;
        }

        var config = player.Config;
        var rule = config.Events[(int)kind];
        if (rule.PriceCalculation == PriceCalculationType.Offer)
        {
            return false;
        }

        var row = config.RemovalRow(kind, player.User);
        // Only the row's CurrencySC makes this false; null and CurrencyHC both count as video,
        // which picks the joint rule below and is passed on to the duration.
        var video = currency != row.CurrencySC;
        var plots = (video ? rule.RemoveAllOnVideo : rule.RemoveAll) ? garden.BlockedBy(kind) : [plot];
        // Plots already being cleared are left out of the price: with five of the kind blocked and
        // two running, three are paid for.
        var unpaid = plots.Count(each => each.Blocker?.RemovedAt is null);
        var isPaid = currency is { } paidIn
            ? (paidIn == row.CurrencySC || paidIn == row.CurrencyHC)
                && TryPay(player, paidIn, config.RemovalPrice(kind, player.User, paidIn, unpaid))
            : rule.AllowVideo && plot.Blocker.IsVideoWatched;
        foreach (var blocker in isPaid ? plots.Select(each => each.Blocker).OfType<Blocker>() : [])
        {
            Start(player, blocker, time, video, instant: false);
        }

        return isPaid;
    }

    internal static void CreditVideo(Player player, VideoParameter video)
    {
        // A missing field id becomes -1, which finds no plot, so the request is refused like one
        // for an empty plot.
        var blocker = player.Garden(video.GardenId ?? player.HerbGarden?.Id ?? 0).Plots.ElementAtOrDefault(video.FieldId ?? -1)?.Blocker;
        Refuse.If(blocker is null, Errors.NotAvailable);
        blocker.IsVideoWatched = true;
    }

    internal static RemovalChargeData Skip(Player player, CompleteRequestData request)
    {
        var garden = player.Garden(request.GardenId);
        garden.AdvanceTo(player.Now);
        var plot = garden.Plots.ElementAtOrDefault(request.FieldId);
        if (plot?.Blocker is not { } blocker || blocker.SecondsLeft(player.Now) is not { } seconds)
        {
            throw new Refusal("no_removal_running");
        }

        var price = Math.Max(player.Config.SkipPrice(FeatureType.RemoveBlockers, seconds), 0);
        player.Wallet.Pay(CurrencyIds.Premium, price);
        var plots = player.Config.Events[(int)blocker.Kind].RemoveAll ? garden.BlockedBy(blocker.Kind) : [plot];
        // Only the removals that run are finished; others of the kind that were never started keep
        // their blockers. The price rests on the time left on the requested plot alone.
        plots.FindAll(each => each.Blocker?.RemovedAt is not null).ForEach(each => each.Unblock(player.Now));
        return new(price);
    }

    internal static RemovalChargeData ClearAll(Player player, GardenRemoveRequestData request)
    {
        var garden = player.Garden(request.GardenId);
        garden.AdvanceTo(player.Now);
        var blockers = garden.Plots.Select(plot => plot.Blocker).OfType<Blocker>()
            .Select(each => (each.Kind, each.SecondsLeft(player.Now)));
        // The price is taken before the loop, because blockers is a lazy query over the same plots
        // that the loop changes.
        var price = player.Config.ClearAllPrice(player.User, blockers);
        player.Wallet.Pay(CurrencyIds.Premium, price);
        foreach (var plot in garden.Plots.Where(plot => plot.Blocker?.Kind != FieldBlockedState.BlockedTent))
        {
            ClearInstantly(player, plot);
        }

        return new(price);
    }

    private static bool TryPay(Player player, int currency, int price)
    {
        var canPay = player.Wallet[currency] >= price;
        player.Wallet.Pay(currency, canPay ? price : 0);
        return canPay;
    }

    private static void Start(Player player, Blocker blocker, DateTime time, bool video, bool instant)
    {
        // A running removal is never put back: one due at 10:05 keeps that time if the new end
        // would be 10:20, but moves to 10:01 if that is offered.
        var end = time.AddSeconds(player.Config.RemovalSeconds(blocker.Kind, player.User, video, instant));
        if (blocker.RemovedAt is not { } earlier || end < earlier)
        {
            (blocker.RemovedAt, blocker.IsVideo) = (end, video);
        }

        player.User.CountRemoval(blocker.Kind);
    }
}
