using Fernhollow.Model.Core;

namespace Fernhollow.Model.Trade;

/// <summary>The calls about the garden's customers and the balloon house's major customer.</summary>
public static class ApiCalls_Customer
{
    public static readonly Call<CustomerRequestData, OverviewData> CustomerOverview =
        new("api/customer/overview", nameof(CustomerRequestData.GardenId)) { OmitsNulls = true };

    public static readonly Call<CustomerRequestData, OverviewData> CustomerComplete =
        new("api/customer/complete", nameof(CustomerRequestData.CustomerId)) { OmitsNulls = true };

    public static readonly Call<CustomerRequestData, OverviewData> CustomerDismiss =
        new("api/customer/dismiss", nameof(CustomerRequestData.CustomerId)) { OmitsNulls = true };

    public static readonly Call<RequestCustomerRequestData, OverviewData> CustomerRequest =
        new("api/customer/request", nameof(RequestCustomerRequestData.GardenId));

    public static readonly Call<None, MajorCustomerResponseData> MajorCustomerOverview = new("api/balloonhouse/overview");
    public static readonly Call<None, MajorCustomerResponseData> MajorCustomerComplete = new("api/balloonhouse/customer/complete");
    public static readonly Call<None, MajorCustomerResponseData> MajorCustomerDismiss = new("api/balloonhouse/customer/dismiss");
    public static readonly Call<None, MajorCustomerResponseData> MajorCustomerRequest = new("api/balloonhouse/customer/request");
}

/// <summary>Names a garden and, for a sale or a dismissal, one of its customers.</summary>
public sealed record CustomerRequestData(int GardenId, string? CustomerId = null, bool NullResponse = false);

/// <summary>Calls a customer into a garden at a price.</summary>
public sealed record RequestCustomerRequestData(int GardenId);

/// <summary>A garden's customers, the seconds until the next one (0 for none), and the end of the bought time without pauses.</summary>
public sealed record OverviewData(Customer[]? Customers, int Cooldown, DateTime NoCooldownUntil);

/// <summary>The balloon house's customer and their departure, or no customer and the next arrival.</summary>
public sealed record MajorCustomerResponseData(Customer? Customer, DateTime Cooldown);
