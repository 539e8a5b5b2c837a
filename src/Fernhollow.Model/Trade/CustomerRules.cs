using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Model.Trade;

/// <summary>What a sale brings, bonus included.</summary>
/// <param name="Currencies">Amounts by currency.</param>
/// <param name="Seeds">Research seeds by product.</param>
/// <param name="Xp">Experience.</param>
/// <param name="Raised">The reward that a contest has raised, if any.</param>
public sealed record CustomerPay(Dictionary<int, int> Currencies, Dictionary<int, int> Seeds, int Xp, MiniEventRewardType? Raised);

/// <summary>What client and server must conclude alike about customers.</summary>
public static class CustomerRules
{
    public const int MaxCustomers = 5;

    private const string SalesCounter = nameof(StatisticsType.customer);

    extension(User user)
    {
        public int CustomersServed => user.Statistics.GetValueOrDefault(SalesCounter);

        public void CountSale() => user.Statistics[SalesCounter] = user.CustomersServed + 1;
    }

    extension(Customer customer)
    {
        /// <summary>The order. The ids of an enclosure's customer are those of animals, all others those of products.</summary>
        public IEnumerable<NeedItem> Wishes
        {
            get
            {
                var kind = customer.AnimalCustomer ? NeededType.AnimalProduct : NeededType.Product;
                return customer.RequiredProducts.Select(wanted => new NeedItem(kind, wanted.Key, wanted.Value));
            }
        }
    }

    /// <summary>The pay of a customer, which a running mini contest may raise.</summary>
    /// <param name="customer">Whom to serve.</param>
    /// <param name="config">The present data.</param>
    /// <param name="biomeId">The garden's; an enclosure has none.</param>
    /// <param name="now">The time of the sale.</param>
    public static CustomerPay PayIn(this Customer customer, FernConfigData config, int? biomeId, DateTime now) =>
        customer.Pay(config.MiniContestBonus(ParkContestType.minicustomer, biomeId, now));

    public static CustomerPay Pay(this Customer customer, DataMiniContestData? bonus = null)
    {
        return new(
            customer.RewardCurrencies.ToDictionary(
                paid => paid.Key, paid => paid.Key == CurrencyIds.Money ? Raise(paid.Value, MiniEventRewardType.sc) : paid.Value),
            customer.AdditionalRewards.GetValueOrDefault(Customer.SeedsKind) ?? [],
            Raise(customer.RewardXp, MiniEventRewardType.xp),
            bonus?.RewardType);

        int Raise(int amount, MiniEventRewardType kind) =>
            bonus?.RewardType == kind ? amount + (int)MathF.Ceiling(amount * bonus.BonusPercentage / 100f) : amount;
    }
}
