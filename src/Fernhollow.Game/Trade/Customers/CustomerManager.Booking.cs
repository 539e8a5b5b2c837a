using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Services.Rating;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers;

// What a sale or a dismissal means for the player's book, once the server has agreed to it.
public sealed partial class CustomerManager
{
    private void HandleComplete(string customerId)
    {
        if (_shown.GetValueOrDefault(customerId) is not CustomerDataDefault served)
        {
            return;
        }

        Book(served.Customer, served.Pay);
        RemoveCustomer(customerId);
        CustomerTutorial.NoteSale();
        LogDeal(served.Customer, LogAction.Customer_Complete, LogAction.Customer_Complete_Analyze);
        if (served.CustomerType != CustomerType.Normal)
        {
            return;
        }

        if (!served.Customer.AnimalCustomer)
        {
            RatingPrompt.AskAfterCustomer();
        }

        PiggybankManager.Instance.TryToDropCoin(served.CustomerObject.WorldCenter);
    }

    private void HandleDismiss(string customerId)
    {
        var dismissed = _shown.GetValueOrDefault(customerId);
        if (dismissed is CustomerDataDefault { CustomerType: CustomerType.Normal, Customer: var customer })
        {
            LogDeal(customer, LogAction.Customer_Dismiss, LogAction.Customer_Dismiss_Analyze);
        }

        dismissed?.CustomerObject.Dismiss();
        RemoveCustomer(customerId);
    }

    private static void HandleMajorCustomerComplete(Customer? customer)
    {
        if (customer is not null)
        {
            Book(customer, customer.Pay());
        }
    }

    private static void HandleRequestMajorCustomer()
    {
        var price = ConfigManager.Config.BalloonHouseCooldownSkipPrice;
        GameManager.GameStats.LoggingHandler.Log(1, price, CurrencyIds.Premium, LogAction.MajorCustomer, LogTarget.Skip);
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, price);
    }

    private static void Book(Customer customer, CustomerPay pay)
    {
        customer.Wishes.ToList().ForEach(sold => Owners.All.Take(sold));
        GameManager.SaveModule.SubModulePlayer.AddCurrencies(pay.Currencies, bonusSCPercentage: 0);
        foreach (var (productId, amount) in pay.Seeds)
        {
            SubModule_Research.Instance.AddSeeds(productId, amount);
        }

        if (pay.Xp > 0)
        {
            PlayerManager.Instance.AddXp(pay.Xp);
        }
    }

    private static void LogDeal(Customer customer, LogAction action, LogAction perProduct)
    {
        var statistics = GameManager.GameStats.LoggingHandler;
        var type = $"{customer.CreatedBy}";
        if (customer.RewardCurrencies.TryGetValue(CurrencyIds.Money, out var coins))
        {
            statistics.Log(1, coins, CurrencyIds.Money, action, type, $"{customer.CustomerDifficulty}");
        }

        foreach (var productId in customer.RequiredProducts.Keys.Where(_ => customer.CreatedBy == CustomerType.Normal))
        {
            statistics.Log(1, 0, 0, perProduct, type, $"{productId}");
        }
    }
}
