/*
 * Plays the life of an account through the server's calls: naming, search, rewards, exchanges,
 * avatars, levels, transfer, deletion and notifications. xUnit builds a new instance for each
 * test, so each has its own server and its own fresh player, _ada. Tests send requests with Call,
 * or with Refused when they expect an error code, and use Arrange to set up player state that
 * would take long to reach by playing.
 */
using Fernhollow.Model.Quests;
using Fernhollow.Server.Core;
using Fernhollow.Server.Quests;

namespace Fernhollow.Server.Tests.Core;

public sealed class AccountTests : IDisposable
{
    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    /// <summary>
    /// Field initialisers run before this body, so the server already exists when the player is
    /// created.
    /// </summary>
    public AccountTests() => _ada = _test.NewPlayer();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void The_first_name_is_free_and_later_ones_cost_more_each_time()
    {
        var config = TestServer.ShippedData.Config;
        _ada.Call(ApiCalls_Player.UpdateUserName, new("Ada_1"));
        Assert.Equal("not_enough_money", _ada.Refused(ApiCalls_Player.UpdateUserName, new("Ada_2")));
        // The player still cannot pay here, so this answer also shows that the characters are
        // checked before the money.
        Assert.Equal("invalid_characters", _ada.Refused(ApiCalls_Player.UpdateUserName, new("Ada\n")));

        var other = _test.NewPlayer();
        Assert.Equal("name_already_taken", other.Refused(ApiCalls_Player.UpdateUserName, new("ADA_1")));
        // Ada was refused this very name above, so a refused rename must not reserve it.
        other.Call(ApiCalls_Player.UpdateUserName, new("Ada_2"));

        _ada.Arrange(player => player.User.Money[CurrencyIds.Premium] = 1000);
        _ada.Call(ApiCalls_Player.UpdateUserName, new("Ada_3"));
        _ada.Call(ApiCalls_Player.UpdateUserName, new("Ada_4"));
        // The first paid rename costs the base price and the second adds the increase. With a base
        // of 100 and an increase of 50 that is 100 + 150 = 250, or twice the base plus one
        // increase. The refused attempts must not have raised the price.
        Assert.Equal(
            1000 - (2 * config.UsernameChangeBasePrice) - config.UsernameChangePriceIncrease,
            _ada.User.Money[CurrencyIds.Premium]);
    }

    /// <summary>
    /// A null error means that the name is accepted. Names that mix scripts in a misleading way
    /// fail on their characters, while look-alikes of a taken or reserved name, such as Admln for
    /// Admin, fail as already taken. The accepted rows matter as much: they keep the rule from
    /// refusing whole scripts or harmless words such as Supporter.
    /// </summary>
    [Theory]
    [InlineData("\u0410dmin", "invalid_characters")]
    [InlineData("\u0391\uFF44\uFF4D\uFF49\uFF4E", "invalid_characters")]
    [InlineData("Admin\u3164", "invalid_characters")]
    [InlineData("\u115F\u1160\uFFA0", "invalid_characters")]
    [InlineData("\uFF21dmin", "name_already_taken")]
    [InlineData("Админ_7", null)]
    [InlineData("Zoë庭師", "invalid_characters")]
    [InlineData("MabelーBot", "invalid_characters")]
    [InlineData("ʌdmin", "invalid_characters")]
    [InlineData("МаЬеӀーВот", "invalid_characters")]
    [InlineData("ᗰᗩᗷᗴᒪᐨᗷ0ᐪ", "invalid_characters")]
    [InlineData("ᗩᗪᗰln", "invalid_characters")]
    [InlineData("Admın", "name_already_taken")]
    [InlineData("Admln", "name_already_taken")]
    [InlineData("Ạdmín", "name_already_taken")]
    [InlineData("հսցօ", "name_already_taken")]
    [InlineData("Zoë_Đỗ", null)]
    [InlineData("庭師さん", null)]
    [InlineData("Support", "name_already_taken")]
    [InlineData("the_Adm1n_2", "name_already_taken")]
    [InlineData("Fernhollow_Post", "name_already_taken")]
    [InlineData("MabelBot", "name_already_taken")]
    [InlineData("MabelBot_2", "name_already_taken")]
    [InlineData("GameMaster", "name_already_taken")]
    [InlineData("AdminFernhollow", "name_already_taken")]
    [InlineData("Admins", "name_already_taken")]
    [InlineData("Mabel", null)]
    [InlineData("FernhollowFan", null)]
    [InlineData("Supporter", null)]
    public void A_name_may_be_of_any_script_but_not_pass_for_another(string name, string? error)
    {
        // Only these two names are registered, so rows such as Support or GameMaster must be
        // refused without any player holding them.
        _test.NewPlayer("Admin");
        _test.NewPlayer("Hugo");

        var rename = ApiCalls_Player.UpdateUserName;
        // The request is sent raw because its outcome differs by row, and the status then decides
        // whether there is a refusal to read.
        var answer = ProtocolClient.Send(_test.Server, rename.Path, _ada.Body(rename, new(name)));

        Assert.Equal(error, answer.Status == System.Net.HttpStatusCode.OK ? null : answer.AsRefusal());
    }

