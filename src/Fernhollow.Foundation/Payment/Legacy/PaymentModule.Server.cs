/*
 * Holds the two conversations with the payment server: posting a receipt, and asking which payment
 * event runs. Both are routines built on Post, which repeats a failed request and then gives up
 * through a callback. A receipt's answer goes through Read to Judge, which confirms the
 * transaction to the store or passes it to HandleRefusal. An answer about events ends in
 * CurrentPaymentEvent, which StartPurchase reads to choose the option sent with the next receipt.
 * Both need a player id other than 0.
 */
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Payment.Server;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Payment.Legacy;

// The payment server's side. A form is never logged: it holds the receipt and its hash.
public sealed partial class PaymentModule
{
    /// <summary>
    /// Counts the first try too, so a failed request is repeated once.
    /// </summary>
    private const int MaxPosts = 2;
    private const float RepostSeconds = 5;
    private const string Country = "de";

    public event PaymentPurchaseCallback? OnPaymentSuccessfully;
    public event PaymentPurchaseCallback? OnProductRestored;
    public event PaymentEventCallback? OnGetPaymentEvent;

    /// <summary>Whether this module has ever posted a receipt.</summary>
    public bool RequestIsPending { get; private set; }

    public string ServerEventUrl { get; private set; } = "";

    /// <summary>
    /// Null until the server has first answered an event check.
    /// </summary>
    public AbstractPaymentEventPackage? CurrentPaymentEvent { get; private set; }

    public void CheckForPaymentEvents(string url)
    {
        // Kept because EndPurchase starts the check again without being given a url.
        ServerEventUrl = url;
        StartRoutine(CheckEvents());
    }

    /// <summary>
    /// Ends in exactly one of the callbacks unless something throws: answered with the body of the
    /// first request that succeeds, or gaveUp with the last failed request and the number of tries.
    /// </summary>
    private static IEnumerator<Wait> Post(
        string url, Dictionary<string, string> form, string purpose, Action<string> answered, Action<WebRequest, int> gaveUp)
    {
        for (var attempt = 1; ; attempt++)
        {
            // Each try needs a new request, which is disposed before the next begins. The form is
            // the same one, so a repeated receipt keeps its receipt_id and hash.
            using var request = WebRequest.PostForm(url, form);
            Log.Info($"[PaymentModule] Contacting Tolvan payment server {purpose}...try #{attempt}");
            yield return request.Send();
            if (request.Succeeded)
            {
                Log.Info($"[PaymentModule] Tolvan payment server response was: {request.Text}");
                answered(request.Text);
                yield break;
            }

            Log.Error($"[PaymentModule] Got a WWW error ({request.Error}) when contacting Tolvan payment server.");
            // The wait comes before the count is checked, so giving up is also reported five
            // seconds after the second failure.
            yield return Wait.Seconds(RepostSeconds);
            if (attempt == MaxPosts)
            {
                gaveUp(request, attempt);
                yield break;
            }
        }
    }

    private IEnumerator<Wait> PostReceipt(Delivery delivery)
    {
        // In an iterator this throws when the routine first runs, not when PostReceipt is called.
        RequirePlayer();
        yield return Wait.For(Post(
            ServerTransactionUrl,
            TransactionForm(delivery),
            $"because of purchase with id {delivery.TransactionId}",
            body => Judge(body, delivery),
            (request, tries) => Report($"[PaymentModule] Giving up. Got a WWW error ({request.Error}) when contacting Tolvan payment "
                + $"server. Package for player {PlayerId} was {delivery.Product.Id}. Tried it {tries} times.")));
    }

    private Dictionary<string, string> TransactionForm(Delivery delivery)
    {
        var product = delivery.Product;
        // Made once and used twice, in the hash and as a field of its own, so that the two agree.
        var receiptId = PaymentServer.NewReceiptId();
        Dictionary<string, string> form = new()
        {
            ["user"] = $"{PlayerId}",
            ["game"] = $"{GameId}",
            ["server"] = $"{ServerId}",
            ["hash"] = PaymentServer.Hash(Salt, $"{PlayerId}", GameId, ServerId, PaymentMethod, product.Id, receiptId),
            ["receipt_id"] = receiptId,
            ["request"] = delivery.Receipt,
            ["price"] = $"{product.Price}",
            ["price_currency"] = product.IsoCurrencyCode,
        };
        // Sent only if StartPurchase found an option for this purchase; otherwise the field is
        // absent, not empty.
        if (!string.IsNullOrEmpty(_pendingPaymentEventOption))
        {
            form["option"] = _pendingPaymentEventOption;
        }

        // The address decides the names of three fields. One that contains "mobilepay.php", in
        // just this case, gets land, packid and payart; others get country, packageId and
        // payMethod.
        var (country, package, method) =
            ServerTransactionUrl.Contains("mobilepay.php") ? ("land", "packid", "payart") : ("country", "packageId", "payMethod");
        form[country] = Country;
        form[package] = product.Id;
        form[method] = $"{PaymentMethod}";
        return form;
    }

