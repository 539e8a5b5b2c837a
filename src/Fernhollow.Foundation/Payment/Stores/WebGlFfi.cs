namespace Fernhollow.Foundation.Payment.Stores;

/// <summary>Where a browser build would tell its page about a purchase.</summary>
public static class WebGlFfi
{
    public static void NotifyNewPurchaseStarted(string transactionId) => Log.Error($"WEE WOO NEW PURCHASE: {transactionId}");
}