    [Fact]
    public void A_search_follows_renaming_and_deleting() => _ada.Arrange(ada =>
    {
        var players = ada.Session.Players;
        var others = Enumerable.Range(0, 5).Select(_ => players.Create().Player).ToList();
        foreach (var (player, name) in others.Zip(["Rose", "Primrose", "Rosemary", "Roseanne", "Melrose"]))
        {
            players.Rename(player, name);
        }

        // Leaves Rose, Primrose, Thyme and Melrose. Had the index kept old entries, Rosemary or
        // Roseanne would still turn up in the search below.
        players.Rename(others[2], "Thyme");
        players.Delete(others[3]);

        // Case is ignored, and the name that begins with the text comes before those that merely
        // contain it.
        Assert.Equal(["Rose", "Melrose", "Primrose"], players.Search("rOSe", ada, 9).Select(found => found.User.UserName));
        // An empty text matches everyone; the limit of 2 leaves the last two created players that
        // still exist, the latest first.
        Assert.Equal(["Melrose", "Thyme"], players.Search("", ada, 2).Select(found => found.User.UserName));
    });

    [Fact]
    public void A_custom_reward_is_given_once_and_an_exchange_adds_its_bonus()
    {
        var offer = TestServer.ShippedData.Config.CurrencyExchange.Values.First(exchange => exchange.Bonus > 0);
        _ada.Call(ApiCalls_Player.Reward, new(1));
        // The balance equals the reward exactly, which holds only while a new player starts
        // without premium currency.
        Assert.Equal((long?)TestServer.ShippedData.Config.CustomRewards[1].CurrencyAmount, _ada.User.Money[CurrencyIds.Premium]);
        Assert.Equal("already_rewarded", _ada.Refused(ApiCalls_Player.Reward, new(1)));

        // Replacing the whole purse with exactly one price makes the target balance the pure yield
        // and leaves nothing for the second exchange.
        _ada.Arrange(player => player.User.Money = new() { [offer.SourceCurrency] = offer.Price });
        _ada.Call(ApiCalls_Player.CurrencyExchange, new(offer.Id));
        // The bonus is a percentage: 500 with a bonus of 10 gives 500 + 5 * 10 = 550.
        Assert.Equal(offer.TargetAmount + (offer.TargetAmount / 100 * offer.Bonus), _ada.User.Money[offer.TargetCurrency]);
        Assert.Equal("not_enough_money", _ada.Refused(ApiCalls_Player.CurrencyExchange, new(offer.Id)));
    }

