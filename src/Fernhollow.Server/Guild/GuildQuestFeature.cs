/*
 * Answers the game's requests about a guild's quest: loading it, listing its donors, confirming
 * its start, giving products and collecting a reward. All but collecting go through MemberOf,
 * which refuses outsiders; Collect needs only the player's own GuildEarnings. In Donate, OpenQuest
 * finds the quest and checks the donor, Charge takes the products or the premium price, and only
 * then does the gift count, which may finish the quest. GuildEarnings also remembers the last
 * donation, on which a paid repeat depends.
 */
using System.Globalization;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Content;
using static Fernhollow.Model.Guild.ApiCalls_Guild;

namespace Fernhollow.Server.Guild;

/// <summary>Giving to the guild's quest, and collecting one's share of its reward.</summary>
internal sealed class GuildQuestFeature : ServerFeature, IOwner, IDataRules
{
    private const string MovedOn = "guild_quest_moved_on";

    public override void Map(Routes routes)
    {
        routes.Map(GuildQuestLoad, Load);
        routes.Map(GuildMemberDonations, (player, request) => new(player.MemberOf(request.GuildId).Donors));
        routes.Map(GuildQuestStart, Start);
        routes.Map(GuildQuestDonate, Donate);
        routes.Map(GuildCollectReward, Collect);
    }

    /// <summary>
    /// The slots go to the guild the player is in when the reward is given; without a guild they
    /// lapse.
    /// </summary>
    public void Claim(Owners owners) =>
        owners.Reward(RewardType.GuildMemberSlots, (player, reward) => player.OwnGuild?.AddMemberSlots(reward.Amount));

    /// <summary>
    /// Distinct ids are counted against the amounts, so products [5, 5] with amounts [3, 4] are
    /// rejected: one id faces two amounts.
    /// </summary>
    public void Check(DataCheck check, FernConfigData config) => check.Gives(
        DataCheck.Rows(config.GuildQuests)
            .NamesAll(config.Products, quest => quest.Products)
            .Each(quest => quest.Id > 0 && quest.RandomQuestText is not null, "it needs an id above 0 and a text")
            .Each(quest => quest.Products.Distinct().Count() == quest.ProductsAmount.Length, "each product needs one amount")
            .Each(quest => quest.Products is not [] && quest.ProductsAmount.All(amount => amount > 0), "it needs nothing")
            .Each(quest => quest.RewardCurrencies.Distinct().Count() == quest.RewardCurrenciesAmount.Length, "its lists differ in length")
            .Each(quest => quest.RewardGuildMemberSlots is null or 1, "it may give only one member slot"),
        quest => quest.Rewards(quest.Share(1)));

    // A full inbox may have dropped the word of a share.
    public override void OnPlayerLoading(Player player)
    {
        // Retracting first keeps a notice that still waits from being doubled, as TellOfGuild does
        // not replace earlier word of a quest reward.
        player.ForgetGuildEvents(name => name == GuildEvents.QuestReward);
        foreach (var questId in player.State<GuildEarnings>().Shares.Keys)
        {
            player.TellOfGuild(new() { Name = GuildEvents.QuestReward, QuestId = $"{questId}" });
        }
    }

    // The game loads the donors along with it, and would count a gift again that it heard of later.
    private static GuildLoadQuestResponseData Load(Player player, GuildIdData request)
    {
        player.ForgetGuildEvents(name => name == GuildEvents.QuestDonation);
        return new(player.MemberOf(request.GuildId).Quest);
    }

    // The quest whose turn it is runs already, and no other may.
    private static GuildStartQuestResponseData Start(Player player, GuildStartQuestData request) =>
        player.MemberOf(request.GuildId, MemberRight.start_quests).Quest is { } quest && $"{quest.ConfigId}" == request.QuestId
            ? new(quest)
            : throw new Refusal(MovedOn);

