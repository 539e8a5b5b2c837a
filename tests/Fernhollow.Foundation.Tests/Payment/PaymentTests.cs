/*
 * Runs the payment service through purchases, sales, restores, bonus codes and the developers'
 * store, then the older payment module, the listener registry and the currency tables. Most
 * payment tests build a PaymentRig, script its store or server, start a purchase through Buy or
 * Store.Deliver, and let the host's time run with Step, Wait or WaitUntil. The recurring question
 * is whether the store is told to confirm a transaction, read from Store.Confirmed, and what was
 * posted, read from Server.Forms.
 */
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Payment.DebugUi;
using Fernhollow.Foundation.Payment.Legacy;
using Fernhollow.Foundation.Payment.Listeners;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Payment;

public class PaymentTests
{
    /// <summary>
    /// A null store failure lets the purchase reach the server, whose answer then decides;
    /// otherwise the store's reason decides alone. Confirmation does not follow success alone: a
    /// duplicate transaction and the answer p-m-3 fail with the bare code "T-P-" and are still
    /// confirmed. Other server codes are upper-cased and stripped of separators, so "p-m 2" becomes
    /// T-P-B-PM2, and an unreadable answer becomes T-P-B-UNKNOWN.
    /// </summary>
    [Theory]
    [InlineData(null, """{"result":"paid","errorCode":"P-M-1"}""", PurchaseStatus.Success, null, true)]
    [InlineData(null, "OK", PurchaseStatus.Success, null, true)]
    [InlineData(null, """{"result":"ERROR","errorCode":"p-m-3"}""", PurchaseStatus.Failed, "T-P-", true)]
    [InlineData(null, """{"result":"ERROR","errorCode":"p-m 2"}""", PurchaseStatus.Failed, "T-P-B-PM2", false)]
    [InlineData(null, "<html>", PurchaseStatus.Failed, "T-P-B-UNKNOWN", false)]
    [InlineData(PurchaseFailureReason.UserCancelled, "", PurchaseStatus.Canceled, null, false)]
    [InlineData(PurchaseFailureReason.PaymentDeclined, "", PurchaseStatus.Failed, "T-P-G-5", false)]
    [InlineData(PurchaseFailureReason.DuplicateTransaction, "", PurchaseStatus.Failed, "T-P-", true)]
    public void The_store_confirms_only_what_is_booked(
        PurchaseFailureReason? store, string answer, PurchaseStatus status, string? code, bool confirmed)
    {
        using var rig = new PaymentRig();
        rig.AllowErrors("Failed to parse payment response");
        rig.AllowErrors("JsonReaderException");
        (rig.Store.Failure, rig.Server.Answers["directPay"]) = (store, answer);

        var purchase = Buy(rig);
        rig.WaitUntil(() => !rig.Payment.PurchasePending);

        Assert.Equal((status, code, confirmed), (purchase.Status, purchase.Error?.ErrorCode, rig.Store.Confirmed.Count == 1));
    }

    [Fact]
    public void A_payout_that_throws_leaves_the_transaction_open()
    {
        using var rig = new PaymentRig();
        rig.AllowErrors("exception");
        var purchase = Buy(rig);
        // Subscribing after Buy is early enough, because the outcome arrives only once the host's
        // time moves on.
        purchase.Success += _ => throw new InvalidOperationException();
        rig.WaitUntil(() => !rig.Payment.PurchasePending);

        Assert.Equal("T-P-L-0", purchase.Error?.ErrorCode);
        Assert.Empty(rig.Store.Confirmed);
        // Game 3 and server 4 come from the rig's configuration, user 12 from its Account, and the
        // price is "4 €" in form encoding. The hash and receipt_id are checked for their shape
        // only.
        Assert.Matches(
            "^game=3&server=4&payMethod=71&user=12&hash=[0-9a-f]{32}&receipt_id=[0-9a-f]{16}&request=secret-receipt"
            + @"&price=4\+%e2%82%ac&price_currency=EUR&country=de&packageId=a.b.gems$",
            Assert.Single(rig.Server.Forms));
    }

