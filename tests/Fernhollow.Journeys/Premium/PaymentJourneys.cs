/*
 * Buys packages through the local store and checks that the goods arrive once, in the client and
 * on the server, even when the game is killed or the line fails. Payment in the store makes the
 * client send its receipt to the direct pay call, and the answer leads to the credit, the
 * confirmation in the store and the reward window. Tests break this path by intercepting that call
 * before paying, and mend it with Network.Restore before the receipt is sent again. AssertSettled
 * closes the check by comparing both purses and the store's open transactions.
 */
using System.Net;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Premium.Triggers;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Services;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Premium;

public class PaymentJourneys
{
    private const string DirectPay = "mobile/directPay", Pouch = "com.tolvan.fernhollow.gemspouch";
    /// <summary>
    /// The pouch brings 220 gems outside a sale. Players from Shopper start with none, so this is
    /// also their expected total.
    /// </summary>
    private const int PouchGems = 220, Level = 12;

    /// <summary>
    /// Points at which PlayUntil leaves a purchase. They differ in what is known by then: nothing
    /// paid, paid but not sent, sent but not booked, booked without an answer, credited but
    /// unconfirmed, or complete.
    /// </summary>
    public enum Stop { AtTheQuestion, AfterTheClick, ServerUnreachable, ServerFails, AnswerLost, BeforeTheConfirmation, DuringTheReward }

    [Theory, BothLayouts]
    public void Gems_are_bought_in_the_shop_and_last(bool landscape)
    {
        using var game = Shopper(landscape);
        game.Click(MainUI.Instance.PremiumButtonTop);
        game.Screen<UIPremiumShop>();
        game.Snapshot(nameof(OfferEntryPayment));

        ClickPouch(game);
        game.Screen<UILocalStore>();
        game.AssertShows("No money is charged");
        game.AssertShows($"{PouchGems}", game.Screen<UILocalStore>());
        game.Snapshot(nameof(UILocalStore));
        game.ClickText("Cancel");
        game.WaitUntilClosed<UILocalStore>();
        game.Wait(1);
        // A second is allowed to pass first, so that a receipt sent wrongly after the cancel would
        // be on record.
        Assert.DoesNotContain(DirectPay, game.Network.Calls);

        ClickPouch(game);
        game.PayInStore();
        game.Screen<UIPaymentReward>();
        game.AssertShows($"+{PouchGems}");
        game.Wait(0.6);
        game.Snapshot(nameof(UIPaymentReward));
        game.SitThroughReward();
        AssertSettled(game, PouchGems);

        // The restart shows that the gems were stored and that the finished purchase is not
        // credited again.
        game.Restart();
        AssertSettled(game, PouchGems);
        Assert.Single(game.Network.Calls, "API/package/getBasePackages");
    }

    /// <summary>
    /// Only a stop at the question ends with no gems, because nothing was paid. From the click on,
    /// the pouch is owed, and the start after the kill has to bring it exactly once.
    /// </summary>
    [Theory]
    [InlineData(Stop.AtTheQuestion, 0)]
    [InlineData(Stop.AfterTheClick, PouchGems)]
    [InlineData(Stop.ServerUnreachable, PouchGems)]
    [InlineData(Stop.ServerFails, PouchGems)]
    [InlineData(Stop.AnswerLost, PouchGems)]
    [InlineData(Stop.BeforeTheConfirmation, PouchGems)]
    [InlineData(Stop.DuringTheReward, PouchGems)]
    public void A_purchase_is_credited_once_wherever_the_game_is_killed(Stop stop, int gems)
    {
        using var game = Shopper();
        game.OpenShop(UIPremiumShop.PaymentTab);
        ClickPouch(game);
        game.Screen<UILocalStore>();
        PlayUntil(game, stop);

        game.RestartHost();
        // The line has to be mended between the kill and the start, since the start sends an open
        // receipt again and would otherwise meet the same failure.
        game.Network.Restore();
        game.Start();
        game.Wait(2);
        AssertSettled(game, gems);
    }

    [Fact]
    public void A_receipt_that_a_start_books_without_hearing_of_it_is_settled_by_a_reload()
    {
        using var game = Shopper();
        game.OpenShop(UIPremiumShop.PaymentTab);
        ClickPouch(game);
        PlayUntil(game, Stop.ServerUnreachable);
        game.Kill();
        var tries = 0;
        // Only the first receipt after the start loses its answer, after the server has booked it.
        // Later tries reach the server with a receipt it already knows, and the total must still
        // be 220.
        game.Network.Intercept(DirectPay, (_, askServer) => tries++ == 0 ? Lose(askServer) : askServer());

        game.Start();
        game.Screen<UIPayment>(seconds: 30);
        game.ClickText("Okay");
        game.WaitForReload();

        AssertSettled(game, PouchGems);
    }

