/*
 * Tests the gift house, where premium currency is earned by codes, logins, videos, invitations and
 * gifts from friends. Each test starts at the same level, acts on the house's buttons and compares
 * the balance read by Gems with one taken earlier. Redeem and Acknowledge cover the repeated
 * steps; Redeem leaves whatever the code brings up on screen, so the caller must deal with it
 * before going on.
 */
using Fernhollow.Game.Attractions.Gifts;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Services.CrossPromotion;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Journeys.Services;
using Fernhollow.Model.Attractions;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Community.People;

namespace Fernhollow.Journeys.Attractions;

public class GiftHouseJourneys
{
    /// <summary>
    /// Gift is the premium currency that one present adds to the receiver's balance.
    /// </summary>
    private const int Level = 19, Gift = 2;

    [Theory, BothLayouts]
    public void A_code_a_week_of_logins_a_set_of_videos_and_an_invitation_each_pay(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                // Both counters are set one step short of their reward, so this login and a single
                // video are enough to be paid.
                var progress = player.State<GiftHouseState>().Progress;
                (player.User.Level, progress.LoginProgress, progress.VideoProgress) = (Level, 6, 4);
            },
            landscape);
        var config = ConfigManager.Config;
        var gems = Gems(game);
        var house = game.Visit<UIGiftHouse>(FeatureType.GiftHouse);
        game.Snapshot(nameof(UIGiftHouse));

        // The stray space and lower case are deliberate. The second try in capitals has to be
        // recognised as the same code and refused, and the field must keep what was typed.
        Redeem(game, house, " hazel");
        game.WaitUntil(() => house.Find<ChestAnimation>() is null);
        Redeem(game, house, "HAZEL");
        game.AssertShows("gifthouse_used_code".Translate());
        game.DismissError();
        Assert.Equal("HAZEL", house.CodeField.Text);
        game.Click(house.LoginButton);
        Acknowledge(game);
        game.Click(house.VideoButton);
        game.WatchVideo();
        Acknowledge(game);
        game.Click(house.InviteButton);
        Acknowledge(game);

        // The 10 comes from the code, which may count only once although it was entered twice; the
        // rest are the configured rewards, each paid once.
        Assert.Equal(gems + 10 + config.GifthouseLoginCoins + config.GifthouseVideoCoins + config.GifthouseReferralCoins, Gems(game));
        Assert.Equal((false, false), (house.LoginButton.Active, house.InviteButton.Interactable));
        Assert.Contains("Fernhollow", game.Platform.Clipboard);
        game.Click(house.CrossPromoButton);
        game.Screen<UICrossPromotion>();
    }

    [Fact]
    public void A_code_is_redeemed_once_however_slow_the_answer()
    {
        using var game = Play.AfterTutorial(player => player.User.Level = Level);
        var house = game.Visit<UIGiftHouse>(FeatureType.GiftHouse);
        game.DelayAnswers(() => 8);
        game.Type(house.CodeField, "hazel");
        // Answers take 8 seconds and the clicks fall at 0 and 6, so the second comes while the
        // first is still unanswered. By the end, at 12 seconds, the first answer has arrived, and
        // only one call may have been made.
        for (var click = 0; click < 2; click++)
        {
            game.Click(house.CodeButton);
            game.Wait(6);
        }

        Assert.Single(game.Network.Calls, ApiCalls_GiftHouse.RedeemCode.Path);
    }

    [Fact]
    public void Friends_exchange_gifts_and_one_that_came_overnight_is_booked_once()
    {
        using var game = Play.AfterTutorial(player => player.User.Level = Level);
        var bo = game.OtherPlayer("Bob", FeatureType.GiftHouse, FeatureType.Relationships);
        // The friendship is made on the server during a restart, so the client loads it at its
        // next start.
        game.Restart(player =>
        {
            var friend = player.Contact(bo.Id);
            friend.AskFriendship(player);
            player.AnswerFriendship(friend, accept: true);
        });
        var gems = Gems(game);
        var bosGems = bo.User.Money[CurrencyIds.Premium];
        var house = game.Visit<UIGiftHouse>(FeatureType.GiftHouse);

        game.Click(house.SendButton);
        game.Click("Bob", game.Screen<UIUserSelection>());
        game.AssertShows("Your gift is on its way to Bob.");
        Acknowledge(game);
        Assert.Equal(bosGems + Gift, bo.User.Money[CurrencyIds.Premium]);

        // A second gift so soon meets the cooldown, and skipping it costs the reset price. Nothing
        // further is sent here; only the price shows in the balance.
        game.Click(house.SendButton);
        game.ClickText("skip", game.Screen<UISimplePopup>());
        bo.Call(ApiCalls_GiftHouse.Send, new(game.User.Id));
        game.Wait(40);
        Assert.Equal(gems - ConfigManager.Config.GifthouseSendResetPrice + Gift, Gems(game));

        // Read before quitting, because Bob's next gift is sent while the client is not running.
        var id = game.User.Id;
        game.Quit();
        game.Clock.Advance(TimeSpan.FromDays(ConfigManager.Config.GifthouseSendCooldown));
        bo.Call(ApiCalls_GiftHouse.Send, new(id));
        game.Start();
        game.Wait(40);
        // Two gifts from Bob and one reset price: a gift booked twice would show as 3 * Gift.
        Assert.Equal(gems - ConfigManager.Config.GifthouseSendResetPrice + 2 * Gift, Gems(game));
    }

    [Fact]
    public void A_day_that_begins_with_the_window_open_counts_as_a_login()
    {
        using var game = Play.AfterTutorial(player => player.User.Level = Level);
        var house = game.Visit<UIGiftHouse>(FeatureType.GiftHouse);
        // Fifteen hours carry the open window past the start of a new day, which raises the login
        // count from 1 to 2 without a restart.
        game.Wait(TimeSpan.FromHours(15));
        game.AssertShows("2 / 7", house);
    }

    private static long Gems(Play game) => game.User.Money[CurrencyIds.Premium];

    private static void Redeem(Play game, UIGiftHouse house, string code)
    {
        game.Type(house.CodeField, code);
        game.Click(house.CodeButton);
        game.Settle();
    }

    /// <summary>
    /// Waits for the popup to close, so that the next click lands on the house.
    /// </summary>
    private static void Acknowledge(Play game)
    {
        game.ClickText("okay", game.Screen<UISimplePopup>());
        game.WaitUntilClosed<UISimplePopup>();
    }
}
