namespace Fernhollow.Foundation.Payment.Purchases;

/// <summary>What has happened to a purchase so far.</summary>
[Flags]
public enum PurchaseFlags
{
    None = 0,
    UserCanceled = 1,
    StoreSuccess = 1 << 1,
    PaymentSuccess = 1 << 2,
    GameSuccess = 1 << 3,
    StoreError = 1 << 4,
    PaymentError = 1 << 5,
    GameError = 1 << 6,
    DuplicatePayout = 1 << 7,
    KindRetry = 1 << 8,
    KindRestore = 1 << 9,
    InternalError = 1 << 31,
    KindMask = KindRetry | KindRestore,
    SuccessMask = StoreSuccess | PaymentSuccess | GameSuccess,
    ErrorMask = StoreError | PaymentError | GameError | DuplicatePayout | InternalError,
}

/// <summary>How a purchase stands; a duplicate payout counts as failed.</summary>
public enum PurchaseStatus { Pending, Canceled, Failed, Success }

/// <summary>Who started a purchase: the player, an open transaction, or a restore.</summary>
public enum PurchaseKind { Default, Retry, Restore }

/// <summary>The events of a purchase; the numbers are part of error codes.</summary>
public enum PurchaseEventKind { Success, Failed, Canceled, Completed }
