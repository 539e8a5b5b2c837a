/*
 * Plays the guild contest: filling the fields of the board, working alongside a guild mate, and
 * collecting the reward once the contest is over. Leader and Member prepare a player with or
 * without goods and helpers, Field and Fill work the board, and EndContest sets a score and lets
 * the contest run out. Other members act straight on the server, so the client learns of their
 * moves at its next poll, and some journeys use the gap before it. A reward can be accepted in the
 * guild hall or arrive as a system message, and the journeys follow it along both ways.
 */
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Guild;
using Fernhollow.Game.Guild.Board;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Journeys.Attractions;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Core;
using Fernhollow.Server.Guild;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Guild;

public class BoardJourneys
{
    /// <summary>
    /// Positions on the board of this contest, matched against FieldId. They hold for contest 661
    /// alone and have to change together with its plan.
    /// </summary>
    private const int Contest = 661, CarrotField = 0, BerryField = 1, DwarfField = 2, BeeField = 3, CoinField = 4;
    private const int DropField = 8, TulipField = 9, SnailField = 11;

    [Theory, BothLayouts]
    public void Fields_are_filled_bought_and_boosted_and_the_end_pays_the_reward(bool landscape)
    {
        using var game = Play.AfterTutorial(Leader, landscape);
        var board = game.EnterRoom<UIGuildContestOverview>("Guild_Contest");
        // The berry field starts out locked and takes its donation after the carrot field has been
        // filled, so the order of the two Fill calls matters.
        Assert.Equal(ContestFieldState.Locked, Field(game, BerryField).FieldState);
        Fill(game, CarrotField);
        Assert.Equal(ContestFieldState.Cooldown, Field(game, CarrotField).FieldState);
        Fill(game, BerryField);
        var coins = game.Coins;
        game.Click(Field(game, CoinField));
        var form = game.Screen<UIDonate>();
        game.Type(game.Find<TextInput>(within: form), "1500");
        game.Click("Donation_DonateButton", form);
        // The form stays open after a partial gift, so the lowered balance can be read from it
        // before leaving.
        game.AssertShows(CurrencyHelper.GetAmountFormated(coins - 1500), form);
        game.LeaveRoom<UIDonate>();
        game.Settle();
        game.AssertShows("1,500/2,000", Field(game, CoinField));
        // Of the 2,000 coins 1,500 are paid, so this gift completes the field with the missing
        // 500.
        Fill(game, CoinField);
        game.AssertShows("110", board);

        // This click opens no form: it buys the field. The tulip field next in line is then too
        // dear, while the second click on the drop field finds the donation form.
        game.Click(Field(game, DropField));
        game.Settle();
        game.Click(Field(game, TulipField));
        game.Screen<UINotEnoughMoney>();
        game.LeaveRoom<UINotEnoughMoney>();
        game.Click(Field(game, DropField));
        game.Type(game.Find<TextInput>(within: game.Screen<UIDonate>()), "2");
        game.Wait(3);
        game.Snapshot(nameof(UIDonate));
        game.Click("Donation_DonateButton", game.Screen<UIDonate>());
        game.LeaveRoom<UIDonate>();
        game.Settle();
        game.AssertShows("2/5", Field(game, DropField));

        game.PickDwarf(Field(game, DwarfField), 1);
        game.Click(Field(game, SnailField));
        game.Click(game.Find<SnailHouseEntry>(within: game.Screen<UISnailHouse>()).SelectButton);
        game.WaitUntilClosed<UISnailHouse>();
        game.Snapshot(nameof(UIGuildContestOverview));
        game.Click(Field(game, BeeField));
        game.Click(game.Find<HelperHouseEntry>(within: game.Screen<UIBeeHouse>()).SelectButton);
        game.WaitUntilClosed<UIBeeHouse>();
        // A click on a field where a helper is at work asks whether to finish it at once; agreeing
        // puts it into cooldown straight away.
        game.Click(Field(game, DwarfField));
        game.Confirm("yes");
        Assert.Equal(ContestFieldState.Cooldown, Field(game, DwarfField).FieldState);
        game.ClickText("Guild_Quest_Donator", board);
        game.AssertShows("190", game.Screen<UIGuildContestDonations>());
        game.Snapshot(nameof(UIGuildContestDonations));

        // The last login is moved to the day of the return, so the week that lets the contest end
        // does not count as an absence.
        game.Restart(player => player.User.LastLogin = player.Now.AddDays(7), away: TimeSpan.FromDays(7));
        // Read anew, because the donations before the restart have lowered the balance and only
        // the reward is to be measured.
        coins = game.Coins;
        Assert.True(game.EnterTown().Building(FeatureType.Guild).Marker.Active);
        game.Visit(FeatureType.Guild);
        game.Screen<UIRewardPopup>();
        game.Snapshot("UIRewardPopup-contest");
        game.ClickText("wheeloffortune_acceptitem", game.Screen<UIRewardPopup>());
        game.WaitUntilClosed<UIRewardPopup>();
        game.Settle();
        Assert.Equal((coins + 2500, false), (game.Coins, GuildManager.HasContestReward));
    }

