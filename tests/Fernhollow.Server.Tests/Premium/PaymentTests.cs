/*
 * Plays the store's part in a purchase: Receipt signs a receipt, Pay posts it with a salted hash
 * to the payment path, and the answer is "OK" or an error code. Buy joins the two for the test's
 * own player, whose gem balance is then compared with the one before. Most rules tested here
 * concern when a receipt counts: once, for its own player and package, and on the terms of the
 * time at which it was paid. The JSON paths for sales, packages and player data are read through
 * Get and compared with what a purchase really pays.
 */
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Premium;

public sealed class PaymentTests : IDisposable
{
    private const string Prefix = "com.tolvan.fernhollow.", Pouch = Prefix + "gemspouch", Barrow = Prefix + "gemsbarrow";

    private readonly TestServer _test = new();
    private readonly ProtocolClient _player;

    public PaymentTests() => _player = _test.NewPlayer();

    /// <summary>
    /// Reads the stored balance anew at each use, so a test has to keep the earlier value in a
    /// local before it buys. A player without an entry counts as having 0.
    /// </summary>
    private long Gems => _player.User.Money.GetValueOrDefault(CurrencyIds.Premium);

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_receipt_is_booked_once_even_across_a_restart_of_the_server()
    {
        var folder = Directory.CreateTempSubdirectory();
        string account, id, receipt;
        // The block ends, and so disposes the first server, before the second opens the same
        // folder. Only what was stored there can tell the second server about the payment.
        using (var first = new TestServer(options => options with { DataFolder = folder.FullName }))
        {
            var player = first.NewPlayer();
            (account, id) = (player.User.PaymentUserId, player.Id);
            // The signer must be given, because Receipt otherwise signs for the player of the
            // shared test server, who is unknown here.
            receipt = Receipt("t1", Pouch, account, signer: player);
            Assert.Equal("OK", Pay(first, account, Pouch, receipt));
        }

        using (var second = new TestServer(options => options with { DataFolder = folder.FullName }))
        {
            // Pay draws a new receipt_id each time, so the repetition has to be recognised by the
            // receipt and not by the request around it.
            Assert.Equal("P-M-1", Pay(second, account, Pouch, receipt));
            // Gems belongs to the untouched player of the shared test server and serves as the
            // balance of a new player; one booking adds 220 to it.
            Assert.Equal((Gems + 220, 1), second.Server.WithPlayer(id, p => (p.Wallet[CurrencyIds.Premium], p.User.BoughtPackages[Pouch])));
        }

        folder.Delete(recursive: true);
    }

    /// <summary>
    /// The codes fall into three groups: P-MA-4 for a receipt that does not prove this purchase,
    /// P-M-2 for a wrong hash or account, and P-M-4 for a package that cannot be bought.
    /// </summary>
    [Theory]
    [InlineData("P-MA-4", "the shipped key alone")]
    [InlineData("P-MA-4", "a stranger's gift")]
    [InlineData("P-MA-4", "a dearer package")]
    [InlineData("P-MA-4", "an edited package")]
    [InlineData("P-MA-4", "an edited transaction")]
    [InlineData("P-MA-4", "an edited time")]
    [InlineData("P-MA-4", "another player's")]
    [InlineData("P-MA-4", "the developers' store")]
    [InlineData("P-MA-4", "no record")]
    [InlineData("P-M-2", "another salt")]
    [InlineData("P-M-2", "nobody's account")]
    [InlineData("P-M-4", "an unlisted package")]
    public void A_forgery_gains_nothing(string code, string forgery)
    {
        var (account, other) = (_player.User.PaymentUserId, _test.NewPlayer().User.PaymentUserId);
        var (genuine, before) = (Receipt("t1", Pouch, account), _player.StoredState());

        // Each arm spoils one thing and keeps the rest consistent, so that no other check can
        // catch it first. The edited package, for example, is changed in the receipt and in the
        // form alike, which leaves only the signature to reveal it. The last arm is the unlisted
        // package.
        var answer = forgery switch
        {
            "the shipped key alone" =>
                Pay(_test, account, Pouch, Wire.Write(StoreReceipt.Issue("t1", Pouch, account, null, SharedSettings.Shipped.StoreKey))),
            "a stranger's gift" => Pay(_test, account, Pouch, Receipt("t1", Pouch, account, signer: _test.NewPlayer())),
            "a dearer package" => Pay(_test, account, Barrow, genuine),
            "an edited package" => Pay(_test, account, Barrow, genuine.Replace(Pouch, Barrow)),
            "an edited transaction" => Pay(_test, account, Pouch, genuine.Replace("\"t1\"", "\"t2\"")),
            "an edited time" => Pay(_test, account, Pouch, Receipt("t1", Pouch, account, paidAt: 1234567890).Replace("1234567890", "1")),
            "another player's" => Pay(_test, account, Pouch, Receipt("t1", Pouch, other)),
            "the developers' store" =>
                Pay(_test, account, Pouch, """{"Payload":"ThisIsFakeReceiptData","Store":"fake","TransactionID":"4"}"""),
            "no record" => Pay(_test, account, Pouch, "[1"),
            "another salt" => Pay(_test, account, Pouch, genuine, salt: "guess"),
            "nobody's account" => Pay(_test, "99", Pouch, Receipt("t1", Pouch, "99")),
            _ => Buy("t1", "gemsmountain"),
        };

        Assert.Equal((code, before), (answer, _player.StoredState()));
        // The genuine receipt has the same transaction "t1" as most of the forgeries. It must
        // still be accepted, so a refused attempt may not use up the transaction.
        Assert.Equal("OK", Pay(_test, account, Pouch, genuine));
    }

