/*
 * Follows a guild's first quest from donations to the reward that its donors collect. Gift builds
 * a donation, FinishFirstQuest lets Leader supply what is still missing, and Collect asks for a
 * member's share. Leader and one member are too few to start donating, so tests call NewMember
 * twice before the first gift. Nothing is paid until both goods are complete, and then only to
 * those who gave.
 */
using Fernhollow.Model.Guild;
using static Fernhollow.Model.Guild.ApiCalls_Guild;

namespace Fernhollow.Server.Tests.Guild;

/// <summary>The first quest asks for 60 carrots and 40 lettuces.</summary>
public sealed class GuildQuestTests : GuildTest
{
    private const int Carrot = 1, Lettuce = 2, Radish = 3;

    private GuildQuestData Quest => Leader.Call(GuildQuestLoad, new(Id)).InProgress!;

    [Fact, Untold]
    public async Task Two_who_finish_at_once_lose_nothing_and_each_share_is_paid_once()
    {
        ProtocolClient[] donors = [NewMember("Ann"), NewMember("Bob")];
        donors[0].Call(GuildQuestDonate, Gift(Lettuce, 40));
        donors[1].Call(GuildQuestDonate, Gift(Carrot, 50));
        var carrots = donors.Sum(donor => donor.User.Products[Carrot].Amount);

        // Both offer 25 when 10 are missing. One call wins and gets 15 back; the other throws, and
        // Record.Exception turns that into a value so that Task.WhenAll does not fail. The name is
        // qualified because Record alone means the guild's record here.
        var answers = await Task.WhenAll(donors.Select(donor => Task.Run(() => Xunit.Record.Exception(
            () => Assert.Equal(15, donor.Call(GuildQuestDonate, Gift(Carrot, 25)).ReturnedAmount)))));

        Assert.Single(answers, refusal => refusal is null);
        Assert.Equal(carrots - 10, donors.Sum(donor => donor.User.Products[Carrot].Amount));
        Assert.Equal((2, 50), (Quest.ConfigId, Record.Experience));
        // Leader gave nothing to this quest, so there is no share and the answer is null.
        Assert.Null(Collect(Leader));
        foreach (var donor in donors)
        {
            Assert.Single(donor.Poll<GuildBaseNotification>("guildquest"), told => told is { Name: "guildquest_reward", Participants: 2 });
            Assert.Equal(new() { [CurrencyIds.Money] = 350, [CurrencyIds.Premium] = 1 }, Collect(donor));
            Assert.Null(Collect(donor));
            Assert.Equal(Plenty + 350, donor.User.Money[CurrencyIds.Money]);
        }
    }

    [Fact]
    public void A_share_outlasts_the_guild_and_another_guild_does_not_pay_it_again()
    {
        ProtocolClient[] mates = [NewMember("Ann"), NewMember("Bob")];
        FinishFirstQuest(Id);
        Leader.Call(GuildDelete, new(Id));
        Assert.NotEmpty(Collect(Leader)!);

        var second = Leader.Call(GuildCreate, new("Weeds", "Weeds", "WEED", "open", new())).Id;
        // The new guild needs its members before Leader can donate there.
        Array.ForEach(mates, mate => mate.Call(GuildApplicationAdd, new(second, mate.Id)));
        FinishFirstQuest(second);
        // Empty, where someone who gave nothing gets null: this quest has already paid Leader
        // once.
        Assert.Empty(Collect(Leader)!);
    }

    [Fact]
    public void Throwing_a_donor_out_takes_nothing_from_them_and_a_deleted_one_holds_nothing_up()
    {
        var (ann, bob, eve) = (NewMember("Ann"), NewMember("Bob"), NewMember("Eve"));
        ann.Call(GuildQuestDonate, Gift(Carrot, 59));
        eve.Call(GuildQuestDonate, Gift(Lettuce, 1));
        Array.ForEach([ann, eve], donor => Leader.Call(GuildRemoveMember, new(Id, donor.Id)));
        eve.Call(ApiCalls.DeleteUser);

        // Only Leader and Bob are left, yet the running quest still takes gifts. The 59 carrots
        // and one lettuce of those thrown out still count, so 1 and 39 finish it.
        bob.Call(GuildQuestDonate, Gift(Carrot, 1));
        bob.Call(GuildQuestDonate, Gift(Lettuce, 39));

        // The two participants are Ann and Bob; the deleted Eve is left out.
        Assert.Contains(ann.Poll<GuildBaseNotification>("guildquest"), told => told is { Name: "guildquest_reward", Participants: 2 });
        Assert.Equal([350, 350], new[] { ann, bob }.Select(donor => Collect(donor)![CurrencyIds.Money]));
    }

