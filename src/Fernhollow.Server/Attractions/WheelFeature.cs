/*
 * Turns daily free spins, watched videos and rewards into credits, and credits into prizes.
 * Collecting only adds a credit; Spin uses one up, hands out the prize stored in NextItem and
 * draws the following one. The handlers go through Today, which renews the allowance on a new day
 * and makes sure that NextItem names a known prize. Check holds the config to what Draw and Band
 * need.
 */
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Services;
using Fernhollow.Server.Content;
using Fernhollow.Server.Premium;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Attractions;

/// <summary>The wheel of fortune. Each prize is drawn before its spin, so that the game can show where the needle will stop.</summary>
internal sealed class WheelFeature : ServerFeature, IOwner, IDataRules
{
    private const string NoSpinsLeft = "wheeloffortune_no_spins";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_WheelOfFortune.Overview, player => Describe(player, new WheelOfFortuneBaseData()));
        routes.Map(ApiCalls_WheelOfFortune.Collect_Free, CollectFree);
        routes.Map(ApiCalls_WheelOfFortune.Collect_Item, Spin);
        routes.MapVideo(VideoAdType.wheelOfFortune, (player, _) => CollectByVideo(player));
    }

    public void Claim(Owners owners) =>
        owners.Reward(RewardType.WheelOfFortuneTries, (player, reward) => player.State<WheelState>().Credits += reward.Amount);

    public void Check(DataCheck check, FernConfigData config)
    {
        check.Gives(DataCheck.Rows(config.WheelofFortune), prize => [RewardOf(prize)])
            .Each(prize => prize is { Probability: > 0, ItemAmount: > 0 }, "a prize needs a chance and an amount");
        // Bands have to follow on from each other: if player levels go to 50, a band up to 20
        // needs another that holds 21.
        DataCheck.Rows(config.WheelofFortuneLevels)
            .Each(band => band.RewardLevel >= 1 && config.WheelPrizes(band).Count > 0, "its wheel has no prizes")
            .Each(band => band.MaxLevel >= config.Levels.Keys.Max() || config.WheelBand(band.MaxLevel + 1) is not null, "no band follows");
    }

    /// <summary>
    /// An offer is named by OfferId, with 0 in the place of the usual id.
    /// </summary>
    private static RewardItem RewardOf(DataWheelOfFortuneItem prize) => prize.ItemType is RewardType.Offer
        ? new RewardItem(RewardType.Offer, 0, prize.ItemAmount) { OfferId = prize.ItemId }
        : new OfferGood(prize.ItemType, prize.ItemId, prize.ItemAmount).ToReward();

    // A player's first call may come just ahead of the level that opens the wheel.
    private static DataWheelOfFortuneLevel Band(Player player) =>
        player.Config.WheelBand(player.User.Level) ?? player.Config.WheelofFortuneLevels.Values.First();

    private static WheelState Today(Player player)
    {
        player.Require(FeatureType.WheelOfFortune);
        var state = player.State<WheelState>();
        // Both allowances are overwritten, so unused spins do not carry over, while Credits stay.
        // A new state has the default date and gets its first allowance here.
        if (state.Day != player.Today)
        {
            state.Day = player.Today;
            state.FreeSpins = Band(player).FreeSpinsPerDay;
            state.VideoSpins = Band(player).VideoSpinsPerDay;
        }

        // A known prize is kept, so asking for the overview again does not draw anew.
        if (!player.Config.WheelofFortune.ContainsKey(state.NextItem))
        {
            state.NextItem = Draw(player);
        }

        return state;
    }

    private static int Draw(Player player)
    {
        var prizes = player.Config.WheelPrizes(Band(player));
        var lot = player.Session.Options.Random.NextDouble() * prizes.Sum(prize => prize.Probability);
        // Each chance is taken off the lot until it drops below 0. With chances 1, 3 and 6 a lot
        // of 3.5 goes to 2.5, then to -0.5, and the second prize wins. The last prize catches a
        // lot that rounding leaves at 0 or above.
        return (prizes.Find(prize => (lot -= prize.Probability) < 0) ?? prizes[^1]).Id;
    }

    private static T Describe<T>(Player player, T answer) where T : WheelOfFortuneBaseData
    {
        var state = Today(player);
        return answer with
        {
            FreeSpinsLeft = state.FreeSpins,
            VideoSpinsLeft = state.VideoSpins,
            SpinCredits = state.Credits,
            NextItem = state.NextItem,
        };
    }

    private static WheelOfFortuneBaseData CollectFree(Player player)
    {
        var state = Today(player);
        Refuse.If(state.FreeSpins < 1, NoSpinsLeft);
        state.FreeSpins--;
        state.Credits++;
        return Describe(player, new WheelOfFortuneBaseData());
    }

    private static void CollectByVideo(Player player)
    {
        var state = Today(player);
        Refuse.If(state.VideoSpins < 1, NoSpinsLeft);
        state.VideoSpins--;
        state.Credits++;
    }

    private static WheelOfFortuneCollectItemData Spin(Player player)
    {
        var state = Today(player);
        Refuse.If(state.Credits < 1, NoSpinsLeft);
        // Read before Draw replaces NextItem, so that the player gets the prize already shown.
        var prize = player.Config.WheelofFortune[state.NextItem];
        state.Credits--;
        state.NextItem = Draw(player);
        player.Count(Deed.WheelSpins);

        var content = prize.ItemType is RewardType.Offer ? player.Offers.Give(prize.ItemId, prize.ItemAmount) : [];
        // Ordinary prizes have no content and are granted here, as is an offer for which Give
        // returns nothing. With content the grant is skipped.
        if (content is [])
        {
            player.Grant(RewardOf(prize));
        }

        return Describe(player, new WheelOfFortuneCollectItemData { CollectedItem = prize.Id, OfferContent = content });
    }
}

/// <summary>A player's spins, what is left of one day's allowance, and the next prize.</summary>
public sealed class WheelState : IPlayerState
{
    public static string Key => "wheel";

    public int Credits { get; set; }
    public DateTime Day { get; set; }
    public int FreeSpins { get; set; }
    public int VideoSpins { get; set; }
    /// <summary>
    /// The id of a row in WheelofFortune; a value without a row makes Today draw a new one.
    /// </summary>
    public int NextItem { get; set; }
}
