/*
 * Follows the first guild quest from the donations to the chest, with the player and two mates in
 * the guild. The player gives through the screens, while a mate gives by a direct call to the
 * server, of which the game hears only with a poll or when it asks. Several journeys use that gap
 * to let a mate finish a goal before the game knows. Collect then empties the chest, and the coins
 * show the share: 350 of the 700, as two members gave and Bob did not.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Config.Display;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Guild;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.Guild.Quests;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Guild;
using Fernhollow.Server.Testing.Protocol;

namespace Fernhollow.Journeys.Guild;

/// <summary>The first quest asks for 60 carrots and 40 lettuces, and pays 700 coins.</summary>
public class GuildQuestJourneys
{
    /// <summary>
    /// The first two are product ids; the others are the stock of each product and the gems that
    /// the player starts with.
    /// </summary>
    private const int Carrot = 1, Lettuce = 2, Owned = 100, Gems = 10;

    [Theory, BothLayouts]
    public void A_doubled_donation_and_a_mates_help_finish_the_quest_and_the_chest_pays_the_share(bool landscape)
    {
        using var game = Leading(landscape);
        var quest = game.EnterRoom<UIGuildActiveQuest>("Guild_Quest");
        game.AssertShows("guild_quest_blocker".Translate(), quest);
        // The mates are admitted only here, so the blocker above was checked while the player was
        // still alone in the guild.
        Give(Mates(game), Lettuce, 40);
        game.WaitForPoll();
        game.AssertShows("40/40", quest);
        game.Snapshot(nameof(UIGuildActiveQuest));

        var coins = game.Coins;
        var donation = game.GiveToQuest(Carrot, 7);
        game.Snapshot("UIGuildQuestDonation-doubling");
        game.Click("Double", donation);
        game.WaitUntil(() => game.CanClick(game.Find<TextInput>(within: donation)));
        game.AssertShows("14 / 60", donation);
        // Doubling costs one gem and no further carrots: 7 leave the stock, but the goal counts
        // 14.
        Assert.Equal((Owned - 7, Gems - 1), (game.Stock(Carrot), game.Premium));
        // This amount is typed but not given, as the screen is closed without a donation. The
        // stock at the end would show it otherwise.
        game.Type(game.Find<TextInput>(within: donation), "30");
        game.Snapshot(nameof(UIGuildQuestDonation));
        game.LeaveRoom<UIGuildQuestDonation>();
        game.ClickText("Guild_Quest_Rewards", quest);
        game.Snapshot("UIGuildActiveQuest-rewards");
        game.ClickText("Guild_Quest_Donator", quest);
        game.AssertShows("Ann", quest);
        game.Snapshot("UIGuildActiveQuest-donors");
        game.ClickText("Guild_Quest_Goals", quest);

        // Far more than the goal lacks or the player owns. After the doubled 14 the goal lacks 60
        // - 14 = 46, and only these are taken, which makes 7 + 46 = 53 carrots in all.
        game.GiveToQuest(Carrot, 999);
        var chest = game.Screen<UIGuildRewards>(seconds: 10);
        game.WaitUntil(() => game.FindAll<RewardEntry>(chest).Count == 3, seconds: 10);
        game.Wait(1);
        game.Snapshot(nameof(UIGuildRewards));
        Collect(game);
        game.WaitForPoll();
        // The poll also tells of the finished quest, and must not bring the chest a second time.
        Assert.False(game.IsOpen<UIGuildRewards>());
        Assert.Equal((Owned - 53, coins + 350, 50), (game.Stock(Carrot), game.Coins, SubModule_Guild.Instance.OwnGuild.Experience));
        game.AssertShows("The School Picnic", game.EnterRoom<UIGuildActiveQuest>("Guild_Quest"));
    }

    /// <summary>
    /// The donation screen is closed as soon as the gift is answered, so the chest must not depend
    /// on that screen staying open. Collect fails if no chest comes.
    /// </summary>
    [Fact]
    public void Closing_the_finishing_donation_early_still_brings_the_chest()
    {
        using var game = Leading();
        Give(Mates(game), Lettuce, 40);
        game.WaitForPoll();
        game.EnterRoom<UIGuildActiveQuest>("Guild_Quest");
        game.GiveToQuest(Carrot, 60);
        game.LeaveRoom<UIGuildQuestDonation>();

        Collect(game);
        game.AssertShows("0 %", game.Screen<UIGuildOverview>());
    }

    [Fact]
    public void Whoever_is_beaten_to_the_last_goal_keeps_the_goods_and_gets_their_share()
    {
        using var game = Leading();
        var ann = Mates(game);
        game.WaitForPoll();
        game.EnterRoom<UIGuildActiveQuest>("Guild_Quest");
        game.GiveToQuest(Lettuce, 40);
        game.WaitUntilClosed<UIGuildQuestDonation>();

        // The donation is opened and filled in before Ann gives, so that the game still takes the
        // goal for open. Her 60 carrots finish it on the server, and the player's own 60 are then
        // refused with an error.
        game.Click(game.Find<ProductButtonGuildQuest>(goal => goal.ProductId == Carrot));
        var donation = game.Screen<UIGuildQuestDonation>();
        game.Type(game.Find<TextInput>(within: donation), "60");
        Give(ann, Carrot, 60);
        game.Click("Donation_DonateButton", donation);
        game.DismissError();
        game.WaitUntilClosed<UIGuildQuestDonation>();
        game.AssertShows("The School Picnic", game.Screen<UIGuildActiveQuest>());

        // Read before the poll, because the chest comes with it. The next quest is shown already,
        // but the share is still to be paid.
        var coins = game.Coins;
        game.WaitForPoll();
        Collect(game);
        // All carrots are still there, and the 40 lettuces given earlier earn the share of 350.
        Assert.Equal((Owned, coins + 350, 2), (game.Stock(Carrot), game.Coins, SubModule_Guild.Instance.GuildQuestConfigId));
    }

    [Fact]
    public void A_mate_who_was_quicker_is_counted_once_among_the_donors()
    {
        using var game = Leading();
        var ann = Mates(game);
        game.WaitForPoll();
        game.EnterRoom<UIGuildActiveQuest>("Guild_Quest");
        Give(ann, Lettuce, 40);
        game.GiveToQuest(Lettuce, 40);
        game.DismissError();

        // Loaded before the poll tells of it.
        Give(ann, Carrot, 5);
        // Asks for the donors at once, so that the 5 carrots are known before the poll reports
        // them again. The sum must stay at 40 + 5 = 45, in a single entry for Ann.
        SubModule_Guild.Instance.LoadMemberDonations();
        game.Settle();
        game.WaitForPoll();

        Assert.Equal([new(ann.Id, 45)], SubModule_Guild.Instance.GuildMembersDonation);
    }

    [Fact]
    public void A_goal_that_the_player_cannot_grow_says_where_it_is_unlocked()
    {
        using var game = Leading();
        Mates(game);
        game.WaitForPoll();
        // Setting the last finished quest moves the guild on to one with a goal out of the
        // player's reach. After 15 that goal is unlocked by a quest, whose name is shown; after 23
        // it is unlocked by a level.
        game.Restart(player => player.MemberOf(null).Amend(charter => charter.Quests = new() { LastFinished = 15 }));
        game.EnterRoom<UIGuildActiveQuest>("Guild_Quest");
        game.Click(game.Find<ProductButtonGuildQuest>(goal => goal.ProductId == 201));
        game.AssertShows(ConfigManager.Config.Quests[3505].QuestName);

        game.Restart(player => player.MemberOf(null).Amend(charter => charter.Quests = new() { LastFinished = 23 }));
        game.EnterRoom<UIGuildActiveQuest>("Guild_Quest");
        game.Click(game.Find<ProductButtonGuildQuest>(goal => goal.ProductId == 107));
        game.AssertShows("Level 22");
        Assert.False(game.IsOpen<UIGuildQuestDonation>());
    }

    [Fact]
    public void A_donor_whose_guild_ends_before_the_poll_gets_the_share_and_no_error()
    {
        using var game = Leading();
        var ann = Mates(game);
        // Ann has to lead the guild, as she deletes it further down.
        game.OnServer(player => player.MemberOf(null).HandOver(player.Session.Players.Known(ann.Id)));
        game.WaitForPoll();
        game.EnterRoom<UIGuildActiveQuest>("Guild_Quest");
        game.GiveToQuest(Lettuce, 40);
        game.WaitUntilClosed<UIGuildQuestDonation>();

        var (coins, guildId) = (game.Coins, SubModule_Guild.Instance.OwnGuild.Id);
        // The last goal, a chat line and the end of the guild all happen before one poll, so the
        // game hears of them together. The guild's id was read beforehand, while the game still
        // had a guild.
        Give(ann, Carrot, 60);
        ann.Call(ApiCalls_Guild.GuildChatSend, new("Goodbye", guildId));
        ann.Call(ApiCalls_Guild.GuildDelete, new(guildId));
        game.WaitForPoll();
        Assert.False(game.IsOpen<UIError>());
        game.Screen<UIGuildRewards>();
        // Closing all popups must not cost the player the share: Collect still has to find the
        // chest afterwards.
        GameManager.PopUpModule.CloseAllPopups();
        game.Wait(1);
        Collect(game);

        Assert.Equal(coins + 350, game.Coins);
    }

    private static Play Leading(bool landscape = true) => Play.AfterTutorial(
        player =>
        {
            player.ReachGuildHall();
            player.FoundGuild();
            player.User.Money[CurrencyIds.Premium] = Gems;
            player.Stock.Entry(Carrot).Amount = player.Stock.Entry(Lettuce).Amount = Owned;
        },
        landscape);

    /// <summary>
    /// Bob never gives anything. He is there so that the guild has three members but at most two
    /// donors, which tells a share by donors from a share by members.
    /// </summary>
    private static ProtocolClient Mates(Play game)
    {
        game.GuildMate("Bob");
        return game.GuildMate("Ann");
    }

    /// <summary>
    /// The goods are put into the mate's stock first, so that there is something to give. The
    /// guild's id is taken from the running game, so this works only while the game still has its
    /// guild.
    /// </summary>
    private static void Give(ProtocolClient mate, int product, int amount)
    {
        mate.Arrange(player => player.Stock.Add(product, amount));
        mate.Call(ApiCalls_Guild.GuildQuestDonate, new("products", product, amount, SubModule_Guild.Instance.OwnGuild.Id, false, false));
    }

    private static void Collect(Play game)
    {
        game.ClickText("Button_LevelUp", game.Screen<UIGuildRewards>());
        game.WaitUntilClosed<UIGuildRewards>();
        game.Settle();
    }
}