    [Fact]
    public void Only_the_last_donation_counts_again_and_only_once_for_gems_and_no_goods()
    {
        var (ann, _) = (NewMember("Ann"), NewMember("Bob"));
        Assert.Equal("invalid_request", ann.Refused(GuildQuestDonate, Gift(Carrot, 7) with { IsDuplicate = true }));
        ann.Call(GuildQuestDonate, Gift(Carrot, 7));
        var stock = ann.User.Products[Carrot].Amount;

        // A repeat must match the last gift, so 20 after a gift of 7 is refused.
        Assert.Equal("invalid_request", ann.Refused(GuildQuestDonate, Gift(Carrot, 20) with { IsTriple = true }));
        // Tripling adds 14 to the 7 already counted, which makes 21.
        Assert.Equal(21, ann.Call(GuildQuestDonate, Gift(Carrot, 7) with { IsTriple = true }).Quest.Progress[Carrot]);
        Assert.Equal("invalid_request", ann.Refused(GuildQuestDonate, Gift(Carrot, 7) with { IsTriple = true }));

        ann.Call(GuildQuestDonate, Gift(Lettuce, 5));
        FinishFirstQuest(Id);
        Assert.Equal("guild_quest_moved_on", ann.Refused(GuildQuestDonate, Gift(Lettuce, 5) with { IsDuplicate = true }));
        // The one accepted repeat cost 5 gems and no carrots; the refused ones cost nothing.
        Assert.Equal((stock, Plenty - 5), (ann.User.Products[Carrot].Amount, ann.User.Money[CurrencyIds.Premium]));
    }

    [Fact]
    public void A_boost_makes_donations_count_for_more()
    {
        var (ann, _) = (NewMember("Ann"), NewMember("Bob"));
        Leader.Call(GuildBuyQuestBoost, new(1));

        Assert.Equal(22, ann.Call(GuildQuestDonate, Gift(Carrot, 20)).Quest.Progress[Carrot]);
        // The boost adds a tenth: 20 carrots counted as 22, leaving 38. That takes 35 more, worth
        // 38.5, since 34 are worth only 37.4; the other 5 come back.
        Assert.Equal(40 - 35, ann.Call(GuildQuestDonate, Gift(Carrot, 40)).ReturnedAmount);
    }

    [Fact]
    public void A_small_guild_a_latecomer_and_a_senseless_amount_are_refused()
    {
        NewMember("Ann");
        Assert.Equal("guild_quest_blocker", Leader.Refused(GuildQuestDonate, Gift(Carrot, 1)));
        NewMember("Bob");
        Assert.All([0, -5], amount => Assert.Equal("invalid_amount", Leader.Refused(GuildQuestDonate, Gift(Carrot, amount))));
        Assert.Equal("not_enough_products", Leader.Refused(GuildQuestDonate, Gift(Carrot, Plenty)));

        FinishFirstQuest(Id);
        // The next quest began when the first was finished; the minute puts Late's joining clearly
        // after that.
        Test.Clock.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal("Guild_Quest_NewMember", NewMember("Late").Refused(GuildQuestDonate, Gift(Radish, 1)));
    }

    private GuildDonateQuestData Gift(int product, long amount) => new("products", product, amount, Id, false, false);

    private Dictionary<int, int>? Collect(ProtocolClient member) => member.Call(GuildCollectReward, new("1", "", Id)).Currencies;

    /// <summary>
    /// Offers the full 60 and 40 whatever was given before. Any surplus is returned, so this also
    /// finishes a quest that others have begun, as long as lettuces are still missing for the last
    /// gift.
    /// </summary>
    private void FinishFirstQuest(string guildId)
    {
        Leader.Call(GuildQuestDonate, Gift(Carrot, 60) with { GuildId = guildId });
        Assert.NotNull(Leader.Call(GuildQuestDonate, Gift(Lettuce, 40) with { GuildId = guildId }).Quest.Finished);
    }
}
