using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Trade;
using static Fernhollow.Model.Trade.ApiCalls_Customer;

namespace Fernhollow.Game.Trade.Customers;

/// <summary>Keeps the server's list of the garden's customers, and asks again whenever the next one is due.</summary>
public sealed partial class SubModule_Customer : SubModule<SubModule_Customer>, ICustomerBackend
{
    private bool _isWaitingForNextCustomer;

    public event Action<Customer[]>? OnGetCustomerOverview;
    public event Action? OnNoCustomerCooldownAdded;

    public event Action<string>? OnCompleteCustomer;
    public event Action<string>? OnCompleteCustomerFail;
    public event Action<string>? OnDismissCustomer;
    public event Action<string>? OnDismissCustomerFail;
    public event Action? OnRequestCustomer;
    public event Action<string>? OnRequestCustomerFail;

    public OrderedDictionary<string, Customer> ActualCustomers { get; } = [];
    public DateTime NextCustomerDateTime { get; private set; }

    /// <summary>The end of the bought time in which customers come without a pause.</summary>
    public DateTime NoCooldownUntil { get; private set; }

    /// <summary>Counts a second that has begun; 0 or less once the customer is overdue.</summary>
    public int SecondsToNextCustomer => int.CreateSaturating((NextCustomerDateTime - FernDateTime.UtcNow).TotalSeconds) + 1;

    private static int GardenId => SubModule_Garden.Instance.ActualGarden?.Id ?? GardenRules.FirstGarden;

    public Customer? GetCustomer(string customerId) => ActualCustomers.GetValueOrDefault(customerId);

    /// <summary>Lists another feature's customers, and stops asking for the garden's until a garden is loaded.</summary>
    public void ShowInstead(IEnumerable<Customer> customers, DateTime nextArrival)
    {
        Backend.RemoveTimeCheck(NewCustomerReady);
        _isWaitingForNextCustomer = false;
        CheckOverviewData(new([.. customers], Cooldown: 0, NoCooldownUntil));
        NextCustomerDateTime = nextArrival;
    }

    public void GetCustomerOverview()
    {
        var gardenId = GardenId;
        Post(CustomerOverview, new(gardenId), data => HandleOverview(data, gardenId), Backend.RaiseCriticalError);
    }

    public void CompleteCustomer(string customerId)
    {
        // The server must have seen the last harvests before it checks the stock.
        Backend.SendFieldBulks();
        Post(CustomerComplete, new(GardenId, customerId), data =>
        {
            User.CountSale();
            CheckOverviewData(data);
            OnCompleteCustomer?.Invoke(customerId);
        }, error => OnCompleteCustomerFail?.Invoke(error));
    }

    /// <summary>Sends a customer away; the visitor with an offer is unknown to the server, and leaves at once.</summary>
    public void DismissCustomer(string customerId)
    {
        if (!ActualCustomers.ContainsKey(customerId))
        {
            OnDismissCustomer?.Invoke(customerId);
            return;
        }

        Post(CustomerDismiss, new(GardenId, customerId), data =>
        {
            CheckOverviewData(data);
            ActualCustomers.Remove(customerId);
            OnDismissCustomer?.Invoke(customerId);
        }, error => OnDismissCustomerFail?.Invoke(error));
    }

    public void RequestCustomer(int gardenId) => Post(CustomerRequest, new(gardenId), data =>
    {
        CheckOverviewData(data);
        OnRequestCustomer?.Invoke();
    }, error => OnRequestCustomerFail?.Invoke(error));

    void ICustomerBackend.RequestCustomer() => RequestCustomer(GardenId);

    /// <param name="duration">Minutes, counted from the stored end.</param>
    public void IncreaseNoCustomerCooldown(int duration)
    {
        NoCooldownUntil = NoCooldownUntil.AddMinutes(duration);
        OnNoCustomerCooldownAdded?.Invoke();
    }

    private void HandleOverview(OverviewData data, int gardenId)
    {
        if (data.Customers is null)
        {
            Backend.RaiseCriticalError("Error");
            return;
        }

        NoCooldownUntil = data.NoCooldownUntil;
        OnNoCustomerCooldownAdded?.Invoke();

        // A countdown can end while another garden is loading, whose own overview is then on its way.
        if (gardenId == GardenId && GardenManager.Instance.ActiveGardenType != GardenType.Animal)
        {
            Backend.RemoveTimeCheck(NewCustomerReady);
            _isWaitingForNextCustomer = false;
            CheckOverviewData(data);
            OnGetCustomerOverview?.Invoke(data.Customers);
        }
    }

    private void CheckOverviewData(OverviewData data)
    {
        if (data.Customers is { } customers)
        {
            ActualCustomers.Clear();
            Array.ForEach(customers, customer => ActualCustomers[customer.CustomerId] = customer);
        }

        NextCustomerDateTime = FernDateTime.UtcNow.AddSeconds(data.Cooldown);
        WaitForCustomer(data.Cooldown);
    }

    private void WaitForCustomer(int timeToWait)
    {
        if (!_isWaitingForNextCustomer && timeToWait > 0)
        {
            _isWaitingForNextCustomer = true;
            Backend.AddTimeCheck(NewCustomerReady, timeToWait, repeat: false);
        }
    }

    private void NewCustomerReady()
    {
        _isWaitingForNextCustomer = false;
        GetCustomerOverview();
    }
}