    [Fact]
    public void The_bank_makes_a_quests_special_exchange_only_during_that_quest()
    {
        var trigger = TestServer.ShippedData.Config.PremiumOfferTrigger.Values.First(trigger => trigger.CurrencyExchangeId is not null);
        var (id, quest) = (trigger.CurrencyExchangeId!.Value, trigger.QuestIdTrigger!.Value);
        // With money in hand, the refusal that follows can only be about the missing quest.
        _ada.Arrange(player => player.User.Money[CurrencyIds.Premium] = 1000);
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Player.CurrencyExchange, new(id)));

        _ada.Arrange(player => player.Quests.Lines[1] = new Quest { QuestLine = 1, QuestId = quest });
        _ada.Call(ApiCalls_Player.CurrencyExchange, new(id));
    }

    [Fact]
    public void Only_owned_avatars_can_be_worn_and_only_developers_cheat()
    {
        Assert.Equal("avatar_not_owned", _ada.Refused(ApiCalls_Player.EditAvatar, new(77)));
        _ada.Arrange(player => player.Grant(new RewardItem(RewardType.Avatar, 77, 1)));
        _ada.Call(ApiCalls_Player.EditAvatar, new(77));
        // Loading again shows that the choice was stored and not merely answered.
        Assert.Equal(77, _ada.Call(ApiCalls.Load).EquippedAvatar);
        Assert.Equal("not_available", _ada.Refused(ApiCalls_Dev.Cheat, new(5, [], [])));
    }

    [Fact]
    public void One_grant_of_experience_raises_one_level_with_its_rewards_and_the_last_level_is_the_end()
    {
        var config = TestServer.ShippedData.Config;
        // Picks a level that also unlocks a product, so that one step up shows the coins and the
        // product together.
        var unlock = config.ProductUnlocks.Values.First(row => row.Level is not null);
        var level = config.Levels[unlock.Level.GetValueOrDefault()];
        var coins = _ada.User.Money[CurrencyIds.Money];
        _ada.Arrange(player => player.User.Level = level.Level);

        // The surplus stays as experience instead of buying further levels, however many it would
        // cover.
        _ada.Arrange(player => player.AddExperience(level.NeededXp + 1_000_000));
        Assert.Equal((level.Level + 1, 1_000_000), (_ada.User.Level, _ada.User.Experience));
        Assert.Equal(coins + level.RewardCurrenciesAmount[0], _ada.User.Money[CurrencyIds.Money]);
        Assert.Equal((1, unlock.Amount), (_ada.User.Products[unlock.Product].Level, _ada.User.Products[unlock.Product].Amount));

        // The count serves as the last level's number, which relies on levels being numbered from
        // 1 without gaps.
        _ada.Arrange(player => player.User.Level = config.Levels.Count);
        // The million from before is still there, so this grant takes the sum beyond the range of
        // an int; the level must stay put all the same.
        _ada.Arrange(player => player.AddExperience(int.MaxValue));
        Assert.Equal(config.Levels.Count, _ada.User.Level);
    }

    [Fact]
    public void A_transfer_needs_code_and_name_and_locks_the_old_device_out()
    {
        var (receiver, thief) = (_test.NewPlayer(), _test.NewPlayer());
        _ada.Call(ApiCalls_Player.UpdateUserName, new("Ada"));
        thief.Call(ApiCalls_Player.UpdateUserName, new("Eve"));
        var expired = _ada.Call(ApiCalls.GetTransferCode).TransferCode;
        // Two days outlast the code, so it is refused even with the right name.
        _test.Clock.Advance(TimeSpan.FromDays(2));
        Assert.Equal("invalid_transfer_code", receiver.Refused(ApiCalls.TransferUser, new(expired, "Ada")));

        var code = _ada.Call(ApiCalls.GetTransferCode).TransferCode;
        // Eve is a real player's name, but not the one that this code belongs to.
        Assert.Equal("invalid_transfer_code", receiver.Refused(ApiCalls.TransferUser, new(code, "Eve")));
        // Asking for a new code must not revive the expired one.
        Assert.Equal("invalid_transfer_code", receiver.Refused(ApiCalls.TransferUser, new(expired, "Ada")));
        var first = receiver.Call(ApiCalls.TransferUser, new(code, "Ada"));
        // The same device may repeat a transfer whose answer was lost; both answers must carry
        // working credentials.
        var retried = receiver.Call(ApiCalls.TransferUser, new(code, "Ada"));

        // Either answer may be the one that the device keeps.
        Assert.All([first, retried], answer => Assert.Equal(
            "Ada", new ProtocolClient(_test.Server, answer.UserId ?? "", answer.Passphrase ?? "").Call(ApiCalls.Load).UserName));
        Assert.Equal("invalid_credentials", _ada.Refused(ApiCalls.Load, None.Value));
        // A used code answers only the player who used it, and after the 25 hours below not even
        // that one.
        Assert.Equal("invalid_transfer_code", thief.Refused(ApiCalls.TransferUser, new(code, "Ada")));
        _test.Clock.Advance(TimeSpan.FromHours(25));
        Assert.Equal("invalid_transfer_code", receiver.Refused(ApiCalls.TransferUser, new(code, "Ada")));

        // A player may move on, to any device.
        var moved = new ProtocolClient(_test.Server, retried.UserId ?? "", retried.Passphrase ?? "");
        // The account keeps its id through both moves; only the credentials change.
        Assert.Equal(_ada.Id, thief.Call(ApiCalls.TransferUser, new(moved.Call(ApiCalls.GetTransferCode).TransferCode, "Ada")).UserId);
    }

    [Fact]
    public void Deleting_an_account_removes_its_state_and_frees_its_name()
    {
        _ada.Call(ApiCalls_Player.UpdateUserName, new("Ada"));
        _ada.Call(ApiCalls.DeleteUser);

        // Checks the store itself, since the refused login alone would not show that the state is
        // gone.
        Assert.Null(_ada.StoredState());
        Assert.Equal("invalid_credentials", _ada.Refused(ApiCalls.Load, None.Value));
        _test.NewPlayer().Call(ApiCalls_Player.UpdateUserName, new("Ada"));
    }

    [Fact]
    public void A_notification_repeats_until_its_own_player_acknowledges_it()
    {
        _ada.Arrange(player => player.Notify("gifthouse", new GiftHouseNotification(3)));
        var entry = Assert.Single(Waiting());

        // Acknowledging someone else's entry is answered without an error but must remove nothing
        // from Ada's list.
        _test.NewPlayer().Call(ApiCalls_Notification.DeliverNotifications, new(entry.Id));
        Assert.Equal(3, Assert.Single(Waiting()).Amount);

        // An unknown id in the batch must not keep the known one from being removed.
        _ada.Call(ApiCalls_Notification.DeliverNotificationsBatch, new([entry.Id, "unknown"]));
        Assert.Empty(Waiting());

        // Gives an empty array when there are no notifications or none of this kind, so that
        // callers can count without null checks.
        GiftHouseNotification[] Waiting() => _ada.Call(ApiCalls_Notification.LoadNotifications, new(false))
            .Notifications?.GetValueOrDefault("gifthouse")?.ToObject<GiftHouseNotification[]>() ?? [];
    }
}
