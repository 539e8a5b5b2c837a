/*
 * Plays a guild contest through its client calls: members fill fields with gifts, full fields
 * bring points, and points earn a reward that each member gets once. The contest is over after
 * seven days, the reward can then be collected, and what is left is posted when the next contest
 * begins on day 14. Tests move the clock across these marks. Board asks the server anew at each
 * use, and Coins reads a balance through the player's own Load.
 */
using Fernhollow.Model.Guild;
using Fernhollow.Server.Attractions.Snails;
using Fernhollow.Server.MonsterPlants;
using static Fernhollow.Model.Guild.ApiCalls_Guild;

namespace Fernhollow.Server.Tests.Guild;

public sealed class GuildContestTests : GuildTest
{
    private const string Outdated = "guildcontest_field_statusoutdated_info";

    private GuildContestOverviewResponseData Board => Leader.Call(GuildContestOverview, new(Id, Contest));

    [Fact]
    public void Two_who_fill_a_field_lose_nothing_and_it_scores_once_opens_the_next_and_rests()
    {
        var (ann, bob) = (NewMember("Ann"), NewMember("Bob"));
        var before = bob.User.Products[1].Amount;
        Assert.Equal(Outdated, ann.Refused(GuildContestDonate, Gift(field: 1, 1)));
        Assert.Equal("invalid_amount", ann.Refused(GuildContestDonate, Gift(CarrotField, -1)));

        ann.Call(GuildContestDonate, Gift(CarrotField, 30));
        // The field takes 50 carrots: Ann's 30 leave room for 20, so only 20 of Bob's are accepted
        // and taken from his stock.
        Assert.Equal(20, bob.Call(GuildContestDonate, Gift(CarrotField, 50)).Amount);
        Assert.Equal(Outdated, bob.Refused(GuildContestDonate, Gift(CarrotField, 50)));

        Assert.Equal((before - 20, 10, 10), (bob.User.Products[1].Amount, Board.Score, Record.ContestPoints));
        // The ten points are shared by what each gave: 30 of 50 makes 6, and 20 of 50 makes 4.
        Assert.Equal([(ann.Id, 6), (bob.Id, 4)], Board.Donations.Select(donor => (donor.UserId, donor.DonationScore)));
        Assert.True(Board.Fields is [{ Progress: 0, Cooldown: not null }, { Unlocked: true }, _, _, { Unlocked: false }, ..]);

        // Bob's clock is a little ahead of the server's.
        Test.Clock.Advance(TimeSpan.FromMinutes(30) - TimeSpan.FromSeconds(3));
        bob.Call(GuildContestDonate, Gift(CarrotField, 1));
    }

    [Fact]
    public void A_booster_raises_the_field_that_it_points_at_and_the_reward_is_paid_once_after_the_end()
    {
        Leader.Arrange(player => player.Wallet.Add(CurrencyIds.Money, 2000));
        var boost = Leader.Call(GuildContestDwarfPlace, new(Id, Contest, 1, DwarfField)).BoostValue;
        // The order matters: field 1 refuses gifts until the carrot field has been filled.
        Leader.Call(GuildContestDonate, Gift(CarrotField, 50));
        Leader.Call(GuildContestDonate, Gift(field: 1, 40));
        Leader.Call(GuildContestDonate, Gift(field: 4, 2000) with { Type = "money" });
        var unboosted = Board.Score;
        Leader.Call(GuildContestDonate, Gift(field: 5, 40));
        // The first three gifts make 110 without help from the dwarf; only field 5 is raised, by
        // about one percent, to 61.
        Assert.Equal((110, 61), (unboosted, Board.Score - unboosted));
        Assert.Equal(1.01f, boost, 0.005f);
        Assert.Equal("guildcontest_no_reward", Leader.Refused(GuildContestCollectRewards, new(Id, Contest)));

        Test.Clock.Advance(TimeSpan.FromDays(7));
        Assert.True(Leader.Call(GuildOverview).ContestRewards);
        Assert.Equal("guildcontest_over", Leader.Refused(GuildContestDonate, Gift(CarrotField, 1)));
        Assert.Equal("guildcontest_no_reward", NewMember("Late").Refused(GuildContestCollectRewards, new(Id, Contest)));
        Assert.Equal(2500, Leader.Call(GuildContestCollectRewards, new(Id, Contest)).Rewards.Currencies![CurrencyIds.Money]);
        Assert.Equal("guildcontest_no_reward", Leader.Refused(GuildContestCollectRewards, new(Id, Contest)));

        Test.Clock.Advance(TimeSpan.FromDays(7));
        Assert.Equal(0, Leader.Call(GuildContestOverview, new(Id, Contest + 1)).Score);
    }

