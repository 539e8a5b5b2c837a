namespace Fernhollow.Model.Premium.Config;

/// <summary>An occasion on which an offer opens by itself.</summary>
public sealed class DataPremiumOfferTrigger
{
    public int Id { get; init; }
    public string? OfferId { get; init; }

    /// <summary>An exchange of the bank, shown in place of an offer.</summary>
    public int? CurrencyExchangeId { get; init; }

    public bool AppStartTrigger { get; init; }
    public bool LevelUpTrigger { get; init; }
    public int? QuestIdTrigger { get; init; }
    public DateTime? EndDate { get; init; }
}

/// <summary>An offer that is given away a number of times.</summary>
public sealed class DataFreePremiumOffers
{
    public int Id { get; init; }
    public string OfferId { get; init; } = "";
    public int MaxAmount { get; init; }
    public int MinLevel { get; init; }
    public int MaxLevel { get; init; }
}

/// <summary>The offer that clears a tent from a field.</summary>
public sealed class DataPremiumOfferBlocker
{
    public int Id { get; init; }
    public string EventName { get; init; } = "";
    public string PremiumOfferId { get; init; } = "";
}

/// <summary>An offer that a customer carries into the garden.</summary>
public sealed class DataClientOffer
{
    public int Id { get; init; }
    public int MinLevel { get; init; }
    public int MaxLevel { get; init; }

    /// <summary>How long the customer stays.</summary>
    public int Duration { get; init; }

    /// <summary>The wait after the offer was dismissed.</summary>
    public int Interval { get; init; }

    public int UsedSkin { get; init; }
    public int? ShopCategory { get; init; }
    public string PremiumOfferId { get; init; } = "";
    public bool UsedForRandomGeneration { get; init; }
}

/// <summary>A pass and the offer that sells it.</summary>
public sealed class DataSuperPass
{
    public int Id { get; init; }
    public int Icon { get; init; }
    public string OfferId { get; init; } = "";
}
