namespace Fernhollow.Model.Core.Config;

/// <summary>An offer of the bank: one currency for another.</summary>
public sealed class DataCurrencyExchange
{
    public int Id { get; init; }
    public int SourceCurrency { get; init; }
    public int TargetCurrency { get; init; }
    public long Price { get; init; }
    public long TargetAmount { get; init; }
    public int Icon { get; init; }

    /// <summary>In percent, on top of the target amount.</summary>
    public int? Bonus { get; init; }

    public bool HideInBank { get; init; }
    public int? MinLevel { get; init; }
    public int? MaxLevel { get; init; }
    public bool CompleteRow { get; init; }
}
