/*
 * Moves one purchase from the store's charge to the game's payout, recording each step as a flag
 * from which Status and Kind are derived. Launch asks the store, OnStoreAnswer passes a success on
 * to RequestPaymentStatus, OnServerAnswer takes the payment server's verdict, and PayOut raises
 * Success and confirms. A restored purchase enters at RequestPaymentStatus. Errors and
 * cancellations end in Finish, which raises the outcome and then Completed. Advance refuses any
 * step once the purchase is settled.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Payment.Errors;
using Fernhollow.Foundation.Payment.Packages;
using Fernhollow.Foundation.Payment.Server;

namespace Fernhollow.Foundation.Payment.Purchases;

/// <summary>One purchase for money: the store charges, the payment server books, the game pays out.</summary>
/// <remarks>The store is told to confirm only after all three, so that whatever is cut short is delivered again.</remarks>
public partial class Purchase
{
    /// <summary>
    /// Holds both the kind, fixed at construction, and the progress; bits are added and not taken
    /// away.
    /// </summary>
    private PurchaseFlags _flags;

    private protected Purchase(PaymentService service, PaymentPackage package, PurchaseFlags flags) =>
        (Service, Package, _flags) = (service, package, flags);

    public PaymentService Service { get; }
    public PaymentPackage Package { get; }
    public IError? Error { get; private set; }
    public string? TransactionId { get; private set; }
    public string? Receipt { get; private set; }

    /// <summary>What the payment server booked, now or before.</summary>
    public Booking? Booking { get; private set; }

    public string PurchasePackageId => Package.PurchasePackageId;

    /// <summary>
    /// Success needs all three success bits: store 2 and payment 4 give 6, still Pending, and game
    /// 8 makes 14. Errors are tested first, so 6 with GameError 64 is Failed. The mask is compared
    /// with != 0 because InternalError is the sign bit and makes the value negative.
    /// </summary>
    public PurchaseStatus Status =>
        _flags.HasFlag(PurchaseFlags.UserCanceled) ? PurchaseStatus.Canceled
        : (_flags & PurchaseFlags.ErrorMask) != 0 ? PurchaseStatus.Failed
        : _flags.HasFlag(PurchaseFlags.SuccessMask) ? PurchaseStatus.Success
        : PurchaseStatus.Pending;

    public PurchaseKind Kind => (_flags & PurchaseFlags.KindMask) switch
    {
        PurchaseFlags.KindRetry => PurchaseKind.Retry,
        PurchaseFlags.KindRestore => PurchaseKind.Restore,
        _ => PurchaseKind.Default,
    };

    /// <summary>
    /// A pending purchase shows the steps it has reached, such as "Pending (StoreSuccess)", and a
    /// failed one the names of its error flags.
    /// </summary>
    public string GetDebugFormat()
    {
        var status = Status switch
        {
            PurchaseStatus.Failed => $"{_flags & PurchaseFlags.ErrorMask}",
            PurchaseStatus.Pending => $"Pending ({_flags & PurchaseFlags.SuccessMask})",
            _ => $"{Status}",
        };
        return $"Purchase {PurchasePackageId} - {Kind} {status}\n{Error?.GetDebugFormat()}";
    }

    internal static Purchase CreateRetry(PaymentService service, PaymentPackage package) => new(service, package, PurchaseFlags.KindRetry);

    /// <summary>
    /// Starts with StoreSuccess because the store has already charged; without that bit the
    /// purchase could not reach Success, as Launch is skipped.
    /// </summary>
    internal static Purchase CreateRestore(PaymentService service, PaymentPackage package) =>
        new(service, package, PurchaseFlags.KindRestore | PurchaseFlags.StoreSuccess);

    internal void Launch() => Service.StoreAdapter.InitiatePurchase(this).Await(OnStoreAnswer, OnInternalError);

    /// <summary>
    /// Must be called before RequestPaymentStatus, which tests this bit and then goes on as if the
    /// server had agreed. The purchase stays Pending until the store and game bits are there too.
    /// </summary>
    internal void SkipPaymentServerValidation() => _flags |= PurchaseFlags.PaymentSuccess;

    internal void RequestPaymentStatus(string? storeTransaction, string? storeReceipt)
    {
        if (string.IsNullOrEmpty(storeTransaction))
        {
            throw new ArgumentException("Transaction must not be null or empty", nameof(storeTransaction));
        }

        if (string.IsNullOrEmpty(storeReceipt))
        {
            throw new ArgumentException("Receipt must not be null or empty", nameof(storeReceipt));
        }

        // Set before the request is built, since the payment server client reads Receipt from the
        // purchase.
        TransactionId = storeTransaction;
        Receipt = storeReceipt;
        if (_flags.HasFlag(PurchaseFlags.PaymentSuccess))
        {
            OnServerAnswer(TransactionStatus.Success);
        }
        else
        {
            Service.PaymentServer.RequestTransactionStatus(this).Await(OnServerAnswer, OnInternalError);
        }
    }

    private void OnStoreAnswer(StorePurchaseStatus answer)
    {
        switch (answer.StatusKind)
        {
            case StorePurchaseStatus.Kind.Success:
                Advance("set store success", PurchaseFlags.StoreSuccess);
                RequestPaymentStatus(answer.Transaction, answer.Receipt);
                break;
            case StorePurchaseStatus.Kind.UserCanceled:
                Advance("set user canceled", PurchaseFlags.UserCanceled);
                Finish(PurchaseEventKind.Canceled);
                break;
            case StorePurchaseStatus.Kind.Error:
                Fail("set store error", PurchaseFlags.StoreError, answer.Error);
                break;
            case StorePurchaseStatus.Kind.DuplicatePayout:
                CloseDuplicate("set duplicate payout");
                break;
            default:
                throw new ArgumentOutOfRangeException("Store.result", answer.StatusKind, "Store result was of an unknown kind");
        }
    }

    private void OnServerAnswer(TransactionStatus answer)
    {
        // Kept for each kind of answer, so that handlers of a failed or duplicate purchase can
        // read it too.
        Booking = answer.Booking;
        switch (answer.StatusKind)
        {
            case TransactionStatus.Kind.Success:
                Advance("set payment success", PurchaseFlags.PaymentSuccess);
                PayOut();
                break;
            case TransactionStatus.Kind.DuplicatePayout:
                CloseDuplicate("set payment duplicate payout");
                break;
            case TransactionStatus.Kind.Error:
                Fail("set payment error", PurchaseFlags.PaymentError, answer.Error);
                break;
            default:
                throw new ArgumentOutOfRangeException("Payment.result.status", answer.StatusKind, "Payment result was of an unknown kind");
        }
    }

    private void PayOut()
    {
        // Status is still Pending while the Success handlers run. An error returned here leads to
        // GameError without a confirmation, so the store's transaction stays open.
        if (Raise(PurchaseEventKind.Success) is { } error)
        {
            Fail("set game error", PurchaseFlags.GameError, error);
            return;
        }

        Service.StoreAdapter.ConfirmPurchase(this);
        // Set after ConfirmPurchase has returned, so Status does not show Success before the store
        // was told.
        _flags |= PurchaseFlags.GameSuccess;
        Raise(PurchaseEventKind.Completed);
    }

    private void OnInternalError(Exception exception) =>
        Fail("set internal error", PurchaseFlags.InternalError, new InternalExceptionError(exception));

    /// <summary>
    /// The payout has happened before, so Success is not raised, yet the store is told to confirm;
    /// otherwise it would go on delivering the transaction.
    /// </summary>
    private void CloseDuplicate(string action)
    {
        Advance(action, PurchaseFlags.DuplicatePayout);
        Service.StoreAdapter.ConfirmPurchase(this);
        Error = new DuplicatePayoutError();
        Finish(PurchaseEventKind.Failed);
    }

    private void Fail(string action, PurchaseFlags flag, IError? error)
    {
        Advance(action, flag);
        // Set before Finish, so that Failed and Completed handlers can read it. Nothing is
        // confirmed on this path.
        Error = error;
        Finish(PurchaseEventKind.Failed);
    }

    /// <summary>
    /// The throw happens before the assignment, so a refused step leaves the flags as they were. A
    /// cancellation after success, for example, fails with "Attempted to set user canceled while it
    /// was Success".
    /// </summary>
    private void Advance(string action, PurchaseFlags flag) => _flags |= Status == PurchaseStatus.Pending
        ? flag
        : throw new InvalidOperationException($"Attempted to {action} while it was {Status}");

    /// <summary>
    /// Raise catches and logs what a handler throws, so a broken outcome handler does not keep
    /// Completed from being raised.
    /// </summary>
    private void Finish(PurchaseEventKind outcome)
    {
        Raise(outcome);
        Raise(PurchaseEventKind.Completed);
    }
}
