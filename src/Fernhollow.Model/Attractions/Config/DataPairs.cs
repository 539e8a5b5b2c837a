/*
 * Describes one season as plain data, with its start, its end and its prize columns; only Offer
 * can be null, so a number left out of a row reads as 0.
 */
namespace Fernhollow.Model.Attractions.Config;

/// <summary>A season of the pair game and its prizes.</summary>
public sealed record DataPairs
{
    public int Id { get; init; }
    public DateTime Start { get; init; }
    public DateTime End { get; init; }
    public string Name { get; init; } = "";
    public int SoftCurrency { get; init; }
    public int RainbowCoins { get; init; }
    public int Experience { get; init; }
    public string? Offer { get; init; }
    public int Seeds { get; init; }
    public int WheelOfFortuneTries { get; init; }
    public int Deco1 { get; init; }
    public int Deco2 { get; init; }
    public int Deco3 { get; init; }
    public int Deco4 { get; init; }
}
