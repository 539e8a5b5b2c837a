/*
 * Fills the order view for one customer and moves along the line. SetCustomer stores the customer,
 * sets everything that depends on it and ends with RefreshProducts, which can also be called alone
 * when stock or licences change. An arrow does not change the view directly: it raises
 * OnChangeCustomer, and the screen reopens on the neighbour, which leads back to SetCustomer.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>A customer's order and pay, with arrows to the neighbours in the line.</summary>
public sealed partial class UICustomerDefaultContent : Section
{
    /// <summary>
    /// Null until the first SetCustomer, which is why RefreshProducts checks it.
    /// </summary>
    private CustomerDataDefault? _customer;

    public UICustomerDefaultContent()
    {
        Build();
        _leftButton.Clicked.Add(() => ChangeCustomer(-1));
        _rightButton.Clicked.Add(() => ChangeCustomer(1));
        _marketButton.Clicked.Add(() =>
        {
            MarketManager.OpenUIMarket(UIMarket.SearchTab);
            SoundManager.Instance.PlayNormalSound(SoundName.ButtonSquare);
        });
    }

    public event Action<CustomerData>? OnChangeCustomer;

    /// <summary>The arrow past the last customer has opened the screen that calls another.</summary>
    public event Action? OnMoreCustomerPopUp;

    /// <summary>The market's name, or while it is closed what it waits for.</summary>
    private static string MarketCaption =>
        FeatureManager.IsUnlocked(FeatureType.Market) ? "Customer_Market".Translate()
        : ConfigManager.Config.DonationLevels[FeatureType.Market][1].UnlockLevel is var level && GameManager.User.Level < level
            ? $"{"Level".Translate()} {level}"
            : "Customer_Market_NotBuilt".Translate();

    /// <summary>
    /// Looked up by id on every read rather than stored, so it follows the customer if the line
    /// shifts while the view is open.
    /// </summary>
    private int Index => CustomerManager.Instance.GetCustomerIndex(_customer?.CustomerId ?? "");

    public void SetCustomer(CustomerDataDefault customer)
    {
        _customer = customer;
        // The type must be tested first: ids of other goods need not be in Products, and the
        // indexer throws for a missing key.
        var wantsPremiumPlant = customer.Customer.Wishes
            .Any(wish => wish.Type == NeededType.Product && ConfigManager.Config.Products[wish.Id].IsPremium);
        _portrait.Show(customer.Portrait, special: wantsPremiumPlant);
        _greeting.Text = $"Customer_Greeting_{customer.CustomerSkin.Skin}".Translate();
        // Lifts the lock that OnTutorialActive may have left; the arrows are set afresh below.
        SkipButton.Interactable = true;
        _marketButton.Active = !customer.Customer.AnimalCustomer;
        _marketButton.Interactable = FeatureManager.IsUnlocked(FeatureType.Market);
        _marketButton.Caption?.Text = MarketCaption;
        _leftButton.Interactable = Index > 0;
        // Compares with the places in the line, not with the customers present. If there were 5
        // places, index 3 would keep the arrow on (4 < 5) even with nobody behind, and index 4
        // would turn it off.
        _rightButton.Interactable = Index + 1 < CustomerRules.MaxCustomers;
        CustomerRewardEntry.Fill(_rewards, customer.Customer, customer.Pay);
        RefreshProducts();
    }

    public void RefreshProducts()
    {
        // Stock and purchase events can arrive while this content is hidden or has no customer
        // yet. SetCustomer draws the rows when the view is next shown.
        if (!ActiveInScene || _customer is null)
        {
            return;
        }

        CustomerProductEntry.Fill(_products, _customer.Customer);
        SellButton.Interactable = _customer.CanBeServed;
    }

    public void OnTutorialActive() => SkipButton.Interactable = _leftButton.Interactable = _rightButton.Interactable = false;

    private void ChangeCustomer(int places)
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonArrow);
        // No neighbour at that index means a free place, so the click offers to call a customer,
        // and the event then lets the screen close itself.
        if (CustomerManager.Instance.GetCustomerDataByIndex(Index + places) is { } neighbour)
        {
            OnChangeCustomer?.Invoke(neighbour);
            return;
        }

        GameManager.OpenPopup<UIRequestCustomer>();
        OnMoreCustomerPopUp?.Invoke();
    }
}