    private static GuildDonationQuestResponseData Donate(Player player, GuildDonateQuestData request)
    {
        var guild = player.MemberOf(request.GuildId);
        Refuse.If(request.Amount is < 1 or > int.MaxValue, Errors.InvalidAmount);
        Refuse.Unless(request.ItemType == GuildQuestRules.Products, Errors.InvalidRequest);
        var quest = OpenQuest(guild, player);
        var row = player.Config.GuildQuests[quest.ConfigId];

        // Another member may just have met the goal, or finished the whole quest.
        var lacking = row.Needs().Find(need => need.Id == request.ItemId).Amount - quest.Progress.GetValueOrDefault(request.ItemId);
        Refuse.If(lacking <= 0, MovedOn);

        var percent = 100 + BoostPercentage(guild, player);
        // Rounds up to the fewest units whose boosted worth covers what is lacking. With 10
        // lacking at 125 percent, (1000 + 124) / 125 gives 8 units, which count as 10.
        var useful = (lacking * 100L + percent - 1) / percent;
        var isRepeat = request.IsDuplicate || request.IsTriple;
        // A triple adds twice the first gift and a duplicate adds it once more, neither going
        // beyond what is useful.
        var units = (int)Math.Min(request.IsTriple ? 2 * request.Amount : request.Amount, useful);
        // Charge refuses by throwing, so it has to come before anything is counted.
        Charge(player, request, quest.ConfigId, isRepeat, units);

        // The donor's score follows the units given, without the boost that the quest's progress
        // gets.
        var worth = units * player.Config.Products[request.ItemId].DonationScore;
        guild.CountDonation(player, worth);
        player.Count(Deed.GuildDonationScore, worth);
        // Rounding up can overshoot, hence the cap: with 1 lacking at 250 percent, one unit would
        // count as 2.
        guild.AddToQuest(quest, player, request.ItemId, (int)Math.Min((long)units * percent / 100, lacking));

        // What the donor has not fetched yet would undo the quest of this answer.
        player.ForgetGuildEvents(name => name == GuildEvents.QuestDonation);
        if (row.Needs().TrueForAll(need => quest.Progress[need.Id] >= need.Amount))
        {
            quest.Finished = player.Now;
            guild.FinishQuest(row, player);
        }

        // The first value is what was offered but not taken: of 20 offered where 8 are useful, 12
        // stay in stock. A repeat takes nothing from stock, so it reports 0.
        return new(isRepeat ? 0 : (int)request.Amount - units, quest, quest.Finished is null ? null : guild.Quest?.ConfigId);
    }

    private static GuildQuestData OpenQuest(StoredGuild guild, Player player)
    {
        var quest = guild.Quest ?? throw new Refusal(MovedOn);
        var seat = guild.SeatOf(player.Id);
        if (!player.User.IsInternal)
        {
            Refuse.If(quest.WaitsForMembers(guild.Seats.Count), "guild_quest_blocker");
            Refuse.If(quest.ShutsOut(seat.Joined, seat.IsLeader, player.Config.GuildQuests.Keys.Min()), "Guild_Quest_NewMember");
        }

        return quest;
    }

    private static int BoostPercentage(StoredGuild guild, Player player) => player.Config.GuildQuestBoosts.Values
        .FirstOrDefault(boost => boost.Level == guild.Charter.Record.BoostLevel(player.Now))?.BoostPercentage ?? 0;

    // Only the donation just made can be counted again, and only once.
    private static void Charge(Player player, GuildDonateQuestData request, int questId, bool isRepeat, int units)
    {
        var earnings = player.State<GuildEarnings>();
        if (isRepeat)
        {
            // The stored request has both flags off, so they are cleared here before the two are
            // compared by value. After a repeat the stored request is null, which no request
            // equals.
            Refuse.Unless(earnings.LastDonation == request with { IsDuplicate = false, IsTriple = false }, Errors.InvalidRequest);
            Refuse.Unless(earnings.LastDonationQuest == questId, MovedOn);
            player.Wallet.Pay(CurrencyIds.Premium, GuildQuestRules.PriceOfRepeat(request.IsTriple));
        }
        else
        {
            // The whole amount offered must be in stock, although only the useful units are taken.
            Refuse.If(player.Stock[request.ItemId] < request.Amount, Errors.NotEnoughProducts);
            player.Stock.Take(request.ItemId, units);
        }

        (earnings.LastDonation, earnings.LastDonationQuest) = (isRepeat ? null : request, questId);
    }

    // A share is the player's own, also after they have left the guild.
    private static GuildQuestShare Collect(Player player, GuildQuestCollectRewardData request)
    {
        Refuse.Unless(int.TryParse(request.QuestId, CultureInfo.InvariantCulture, out var questId), Errors.InvalidRequest);
        // Removing the share keeps it from being paid twice: a second request finds none, grants
        // nothing and is answered with a null share. An empty share is removed too, but does not
        // count as a quest.
        if (player.State<GuildEarnings>().Shares.Remove(questId, out var share) && share.Count > 0)
        {
            player.Grant(share.Select(pay => new RewardItem(RewardType.Currency, pay.Key, pay.Value)));
            player.Count(Deed.GuildQuests);
        }

        return new(share);
    }
}