    [Fact]
    public void An_offer_keeps_its_level_and_limit_and_a_refused_receipt_stays_good()
    {
        const string Master = Prefix + "mastergardener";
        var gems = Gems;
        Assert.Equal("P-M-4", Buy("t1", Master));

        _player.Arrange(player => player.User.Level = 21);
        // The calls run from left to right, and the order matters. The receipt refused at the
        // lower level is now accepted, its repetition is known as booked, and a new transaction
        // meets the limit of the offer.
        Assert.Equal(("OK", "P-M-1", "P-M-4"), (Buy("t1", Master), Buy("t1", Master), Buy("t2", Master)));
        Assert.Equal(gems + 150, Gems);
    }

    /// <summary>
    /// The highest level is set to 25. A player at 26 may have risen while paying and is served,
    /// while 40 is too far beyond it; the rows do not fix where between them the line runs.
    /// </summary>
    [Theory, InlineData(26, "OK"), InlineData(40, "P-M-4")]
    public void A_receipt_holds_for_a_player_who_outgrew_its_offer_while_paying_and_not_long_before(int level, string answer)
    {
        using var test = new TestServer(data: TestServer.ShippedData.With("premium/Offers", offers =>
            offers.SelectToken("$[?(@.Name == 'MasterGardener')]")?["MaxLevel"] = 25));
        var player = test.NewPlayer();
        player.Arrange(stored => stored.User.Level = level);
        var (account, package) = (player.User.PaymentUserId, Prefix + "mastergardener");

        Assert.Equal(answer, Pay(test, account, package, Receipt("t1", package, account, signer: player)));
    }

    [Fact]
    public void A_feature_books_its_own_package_and_a_booking_that_breaks_off_leaves_no_trace()
    {
        var (gems, refuses) = (Gems, true);
        // The handler captures the local variable refuses, so setting it to false later changes
        // the behaviour of the route that is already mapped.
        _test.Server.Routes.MapPackages((_, name) => name == Pouch, (player, _, _) =>
        {
            player.Wallet.Add(CurrencyIds.Premium, 7);
            // The refusal comes after the gems were added on purpose: only then does an unchanged
            // balance prove that the whole booking is rolled back.
            Refuse.If(refuses, Errors.NotAvailable);
            return null;
        });

        Assert.Equal(("P-M-4", gems), (Buy("t1", Pouch), Gems));
        refuses = false;
        // The same transaction works now, and it pays the 7 gems of the handler instead of the
        // usual 220 of the package.
        Assert.Equal(("OK", gems + 7), (Buy("t1", Pouch), Gems));
    }

    /// <summary>
    /// The second row runs five years later, so sales have to follow from the date and cannot be a
    /// list that runs out.
    /// </summary>
    [Theory, InlineData(0), InlineData(5 * 365)]
    public void Sales_come_from_the_clock_and_pay_what_they_announce(int daysLater)
    {
        _test.Clock.Advance(TimeSpan.FromDays(daysLater));
        var (gems, hash) = (Gems, Meta()["cache"]);
        var sale = Get("API/sale/getComingSales").Last();

        // The clock is set to the very last second of the sale, which still belongs to it. One
        // second later the next purchase gets the normal 220 again.
        _test.Clock.SetUtcNow(DateTimeOffset.FromUnixTimeSeconds(sale.Value<long>("end")));
        Assert.Equal(sale, Assert.Single(Get("API/sale/getCurrentSale").Values()), JToken.EqualityComparer);
        // The cache value has to differ once a sale is on, compared with the one read before it.
        Assert.NotEqual(hash?.ToString(), Meta().Value<string>("cache"));
        Buy("t1", Pouch);
        _test.Clock.Advance(TimeSpan.FromSeconds(1));
        Buy("t2", Pouch);

        var announced = sale["overrides"]?[Pouch]?.Value<int>("bonus");
        // A bonus above the normal 220 is needed here, or the sum below could not tell a sale from
        // an ordinary purchase.
        Assert.True(announced > 220);
        Assert.Equal(gems + announced + 220, Gems);
        Assert.True(Meta().Value<bool>("is_pay_user"));
    }

