/*
 * Covers how blocked fields are cleared: by payment, by video, all at once, or by a protection.
 * Block puts its kinds on plots 0, 1, 2 and so on, actions or calls start the removals, and the
 * clock is moved on before Load shows which fields are still blocked. Starting a removal and
 * finishing it are separate steps, so a charge can be checked before the wait.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.Services;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Hosting;
using static Fernhollow.Model.Garden.FieldBlockedState;

namespace Fernhollow.Server.Tests.Garden;

public sealed class RemovalTests : GardenTest
{
    /// <summary>
    /// One report of aphids starts the removal on all three fields for a single 15, while moles go
    /// one per report. The second stump costs 70 after the first one's 50, and a tent is neither
    /// charged nor removed.
    /// </summary>
    [Theory]
    [InlineData(BlockedWeed, Coins, 3, 4, 3)]
    [InlineData(BlockedAphids, Coins, 1, 15, 3)]
    [InlineData(BlockedMole, Coins, 1, 20, 1)]
    [InlineData(BlockedMole, Gems, 3, 6, 3)]
    [InlineData(BlockedStump, Coins, 2, 50 + 70, 2)]
    [InlineData(BlockedTent, Gems, 1, 0, 0)]
    public void A_removal_is_charged_and_counted(FieldBlockedState kind, int currency, int reports, int price, int started)
    {
        Block(kind, kind, kind);
        Do([.. Enumerable.Range(0, reports).Select(id => new FieldAction(id, FieldActionType.remove, Currency: currency))]);
        Assert.Equal((price, started), (Spent(currency), Ada.User.RemovedBlockers.GetValueOrDefault((int)kind)));

        Wait(120);
        Assert.Equal(3 - started, Load().Length);
    }

    [Fact]
    public void A_slow_removal_keeps_its_field_and_is_dated_for_the_next_rows_duration_until_it_is_skipped()
    {
        Block(BlockedStump);
        Do(new FieldAction(0, FieldActionType.remove, Currency: Coins), Plant());
        var stump = Assert.Single(Load());
        // The stump takes 30 seconds but its start is set ten seconds back: 40 seconds counted
        // from there, the next row's duration, end 30 seconds from now. Plant found the field
        // still taken, so there is no product.
        Assert.Equal((null, Now.AddSeconds(30 - 40)), (stump.ProductId, stump.Event?.StartTime));

        Ada.Call(ApiCalls_Garden.GardenComplete, new(0, Home));
        Assert.Equal(Config.SkipPrice(FeatureType.RemoveBlockers, 30), Spent(Gems));
        Assert.Equal("no_removal_running", Ada.Refused(ApiCalls_Garden.GardenComplete, new(0, Home)));
    }

    [Fact]
    public void A_video_removal_needs_its_video()
    {
        Block(BlockedMole, BlockedMole);
        Do(new FieldAction(0, FieldActionType.removeAd));
        Assert.Empty(Ada.User.RemovedBlockers);

        var video = new VideoParameter(VideoAdType.removeBlockers, Home, (int)BlockedMole, 0);
        Ada.Call(ApiCalls.AdmobCheat, new(0, null, null, 0, video.Format(new ServerOptions().AdGameId, Ada.Id)));
        Do(new FieldAction(0, FieldActionType.removeAd));
        // One video clears both moles, though the action names only field 0.
        Assert.Equal(2, Ada.User.RemovedBlockers[(int)BlockedMole]);
    }

    [Fact]
    public void Clearing_all_charges_premium_prices_and_skips_and_leaves_the_tents()
    {
        Block(BlockedMole, BlockedWeed, BlockedWeed, BlockedStone, BlockedStone, BlockedTent);
        Do(new FieldAction(0, FieldActionType.remove, Currency: Coins));
        Ada.Call(ApiCalls_Garden.GardenRemove, new(Home));
        Wait(15);

        // The mole already paid for in coins costs only its skip; the two weeds and two stones
        // come to 1 + 4 = 5 gems.
        Assert.Equal(Config.SkipPrice(FeatureType.RemoveBlockers, 120) + 1 + (2 * 2), Spent(Gems));
        Assert.Equal(5, Assert.Single(Load()).FieldId);
    }

    /// <summary>
    /// The clock stands at 10:00, so today has 14 hours left. A protection with 13 hours to go is
    /// set to end 24 hours from now; one with 15 outlasts the day and gets 24 more, which makes 39.
    /// </summary>
    [Theory]
    [InlineData(13, 24)]
    [InlineData(15, 39)]
    public void A_protection_clears_the_shown_garden_and_extends_only_one_that_outlasts_today(int hoursLeft, int hoursAfter)
    {
        Block(BlockedWeed, BlockedMole);
        Ada.Arrange(player =>
        {
            player.Gardens.Protections[BlockedWeed] = Now.AddHours(hoursLeft);
            player.Grant(new RewardItem(RewardType.GardenEvent, (int)BlockedWeed, 1));
        });

        Assert.Equal(Now.AddHours(hoursAfter), Ada.Call(ApiCalls_Garden.GardenAll).Protections?["1001"]);
        Wait(15);
        Assert.Equal(1, Assert.Single(Load()).FieldId);
    }

    private void Block(params FieldBlockedState[] kinds) => Ada.Arrange(player =>
    {
        foreach (var (id, kind) in kinds.Index())
        {
            player.Garden(Home).Plots[id].Block(kind, Now);
        }
    });
}
