using Newtonsoft.Json;

namespace Fernhollow.Model.Premium;

/// <summary>One offer of the catalogue: what it holds, what it costs and who may have it.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed record PremiumOffer
{
    public string Id { get; init; } = "";

    /// <summary>The end of the offer's text keys.</summary>
    public string Name { get; init; } = "";

    public int Icon { get; init; }
    public int Category { get; init; }
    public int Style { get; init; } = (int)ShopStyle.Default;
    public PremiumProduct[] Products { get; init; } = [];

    /// <summary>The price tiers: from the number of units to the price in each currency, all of which are charged.</summary>
    public Dictionary<int, Dictionary<int, int>> Prices { get; init; } = [];

    /// <summary>The percent off every tier.</summary>
    public int? Discount { get; init; }

    /// <summary>The percent off single tiers, shaped like <see cref="Prices"/>.</summary>
    public Dictionary<int, Dictionary<int, int>> Discounts { get; init; } = [];

    /// <summary>The store package that pays for an offer sold for money.</summary>
    public int? PaymentPackage { get; init; }

    /// <summary>Whether a purchase is kept in the inventory until the player uses it.</summary>
    public bool ToInventory { get; init; }

    public int? MinLevel { get; init; }
    public int? MaxLevel { get; init; }
    public int? MaxBuyAmount { get; init; }

    /// <summary>The hours between two purchases.</summary>
    public int? Interval { get; init; }

    /// <summary>How long a limited offer runs from its first showing.</summary>
    public int? DurationMinutes { get; init; }

    /// <summary>The weight, from 0 to 100, with which the offer is drawn from its category.</summary>
    public int? Rarity { get; init; }

    /// <summary>When the offer is on sale; with no window the server sells it at any time.</summary>
    public TimeFromTo[] Availability { get; init; } = [];

    /// <summary>This player's last purchase; the zero date if there was none.</summary>
    public DateTime LastBuy { get; set; }

    /// <summary>The end of a limited offer, which only the client knows.</summary>
    [JsonIgnore]
    public DateTime EndDate { get; set; }
}

/// <summary>A time window that includes its start and not its end.</summary>
public readonly record struct TimeFromTo(DateTime From, DateTime To)
{
    public bool Contains(DateTime time) => From <= time && time < To;
}