    [Fact]
    public void A_field_that_a_mate_has_filled_takes_nothing_and_a_helper_sent_home_is_free_again()
    {
        using var game = Play.AfterTutorial(Leader);
        var (ann, guildId) = (game.GuildMate("Ann"), SubModule_Guild.Instance.OwnGuild.Id);
        // Ann takes over the guild, since she will later send home a dwarf that belongs to the
        // player.
        game.OnServer(player => player.MemberOf(null).HandOver(player.Session.Players.Known(ann.Id)));
        ann.Arrange(player => player.Grant(new RewardItem(RewardType.Product, 1, 50), new RewardItem(RewardType.Bee, 1, 1)));
        ann.Call(ApiCalls_Guild.GuildContestBeePlace, new(guildId, Contest, 1, BeeField));
        // The client hears of Ann's bee through the poll. Opened earlier, the board would still
        // offer the field as free.
        game.WaitForPoll();
        game.EnterRoom<UIGuildContestOverview>("Guild_Contest");
        game.Click(Field(game, BeeField));
        game.ClickText("okay", game.Screen<UIInfoPopup>());
        game.WaitUntilClosed<UIInfoPopup>();
        game.PickDwarf(Field(game, DwarfField), 1);
        game.Settle();

        ann.Call(ApiCalls_Guild.GuildContestDwarfRemove, new(guildId, Contest, DwarfField));
        // No poll is awaited after this, on purpose: the player's board still shows the carrot
        // field as open, and the donation that follows has to be refused by the server.
        ann.Call(ApiCalls_Guild.GuildContestDonate, new(guildId, Contest, 50, "product", CarrotField));
        var carrots = game.Stock(1);
        Fill(game, CarrotField);
        game.DismissError();
        game.WaitForPoll();

        // The refused gift must leave the carrots untouched, although the client had already sent
        // it off, and the poll must bring in the field that Ann has filled.
        Assert.Equal((carrots, ContestFieldState.Cooldown), (game.Stock(1), Field(game, CarrotField).FieldState));
        Assert.False(Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(1)!.IsInUse);
    }

    [Theory, BothLayouts]
    public void The_highest_reward_brings_helpers_and_the_guilds_rank_raises_its_currencies(bool landscape)
    {
        using var game = Play.AfterTutorial(Member, landscape);
        game.Open<UIGuildContestHighscores>();
        game.Settle();
        game.AssertShows(Play.PlayerName, game.Screen<UIGuildContestHighscores>());
        game.Snapshot(nameof(UIGuildContestHighscores));

        EndContest(game, score: 10_000);
        game.Visit(FeatureType.Guild);
        var reward = game.Screen<UIRewardPopup>();
        var coins = game.Coins;
        game.Snapshot("UIRewardPopup-contest-highest");
        game.ClickText("wheeloffortune_acceptitem", reward);
        game.WaitUntilClosed<UIRewardPopup>();
        game.Settle();

        Assert.Equal(coins + 105_000, game.Coins);
        Assert.NotNull(Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(2));
    }

    [Fact]
    public void A_reward_that_does_not_fit_leads_to_the_storage_and_keeps_waiting()
    {
        // The first tier of the plan is made to pay 100,000 of product 1, far more than the
        // storage holds. The score of 100 set below reaches just this tier.
        using var game = Play.AfterTutorial(Member, data: data => data.With(
            "guild/GuildContestPlan", plan => plan["Tiers"]![0]!["Reward"]!["Products"] = new JObject { ["1"] = 100_000 }));
        EndContest(game, score: 100);
        game.Visit(FeatureType.Guild);
        game.ClickText("ok", game.Screen<UIRewardPopup>());
        game.Screen<UIProductSelection>();
        game.WaitUntilClosed<UIGuildOverview>();
        game.LeaveRoom<UIProductSelection>();

        // The second visit shows that the refused reward was not used up: it is offered again,
        // with the same hint about the storage.
        game.Visit(FeatureType.Guild);
        game.AssertShows("not_enough_storage".Translate(), game.Screen<UIRewardPopup>());
    }

    [Theory, BothLayouts]
    public void A_member_thrown_out_before_collecting_finds_the_reward_in_the_post(bool landscape)
    {
        using var game = Play.AfterTutorial(Member, landscape);
        var ann = game.GuildMate("Ann");
        game.WaitForPoll();
        EndContest(game, score: 600);
        var coins = game.Coins;
        game.OnServer(player =>
        {
            var guild = player.MemberOf(null);
            // The player founded the guild and leads it, so Ann gets the lead before he is
            // dismissed.
            guild.HandOver(player.Session.Players.Known(ann.Id));
            guild.Dismiss(player);
        });
        game.WaitForPoll();

        game.Click(game.RowOf(Conversation.System, game.OpenFriends(UIFriends.MessengerTab).Users).ExpandButton);
        game.AssertShows("12,000", game.Chat());
        game.Snapshot("UIChat-contest-reward");
        // The coins were read before the dismissal, so the full 12,000 must have been credited
        // without a visit to the guild hall.
        Assert.Equal(coins + 12_000, game.Coins);
    }