    [Fact]
    public void A_sale_swaps_the_product_while_it_runs_but_not_that_of_an_open_receipt()
    {
        var start = TestHost.StartTime.ToUnixTimeSeconds() + 5;
        // The sale runs from second 5 to second 10. The spaces between the closing braces are
        // needed, since two in a row would end an interpolation in this kind of string.
        using var rig = new PaymentRig($$"""
            [{"start":{{start}},"end":{{start + 5}},"overrides":{"a.b.gems":{"bonus":150,"package_name":"a.b.cheap"} } }]
            """);
        // This receipt arrives before the sale starts, so it has to be booked and confirmed under
        // a.b.gems even when the retry happens during the sale.
        rig.Store.Deliver("a.b.gems");

        rig.Wait(6);
        var package = rig.Payment.GetPackage("b.gems");
        // The bonus of 150 is half more than 100, which gives 0.5. The swapped product costs 3
        // instead of 4, so the discount is 1 - 3/4 = 0.25. The package is found by the end of its
        // id, here "b.gems".
        Assert.Equal(("a.b.cheap", 0.5f, 0.25f), (package?.PurchasePackageId, package?.BonusPercent, package?.DiscountPercent));
        rig.Payment.RetryPurchases(_ => { });
        // Second 12 lies past the end of the sale, so the package must have its own product again.
        rig.Wait(6);

        Assert.Equal(["a.b.gems"], rig.Store.Confirmed);
        Assert.Equal("a.b.gems", rig.Payment.GetPackage("gems")?.PurchasePackageId);
    }

    [Fact]
    public void A_restored_purchase_is_checked_and_a_code_is_sent_once()
    {
        using var rig = new PaymentRig();
        string? verdict = null;
        rig.Server.Answers["redeem"] = """{"Result":false,"Error Code":"C-1"}""";
        rig.Payment.EventBonusCodesDone += answer => verdict = answer.ErrorCode;

        rig.Payment.RestorePurchases(purchases => Assert.Equal(PurchaseKind.Restore, Assert.Single(purchases).Kind));
        // No step runs between the three calls: the repeated code is turned down at once, as is
        // the empty one.
        Assert.Equal([true, false, false], [rig.Payment.ValidateCode("x"), rig.Payment.ValidateCode("x"), rig.Payment.ValidateCode("")]);
        rig.Step(5);

        // The verdict shows that "Error Code", written with a space in the answer, is read into
        // ErrorCode.
        Assert.Equal(("a.b.cheap", "C-1"), (Assert.Single(rig.Store.Confirmed), verdict));
    }

    [Fact]
    public void The_developers_store_asks_at_every_step_and_its_success_skips_the_server()
    {
        using var rig = new PaymentRig(fakeStore: true);
        // This click answers the dialog opened during initialization; the one further down answers
        // the purchase, whose dialog needs the two steps to appear.
        rig.Click("Success");
        var purchase = Buy(rig);
        rig.Step(2);
        rig.Click("Success");

        Assert.Equal(PurchaseStatus.Success, purchase.Status);
        Assert.Empty(rig.Server.Forms);
    }

    [Fact]
    public void The_sliding_panel_answers_the_choice_and_leaves()
    {
        using var host = new TestHost();
        // The awaiter is kept rather than awaited, because the panel moves only while this test
        // advances the host. The button to click carries the name of the enum value.
        var choice = FakePurchasePopup.Show<PurchaseKind>("Store", "Which?").GetAwaiter();
        host.Wait(1);
        host.Click("Restore");
        host.Wait(1);

        Assert.Equal(PurchaseKind.Restore, choice.GetResult());
        Assert.Empty(host.FindAll<FakePurchasePopup>());
    }

