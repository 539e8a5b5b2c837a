using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers;

// The major customer of the balloon house.
public sealed partial class SubModule_Customer
{
    public event Action? OnMajorCustomerOverview;
    public event Action<string>? OnMajorCustomerOverviewFail;

    /// <summary>Carries the customer who was served.</summary>
    public event Action<Customer?>? OnMajorCustomerComplete;

    public event Action<string>? OnMajorCustomerCompleteFail;

    /// <summary>Carries the customer who came.</summary>
    public event Action<Customer?>? OnMajorCustomerRequest;

    public event Action<string>? OnMajorCustomerRequestFail;
    public event Action? OnMajorCustomerDismiss;
    public event Action<string>? OnMajorCustomerDismissFail;

    public Customer? MajorCustomer { get; private set; }

    /// <summary>The departure of the major customer, or the next arrival while there is none.</summary>
    public DateTime MajorCustomerCooldown { get; private set; }

    /// <summary>Asks for the overview if the stay or the wait that the last answer told of is over.</summary>
    public void RefreshMajorCustomer()
    {
        if (MajorCustomerCooldown != default && MajorCustomerCooldown < FernDateTime.UtcNow
            && !Backend.IsPending(ApiCalls_Customer.MajorCustomerOverview))
        {
            MajorCustomerOverview();
        }
    }

    public void MajorCustomerOverview() => PostMajor(
        ApiCalls_Customer.MajorCustomerOverview,
        _ => OnMajorCustomerOverview?.Invoke(),
        error => OnMajorCustomerOverviewFail?.Invoke(error));

    public void MajorCustomerComplete() => PostMajor(
        ApiCalls_Customer.MajorCustomerComplete,
        served => OnMajorCustomerComplete?.Invoke(served),
        error => OnMajorCustomerCompleteFail?.Invoke(error));

    public void MajorCustomerDismiss() => PostMajor(
        ApiCalls_Customer.MajorCustomerDismiss,
        _ => OnMajorCustomerDismiss?.Invoke(),
        error => OnMajorCustomerDismissFail?.Invoke(error));

    public void MajorCustomerRequest() => PostMajor(
        ApiCalls_Customer.MajorCustomerRequest,
        _ => OnMajorCustomerRequest?.Invoke(MajorCustomer),
        error => OnMajorCustomerRequestFail?.Invoke(error));

    /// <summary>Stores the answer, and then hands on the customer who was there before it.</summary>
    private void PostMajor(Call<None, MajorCustomerResponseData> call, Action<Customer?> then, Action<string> failed) => Post(call, data =>
    {
        var before = MajorCustomer;
        (MajorCustomer, MajorCustomerCooldown) = data;
        then(before);
    }, failed);
}
