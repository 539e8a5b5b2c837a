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

    // By dates, which never makes an absence shorter than the client counts it a moment later.
    public override void OnPlayerLoading(Player player)
    {
        if ((player.Now.Date - player.User.LastLogin.Date).Days >= player.Config.AbsenceBonusTime)
        {
            player.State<PremiumState>().AbsenceBonusDue = true;
            player.User.AbsenceBonus = false;
        }
    }

    /// <summary>Books today's gift. A missed day costs nothing: the cycle goes on where it was left.</summary>
    private static PremiumBuyResponseData CollectDaily(Player player, int multiplier)
    {
        var state = player.State<PremiumState>();
        var cycle = DailyCycle(player);
        Refuse.If(state.LastDailyGift >= player.Now.Date, Errors.AlreadyRewarded);

        var day = state.DaysCollected % cycle.Count;
        (state.DaysCollected, state.LastDailyGift) = (day + 1, player.Now.Date);
        return player.Offers.Give(cycle[day + 1].Id, multiplier).Single();
    }

    private static DailyLoginOverviewResponseData DailyOverview(Player player)
    {
        var state = player.State<PremiumState>();
        var cycle = DailyCycle(player);
        return new(state.LastDailyGift, cycle) { DaysCollected = state.DaysCollected % cycle.Count };
    }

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

        player.User.ReceivedFreeOffers[sample.Id] = received + 1;
        return new(player.Offers.Give(sample.OfferId).Single());
    }
}
