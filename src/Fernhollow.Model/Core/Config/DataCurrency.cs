namespace Fernhollow.Model.Core.Config;

/// <summary>A currency that a wallet holds.</summary>
public sealed class DataCurrency
{
    public int Id { get; init; }
    public string CurrencyName { get; init; } = "";

    /// <summary>What a new player's wallet holds before the starting grant.</summary>
    public int? RegistrationAmount { get; init; }
}
