namespace Fernhollow.Model.Trade;

/// <summary>How a customer came to be in the garden.</summary>
public enum CustomerType
{
    Normal = 0,
    Video = 1,
    Premium = 2,

    /// <summary>The visitor with an offer, whom the client makes itself.</summary>
    PremiumOffer = 3,
}

/// <summary>Somebody who wants products, and what they pay for them.</summary>
public sealed record Customer
{
    /// <summary>The one kind of additional reward that is booked: research seeds by product.</summary>
    public const string SeedsKind = "seeds";

    public string CustomerId { get; init; } = "";
    public Dictionary<int, int> RequiredProducts { get; init; } = [];
    public Dictionary<int, int> RewardCurrencies { get; init; } = [];

    /// <summary>Amounts by kind of reward and id.</summary>
    public Dictionary<string, Dictionary<int, int>> AdditionalRewards { get; init; } = [];

    public int RewardXp { get; init; }
    public CustomerType CreatedBy { get; init; }

    /// <summary>For the statistics only.</summary>
    public int CustomerDifficulty { get; init; }

    /// <summary>Served from the animal enclosure's stock.</summary>
    public bool AnimalCustomer { get; init; }
}