    [Theory, InlineData(0), InlineData(60)]
    public void What_a_member_has_not_collected_is_posted_once_as_the_next_contest_begins(int daysMore)
    {
        var (ann, bob) = (NewMember("Ann"), NewMember("Bob"));
        ScoreFirstTier();
        Test.Clock.Advance(TimeSpan.FromDays(8));
        bob.Call(GuildContestCollectRewards, new(Id, Contest));
        var late = NewMember("Late");
        // On day 8 the reward is there to collect but not yet posted, so Ann's balance is
        // untouched.
        Assert.Equal(Plenty, Coins(ann));

        Test.Clock.Advance(TimeSpan.FromDays(6 + daysMore));
        // Ann is paid though Leader made all the gifts; Bob, who collected his own, is not paid
        // again, and Late joined after the end.
        Assert.Equal([Plenty + 2500, Plenty + 2500, Plenty], new[] { ann, bob, late }.Select(Coins));
        Assert.False(ann.Call(GuildOverview).ContestRewards);
        Assert.Equal("guildcontest_no_reward", ann.Refused(GuildContestCollectRewards, new(Id, Contest)));
        // Leaving the guild must not bring the same reward a second time.
        ann.Call(GuildRemoveMember, new(Id, null));
        Test.Clock.Advance(TimeSpan.FromDays(14));
        Assert.Equal(Plenty + 2500, Coins(ann));
    }

    [Fact]
    public void A_reward_earned_before_months_of_silence_is_posted()
    {
        ScoreFirstTier();
        var coins = Leader.Read(player => (int)player.Wallet[CurrencyIds.Money]);
        // Several contests go by unseen, and the first Load afterwards must still bring the old
        // reward.
        Test.Clock.Advance(TimeSpan.FromDays(100));
        Assert.Equal(coins + 2500, Coins(Leader));
    }

    /// <summary>
    /// Day 1 is before the end and day 8 after it. All rows are checked on day 8, since the second
    /// wait is 8 less the days already gone.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(1, true)]
    [InlineData(8)]
    public void Whoever_is_thrown_out_before_or_after_the_end_is_sent_the_reward_once(int removedAfterDays, bool foundsAnother = false)
    {
        var (ann, bob) = (NewMember("Ann"), NewMember("Bob"));
        ScoreFirstTier(ann);
        Test.Clock.Advance(TimeSpan.FromDays(removedAfterDays));
        Leader.Call(GuildRemoveMember, new(Id, ann.Id));
        var newGuild = foundsAnother ? ann.Call(GuildCreate, new("Lily League", "Lilies", "LILY", "on", new())).Id : null;
        Test.Clock.Advance(TimeSpan.FromDays(8 - removedAfterDays));

        bob.Call(GuildContestCollectRewards, new(Id, Contest));
        Assert.Equal(Plenty + 2500, Coins(ann));
        if (newGuild is null)
        {
            // Ann is a member again, here or in the guild she founded, so the refusal below comes
            // from the payment already made and not from having no guild.
            Leader.Call(GuildApplicationConfirm, new(Apply(ann), "accept"));
        }

        Assert.Equal("guildcontest_no_reward", ann.Refused(GuildContestCollectRewards, new(newGuild ?? Id, Contest)));
    }

    [Theory, InlineData("leaving"), InlineData("disbanding"), InlineData("the end")]
    public void Helpers_come_home(string occasion)
    {
        var ann = NewMember("Ann");
        ann.Call(GuildContestDwarfPlace, new(Id, Contest, 1, DwarfField));
        ann.Call(GuildContestBeePlace, new(Id, Contest, 1, BeeField));
        ann.Call(GuildContestSnailPlace, new(Id, Contest, 1, SnailField));
        Assert.Equal((true, true, true), InUse(ann));
        // Ann's bee holds the field, so another member's is turned away.
        Assert.Equal(Outdated, Leader.Refused(GuildContestBeePlace, new(Id, Contest, 1, BeeField)));

        switch (occasion)
        {
            case "leaving":
                ann.Call(GuildRemoveMember, new(Id, null));
                break;
            case "disbanding":
                Leader.Call(GuildDelete, new(Id));
                break;
            default:
                Test.Clock.Advance(TimeSpan.FromDays(7));
                break;
        }

        // Three helpers return, but a single notice tells of them.
        Assert.Single(ann.Poll<GuildBaseNotification>("guild"), told => told.Name == GuildEvents.BoosterReturned);
        Assert.Equal((false, false, false), InUse(ann));
    }

    private static (bool, bool, bool) InUse(ProtocolClient owner) => owner.Read(player =>
        (player.DwarfRoster.Owned(1).IsInUse, player.BeeRoster.Owned(1).IsInUse, player.SnailRoster.Owned(1).IsInUse));

    private static int Coins(ProtocolClient player) => (int)player.Call(ApiCalls.Load).Money[CurrencyIds.Money];

    /// <summary>
    /// Earns the 110 points that pay 2500 coins, with the gifts in an order in which the fields are
    /// open. Leader first receives the 2000 coins that the last gift needs. A given first donor
    /// supplies only the carrots; the rest comes from Leader.
    /// </summary>
    private void ScoreFirstTier(ProtocolClient? firstDonor = null)
    {
        (firstDonor ?? Leader).Call(GuildContestDonate, Gift(CarrotField, 50));
        Leader.Arrange(player => player.Wallet.Add(CurrencyIds.Money, 2000));
        Leader.Call(GuildContestDonate, Gift(field: 1, 40));
        Leader.Call(GuildContestDonate, Gift(field: 4, 2000) with { Type = "money" });
    }

    /// <summary>
    /// Gives goods by default; tests switch Type to money through a with expression.
    /// </summary>
    private GuildContestDonateRequestData Gift(int field, int amount) => new(Id, Contest, amount, "product", field);
}
