/*
 * Serves the customers of the shown enclosure. The four calls to the server share one path:
 * TakeCustomers puts the answered list into SubModule_Customer, plans the next look and only then
 * raises the call's own event. At most one time check is pending for GetCustomerOverview, and
 * UnloadGarden removes it on leaving.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Attractions.Animals;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Attractions.Animals;

// While an enclosure is shown, its customers take the place of the garden's in the customer sub-module.
public sealed partial class SubModule_Animals : ICustomerBackend
{
    /// <summary>Asked for a little late, so that the server has let the next customer in.</summary>
    private const int SlackSeconds = 2;

    public event Action? OnCustomerOverview;

    public event Action<string>? OnCompleteCustomer;
    public event Action<string>? OnCompleteCustomerFail;
    public event Action<string>? OnDismissCustomer;
    public event Action<string>? OnDismissCustomerFail;
    public event Action? OnRequestCustomer;
    public event Action<string>? OnRequestCustomerFail;

    public void GetCustomerOverview() =>
        Post(ApiCalls_Animals.CustomerOverview, answer => TakeCustomers(answer, () => OnCustomerOverview?.Invoke()));

    public void CompleteCustomer(string customerId) => Post(ApiCalls_Animals.CustomerComplete, new(customerId),
        answer => TakeCustomers(answer, () => OnCompleteCustomer?.Invoke(customerId)),
        error => OnCompleteCustomerFail?.Invoke(error));

    public void DismissCustomer(string customerId) => Post(ApiCalls_Animals.CustomerDismiss, new(customerId),
        answer => TakeCustomers(answer, () => OnDismissCustomer?.Invoke(customerId)),
        error => OnDismissCustomerFail?.Invoke(error));

    public void RequestCustomer() => Post(ApiCalls_Animals.CustomerRequest,
        answer => TakeCustomers(answer, () => OnRequestCustomer?.Invoke()),
        error => OnRequestCustomerFail?.Invoke(error));

    /// <summary>
    /// Without this, the pending check would still ask the server after the enclosure was left.
    /// </summary>
    public void UnloadGarden() => Backend.RemoveTimeCheck(GetCustomerOverview);

    private void TakeCustomers(AnimalsCustomerOverviewResponse answer, Action announce)
    {
        // An answer may come after the player has gone to another garden. It is then dropped
        // without an event, so that it cannot replace that garden's customers.
        if (!IsShown)
        {
            return;
        }

        var now = FernDateTime.UtcNow;
        // Counts from the last customer, or from now if there was none. With a cooldown of 300
        // seconds and a last customer 100 seconds ago, the next is due in 200 and the check runs
        // after 202.
        var next = (answer.LastCustomer ?? now).AddSeconds(ConfigManager.Config.BaseCooldown);
        SubModule_Customer.Instance.ShowInstead(answer.Customers.Select(customer => customer.ToCustomer()), next);
        // Removed before it is added again, so that several answers in a row leave one check. With
        // all places taken, none is needed.
        Backend.RemoveTimeCheck(GetCustomerOverview);
        if (answer.Customers.Count < CustomerRules.MaxCustomers)
        {
            Backend.AddTimeCheck(GetCustomerOverview, (int)(next - now).TotalSeconds + SlackSeconds, repeat: false);
        }

        announce();
    }
}
