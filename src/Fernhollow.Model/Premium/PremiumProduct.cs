namespace Fernhollow.Model.Premium;

/// <summary>One line of an offer's contents.</summary>
public sealed record PremiumProduct
{
    public string Name { get; init; } = "";
    public PremiumProductType Type { get; init; }

    /// <summary>The ids of what is granted, or the names of account upgrades.</summary>
    public string[] Entries { get; init; } = [];

    public int Icon { get; init; }
    public int Amount { get; init; }
    public PremiumRandomizer[] Randomizer { get; init; } = [];
}

/// <summary>How the server leaves a product to chance.</summary>
public sealed record PremiumRandomizer
{
    public PremiumRandomizerType Type { get; init; }
    public int Min { get; init; }
    public int Max { get; init; }

    /// <summary>The percent with which each entry is drawn; what is missing to a hundred draws nothing.</summary>
    public Dictionary<string, int> Chances { get; init; } = [];

    /// <summary>Draws every unit of the amount by itself.</summary>
    public bool RandomizeAll { get; init; }

    public bool IsChanceOverHundred() => Chances.Values.Sum() > 100;
}

/// <summary>What a randomizer decides: which entry by its chance, the amount, or how many of the entries.</summary>
public enum PremiumRandomizerType { Chance, Amount, Entries }
