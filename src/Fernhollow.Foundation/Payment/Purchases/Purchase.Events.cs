/*
 * Gives a purchase its four events and the typed variant that player-started purchases use. Each
 * event kind has its own handler list; Subscribe either stores a handler there or, when the
 * outcome is known, calls it directly. Raise runs a list and turns an exception into an error
 * value, which PayOut uses to stop before the store is told to confirm.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Payment.Errors;
using Fernhollow.Foundation.Payment.Packages;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Payment.Purchases;

// A handler that is added when its event is already over is called at once.
public partial class Purchase
{
    /// <summary>
    /// Indexed by the numeric value of the kind, so those values must run from 0 without gaps.
    /// </summary>
    private readonly ActionList<Purchase>[] _handlers = new ActionList<Purchase>[Enum.GetValues<PurchaseEventKind>().Length];

    /// <summary>The moment to pay out; a handler that throws keeps the store's transaction open.</summary>
    public event Action<Purchase> Success
    {
        // Status becomes Success only after the stored handlers have run and the store was told to
        // confirm.
        add => Subscribe(PurchaseEventKind.Success, Status == PurchaseStatus.Success, value);
        remove => _handlers[(int)PurchaseEventKind.Success] -= value;
    }

    public event Action<Purchase> Canceled
    {
        add => Subscribe(PurchaseEventKind.Canceled, Status == PurchaseStatus.Canceled, value);
        remove => _handlers[(int)PurchaseEventKind.Canceled] -= value;
    }

    public event Action<Purchase> Failed
    {
        add => Subscribe(PurchaseEventKind.Failed, Status == PurchaseStatus.Failed, value);
        remove => _handlers[(int)PurchaseEventKind.Failed] -= value;
    }

    public event Action<Purchase> Completed
    {
        // Status changes before Failed or Canceled is raised, so a Completed handler added inside
        // such a handler runs at once, ahead of those already stored.
        add => Subscribe(PurchaseEventKind.Completed, Status != PurchaseStatus.Pending, value);
        remove => _handlers[(int)PurchaseEventKind.Completed] -= value;
    }

    private void Subscribe(PurchaseEventKind kind, bool isOver, Action<Purchase> handler)
    {
        if (isOver)
        {
            // An exception from this direct call reaches the subscriber and does not pass through
            // Raise.
            handler(this);
        }
        else
        {
            _handlers[(int)kind] += handler;
        }
    }

    private ListenerExceptionError? Raise(PurchaseEventKind kind)
    {
        if (_handlers[(int)kind].SafeInvoke(this) is not { } failure)
        {
            return null;
        }

        Service.LogError($"Listener for {kind} thew an exception in purchase of {PurchasePackageId}");
        Log.Exception(failure);
        return new ListenerExceptionError(kind, failure);
    }
}

/// <summary>A purchase of a package of the game's own kind.</summary>
public sealed class Purchase<T> : Purchase where T : PaymentPackage
{
    private Purchase(PaymentService service, T package) : base(service, package, PurchaseFlags.None)
    {
    }

    /// <summary>
    /// The cast holds because the constructor takes a T and Package has no setter.
    /// </summary>
    public new T Package => (T)base.Package;

    internal static Purchase<T> CreateDefault(PaymentService service, T package) => new(service, package);
}
