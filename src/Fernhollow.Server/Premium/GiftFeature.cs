/*
 * Hands out offers without payment and records per player what has been handed out. Loading a
 * player after a long enough absence sets a flag in PremiumState, and collecting the absence bonus
 * clears it. The daily gift keeps a counter and a date in the same state, while samples are
 * counted by id on the user. The collecting methods share one order: refuse, book the mark, then
 * call player.Offers.Give.
 */
using Fernhollow.Model.Premium;
using Fernhollow.Model.Services;

namespace Fernhollow.Server.Premium;

/// <summary>The offers that cost nothing: the daily gift, the welcome after an absence, and the free samples.</summary>
internal sealed class GiftFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Premium.DailyLoginOverview, DailyOverview);
        routes.Map(ApiCalls_Premium.DailyLoginCollect, player => new DailyLoginCollectResponseData(CollectDaily(player, multiplier: 1)));
        routes.MapVideo(VideoAdType.dailyLoginBonus, (player, _) => CollectDaily(player, multiplier: 2));
        routes.Map(ApiCalls_Premium.AbsenceBonusCollect, CollectAbsenceBonus);
        routes.Map(ApiCalls_Premium.FreeOfferCollect, CollectSample);
    }

    public override void OnPlayerLoading(Player player)
    {
        var (state, days) = (player.State<PremiumState>(), player.Config.AbsenceBonusTime);
        if (player.DaysSince(player.User.LastLogin) >= days)
        {
            state.AbsenceBonusDue = true;
            player.User.AbsenceBonus = false;
        }
        else if (state.AbsenceBonusDue)
        {
            // The game that was to show it ended too soon. The next one tells by this date that it is still owed.
            player.User.LastLogin = player.Now.AddDays(-days);
        }
    }

    /// <summary>Books today's gift. A missed day costs nothing: the cycle goes on where it was left.</summary>
    private static PremiumBuyResponseData CollectDaily(Player player, int multiplier)
    {
        var state = player.State<PremiumState>();
        var cycle = DailyCycle(player);
        // The plain and the video collection share this date, so a day yields one or the other,
        // not both.
        Refuse.If(state.LastDailyGift >= player.Today, Errors.AlreadyRewarded);

        // DaysCollected holds the day last given, counted from 1, and wraps here. With seven
        // offers, 7 % 7 = 0 gives cycle[1] again and stores 1. A cycle that has since become
        // shorter also stays in range this way.
        var day = state.DaysCollected % cycle.Count;
        (state.DaysCollected, state.LastDailyGift) = (day + 1, player.Today);
        return player.Offers.Give(cycle[day + 1].Id, multiplier).Single();
    }

    private static DailyLoginOverviewResponseData DailyOverview(Player player)
    {
        var state = player.State<PremiumState>();
        var cycle = DailyCycle(player);
        return new(state.LastDailyGift, cycle) { DaysCollected = state.DaysCollected % cycle.Count };
    }

    /// <summary>
    /// The days are numbered from 1 in the order of Data.Offers, so moving an offer in the
    /// catalogue changes the day on which it is given.
    /// </summary>
    private static Dictionary<int, PremiumOffer> DailyCycle(Player player) => player.Data.Offers.Values
        .Where(offer => offer.IsIn(ShopCategory.DailyLoginBonus)).Index().ToDictionary(day => day.Index + 1, day => day.Item);

    private static AbsenceBonusResponseData CollectAbsenceBonus(Player player)
    {
        var state = player.State<PremiumState>();
        Refuse.Unless(state.AbsenceBonusDue, Errors.NotAvailable);

        state.AbsenceBonusDue = false;
        player.User.AbsenceBonus = true;
        return new(player.Offers.Give(player.Config.AbsenceBonusOfferId).Single());
    }

    private static FreeOfferResponseData CollectSample(Player player, FreeOfferData request)
    {
        var sample = player.Config.FreePremiumOffers.Known(request.ConfigId);
        var received = player.User.ReceivedFreeOffers.GetValueOrDefault(sample.Id);
        Refuse.If(player.User.Level < sample.MinLevel || player.User.Level > sample.MaxLevel, Errors.NotAvailable);
        Refuse.If(received >= sample.MaxAmount, Errors.AlreadyRewarded);

        // Only the count is kept, so raising a sample's MaxAmount lets players who had reached the
        // old limit collect again.
        player.User.ReceivedFreeOffers[sample.Id] = received + 1;
        return new(player.Offers.Give(sample.OfferId).Single());
    }
}