    /// <summary>
    /// A bare answer counts in lower case only here: "ok" succeeds and "OK" does not, while "OK"
    /// inside the Result field does. A null answer stands for a server that is down.
    /// </summary>
    [Theory]
    [InlineData("ok", 1)]
    [InlineData("""{"Result":"OK"}""", 1)]
    [InlineData("OK", 0)]
    [InlineData("<html>", 0)]
    [InlineData(null, 0)]
    public void The_older_module_takes_no_unreadable_answer_for_a_success_and_logs_no_receipt(string? answer, int successes)
    {
        using var rig = new PaymentRig();
        rig.AllowErrors("[PaymentModule]");
        var module = rig.Payment.Module;
        var heard = 0;
        rig.Server.Answers["old"] = answer ?? "";
        module.SetPaymentUrl(answer is null ? "http://pay.test/down" : "http://pay.test/old");
        // Initialize hands the store a new listener and this product list, which is why "kept" can
        // be delivered although it is not among the rig's packages.
        module.SetPaymentItems([new PaymentItem { PackageId = "kept", Type = ProductType.NonConsumable }]);
        module.OnPaymentSuccessfully += _ => heard++;
        module.Initialize();

        rig.Store.Deliver("kept");
        rig.Wait(15);

        // A server that is down gets the form a second time within the fifteen seconds, while an
        // answer that is merely unreadable is not asked for again.
        Assert.Equal((successes, successes, answer is null ? 2 : 1), (heard, rig.Store.Confirmed.Count, rig.Server.Forms.Count));
        Assert.DoesNotContain(rig.Logged, line => line.Message.Contains("secret-receipt"));
    }

    [Fact]
    public void The_older_module_tries_a_silent_store_again_and_sends_the_running_promotion_with_a_receipt()
    {
        using var rig = new PaymentRig();
        var module = rig.Payment.Module;
        var failures = 0;
        module.OnPaymentInitialisationFailed += () => failures++;
        module.SetPaymentItems([new PaymentItem { PackageId = "gems", BonusValue = 50 }]);
        module.SetPaymentUrl("http://pay.test/directPay");
        rig.Store.IsSilent = true;
        module.Initialize();
        // After 85 seconds of silence the failure has been announced once. The module goes on
        // trying, so it gets ready within ten seconds of the store answering again.
        rig.Wait(85);
        Assert.Equal((1, false), (failures, module.IsInitialized));
        rig.Store.IsSilent = false;
        rig.WaitUntil(() => module.IsInitialized, seconds: 10);

        rig.Server.Answers["events"] = """{"event":"coinsOnTop","minCoins":50}""";
        module.CheckForPaymentEvents("http://pay.test/events");
        rig.WaitUntil(() => module.CurrentPaymentEvent is CoinsOnTopEventPackage);
        // The next check for events will end the promotion, but the purchase below starts while it
        // still runs and must carry its option.
        rig.Server.Answers["events"] = "0";
        Assert.True(module.Purchase("gems", null));

        rig.WaitUntil(() => module.CurrentPaymentEvent?.Type is PaymentEventType.inactive);
        Assert.Single(rig.Server.Forms, form => form.Contains("option=coinsOnTop"));
    }

    [Fact]
    public void Every_listener_is_called_and_changes_wait_for_the_end_of_the_call()
    {
        var (registry, called) = (new ListenerRegistry<string>(), new List<string>());
        registry.Add("throws");
        registry.Add("leaves");

        // The nested Invoke throws and adds nothing to the list. The exception reaches the caller
        // only after "leaves" has had its call, although it was removed meanwhile; "joins" has to
        // wait for a later call.
        Assert.ThrowsAny<Exception>(() => registry.Invoke(listener =>
        {
            called.Add(listener);
            if (listener == "throws")
            {
                registry.Remove("leaves");
                registry.Add("joins");
                registry.Invoke(called.Add);
            }
        }));

        Assert.Equal(["throws", "leaves"], called);
        Assert.Equal(["throws", "joins"], registry);
    }

    /// <summary>
    /// The symbol lookup is case-sensitive: "EUR" gives the sign, "eur" gives "missing".
    /// </summary>
    [Fact]
    public void The_currency_tables_are_whole() => Assert.Equal(
        (103, 91, "€", "missing"),
        (CurrencyList.Currencies.Count, CurrencyList.Countries.Count, CurrencyList.GetSymbol("EUR"), CurrencyList.GetSymbol("eur")));

    /// <summary>
    /// The first package is a.b.gems for 4 €. The returned purchase is still open, so callers
    /// advance the host before they read its status.
    /// </summary>
    private static Purchase Buy(PaymentRig rig) => rig.Payment.Purchase(rig.Payment.GetPackages()[0]);
}
