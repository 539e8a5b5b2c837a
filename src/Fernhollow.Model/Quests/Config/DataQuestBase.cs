/*
 * Holds the columns that line quests and daily quests share, and turns them into lists of needs
 * and rewards. Needs works as it stands and may be extended, while Rewards is left to the
 * subclasses, which start from Goods and append their own entries in display order. QuestRules
 * reads the level and release feature to judge a quest's state, and sums the needs into its
 * progress.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;

namespace Fernhollow.Model.Quests.Config;

/// <summary>What the quests of the lines and the daily quests have in common.</summary>
public abstract class DataQuestBase
{
    public int Id { get; init; }
    public int? MinLevel { get; init; }
    public int NpcId { get; init; }
    public int? ReleaseFeature { get; init; }

    /// <summary>The number of a shared name and text, used in place of the quest's own.</summary>
    public int? RandomQuestText { get; init; }

    public int[] Products { get; init; } = [];
    public int[] ProductsAmount { get; init; } = [];
    public int? NeededCurrency { get; init; }
    public int? NeededCurrencyAmount { get; init; }
    /// <summary>
    /// Zero or less puts no customer need in the list, though QuestRules counts sales for an active
    /// quest whenever this is not null.
    /// </summary>
    public int? NeededCustomerAmount { get; init; }
    public FeatureType NeededFeatureUnlock { get; init; }
    public int? RewardSeed { get; init; }
    public int? RewardSeedAmount { get; init; }
    public int[] RewardProducts { get; init; } = [];
    public int[] RewardProductsAmount { get; init; } = [];
    public int[] RewardCurrencies { get; init; } = [];
    public int[] RewardCurrenciesAmount { get; init; } = [];
    public int? RewardXP { get; init; }
    public ParkDecorationType RewardDecorationPartType { get; init; }
    public int? RewardDecorationPartId { get; init; }
    public int? RewardDecorationPartAmount { get; init; }
    public string? RewardOffer { get; init; }

    public string NameKey => Key("Name");

    public string TextKey => Key("Text");

    /// <summary>
    /// Starts both text keys, which keeps a daily quest and a line quest with the same Id apart.
    /// </summary>
    protected abstract string KeyPrefix { get; }

    /// <summary>What finishing the quest gives, in display order.</summary>
    public abstract List<RewardItem> Rewards(FernConfigData config);

    /// <summary>What the quest asks for, in display order.</summary>
    public virtual List<NeedItem> Needs() => new NeedList()
        .With(NeededType.FeatureUnlock, NeededFeatureUnlock == FeatureType.None ? null : (int)NeededFeatureUnlock, 1)
        .With(NeededType.Customer, 0, NeededCustomerAmount > 0 ? NeededCustomerAmount : null)
        .WithPairs(NeededType.Product, Products, ProductsAmount)
        .With(NeededType.Currency, NeededCurrency, NeededCurrencyAmount);

    /// <summary>
    /// Product unlocks have no column here; they are found in the configuration by the quest that
    /// they name, so changing an Id also changes what is unlocked.
    /// </summary>
    private protected RewardList Goods(FernConfigData config) => new RewardList()
        .With(RewardType.Seeds, RewardSeed, RewardSeedAmount)
        .WithPairs(RewardType.Product, RewardProducts, RewardProductsAmount)
        .WithProductUnlocks(config, unlock => unlock.Quest == Id)
        .WithPairs(RewardType.Currency, RewardCurrencies, RewardCurrenciesAmount);

    /// <summary>
    /// With the prefix Quest, Id 12 gives QuestName_12; if RandomQuestText is 3, the key is
    /// QuestDefaultName_3 whatever the Id.
    /// </summary>
    private string Key(string part) => RandomQuestText is { } shared ? $"{KeyPrefix}Default{part}_{shared}" : $"{KeyPrefix}{part}_{Id}";
}
