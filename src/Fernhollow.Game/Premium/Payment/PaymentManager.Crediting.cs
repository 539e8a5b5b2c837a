using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// The goods of offers, which the server has booked already. They go to their owners like every other reward.
public sealed partial class PaymentManager
{
    private bool _awaitsNoCooldown;

    public event Action? OnPremiumPlantBought;
    public event Action? OnBoostFieldsAdded;

    /// <summary>Credits one answer of the server, and shows nothing.</summary>
    public void AddPremiumOfferReward(PremiumBuyResponseData answer)
    {
        foreach (var kind in answer.Credits().GroupBy(reward => reward.Type))
        {
            kind.ToList().ForEach(Owners.All.Credit);
            if (kind.Key is RewardType.PremiumProduct)
            {
                RaisePremiumPlantBought();
            }
        }
    }

    /// <summary>Credits an offer for which no answer comes: one paid with money, or a gift doubled by a video.</summary>
    /// <remarks>Passes are kept by the server alone.</remarks>
    public void AddPremiumOfferRewards(PremiumOffer offer, int multiplier = 1) =>
        offer.Rewards(multiplier).Where(reward => reward.Type != RewardType.SpecialPasses).ToList().ForEach(Owners.All.Book);

    public void AddAccountUpgrade(AccountUpgrades kind, int amount) => Owners.All.Book(kind, amount);

    public void RaisePremiumPlantBought() => OnPremiumPlantBought?.Invoke();

    public void RaiseBoostFieldsAdded() => OnBoostFieldsAdded?.Invoke();

    // A period that starts anew is dated by the server, which may hear of a purchase for money only a moment later.
    internal void AddNoCustomerCooldown(int minutes)
    {
        var customers = SubModule_Customer.Instance;
        if (customers.NoCooldownUntil > Now)
        {
            customers.IncreaseNoCustomerCooldown(minutes);
            return;
        }

        _awaitsNoCooldown = true;
        customers.GetCustomerOverview();
    }

    private void HandleNoCustomerCooldown()
    {
        var customers = SubModule_Customer.Instance;
        _awaitsNoCooldown &= customers.NoCooldownUntil <= Now;
        Backend.RemoveTimeCheck(customers.GetCustomerOverview);
        if (_awaitsNoCooldown)
        {
            Backend.AddTimeCheck(customers.GetCustomerOverview, 1, repeat: false);
        }
    }
}
