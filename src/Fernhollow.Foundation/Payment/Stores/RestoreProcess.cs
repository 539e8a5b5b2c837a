/*
 * Gathers restored purchases until the store reports the end: Register keeps what the delegate
 * returns for each delivery, and Finish completes the awaiter with the list or fails it. IsRunning
 * follows the awaiter, so an exception in Register ends the restore for the adapter too.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Payment.Purchases;

namespace Fernhollow.Foundation.Payment.Stores;

/// <summary>Collects the purchases that a store delivers again during one restore.</summary>
internal sealed class RestoreProcess(RegisterRestoreDelegate register) : IAwaitable<IReadOnlyCollection<Purchase>>
{
    private readonly List<Purchase> _purchases = [];
    private readonly BasicAwaiter<IReadOnlyCollection<Purchase>> _awaiter = new();

    public bool IsRunning => !_awaiter.IsCompleted;

    public IAwaiter<IReadOnlyCollection<Purchase>> GetAwaiter() => _awaiter;

    public void Register(Delivery delivery)
    {
        try
        {
            if (register(delivery.Product.Id, delivery.TransactionId, delivery.Receipt) is { } purchase)
            {
                _purchases.Add(purchase);
            }
        }
        catch (Exception exception)
        {
            // Passes the delegate's exception to whoever awaits the restore. Finish may still be
            // called later, on an awaiter that has already failed.
            _awaiter.TryFail(exception);
        }
    }

    public void Finish(bool succeeded, string message)
    {
        if (succeeded)
        {
            _awaiter.TryComplete(_purchases);
        }
        else
        {
            _awaiter.TryFail(new InvalidOperationException(message));
        }
    }
}
