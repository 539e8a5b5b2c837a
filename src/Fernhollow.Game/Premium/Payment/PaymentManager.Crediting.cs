using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// The goods of offers, which the server has booked already. They take the same road as every other reward.
public sealed partial class PaymentManager
{
    public event Action? OnPremiumPlantBought;
    public event Action? OnBoostFieldsAdded;

    /// <summary>Credits one answer of the server, and shows nothing.</summary>
    public void AddPremiumOfferReward(PremiumBuyResponseData answer) => Credit(answer.Rewards());

    /// <summary>Credits an offer for which no answer comes: one paid with money, or a gift doubled by a video.</summary>
    public void AddPremiumOfferRewards(PremiumOffer offer, int multiplier = 1) => Credit(offer.Rewards(multiplier));

    public void AddAccountUpgrade(AccountUpgrades kind, int amount)
    {
        User.Upgrade(kind, amount);

        // TODO(guild): the rank upgrades raise the guild's RankCount, the member upgrade its AdditionalMemberSlots.
        if (kind is AccountUpgrades.NoCustomerCooldown)
        {
            // TODO(customers): if NoCooldownUntil has passed, GetCustomerOverview() until it shows the new period (HandleCustomerOverview);
            // else IncreaseNoCustomerCooldown(amount).
        }
    }

    public void RaisePremiumPlantBought() => OnPremiumPlantBought?.Invoke();

    public void RaiseBoostFieldsAdded() => OnBoostFieldsAdded?.Invoke();

    private static void Credit(IEnumerable<RewardItem> rewards) =>
        PlayerManager.Instance.AddRewards(rewards.Select(reward => new RewardData(reward.Type, reward.Id, reward.Amount, sprite: null)));
}
