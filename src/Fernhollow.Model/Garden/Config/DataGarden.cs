namespace Fernhollow.Model.Garden.Config;

/// <summary>A garden that can be owned.</summary>
public sealed class DataGarden
{
    public int Id { get; init; }
    public bool PremiumOnly { get; init; }
    public int? Currency { get; init; }
    public int? CurrencyAmount { get; init; }
    public int? HardCurrency { get; init; }
    public int? HardCurrencyAmount { get; init; }
    public int Biome { get; init; }

    /// <summary>Not for sale: a quest or a feature gives it.</summary>
    public bool Blocked { get; init; }

    /// <summary>The fields that the first lessons are played on, kept free of blockers.</summary>
    public int[] ProtectedFields { get; init; } = [];

    public bool HideInOverview { get; init; }
    public bool IsHerbGarden { get; init; }
}
