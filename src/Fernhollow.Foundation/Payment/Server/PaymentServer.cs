/*
 * Builds the requests to the payment server and turns the replies into typed results. Metadata,
 * packages and sales are fetched with GET requests, while bonus codes and receipts are sent as
 * forms; they all go through Send to the shared web request handler. A receipt request also
 * carries a hash over the account, the product and a new receipt id, and its plain text reply is
 * parsed into a TransactionStatus.
 */
using System.Globalization;
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Cryptography;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Payment.Configuration;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Foundation.Payment.Web;
using Fernhollow.Foundation.Services.PlayerData;

namespace Fernhollow.Foundation.Payment.Server;

/// <summary>The client of the payment server, which alone judges receipts.</summary>
public sealed class PaymentServer(PaymentService service)
{
    private const string Platform = "app", UnknownRegion = "ZZ";
    private const int ReceiptIdLength = 16;

    /// <summary>
    /// Looked up again at each use, so a request carries the id that the player data holds at that
    /// moment.
    /// </summary>
    private static string Account => PlayerDataUtility.GetRequiredData<PaymentId>().Id ?? "";

    private static string Region => DeviceRegion.Current?.TwoLetterISORegionName ?? UnknownRegion;

    private PaymentConfiguration Configuration => service.Configuration;

    public IAwaitable<PaymentMetaData> FetchMetaData() => Send<PaymentMetaData>(
        Get("API/user/getMeta").WithParameter("user_id", Account).WithParameter("gameserver_id", Configuration.GameServerId));

    public IAwaitable<PaymentPackageData[]> FetchPaymentItems() => Send<PaymentPackageData[]>(Get("API/package/getBasePackages")
        .WithParameter("country", Region).WithParameter("platform", Platform).WithParameter("titleID", Configuration.TitleId));

    /// <summary>
    /// The reply is an object keyed by name, of which only the values are kept; FetchAllEvents gets
    /// an array and needs no such step.
    /// </summary>
    public IAwaitable<PaymentEventData[]> FetchCurrentEvents() =>
        Send<Dictionary<string, PaymentEventData>>(Sales("API/sale/getCurrentSale")).Select(sales => sales.Values.ToArray());

    public IAwaitable<PaymentEventData[]> FetchAllEvents() => Send<PaymentEventData[]>(Sales("API/sale/getComingSales"));

    public IAwaitable<BonusCodeResponse> SendBonusCodeRequest(string code) => Send<BonusCodeResponse>(
        new FormRequestBuilder(Configuration.Url, "API/codes/redeem")
            .WithParameter("gameserverId", Configuration.GameServerId)
            .WithParameter("user", Account)
            .WithParameter("code", code)
            .WithParameter("country", LanguageHelper.GetLanguageCode(LanguageHelper.DeviceLanguage).ToUpperInvariant()));

    /// <summary>
    /// The purchase must have its Receipt set by now, and its package a store product, from which
    /// the price, currency and product id are taken.
    /// </summary>
    public IAwaitable<TransactionStatus> RequestTransactionStatus(Purchase purchase)
    {
        var config = Configuration;
        var product = purchase.Package.StorePackage;
        var method = service.StoreAdapter.Id;
        // Made once per request and kept in a local, because the hash and the receipt_id field
        // must carry the same value.
        var receiptId = NewReceiptId();
        var form = new FormRequestBuilder(config.Url, "mobile/directPay")
            .WithParameter("game", config.TitleId)
            .WithParameter("server", config.GameServerId)
            .WithParameter("payMethod", method)
            .WithParameter("user", Account)
            .WithParameter("hash", Hash(config.Salt, Account, config.TitleId, config.GameServerId, method, product.Identifier, receiptId))
            .WithParameter("receipt_id", receiptId)
            .WithParameter("request", purchase.Receipt ?? "")
            .WithParameter("price", product.LocalizedPriceString)
            .WithParameter("price_currency", product.IsoCurrencyCode)
            .WithParameter("country", config.ServerCountry)
            .WithParameter("packageId", product.Identifier);
        // With a debug sale, the server is also told the start day of the current sale, or the
        // Unix epoch when none is current. Day and month have no leading zeros.
        if (service.HasDebugEvent)
        {
            form.WithParameter(
                "date", (service.CurrentEvent?.Start ?? DateTime.UnixEpoch).ToString("d.M.yyyy", CultureInfo.InvariantCulture));
        }

        return Send<string>(form).Select(TransactionStatus.ParseTransactionResponse);
    }

    internal static string NewReceiptId() => CryptoHelper.GetRandomString(ReceiptIdLength);

    /// <summary>
    /// The order of the parts and the literal "de" belong to the hashed text, so changing either
    /// changes the hash. Salt "s", user "7", title 3, server 4, method 5, package "p" and receipt
    /// "r" give "s73de45pr". The invariant culture keeps the numbers the same on each device.
    /// </summary>
    internal static string Hash(string salt, string user, int title, int server, int method, string packageId, string receiptId) =>
        CryptoHelper.CreateMD5(string.Create(CultureInfo.InvariantCulture, $"{salt}{user}{title}de{server}{method}{packageId}{receiptId}"));

    private GetRequestBuilder Get(string route) => new(Configuration.Url, route);

    private GetRequestBuilder Sales(string route) =>
        Get(route).WithParameter("titleID", Configuration.TitleId).WithParameter("platform", Platform);

    private IAwaitable<T> Send<T>(WebRequestBuilder request) => WebRequestHandler.Process<T>(request, service);
}
