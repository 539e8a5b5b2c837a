using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// The goods of offers, which the server has booked already. They take the same road as every other reward.
public sealed partial class PaymentManager
{
    private bool _awaitsNoCooldown;

    public event Action? OnPremiumPlantBought;
    public event Action? OnBoostFieldsAdded;

    /// <summary>Credits one answer of the server, and shows nothing.</summary>
    public void AddPremiumOfferReward(PremiumBuyResponseData answer) => Credit(answer.Rewards());

    /// <summary>Credits an offer for which no answer comes: one paid with money, or a gift doubled by a video.</summary>
    public void AddPremiumOfferRewards(PremiumOffer offer, int multiplier = 1) => Credit(offer.Rewards(multiplier));

    public void AddAccountUpgrade(AccountUpgrades kind, int amount)
    {
        User.Upgrade(kind, amount);

        // TODO(market), TODO(contracts), TODO(community): IncreaseMaxOffers, IncreaseMaxContracts and IncreaseMaxFriends.
        // TODO(guild): the rank upgrades raise the guild's RankCount, the member upgrade its AdditionalMemberSlots.
        if (kind is AccountUpgrades.NoCustomerCooldown)
        {
            AddNoCustomerCooldown(amount);
        }
    }

    public void RaisePremiumPlantBought() => OnPremiumPlantBought?.Invoke();

    public void RaiseBoostFieldsAdded() => OnBoostFieldsAdded?.Invoke();

    // A period that starts anew is dated by the server, which may hear of a purchase for money only a moment later.
    private void AddNoCustomerCooldown(int minutes)
    {
        var customers = GameManager.SubModuleCustomer;
        if (customers.NoCooldownUntil > Now)
        {
            customers.IncreaseNoCustomerCooldown(minutes);
            return;
        }

        _awaitsNoCooldown = true;
        customers.GetCustomerOverview();
    }

    private void HandleCustomerOverview()
    {
        var customers = GameManager.SubModuleCustomer;
        _awaitsNoCooldown &= customers.NoCooldownUntil <= Now;
        Backend.RemoveTimeCheck(customers.GetCustomerOverview);
        if (_awaitsNoCooldown)
        {
            Backend.AddTimeCheck(customers.GetCustomerOverview, 1, repeat: false);
        }
    }

    // Passes are kept by the server alone.
    private static void Credit(IEnumerable<RewardItem> rewards) => PlayerManager.Instance.AddRewards(rewards
        .Where(reward => reward.Type != RewardType.SpecialPasses)
        .Select(reward => new RewardData(reward.Type, reward.Id, reward.Amount, sprite: null)));
}