    [Fact]
    public void A_purchase_that_is_still_being_checked_locks_no_other_screen()
    {
        using var game = Play.AfterTutorial(OfferVerbs.Shopper(level: 21, gems: 0));
        game.NetworkPatience = TimeSpan.Zero;
        PaymentManager.Instance.Purchase(Pouch);
        // The store is already open, but the receipt leaves only after the payment, so the handler
        // is still in time.
        game.Network.Intercept(DirectPay, (_, askServer) =>
        {
            var answer = askServer();
            // The server books at once and only the content of its answer is held back, for 8
            // seconds of the game's clock. The other windows are used during that gap.
            answer.Content = new LateContent(answer.Content, game.Clock, TimeSpan.FromSeconds(8));
            return answer;
        });
        game.PayInStore();

        PiggybankManager.Instance.AddCoins(5);
        game.Click("Buy", game.Open<UIPiggybank>());
        game.Click("Close", game.Screen<UIPiggybank>());
        game.WaitUntilClosed<UIPiggybank>();
        var offer = new DwarfOfferPopupData(OfferVerbs.OfferNamed("MasterGardener"));
        game.Click("Buy", game.Open<UIDwarfPremiumOfferTrigger>(offer));
        game.Click("Close", game.Screen<UIDwarfPremiumOfferTrigger>());
        game.WaitUntilClosed<UIDwarfPremiumOfferTrigger>();
        // Still no gems, which proves that the clicks above happened while the check was running.
        Assert.Equal(0, game.Premium);

        game.WaitUntil(() => game.IsOpen<UIPaymentReward>(), seconds: 10);
        game.SitThroughReward();
        // The piggy bank can be bought from again once the purchase is settled.
        Assert.True(game.Find<Button>(button => button.Name == "Buy", game.Open<UIPiggybank>()).Interactable);
        AssertSettled(game, PouchGems);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void A_failed_check_is_settled_by_the_reload_that_it_offers(bool booked, bool landscape)
    {
        using var game = Shopper(landscape);
        game.OpenShop(UIPremiumShop.PaymentTab);
        // With booked, the server books the receipt and its answer is lost; without it, the server
        // never hears of the receipt. Both look the same to the client, and both must end with 220
        // gems.
        game.Network.Intercept(DirectPay, (_, askServer) => Lose(booked ? askServer : null));
        ClickPouch(game);
        game.PayInStore();

        game.Screen<UIPayment>(seconds: 30);
        game.Snapshot(nameof(UIPayment));
        // The client gives up after three tries and has credited nothing by then, even where the
        // server has booked.
        Assert.Equal((3, 0), (game.Network.Calls.Count(call => call == DirectPay), game.Premium));
        // Mended before the click, because the reload behind the button sends the receipt again.
        game.Network.Restore();
        game.ClickText("Okay");
        game.WaitForReload();
        game.Wait(2);
        AssertSettled(game, PouchGems);
    }

    [Fact]
    public void An_open_status_window_shows_a_failure_itself()
    {
        using var game = Shopper();
        var status = game.Open<UIPayment>(PaymentPopupData.Pending);

        PaymentManager.Instance.Purchase("a package that the store lacks");

        // The failure must appear in the window that is already open. A second window, or a new
        // one in its place, fails this line.
        Assert.Same(status, Assert.Single(game.FindAll<UIPayment>()));
        game.AssertShows("Payment_Header_Error".Translate(), status);
        game.ClickText("Okay", status);
        game.WaitUntilClosed<UIPayment>();
    }

    [Fact]
    public void A_visitors_offer_that_was_paid_for_before_a_kill_is_celebrated_at_the_start()
    {
        using var game = Shopper();
        var offer = OfferVerbs.OfferNamed("Support");
        PaymentManager.Instance.Purchase(offer.PackageName);
        game.PayInStore();

        // The kill follows the payment with no wait between, so the receipt and the reward are
        // left to the next start.
        game.Kill();
        game.Start();

        game.SitThroughReward();
        Assert.Equal(1, game.User.BoughtProducts[offer.Id].Count);
    }

    /// <summary>
    /// Runs the purchase with and without a kill after the payment. In both cases the goods come
    /// once and the purse stays at 0 gems, although a payment package was bought.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_pass_brings_its_goods_and_no_gems_of_the_package(bool killed)
    {
        using var game = Shopper();
        var coins = game.Coins;
        game.OpenShop(UIPremiumShop.PassTab);
        game.Click(game.Entry("HarvestPass").BuyButton);
        game.PayInStore();
        if (killed)
        {
            game.RestartHost();
            game.Start();
        }

        game.SitThroughReward();

        game.AssertShows("superpass_description_bought".Translate(), game.Screen<UIInfoPopup>());
        AssertSettled(game, gems: 0);
        var pass = OfferVerbs.OfferNamed("HarvestPass").Id;
        Assert.Equal((coins + 5000, 1), (game.Coins, game.User.BoughtProducts[pass].Count));
        // The server must have booked the pass once and hold the same boost fields as the client.
        Assert.Equal(
            (1, game.User.BoostFields), game.OnServer(player => (player.User.BoughtProducts[pass].Count, player.User.BoostFields)));
    }

    [Theory, BothLayouts]
    public void A_pass_tells_its_rewards_and_credits_every_entry_of_a_product(bool landscape)
    {
        using var game = Play.AfterTutorial(
            OfferVerbs.Shopper(Level, gems: 0),
            landscape,
            data: data => data.With("premium/Offers", offers =>
                offers.SelectToken("[?(@.Name == 'CustomerPass')].Products[1].Entries")?.Replace(new JArray("9001", "9000"))));
        var coins = game.Coins;
        game.OpenShop(UIPremiumShop.GeneralTab);
        game.ClickText("ShopCategory_Passes");
        game.Snapshot(nameof(OfferEntrySuperPass));
        game.Click(game.Entry("CustomerPass").InfoButton);
        var information = game.Screen<UIPassInfoPopup>();
        game.AssertShows("150", information);
        game.Snapshot(nameof(UIPassInfoPopup));
        game.ClickText("okay", information);
        game.WaitUntilClosed<UIPassInfoPopup>();

        game.Click(game.Entry("CustomerPass").BuyButton);
        game.PayInStore();
        game.SitThroughReward();

        game.AssertShows("superpass_description_bought".Translate(), game.Screen<UIInfoPopup>());
        Assert.Equal(coins + 60, game.Coins);
        AssertSettled(game, gems: 60);
        // A pass that has been bought is no longer offered in the shop.
        Assert.DoesNotContain(game.FindAll<OfferEntry>(), entry => entry.Name == "CustomerPass");
    }

    [Fact]
    public void A_sale_begins_in_the_running_game()
    {
        using var game = Shopper(withSales: true);
        var saleStart = GameManager.PaymentService.PaymentEvents.First().Start;
        // The start of the sale is read from the running game, and the restart lands one minute
        // before it.
        game.Restart(away: saleStart - Time.UtcNow - TimeSpan.FromMinutes(1));
        Assert.Null(GameManager.PaymentService.CurrentEvent);

        // The minute passes without a restart, so the game itself has to notice that the sale has
        // begun.
        game.Wait(TimeSpan.FromMinutes(1));
        game.OpenShop(UIPremiumShop.PaymentTab);
        game.AssertShows("+35%");
        ClickPouch(game);
        game.PayInStore();
        game.SitThroughReward();
        // The sale brings 270 gems in place of 220. The 35 percent shown is not reckoned on the
        // 220, which would give 297.
        AssertSettled(game, 270);
    }

    [Fact]
    public void A_developer_starts_a_sale_and_gets_its_bonus()
    {
        using var game = Play.AfterTutorial(OfferVerbs.Shopper(Level, gems: 0), data: Play.WithAdverts, dev: true);
        game.OpenSettings();
        game.ClickSetting("Developer_PayEvent".Translate());

        PaymentManager.Instance.Purchase(Pouch);
        game.PayInStore();
        game.SitThroughReward();
        // The size of this sale is left open: any bonus passes that lifts the 220 gems to between
        // 221 and 440.
        Assert.InRange(game.Premium, PouchGems + 1, 2 * PouchGems);
        // The client's own amount is passed in, so this compares it with the server and checks
        // that no transaction is open.
        AssertSettled(game, game.Premium);
    }

    [Fact]
    public void A_receipt_that_is_sent_after_its_sale_has_ended_keeps_the_bonus()
    {
        using var game = Shopper(withSales: true);
        // The purchase is made one hour before the sale ends, and the receipt cannot reach the
        // server.
        game.Restart(away: GameManager.PaymentService.PaymentEvents.First().End - Time.UtcNow - TimeSpan.FromHours(1));
        game.OpenShop(UIPremiumShop.PaymentTab);
        ClickPouch(game);
        PlayUntil(game, Stop.ServerUnreachable);

        game.Network.Restore();
        // Two days later the sale is over, yet the receipt must still bring the 270 gems of the
        // time of purchase.
        game.Restart(away: TimeSpan.FromDays(2));

        game.SitThroughReward();
        Assert.Null(GameManager.PaymentService.CurrentEvent);
        AssertSettled(game, 270);
    }

    [Fact]
    public void The_game_starts_without_the_store_and_finds_it_later()
    {
        // The player is stored and the game started by hand, because the failing sale call has to
        // be set up before the first start.
        using var game = new Play();
        game.AllowErrors("Payment initialization failed");
        game.AllowErrors("getComingSales");
        game.StorePlayer();
        game.Network.Answer("API/sale", HttpStatusCode.NotFound);
        game.Start();
        game.AssertShows("payment_initialize_failed".Translate());
        Assert.False(PaymentManager.Instance.Initialized);
        game.DismissError();
        game.AllowErrors("payment not initialized");
        // A shop without its store must not claim to be empty.
        Assert.Empty(game.OpenShop(UIPremiumShop.PaymentTab).FindAll<EmptyMessage>());

        game.Network.Restore();
        // The client tries again by itself, and 35 seconds must be enough for a try after the line
        // is mended.
        game.WaitUntil(() => PaymentManager.Instance.Initialized, seconds: 35);
        game.Find<OfferEntryPayment>();
        // The player data is fetched once only, so finding the store late must not load the game
        // anew.
        Assert.Single(game.Network.Calls, "API/user/getMeta");
    }

    /// <summary>
    /// Seeds a level 12 player with no gems, whose premium shop is already unlocked. The stored
    /// features are replaced as a whole, so others that are needed must be added here. Sales exist
    /// only with withSales.
    /// </summary>
    private static Play Shopper(bool landscape = true, bool withSales = false) => Play.AfterTutorial(
        player =>
        {
            OfferVerbs.Shopper(Level, gems: 0)(player);
            player.Blobs[FeatureManager.BlobKey] = Wire.ToObject(new { UnlockedFeatures = new { PremiumShop = player.Now } });
        },
        landscape,
        data: withSales ? Play.WithAdverts : null);

    private static void ClickPouch(Play game) => game.Click(game.Find<OfferEntryPayment>(entry => entry.PackageName == Pouch).BuyButton);

    /// <summary>
    /// Simulates a broken line. With a server call the request is carried out and its answer
    /// dropped; with null the server never learns of it. It ends in an exception either way, and
    /// the return type only lets it stand where a response is expected.
    /// </summary>
    private static HttpResponseMessage Lose(Func<HttpResponseMessage>? askServer)
    {
        askServer?.Invoke();
        throw new HttpRequestException("The line is dead.");
    }

    /// <summary>
    /// Expects the store's question to be open and leaves the purchase at the given stop. The
    /// handler stays in place afterwards, so callers restore or replace it before they expect a
    /// receipt to pass.
    /// </summary>
    private static void PlayUntil(Play game, Stop stop)
    {
        game.Network.Intercept(DirectPay, (_, askServer) => stop switch
        {
            Stop.ServerUnreachable => Lose(null),
            Stop.AnswerLost => Lose(askServer),
            Stop.ServerFails => new HttpResponseMessage(HttpStatusCode.InternalServerError),
            _ => askServer(),
        });
        if (stop == Stop.AtTheQuestion)
        {
            return;
        }

        game.PayInStore();
        var key = $"LocalStore_{game.User.Id}";
        // Read right after the payment, while the store still lists the purchase as unconfirmed.
        // The copy is needed further down to bring that state back.
        var unconfirmed = Application.ProtectedStorage.GetString(key);
        Assert.Contains(Pouch, unconfirmed);
        // No time passes after the click, so the receipt is not yet sent. The other stops get 2.5
        // seconds for the call and its result.
        game.Wait(stop == Stop.AfterTheClick ? 0 : 2.5);
        // Guards the stop itself: the call must be missing after the click and present at the
        // later stops, or the test would kill the game at another point than it names.
        Assert.Equal(stop != Stop.AfterTheClick, game.Network.Calls.Contains(DirectPay));
        if (stop == Stop.BeforeTheConfirmation)
        {
            // Crediting and confirming share a frame, so the store's file is put back as it was between the two.
            Application.ProtectedStorage.Set(key, unconfirmed);
        }
    }

    /// <summary>
    /// The amount is the whole purse, not the gain, so callers must know what the player had
    /// before. An open transaction would be sent again at the next start, so none may remain.
    /// </summary>
    private static void AssertSettled(Play game, long gems)
    {
        Assert.Equal((gems, gems), (game.Premium, game.OnServer(player => player.Wallet[CurrencyIds.Premium])));
        Assert.Empty(LocalStore.OpenTransactions);
    }
}