    /// <summary>
    /// A payment one second before the start gets no bonus, and one at the first second does,
    /// though both arrive a day after the end. In the last row the receipt arrives a day before the
    /// sale and names a time still to come; it is booked, but with the normal 220.
    /// </summary>
    [Theory, InlineData(-1, 1, false), InlineData(0, 1, true), InlineData(0, -1, false)]
    public void A_receipt_has_the_bonus_of_the_sale_in_which_it_was_paid(int paidAfterStart, int sentAfterDays, bool hasBonus)
    {
        var (gems, account, sale) = (Gems, _player.User.PaymentUserId, Get("API/sale/getComingSales").Last());
        var (start, end) = (sale.Value<long>("start"), sale.Value<long>("end"));
        // A negative number of days counts back from the start of the sale, a positive one forward
        // from its end.
        _test.Clock.SetUtcNow(DateTimeOffset.FromUnixTimeSeconds(sentAfterDays < 0 ? start : end).AddDays(sentAfterDays));

        Assert.Equal("OK", Pay(_test, account, Pouch, Receipt("t1", Pouch, account, start + paidAfterStart)));

        Assert.Equal(gems + (hasBonus ? sale["overrides"]?[Pouch]?.Value<int>("bonus") : 220), Gems);
    }

    [Theory, InlineData(-1, "P-M-4"), InlineData(13, "OK")]
    public void A_receipt_buys_an_offer_that_was_on_sale_when_it_was_paid(int daysAfterStart, string answer)
    {
        const string Friends = "com.tolvan.fernhollowvalentine";
        _player.Arrange(player => player.User.Level = 21);
        var account = _player.User.PaymentUserId;
        // The rows stand for 6 and 20 February of the test clock's year. The clock itself is not
        // moved, so only the time in the receipt decides.
        var paidAt = new DateTimeOffset(_test.Clock.GetUtcNow().Year, 2, 7, 0, 0, 0, TimeSpan.Zero).AddDays(daysAfterStart);

        Assert.Equal(answer, Pay(_test, account, Friends, Receipt("t1", Friends, account, paidAt.ToUnixTimeSeconds())));
    }

    /// <summary>
    /// The date in the form moves a staff member's purchase into a sale that pays 320. For other
    /// players it is ignored, not refused, and they get the normal 220.
    /// </summary>
    [Theory, InlineData(true, 320), InlineData(false, 220)]
    public void Only_staff_can_name_the_day_of_a_sale(bool isStaff, int paid)
    {
        _player.Arrange(player => player.User.IsInternal = isStaff);
        var (gems, account) = (Gems, _player.User.PaymentUserId);

        Pay(_test, account, Pouch, Receipt("t1", Pouch, account), more: "&date=16.3.2026");

        Assert.Equal(gems + paid, Gems);
    }

    [Fact]
    public void The_piggy_bank_package_pays_the_prepared_box_once()
    {
        _player.Arrange(player => player.User.Level = 8);
        var gems = Gems;
        // Without a prepared transaction there is no box to pay for, so the package alone buys
        // nothing.
        Assert.NotEqual("OK", Buy("t1", "piggybank"));

        // The 9999 is only the client's claim; the booking below pays 72, so the amount is not
        // taken from the request.
        Assert.Equal("piggybank", _player.Call(ApiCalls_Piggybank.PrepareTransaction, new(9999, Discount: true)).PackageName);
        Assert.Equal("OK", Buy("t1", "piggybank"));
        // The new transaction rules out a repeated receipt as the reason: the prepared box is gone
        // after one payment.
        Assert.NotEqual("OK", Buy("t2", "piggybank"));

        Assert.Equal((gems + 72, 2), (Gems, _player.User.PiggybankLevel));
        Assert.Equal("offer_not_ready", _player.Refused(ApiCalls_Piggybank.PrepareTransaction, new(5, false)));
    }

