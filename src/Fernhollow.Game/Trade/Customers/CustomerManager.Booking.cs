/*
 * Books deals when a backend reports them done. HandleComplete takes the goods and pays through
 * Book, frees the place, logs the sale and lets Thank send the figure off; HandleDismiss only
 * logs, frees the place and sends the figure away. Customers are looked up in _shown, so a sale to
 * somebody who is not shown there books nothing. Major customers have a handler of their own,
 * which books without any figure.
 */
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Services.Rating;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Trade.Customers.Screens;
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
        // Only normal customers can drop a coin for the piggy bank, and of these the animals do
        // not lead to the rating prompt.
        if (served.CustomerType == CustomerType.Normal)
        {
            PiggybankManager.Instance.TryToDropCoin(served.CustomerObject.WorldCenter);
            if (!served.Customer.AnimalCustomer)
            {
                RatingPrompt.AskAfterCustomer();
            }
        }

        Thank(served);
    }

    /// <summary>Ends a deal that is booked. One made on the customer's own screen is celebrated before they leave.</summary>
    private void Thank(CustomerData customer)
    {
        var (screens, figure) = (GameManager.PopUpModule, customer.CustomerObject);
        // Without the customer's screen the figure cheers and leaves at once. With it, the figure
        // stands content until the reward popup has been shown and closed.
        if (UICustomer.Showing(customer) is null)
        {
            figure.Complete();
            return;
        }

        figure.AwaitThanks();
        screens.CloseAllPopups();
        Celebrations.Instance.Add(Celebrate, IsOver);

        void Celebrate(bool othersWait)
        {
            GameManager.OpenPopup<UICustomerReward>(new CustomerRewardPopupData(customer), requireClickblocker: false);
            // IsOver is also true before the popup opens, so the wait must start after OpenPopup
            // or the figure would leave at once.
            After(Wait.Until(IsOver), figure.Complete);
        }

        bool IsOver() => !screens.IsPopupActive<UICustomerReward>();
    }

    private void HandleDismiss(string customerId)
    {
        var dismissed = _shown.GetValueOrDefault(customerId);
        if (dismissed is CustomerDataDefault { CustomerType: CustomerType.Normal, Customer: var customer })
        {
            LogDeal(customer, LogAction.Customer_Dismiss, LogAction.Customer_Dismiss_Analyze);
        }

        // The log is for normal customers, but a shown figure of any type is sent away. The lookup
        // above has to precede RemoveCustomer, after which the id is no longer in _shown.
        dismissed?.CustomerObject.Dismiss();
        RemoveCustomer(customerId);
    }

    private static void HandleMajorCustomerComplete(Customer? customer)
    {
        if (customer is not null)
        {
            // Passes on neither biome nor time, unlike the pay of a customer in the garden.
            Book(customer, customer.Pay());
        }
    }

    /// <summary>
    /// Takes the price of skipping the balloon house's cooldown in premium currency and logs it,
    /// once the server reports the request.
    /// </summary>
    private static void HandleRequestMajorCustomer()
    {
        var price = ConfigManager.Config.BalloonHouseCooldownSkipPrice;
        GameManager.GameStats.LoggingHandler.Log(1, price, CurrencyIds.Premium, LogAction.MajorCustomer, LogTarget.Skip);
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, price);
    }

    /// <summary>
    /// Takes every wished item from its owner, then hands out currencies, seeds and experience. The
    /// caller works out the pay, since it differs between garden and major customers.
    /// </summary>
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

    /// <summary>
    /// Logs one entry for the coins, if the order offers any, and for normal customers one more per
    /// product: coins and three products make four entries. The filter tests the customer, so it
    /// passes all products or none.
    /// </summary>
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
