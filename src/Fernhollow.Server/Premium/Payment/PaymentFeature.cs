/*
 * Serves the shop's price data and takes in its payments over plain HTTP routes. The listings are
 * built anew for each request from PriceList, with sales chosen by session.Now. Payments go to
 * Checkout, which writes to the table created here and books through the package rules that other
 * features have mapped.
 */
using System.Globalization;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Premium.Payment;

/// <summary>The payment server: in plain queries and forms, it lists packages and sales and books receipts.</summary>
internal sealed class PaymentFeature : ServerFeature
{
    /// <summary>
    /// Checkout relies on transaction_id being the primary key: its insert skips a conflict, and
    /// that is how a receipt is booked only once. Deleting a player deletes their payments too.
    /// </summary>
    public override History History => new(
        "PaymentFeature",
        """
        CREATE TABLE payments (
            transaction_id TEXT PRIMARY KEY,
            player TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            package TEXT NOT NULL,
            booked_at TEXT NOT NULL);
        """);

    public override void Map(Routes routes)
    {
        routes.MapPlain(HttpMethod.Get, "API/user/getMeta", Meta);
        routes.MapPlain(HttpMethod.Get, "API/package/getBasePackages", (session, _) => Reply.Json(Packages(session)));
        routes.MapPlain(HttpMethod.Get, "API/sale/getComingSales", (session, _) => Reply.Json(ComingSales(session)));
        routes.MapPlain(HttpMethod.Get, "API/sale/getCurrentSale", (session, _) => Reply.Json(CurrentSale(session)));
        routes.MapPlain(HttpMethod.Post, "API/codes/redeem", (_, _) => Reply.Json(UnknownCode()));
        // The rules are read from routes at each request, not while mapping, so features mapped
        // after this one are included.
        routes.MapPlain(HttpMethod.Post, "mobile/directPay", (session, request) => Checkout.Answer(session, request, routes.Packages));
    }

    private static Reply Meta(Session session, Incoming request)
    {
        var player = Checkout.FindPayer(session, request.Query("user_id"));
        Refuse.If(player is null, "user_not_found");
        // The cache value is a hash over the packages and the coming sales, so it changes as soon
        // as either list does.
        return Reply.Json(new
        {
            cache = Secrets.Hash(Wire.Write(new[] { Packages(session), ComingSales(session) })),
            is_pay_user = player.User.BoughtPackages.Count > 0,
            is_test_user = false,
            tolly_is_watching = Checkout.IsStaff(player),
        });
    }

    /// <summary>
    /// Prices are written with the invariant culture, so the decimal point does not depend on the
    /// server. A price of 4.99 gives "€4.99" and, rounded up, tier "5". The bonus is the package's
    /// coins without a sale.
    /// </summary>
    private static IEnumerable<object> Packages(Session session) => PriceList.Of(session).Packages.Select(package => new
    {
        preis = package.Price,
        preis_string = string.Create(CultureInfo.InvariantCulture, $"€{package.Price:F2}"),
        tier = Math.Ceiling(package.Price).ToString(CultureInfo.InvariantCulture),
        package_name = package.Name,
        @base = package.BaseCoins,
        bonus = package.Coins(sale: null),
        type = 0,
    });

    private static IEnumerable<object> ComingSales(Session session) =>
        PriceList.Of(session).ComingSales(session.Now).Select(sale => Describe(session, sale));

    /// <summary>
    /// The sale is keyed by its identifier; without one the reply is an empty object, not null.
    /// </summary>
    private static Dictionary<string, object> CurrentSale(Session session) =>
        PriceList.Of(session).CurrentSale(session.Now) is { } sale ? new() { [sale.Identifier] = Describe(session, sale) } : [];

    /// <summary>
    /// Each override gives the coins under this sale in the same bonus field that Packages fills
    /// without one. Packages with no base coins are left out. DateTimeOffset reads a time of
    /// unspecified kind as local, so the sale's times must carry their kind.
    /// </summary>
    private static object Describe(Session session, Sale sale) => new
    {
        start = new DateTimeOffset(sale.Start).ToUnixTimeSeconds(),
        end = new DateTimeOffset(sale.End).ToUnixTimeSeconds(),
        identifier = sale.Identifier,
        imgpath = "",
        clean_name = sale.Plan.Name,
        overrides = PriceList.Of(session).Packages.Where(package => package.BaseCoins > 0)
            .ToDictionary(package => package.Name, package => new { bonus = package.Coins(sale) }),
    };

    // This server issues no codes.
    private static Dictionary<string, object> UnknownCode() =>
        new() { ["Result"] = false, ["Message"] = "This code is not known.", ["Error Code"] = "C-1" };
}
