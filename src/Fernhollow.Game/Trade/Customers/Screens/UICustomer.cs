using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>The customer to show.</summary>
public sealed record CustomerPopupData(CustomerData Customer) : IPopupData;

/// <summary>What a customer wants and pays, or the offer that the visitor brings; either can be taken up or sent away.</summary>
public sealed class UICustomer : Screen<CustomerPopupData>
{
    private readonly Dialog _dialog = new("Customer_HeaderText");
    private readonly UICustomerDefaultContent _defaultContent = new();
    private readonly UICustomerPremiumContent _premiumContent = new();

    /// <summary>The screen, if it is open on this customer.</summary>
    public static UICustomer? Showing(CustomerData customer) =>
        GameManager.PopUpModule.ActivePopups.OfType<UICustomer>().FirstOrDefault(screen => screen.Data.Customer == customer);

    /// <summary>Leaves selling as the only way on, or closing if the stock is short.</summary>
    public void OnTutorialActive()
    {
        _defaultContent.OnTutorialActive();
        _dialog.CloseButton.Interactable = !CheckForProducts();
    }

    public void OnTutorialComplete() => ActivateButtons();

    public bool CheckForProducts() => Data.Customer is CustomerDataDefault { CanBeServed: true };

    public Node GetSellButton() => _defaultContent.SellButton;

    protected override Node Build() => _dialog.With(_defaultContent, _premiumContent);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _defaultContent.SellButton.Clicked.Add(Complete);
        _defaultContent.SkipButton.Clicked.Add(Dismiss);
        _defaultContent.OnChangeCustomer += neighbour => OnOpen(new CustomerPopupData(neighbour));
        _defaultContent.OnMoreCustomerPopUp += OnClickClose;
        _premiumContent.SkipButton.Clicked.Add(Dismiss);
        _premiumContent.EventBuy += () => _dialog.CloseButton.Interactable = false;

        foreach (var backend in CustomerManager.Backends)
        {
            backend.OnCompleteCustomer += _ => CloseOnAnswer();
            backend.OnDismissCustomer += _ => CloseOnAnswer();
            backend.OnCompleteCustomerFail += _ => HandleFail();
            backend.OnDismissCustomerFail += _ => StopAwaiting();
        }

        PaymentManager.Instance.EventPaymentFailed += _ => HandleBuyPremiumOfferFail();
        PaymentManager.Instance.EventPremiumOfferFailed += _ => HandleBuyPremiumOfferFail();
        PaymentManager.Instance.OnPremiumPlantBought += _defaultContent.RefreshProducts;
        SubModule_Product.Instance.OnProductsChanged += (_, _) => RefreshStock();
    }

    protected override void OnOpened()
    {
        ActivateButtons();
        var isOffer = Data.Customer is CustomerDataPremiumOffer;
        _defaultContent.Active = !isOffer;
        _premiumContent.Active = isOffer;
        (_dialog.Title.Text, _dialog.Ribbon) = isOffer
            ? ("ClientOffer_Header".Translate(), Palette.Blue)
            : ("Customer_HeaderText".Translate(), Palette.Green);
        switch (Data.Customer)
        {
            case CustomerDataDefault order:
                _defaultContent.SetCustomer(order);
                CustomerTutorial.NoteOrderShown();
                break;
            case CustomerDataPremiumOffer visitor:
                _premiumContent.SetPremiumOffer(visitor);
                break;
        }
    }

    private void ActivateButtons() => _dialog.CloseButton.Interactable = true;

    // The sale itself takes the goods, and the rows should not turn red as the screen goes.
    private void RefreshStock()
    {
        if (!IsAwaiting && !IsClosing)
        {
            _defaultContent.RefreshProducts();
        }
    }

    private void Complete()
    {
        if (Data.Customer is CustomerDataDefault { Customer.AnimalCustomer: false } order
            && !FieldManager.CheckSeedsRemain(order.Customer.RequiredProducts.Select(goods => (goods.Key, goods.Value))))
        {
            // A lesson may have locked the way back to the garden.
            ActivateButtons();
            return;
        }

        AwaitAnswer();
        GardenManager.Instance.RefreshGardenData();
        Data.Customer.Backend.CompleteCustomer(Data.Customer.CustomerId);
    }

    private void Dismiss()
    {
        AwaitAnswer();
        Data.Customer.Backend.DismissCustomer(Data.Customer.CustomerId);
    }

    private void HandleBuyPremiumOfferFail()
    {
        if (_premiumContent.ActiveInScene)
        {
            HandleFail();
        }
    }

    // A lesson or a purchase may have locked the close button, which is now the only way on.
    private void HandleFail()
    {
        StopAwaiting();
        ActivateButtons();
    }
}