    [Theory, BothLayouts]
    public void A_reward_on_offer_as_the_next_contest_begins_comes_as_a_message_instead(bool landscape)
    {
        using var game = Play.AfterTutorial(Member, landscape);
        EndContest(game, score: 10_000);
        // Stops one minute short of the next contest. The popup is opened in that minute, and the
        // step below then lets the contest begin while the reward is still on show.
        game.Restart(away: GuildManager.GetNextGuildContest()!.Start!.Value - Time.UtcNow - TimeSpan.FromMinutes(1));
        game.Visit(FeatureType.Guild);
        var (reward, coins) = (game.Screen<UIRewardPopup>(), game.Coins);
        game.Step(TimeSpan.FromMinutes(1));
        game.WaitForPoll();
        Assert.False(SubModule_Guild.Instance.ContestRewardsAvailable);
        // The popup is out of date by now. Accepting must end in an error and not pay a second
        // time, since the reward has already gone out as a message.
        game.ClickText("wheeloffortune_acceptitem", reward);
        game.AssertShows("guildcontest_no_reward".Translate(), game.Screen<UIError>());
        game.DismissError();
        game.LeaveRoom<UIGuildOverview>();
        game.LeaveTown();

        // Choosing a team for the snail production asks for it too.
        Submodule_MonsterPlants.Instance.GetSingingDwarfOverview();
        game.Click(game.RowOf(Conversation.System, game.OpenFriends(UIFriends.MessengerTab).Users).ExpandButton);
        game.AssertShows("5 Tilda", game.Chat());
        game.Snapshot("UIChat-contest-reward-highest");
        Assert.Equal((coins + 105_000, 5), (game.Coins, Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(2)!.Amount));
    }

    [Fact]
    public void A_player_without_helpers_is_told_where_to_get_them()
    {
        using var game = Play.AfterTutorial(Member);
        game.EnterRoom<UIGuildContestOverview>("Guild_Contest");
        Try<UISingingDwarfHouse>(DwarfField, "monster plant house");
        Try<UIBeeHouse>(BeeField, "bee garden");
        Try<UISnailHouse>(SnailField, "snail races");

        // The house of each kind of helper opens even when it is empty, and its text has to name
        // the place where such helpers are found.
        void Try<THouse>(int position, string source) where THouse : Game.Ui.Screens.Screen
        {
            game.Click(Field(game, position));
            Assert.Contains(game.ShownTexts(game.Screen<THouse>()), text => text.Contains(source));
            game.LeaveRoom<THouse>();
        }
    }

    /// <summary>
    /// Needs a player who belongs to a guild. The state is written on the server first and the
    /// restart follows, so that the client loads a contest that is already over.
    /// </summary>
    private static void EndContest(Play game, int score)
    {
        game.OnServer(player =>
        {
            var guild = player.MemberOf(null);
            // The score goes to the board and also to the record's contest points, so that the two
            // agree as they would after real play.
            guild.Amend(charter => (charter.Board, charter.Record.ContestPoints) = (new() { ContestId = Contest, Score = score }, score));
            // The deadline makes the server close the contest when its end passes. That end has to
            // lie within the seven days of the restart below, or no reward would be waiting.
            player.Session.Deadlines.Set("guild contest", guild.Id, player.Config.GuildContests[Contest].End!.Value);
        });
        game.Restart(player => player.User.LastLogin = player.Now.AddDays(7), away: TimeSpan.FromDays(7));
    }

    private static void Member(Player player)
    {
        player.ReachGuildHall();
        player.FoundGuild();
    }

    /// <summary>
    /// Equips the player for the whole board: a racer, a bee and premium currency, besides goods
    /// and drops to donate and a guild with money in its chest.
    /// </summary>
    private static void Leader(Player player)
    {
        player.Prosper();
        player.KnowAllLessons();
        player.OwnRacers(1);
        player.Grant(new RewardItem(RewardType.Bee, 1, 1), new RewardItem(RewardType.Currency, CurrencyIds.Premium, 20));
        // Sets both stocks to 60 whatever was there before. The carrot field asks for no more than
        // 50, as Ann's gift of that size fills it.
        player.Stock.Entry(1).Amount = player.Stock.Entry(4).Amount = 60;
        player.Stock.AddDrops(productId: 1, 3, dropType: 1);
        player.FoundGuild().Deposit(player, CurrencyIds.Premium, 15);
    }

    /// <summary>
    /// Searches afresh at every call, so the answer stays right after a poll or a restart has
    /// rebuilt the board.
    /// </summary>
    private static GuildContestFieldButton Field(Play game, int position) =>
        game.Find<GuildContestFieldButton>(field => field.FieldId == position);

    private static void Fill(Play game, int position)
    {
        game.Click(Field(game, position));
        // Far more than a field asks for, so that one gift completes it whatever is still missing.
        game.Type(game.Find<TextInput>(within: game.Screen<UIDonate>()), "99999");
        game.Click("Donation_DonateButton", game.Screen<UIDonate>());
        game.WaitUntilClosed<UIDonate>();
        // The form closes before the board is up to date, so the answer is awaited here and
        // callers can check the field's state or an error directly.
        game.Settle();
    }
}
