/*
 * Plays through the guild package that is paid for in the store and gives gems to the buyer and to
 * the guild mates. The journeys start from Leading, which founds a guild and moves the first offer
 * season to a chosen month; by the expected results, month 5 is in season and month 2 is not. The
 * player's own purchase goes through the shop, while a mate's is booked straight on the server and
 * reaches the game by a poll or a restart.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Guild.Gifts;
using Fernhollow.Game.Guild.Talk;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Journeys.Premium;
using Fernhollow.Server.Premium;

namespace Fernhollow.Journeys.Guild;

public class FriendPackageJourneys
{
    private const string OfferId = "0ffe40000000000016000051";

    [Theory, BothLayouts]
    public void The_package_counts_its_stock_down_and_gives_to_the_mates(bool landscape)
    {
        using var game = Leading(landscape, month: 5);
        var ann = game.GuildMate("Ann");
        var (own, hers) = (game.Premium, ann.User.Money[CurrencyIds.Premium]);
        var card = game.Find<GuildMemberCurrencyOffer>(within: OpenShop(game));
        game.AssertShows("Still available: 3", card);
        game.Snapshot("UIPremiumShop-friends");
        game.Click(card.BuyButton);
        var popup = game.Screen<UIGuildMemberCurrencyPopup>();
        game.Snapshot(nameof(UIGuildMemberCurrencyPopup));

        game.Click("Buy", popup);
        game.PayInStore();
        game.WaitUntil(() => game.ShownTexts(popup).Contains("Still available: 2"), seconds: 20);
        game.WaitForPoll();
        // Both purses were read before the purchase, so the sums show the gain alone: 250 gems for
        // the buyer and 20 for the mate. The poll above comes first so that the game's own count
        // is up to date.
        Assert.Equal((own + 250, hers + 20), (game.Premium, ann.User.Money[CurrencyIds.Premium]));
    }

    [Fact]
    public void A_mates_gift_is_booked_once_whether_the_game_runs_or_not_and_out_of_season_nothing_is_sold()
    {
        using var game = Leading(landscape: true, month: 2);
        var (ann, gems) = (game.GuildMate("Ann"), game.Premium);
        ann.Arrange(player => player.Offers.BookPaid(OfferId));
        game.WaitForPoll();
        // The second gift is booked during the restart, the first while the game was running. Each
        // brings 20 gems, so 40 in all proves that neither is missed and neither is counted again
        // by the later poll.
        game.Restart(player => player.Session.Players.Known(ann.Id).Offers.BookPaid(OfferId));
        game.WaitForPoll();
        Assert.Equal(gems + 40, game.Premium);

        Assert.Empty(game.FindAll<GuildMemberCurrencyOffer>(OpenShop(game)));
        game.LeaveRoom<UIPremiumShop>();
        Assert.Contains(game.ShownTexts(game.EnterRoom<UIGuildChat>("Guild_Chat")), text => text.Contains("Ann gives every member 20"));
    }

    [Theory, InlineData(5, true), InlineData(2, false)]
    public void A_level_up_holds_the_package_out_in_its_season_only(int month, bool isOffered)
    {
        using var game = Leading(landscape: true, month);
        var needed = (int)ConfigManager.Config.Levels[game.User.Level].NeededXp;
        game.OnServer(player => player.AddExperience(needed));
        // The game gets the same experience as the server did, or the two would disagree about the
        // level.
        PlayerManager.Instance.AddXp(needed);
        game.WaitUntil(() => game.Shows("Button_LevelUp".Translate()));
        game.Wait(1.5);
        game.ClickText("Button_LevelUp");
        game.Wait(10);

        Assert.Equal(isOffered, game.IsOpen<UIGuildMemberCurrencyPopup>());
    }

    private static UIPremiumShop OpenShop(Play game)
    {
        UIPremiumShop.Open(UIPremiumShop.PaymentTab);
        return game.Screen<UIPremiumShop>();
    }

    private static Play Leading(bool landscape, int month) => Play.AfterTutorial(
        player =>
        {
            player.ReachGuildHall();
            player.FoundGuild();
        },
        landscape,
        data: data => data.With("guild/OfferSeasons", plan => (plan["Seasons"]![0]!["Month"], plan["Seasons"]![0]!["Day"]) = (month, 1)));
}
