/*
 * Takes donations towards the levels of a target, either as products or as one payment that
 * completes the next level. Both ways begin in Open, which refuses targets and levels that the
 * player cannot have yet, and end in Settle, which raises the level and answers with the donation.
 * Settle looks up the next level without a check of its own, so it must run only after Open has
 * found one.
 */
using Fernhollow.Model.Community;
using Fernhollow.Model.Community.Config;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Community;

/// <summary>Donations, which fill a feature's levels with goods or premium currency.</summary>
internal sealed class DonationFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls.Donate, Donate);
        routes.Map(ApiCalls.CompleteDonate, CompleteAtOnce);
    }

    private static DonateResponseData Donate(Player player, DonateRequestData request)
    {
        // A negative amount would otherwise lower the score further down.
        Refuse.If(request.Amount < 1, Errors.InvalidAmount);
        var (donation, levels) = Open(player, request.Target);
        var score = player.Config.Products.Known(request.ProductId).DonationPoints(request.DropType);
        if (request.DropType is { } dropType)
        {
            player.Stock.TakeDrops(request.ProductId, request.Amount, dropType);
        }
        else
        {
            player.TakeSparingSeeds(request.ProductId, request.Amount);
        }

        donation.Amount = int.CreateSaturating(donation.Amount + request.Amount * score);
        return Settle(request.Target, donation, levels);
    }

    private static DonateResponseData CompleteAtOnce(Player player, DonateInstantRequestData request)
    {
        var (donation, levels) = Open(player, request.Target);
        // The request names the level it pays for, so sending it twice does not buy two. At level
        // 2 only a request for 3 passes; when it is repeated, the level is 3 and only 4 would.
        Refuse.Unless(request.Level == donation.Level + 1, Errors.NotAvailable);
        var level = levels[request.Level];
        player.Wallet.Pay(level.CurrencyHc, level.PriceHc);
        // The score is set, not added, so Settle finds a rest of 0 and points gathered earlier
        // towards this level are not carried over.
        donation.Amount = level.NeededScore;
        return Settle(request.Target, donation, levels);
    }

    private static (Donation Donation, Dictionary<int, DataDonationLevel> Levels) Open(Player player, int targetId)
    {
        var target = player.Config.Donation.Known(targetId);
        Refuse.Unless(player.IsReleased(target.ReleaseFeature), Errors.NotAvailable);
        player.Session.Features.Tell(feature => feature.OnDonating(player, target.Feature));
        player.User.Donations.TryAdd(targetId, new Donation());
        var donation = player.User.Donations[targetId];
        var levels = player.Config.DonationLevels.Known(target.Feature);
        Refuse.Unless(levels.TryGetValue(donation.Level + 1, out var next), Errors.MaxLevelReached);
        Refuse.If(player.User.Level < next.UnlockLevel, Errors.LevelTooLow);
        return (donation, levels);
    }

    // One level a call, and the rest that is carried never fills the next: the game would finish that one without asking.
    private static DonateResponseData Settle(int targetId, Donation donation, Dictionary<int, DataDonationLevel> levels)
    {
        // With 100 needed for this level and 50 for the next, an amount of 180 leaves 80, which is
        // cut to 49. Below 100 the rest is negative and nothing changes. After the last level the
        // amount becomes 0.
        var rest = donation.Amount - levels[donation.Level + 1].NeededScore;
        if (rest >= 0)
        {
            donation.Level++;
            donation.Amount = levels.TryGetValue(donation.Level + 1, out var next) ? Math.Min(rest, next.NeededScore - 1) : 0;
        }

        return new(new() { [targetId] = donation });
    }
}
