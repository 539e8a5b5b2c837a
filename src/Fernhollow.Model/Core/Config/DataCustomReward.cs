/*
 * Holds a grant of currency and seeds and turns it into a reward list.
 */
namespace Fernhollow.Model.Core.Config;

/// <summary>A grant that each player can claim once.</summary>
public sealed class DataCustomReward
{
    public int Id { get; init; }
    public int? Currency { get; init; }
    public int? CurrencyAmount { get; init; }
    public int? RewardSeed { get; init; }
    public int? RewardSeedAmount { get; init; }

    /// <summary>
    /// A zero, negative or missing amount is passed on as null, since null &gt; 0 is false; 5 stays
    /// 5.
    /// </summary>
    public List<RewardItem> Rewards() => new RewardList()
        .With(RewardType.Currency, Currency, CurrencyAmount > 0 ? CurrencyAmount : null)
        .With(RewardType.Seeds, RewardSeed, RewardSeedAmount > 0 ? RewardSeedAmount : null);
}
