namespace Fernhollow.Game.Trade.Customers;

/// <summary>The calls about the customers of one kind of garden, and how each ends.</summary>
public interface ICustomerBackend
{
    /// <summary>The customer of this id was served.</summary>
    event Action<string>? OnCompleteCustomer;

    event Action<string>? OnCompleteCustomerFail;
    event Action<string>? OnDismissCustomer;
    event Action<string>? OnDismissCustomerFail;
    event Action? OnRequestCustomer;
    event Action<string>? OnRequestCustomerFail;

    void GetCustomerOverview();

    void CompleteCustomer(string customerId);

    void DismissCustomer(string customerId);

    /// <summary>Calls the next customer for a price.</summary>
    void RequestCustomer();
}
