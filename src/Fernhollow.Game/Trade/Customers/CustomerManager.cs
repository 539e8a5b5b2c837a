using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Trade.Customers.Figures;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers;

/// <summary>Decides which customers stand in the garden and where, and books what dealing with them brings.</summary>
public sealed partial class CustomerManager : SaveLoadManager<CustomerManager>
{
    /// <summary>How far behind each other those who come together set out.</summary>
    private const float WalkingDistance = 150;

    private readonly OrderedDictionary<string, CustomerData> _shown = [];
    private readonly CustomerLooks _looks = new();

    /// <summary>The shown customers by id.</summary>
    public IReadOnlyDictionary<string, CustomerData> Customer => _shown;

    /// <summary>The ids of the shown customers, by their place on the path.</summary>
    public IReadOnlyList<string> OrderedCustomer => _shown.Keys;

    public bool IsFull => _shown.Count >= CustomerRules.MaxCustomers;

    /// <summary>Who serves the customers in view.</summary>
    public static ICustomerBackend Backend => GardenManager.Instance.ActiveKind?.Customers ?? Server;

    /// <summary>Those of every kind of garden to which customers come.</summary>
    public static IEnumerable<ICustomerBackend> Backends =>
        GardenManager.Instance.Kinds.Select(kind => kind.Customers).OfType<ICustomerBackend>();

    private bool HasRoom => CustomerTutorial.AdmitsOnlyOne ? _shown.Count == 0 : !IsFull;

    private static SubModule_Customer Server => SubModule_Customer.Instance;
    private static MainUICustomerData Layer => MainUICustomerData.Instance;
    private static bool AreCustomersInView => GardenManager.Instance.ActiveKind is { HasCustomers: true };

    /// <summary>The customer's place, or the number of customers for one who is not shown.</summary>
    public int GetCustomerIndex(string customerId) => _shown.IndexOf(customerId) is >= 0 and var index ? index : _shown.Count;

    public CustomerData? GetCustomerDataByIndex(int index) => _shown.Values.ElementAtOrDefault(index);

    /// <summary>The middle of the first figure in the world; null while nobody is shown.</summary>
    public Vector2? GetFirstCustomerPosition() => GetCustomerDataByIndex(0)?.CustomerObject.WorldCenter;

    /// <summary>Lets the first of the server's customers in, for the tutorial.</summary>
    public void ShowFirstCustomer() => CheckForNewCustomers(Server.ActualCustomers.Values.Take(1), setPosition: true);

    public void ShowAllCustomer() => CheckForNewCustomers(Server.ActualCustomers.Values, setPosition: true);

    /// <summary>Shows the visitor with an offer, if due, and then those of the customers who are new and find a place.</summary>
    /// <param name="customers">The server's customers.</param>
    /// <param name="setPosition">False lets them wait out of sight until <see cref="ReorganizeCustomer"/>.</param>
    public void CheckForNewCustomers(IEnumerable<Customer> customers, bool setPosition)
    {
        if (!AreCustomersInView || !CustomerTutorial.AdmitsCustomers)
        {
            return;
        }

        var before = _shown.Count;
        CheckForPremiumOfferCustomer(setPosition);
        foreach (var customer in customers.Where(customer => HasRoom && !_shown.ContainsKey(customer.CustomerId)))
        {
            AddDefaultCustomer(customer, setPosition, (_shown.Count - before) * WalkingDistance);
        }

        CheckTimer();
    }

    /// <summary>Sends everybody to their place, which closes the gaps and brings in those who wait.</summary>
    public void ReorganizeCustomer()
    {
        foreach (var (slot, customer) in _shown.Values.Index())
        {
            customer.CustomerObject.SetPosition(MainUICustomerData.PositionOf(slot));
        }
    }

    public override void Initialize()
    {
        Whereabouts.Instance.OnLeft += UnloadCustomer;
        Server.OnGetCustomerOverview += customers => CheckForNewCustomers(customers, setPosition: true);
        foreach (var backend in Backends)
        {
            backend.OnRequestCustomer += HandleRequestCustomer;
            backend.OnDismissCustomer += HandleDismiss;
            backend.OnCompleteCustomer += HandleComplete;
        }

        Server.OnMajorCustomerComplete += HandleMajorCustomerComplete;
        Server.OnMajorCustomerRequest += _ => HandleRequestMajorCustomer();
        FollowClientOffers();
        FeatureManager.WhenUnlocked(FeatureType.BalloonHouse, Server.MajorCustomerOverview);
    }

    public override void Load()
    {
        Initialize();
        _looks.Load();
    }

    public override void Save() => _looks.Save(_shown.Values);

    private void UnloadCustomer()
    {
        _looks.Remember(_shown.Values);
        _shown.Clear();
        Layer.Clear();
    }

    private void HandleRequestCustomer()
    {
        ShowAllCustomer();
        ReorganizeCustomer();
    }

    private void AddDefaultCustomer(Customer customer, bool setPosition, float xPositionCorrection)
    {
        var skin = _looks.GetCustomerSkin(customer.CustomerId, _shown.Values);
        Show(new CustomerDataDefault(customer, skin, Backend), setPosition, xPositionCorrection);
    }

    private void Show(CustomerData customer, bool setPosition, float xPositionCorrection)
    {
        Layer.Admit(customer.CustomerObject, xPositionCorrection);
        if (setPosition)
        {
            customer.CustomerObject.SetPosition(MainUICustomerData.PositionOf(_shown.Count));
        }

        _shown.Add(customer.CustomerId, customer);
    }

    /// <summary>Frees a customer's place. The figure leaves in its own time, and the next ones wait for that.</summary>
    private void RemoveCustomer(string customerId)
    {
        _shown.Remove(customerId);
        CheckForNewCustomers(Server.ActualCustomers.Values, setPosition: false);
    }

    private void CheckTimer()
    {
        if (CustomerTutorial.IsComplete)
        {
            Layer.CustomerButton.IsWanted = !IsFull;
            Layer.CustomerTimer.IsWanted = _shown.Count == 0;
        }
    }
}
