/*
 * Carries the store adapter's result to Purchase.OnStoreAnswer, which picks the next step by
 * StatusKind.
 */
using Fernhollow.Foundation.Payment.Errors;

namespace Fernhollow.Foundation.Payment.Purchases;

/// <summary>The store's answer to a purchase.</summary>
public sealed record StorePurchaseStatus(
    StorePurchaseStatus.Kind StatusKind, string? Transaction = null, string? Receipt = null, IError? Error = null)
{
    public static readonly StorePurchaseStatus UserCanceled = new(Kind.UserCanceled), DuplicatePayout = new(Kind.DuplicatePayout);

    public enum Kind { Success, UserCanceled, Error, DuplicatePayout }

    /// <summary>
    /// Both values must be non-empty, or RequestPaymentStatus throws when the purchase goes on to
    /// the payment server.
    /// </summary>
    public static StorePurchaseStatus CreateSuccess(string transaction, string receipt) => new(Kind.Success, transaction, receipt);

    public static StorePurchaseStatus CreateError(IError error) => new(Kind.Error, Error: error);
}
