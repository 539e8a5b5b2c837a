/*
 * Answers a payment request in a fixed order: the request's hash, the payer, the store's
 * signature, then the booking. Answer inserts the receipt's row before Book credits anything, so
 * that the primary key of the payments table decides whether a receipt is new. Book finds the
 * price and hands the package to a feature's rule, to an offer or to the wallet. Failures before
 * the booking are returned as replies, while a refusal during it is thrown.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Storage;
using Newtonsoft.Json;

namespace Fernhollow.Server.Premium.Payment;

/// <summary>Checks a receipt and books its package, once. What the client says about the price is never read.</summary>
internal static class Checkout
{
    private const string Duplicate = "P-M-1", BadRequest = "P-M-2", NotForSale = "P-M-4", BadReceipt = "P-MA-4";

    // Every purchase leaves a row for good.
    private const int LongestTransactionId = 64, MostPurchases = 10_000;

    /// <summary>
    /// NumberStyles.None allows digits only, so a sign, a space or a missing value finds nobody.
    /// </summary>
    public static Player? FindPayer(Session session, string? account) =>
        long.TryParse(account, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? session.Players.FindByPaymentId(number)
            : null;

    /// <summary>On a development server everybody is.</summary>
    public static bool IsStaff(Player player) => player.User.IsInternal || player.Session.Options.DevMode;

    public static Reply Answer(Session session, Incoming request, IEnumerable<PackageRule> rules)
    {
        if (!IsHashed(request, session.Options.PaymentSalt) || FindPayer(session, request.Form("user")) is not { } player)
        {
            return Failure(BadRequest, "The request could not be verified.");
        }

        if (GenuineReceipt(request, player) is not { } receipt)
        {
            return Failure(BadReceipt, "The store's receipt could not be verified.");
        }

        // The row and the goods are one transaction, so a receipt is either spent and credited, or neither.
        const string Spend = "INSERT INTO payments VALUES ($1, $2, $3, $4) ON CONFLICT DO NOTHING";
        // The insert is test and mark in one step. For a known transaction id the conflict changes
        // no row, and the 0 tells that the receipt was spent before.
        if (session.Database.Execute(Spend, receipt.TransactionId, player.Id, receipt.ProductId, session.Now) == 0)
        {
            return Failure(Duplicate, "This purchase has been booked already.", BookedAt(session, receipt.TransactionId));
        }

        try
        {
            var (coins, offer) = Book(player, receipt, DayNamedByStaff(request, player), rules);
            return Reply.Json(new { result = "OK", coins, offer });
        }
        catch (Refusal refusal)
        {
            // Thrown on, not returned like the failures above, because the row is already inserted
            // and a refused receipt must stay open. The refusal carries the reply meant for the
            // client.
            throw new Refusal(refusal.Error) { Reply = Failure(NotForSale, "This is not on sale to you right now.") };
        }
    }

    // Staff can try out a coming sale, and then name its first day.
    private static DateTime? DayNamedByStaff(Incoming request, Player player) => IsStaff(player)
        && DateTime.TryParseExact(request.Form("date"), "d.M.yyyy", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day)
        && day < player.Now.AddYears(1)
            ? day
            : null;

    // A receipt cannot date itself into a sale that is still to come.
    private static DateTime PaidAt(StoreReceipt receipt, Player player) => receipt.PaidAt is { } seconds
        ? player.Believe(DateTime.UnixEpoch.AddSeconds(Math.Clamp(seconds, 0, int.MaxValue)))
        : player.Now;

    /// <returns>The premium currency that the package held when it was paid for, and the offer that it bought, if any.</returns>
    private static (int Coins, string? Offer) Book(Player player, StoreReceipt receipt, DateTime? saleDay, IEnumerable<PackageRule> rules)
    {
        var (name, paidAt) = (receipt.ProductId, PaidAt(receipt, player));
        Refuse.If(player.User.BoughtPackages.Values.Sum() >= MostPurchases, Errors.NotAvailable);
        var prices = PriceList.Of(player.Session);
        var package = prices.Packages.FirstOrDefault(listed => listed.Name == name) ?? throw new Refusal(Errors.UnknownId);
        // A day named by staff only picks the sale that sets the coins. The rules and offers below
        // are still judged by paidAt.
        var coins = package.Coins(prices.CurrentSale(saleDay ?? paidAt));
        string? bought = null;
        // The order decides who books: a feature's rule comes first, then an offer with this
        // package, and only then is it a plain package of coins. A rule credits its own goods; the
        // coins are then reported but not added here.
        if (rules.FirstOrDefault(rule => rule.Owns(player, name)) is { } owner)
        {
            bought = owner.Book(player, name, paidAt);
        }
        else if (player.Data.Offers.Values.FirstOrDefault(offer => IsPaidBy(offer, name, player)) is { } offer)
        {
            BookOffer(player, offer, coins, paidAt, receipt.Tent);
            bought = offer.Id;
        }
        else
        {
            // A package without coins that nothing has claimed is refused, since the player would
            // have paid for nothing.
            Refuse.If(coins == 0, Errors.NotAvailable);
            player.Wallet.Add(CurrencyIds.Premium, coins);
        }

        // Counted only after the booking has gone through. The sum of these counts is what
        // MostPurchases limits, and Meta tells paying players by them.
        player.User.BoughtPackages[name] = player.User.BoughtPackages.GetValueOrDefault(name) + 1;
        return (coins, bought);
    }

    private static bool IsPaidBy(PremiumOffer offer, string name, Player player) =>
        offer.PaymentPackage is { } id && player.Config.PaymentPackages[id].PackageName == name;

    /// <summary>
    /// Whether the offer may be bought is judged at the time of payment, so a receipt that arrives
    /// after the end of a sale can still be booked. Coins are added only for special dwarfs; with
    /// other offers they just appear in the answer.
    /// </summary>
    private static void BookOffer(Player player, PremiumOffer offer, int coins, DateTime paidAt, TentPlace? tent)
    {
        if (player.Offers.Obstacle(offer.Id, paidAt) is { } obstacle)
        {
            throw new Refusal(obstacle);
        }

        player.Offers.BookPaid(offer.Id, tent);
        if (offer.IsIn(ShopCategory.SpecialDwarfs))
        {
            player.Wallet.Add(CurrencyIds.Premium, coins);
        }
    }

    [SuppressMessage("Security", "CA5351", Justification = "The protocol fixes the digest.")]
    private static bool IsHashed(Incoming request, string salt)
    {
        // The order of the fields is part of the digest and must match the sender's. A missing
        // field counts as empty text.
        var text = string.Concat(
            salt, request.Form("user"), request.Form("game"), "de", request.Form("server"),
            request.Form("payMethod"), request.Form("packageId"), request.Form("receipt_id"));
        return Secrets.AreEqual(request.Form("hash"), Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text))));
    }

    /// <summary>The receipt, if the local store issued it to this player for this package.</summary>
    private static StoreReceipt? GenuineReceipt(Incoming request, Player player)
    {
        StoreReceipt given;
        try
        {
            given = Wire.Read<StoreReceipt>(request.Form("request") ?? "");
        }
        catch (JsonException)
        {
            return null;
        }

        // The product and the account come from the request and the player found, not from the
        // receipt. The signature is then computed over these values, so a receipt issued for one
        // package fails when sent with the packageId of another.
        var claimed = given with { ProductId = request.Form("packageId") ?? "", Account = player.User.PaymentUserId };
        var isFromLocalStore = request.Form("payMethod") == $"{StoreReceipt.PayMethod}"
            && given.TransactionId is { Length: > 0 and <= LongestTransactionId };
        // A player can have several passphrase hashes, each leading to a key of its own, and a
        // receipt signed with any of them is accepted.
        var keys = player.Session.Players.PassphraseHashes(player)
            .Select(hash => StoreReceipt.KeyForHash(player.Session.Options.StoreKey, hash));
        return isFromLocalStore && keys.Any(key => Secrets.AreEqual(given.Signature, claimed.SignedWith(key).Signature)) ? claimed : null;
    }

    /// <summary>
    /// Called only after the insert has met a conflict, so the row exists and [0] finds it.
    /// SpecifyKind marks the stored time as UTC without shifting it.
    /// </summary>
    private static DateTime BookedAt(Session session, string transactionId) => session.Database.Query(
        "SELECT booked_at FROM payments WHERE transaction_id = $1",
        row => DateTime.SpecifyKind(row.GetDateTime(0), DateTimeKind.Utc), transactionId)[0];

    /// <summary>
    /// A failure is an ordinary JSON reply marked by its result field. Only the duplicate fills
    /// bookedAt; elsewhere it is null.
    /// </summary>
    private static Reply Failure(string errorCode, string message, DateTime? bookedAt = null) =>
        Reply.Json(new { result = "ERROR", errorCode, message, bookedAt });
}
