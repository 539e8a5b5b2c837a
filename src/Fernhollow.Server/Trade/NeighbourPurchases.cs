using Fernhollow.Model.Trade;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Trade;

/// <summary>What a person has bought from the neighbours within the hour, so that nobody buys their stalls empty for the others.</summary>
/// <remarks>A lone gardener never finds more than two stalls of a thing in that time, and never meets the limit.</remarks>
internal sealed class NeighbourPurchases : IPlayerState
{
    private const int MostStalls = 2;

    public static string Key => "neighbours-sales";

    public Dictionary<string, Purchases> Items { get; init; } = [];

    /// <summary>How many units the person may still buy.</summary>
    public int Left(Player person, MarketItem item) => (MostStalls * NeighbourTrade.Of(person).MostUnits) - Lately(person, item).Units;

    public void Note(Player person, MarketItem item, int units)
    {
        var lately = Lately(person, item);
        Items[KeyOf(item)] = lately with { Last = person.Now, Units = lately.Units + units };
    }

    /// <summary>Whether the person has had their share of the last stall, and waits for the next like a lone gardener.</summary>
    public bool HasJustBought(Player person, MarketItem item) =>
        Items.GetValueOrDefault(KeyOf(item)) is { } bought && person.Now - bought.Last < NeighbourTrade.Of(person).Pause;

    private static string KeyOf(MarketItem item) => $"{item.Type} {item.Id}";

    private Purchases Lately(Player person, MarketItem item) =>
        Items.GetValueOrDefault(KeyOf(item)) is { } bought && person.Now - bought.First < NeighbourTrade.Of(person).Pause
            ? bought
            : new(person.Now, person.Now, 0);

    /// <param name="Units">Bought since the first purchase of the hour.</param>
    public sealed record Purchases(DateTime First, DateTime Last, int Units);
}
