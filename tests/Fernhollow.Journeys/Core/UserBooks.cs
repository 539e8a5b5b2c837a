/*
 * Writes the user record as lines of text, once from the client's User and once from the server's,
 * so that the two can be compared. Both sides pass through the same Entries method, so a differing
 * line means differing data and not different wording. Amounts gathers the numbers and Entries
 * turns them into text.
 */
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Core;

/// <summary>The user record: level, experience, currencies, stock with what is reserved of it, drops and storage levels.</summary>
internal sealed class UserBooks : IBooks
{
    public IEnumerable<string> OnClient(Play game) => Entries(game.User);

    public IEnumerable<string> OnServer(Player player) => Entries(player.User);

    /// <summary>
    /// Leaves out zeros, so that a product held at 0 and a product with no entry at all read the
    /// same. An amount that falls below zero is still written.
    /// </summary>
    private static IEnumerable<string> Entries(User user) =>
        from entry in Amounts(user) where entry.Amount != 0 select $"{entry.Name}: {entry.Amount}";

    /// <summary>
    /// A drop is named by both keys, the type and the drop's own, because the inner key alone could
    /// occur under several types.
    /// </summary>
    private static IEnumerable<(string Name, long Amount)> Amounts(User user) =>
    [
        ("level", user.Level),
        ("experience", user.Experience),
        ("boost fields", user.BoostFields),
        .. user.Money.Select(held => ($"currency {held.Key}", held.Value)),
        .. user.Products.SelectMany(held => Amounts($"product {held.Key}", held.Value)),
        .. user.DropInventory.SelectMany(type =>
            type.Value.StoredDrops.SelectMany(held => Amounts($"drop {type.Key} of {held.Key}", held.Value))),
    ];

    /// <summary>
    /// One product gives up to three lines: 5 held, 2 reserved and level 1 are listed separately,
    /// so a mistake in the reservation shows even if the amount is right.
    /// </summary>
    private static (string, long)[] Amounts(string name, Item item) =>
        [(name, item.Amount), ($"{name} reserved", item.Locked), ($"{name} storage level", item.Level)];

    private static (string, long)[] Amounts(string name, Drop drop) => [(name, drop.Amount), ($"{name} storage level", drop.Level)];
}