    /// <summary>
    /// Sorts the answer into accepted, duplicate or refused. The first two confirm the transaction
    /// to the store; a refusal does so for one error code alone.
    /// </summary>
    private void Judge(string body, Delivery delivery)
    {
        var response = Read(body);
        var bought = new PaymentStorePackageDefinition(delivery.Product.Id, delivery.TransactionId);
        if (response.IsAccepted)
        {
            // "PAID" is logged as an error but still counts as accepted, so the success event
            // follows.
            if (string.Equals(response.Result, "PAID", StringComparison.OrdinalIgnoreCase))
            {
                Log.Error($"[PaymentModule] Already paid - finishing transaction. TransactionID: {bought.TransactionID}");
            }

            Log.Info("[PaymentModule] Payment server says that the purchase was successful.");
            // Raised before the transaction is confirmed: if a handler throws, the store is not
            // told that it is finished.
            OnPaymentSuccessfully?.Invoke(bought);
            SetTransactionAsFinished(bought);
        }
        else if (response.IsDuplicate)
        {
            Log.Warning($"[PaymentModule] User already purchased item with transactionId {bought.TransactionID}");
            SetTransactionAsFinished(bought);
            // A duplicate raises no success event. A product that is not consumable is reported as
            // restored, while a consumable is only confirmed.
            if (delivery.Product.Definition.Type != ProductType.Consumable)
            {
                OnProductRestored?.Invoke(bought);
            }
        }
        else
        {
            HandleRefusal(response, bought);
        }
    }

    private void HandleRefusal(PaymentTransactionResponse response, PaymentStorePackageDefinition bought)
    {
        // With this code the transaction is confirmed although it was refused. The error is still
        // reported below, as for other refusals.
        if (string.Equals(response.ErrorCode, "P-MA-4", StringComparison.OrdinalIgnoreCase))
        {
            Log.Error("[PaymentModule] TransactionID is wrong. Client is forced to finish this purchase. "
                + $"TransactionID: {bought.TransactionID}");
            SetTransactionAsFinished(bought);
        }

        var message = $"Payment server responded with an error mesage: {response.Message}";
        Log.Error($"[PaymentModule] {message}");
        OnError?.Invoke(message);
    }

    // Of the answers that are no record, only "ok" is a success: an error page must not pass for one.
    private static PaymentTransactionResponse Read(string body)
    {
        try
        {
            return PaymentTransactionResponse.Parse(body);
        }
        catch (JsonException exception)
        {
            Log.Warning($"[PaymentModule] Exception was thrown {exception}");
            // The comparison is exact: "ok" becomes the Result, while "OK" or "ok" with a line
            // break leaves it null.
            return new(body, ErrorCode: null, Result: body == "ok" ? body : null, DebugMessage: null);
        }
    }

    private IEnumerator<Wait> CheckEvents()
    {
        RequirePlayer();
        yield return Wait.For(Post(
            ServerEventUrl,
            new() { ["userId"] = $"{PlayerId}", ["titleId"] = $"{GameId}" },
            "to check for payment events",
            ReceiveEvent,
            (request, tries) => Report($"[PaymentModule] giving up. Got a WWW error ( {request.Error}"
                + $"/isNetworkError({request.Result == WebResult.ConnectionError})"
                + $"/isHttpError({request.Result == WebResult.ProtocolError})) "
                + $"when contacting Tolvan payment server for events. Player {PlayerId}. Tried it {tries} times.")));
    }

    private void ReceiveEvent(string body)
    {
        // Starts from an empty package, so "0" and an answer that cannot be parsed both replace
        // the former event, and later purchases send no option.
        CurrentPaymentEvent = new();
        try
        {
            CurrentPaymentEvent = body == "0" ? CurrentPaymentEvent : AbstractPaymentEventPackage.Parse(body);
        }
        catch (JsonException exception)
        {
            Log.Warning($"[PaymentModule] Exception was thrown {exception}");
        }

        // Raised for an answer without an event too, but not when the request itself failed.
        OnGetPaymentEvent?.Invoke(CurrentPaymentEvent);
    }

    private void RequirePlayer()
    {
        if (PlayerId == 0)
        {
            throw new InvalidOperationException("[PaymentModule] Player Id may not be 0!");
        }
    }

    /// <summary>
    /// Used when Post gives up, so that the game hears of it as well as the log.
    /// </summary>
    private void Report(string error)
    {
        Log.Error(error);
        OnError?.Invoke(error);
    }
}