    [Fact]
    public void The_calendar_sells_todays_door_at_its_tier_and_up_to_its_limit()
    {
        _player.Arrange(player => player.User.Level = 9);
        _player.Call(ApiCalls_OfferCalendar.Free);
        // Read after the free take, so that the goods of that take cannot distort the sum.
        var coins = _player.User.Money[CurrencyIds.Money];

        Assert.NotEqual("OK", Buy("t0", Prefix + "calendar3"));
        // Each purchase has its own transaction, so the third fails because of the door's limit.
        // The two that succeed bring 2000 coins together.
        Assert.Equal([true, true, false], Enumerable.Range(1, 3).Select(number => Buy($"t{number}", Prefix + "calendar1") == "OK"));
        Assert.Equal(coins + 2000, _player.User.Money[CurrencyIds.Money]);

        // A receipt of Tuesday that arrives on Wednesday is no take of Wednesday's door.
        var tuesday = _test.Clock.GetUtcNow().AddDays(1);
        _test.Clock.Advance(TimeSpan.FromDays(2));
        // The package name contains the tier of the door, so it must be worked out for the day of
        // payment and not for the day of arrival.
        var tier = TestServer.ShippedData.Config.CalendarDoorOn(tuesday.UtcDateTime)?.PackageTier;
        var (account, door) = (_player.User.PaymentUserId, $"{Prefix}calendar{tier}");
        _player.Call(ApiCalls_OfferCalendar.Free);
        Assert.Equal("OK", Pay(_test, account, door, Receipt("t4", door, account, tuesday.ToUnixTimeSeconds())));
        // The 1 is Wednesday's free take alone. Had the late receipt been counted for today, it
        // would be 2.
        Assert.Equal(1, _player.Call(ApiCalls_OfferCalendar.Overview).Amount);
    }

    [Fact]
    public void The_store_sells_every_package_of_the_shop()
    {
        // Reading a package that the answer leaves out throws, so the check below also proves that
        // each configured package is listed.
        var sold = Get("API/package/getBasePackages").ToDictionary(row => $"{row["package_name"]}", row => row.Value<int>("bonus"));

        // The friend package is shown too, but its gems come from its offer.
        Assert.All(TestServer.ShippedData.Config.PaymentPackages.Values, row => Assert.Equal(
            row.HideInShop || row.PackageName == "com.tolvan.fernhollowvalentine", sold[row.PackageName] == 0));
    }

    private string Receipt(string transaction, string package, string account, long? paidAt = null, ProtocolClient? signer = null)
    {
        // The key is derived from the shipped store key and the signer's passphrase, so a receipt
        // signed for one player does not hold for another.
        var key = StoreReceipt.KeyFor(SharedSettings.Shipped.StoreKey, (signer ?? _player).Passphrase);
        return Wire.Write(StoreReceipt.Issue(transaction, package, account, paidAt, key));
    }

    /// <summary>Sends a receipt with a price of its own choosing, and returns "OK" or the error code.</summary>
    private static string? Pay(TestServer test, string account, string package, string receipt, string? salt = null, string more = "")
    {
        var receiptId = RandomNumberGenerator.GetHexString(16);
        // Account, package and receipt id go into the hash exactly as they stand in the form
        // below; a difference in value or order would give the error of a wrong salt.
        var hash = MD5.HashData(Encoding.UTF8.GetBytes($"{salt ?? SharedSettings.Shipped.PaymentSalt}{account}1de171{package}{receiptId}"));
        var form = $"game=1&server=1&payMethod=71&user={account}&hash={Convert.ToHexStringLower(hash)}&receipt_id={receiptId}"
            + $"&request={Uri.EscapeDataString(receipt)}&price=9999.99&price_currency=EUR&country=de&packageId={package}{more}";
        var answer = ProtocolClient.Send(test.Server, "mobile/directPay", Encoding.UTF8.GetBytes(form)).As<JObject>();
        // Refusals also arrive with status 200, which As insists on, so only the errorCode in the
        // body tells them from a success.
        return answer.Value<string>("errorCode") ?? answer.Value<string>("result");
    }

    private string? Buy(string transaction, string package) =>
        Pay(_test, _player.User.PaymentUserId, package, Receipt(transaction, package, _player.User.PaymentUserId));

    private JToken Get(string path) => ProtocolClient.Send(_test.Server, path, null).As<JToken>();

    private JToken Meta() => Get($"API/user/getMeta?user_id={_player.User.PaymentUserId}&gameserver_id=1");
}
