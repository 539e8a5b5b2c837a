/*
 * Describes one rectangle of a park's land and its prices; ParkLand keeps a cell locked while an
 * unbought extension contains it.
 */
namespace Fernhollow.Model.Park.Config;

/// <summary>A rectangle by which a park can grow.</summary>
public sealed class DataParkExtension : ITwoPrices
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int ParkId { get; init; }
    public int StartX { get; init; }
    public int StartY { get; init; }
    public int WidthX { get; init; }
    public int WidthY { get; init; }
    public int UnlockLevel { get; init; }
    public int? Currency { get; init; }
    public int? CurrencyAmount { get; init; }
    public int? HardCurrency { get; init; }
    public int? HardCurrencyAmount { get; init; }
    public bool IsBuyable { get; init; }
    public bool IsDwarvenPath { get; init; }

    /// <summary>
    /// The far edges are exclusive: StartX 4 with WidthX 3 covers 4 to 6.
    /// </summary>
    public bool Contains(int x, int y) => x >= StartX && x < StartX + WidthX && y >= StartY && y < StartY + WidthY;

    /// <summary>
    /// Contains is needed because the edge tests alone also match cells in line with an edge but
    /// outside.
    /// </summary>
    public bool IsBorderCell(int x, int y) =>
        Contains(x, y) && (x == StartX || x == StartX + WidthX - 1 || y == StartY || y == StartY + WidthY - 1);
}
