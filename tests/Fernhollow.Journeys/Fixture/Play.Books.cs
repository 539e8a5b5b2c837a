using Xunit.Sdk;

namespace Fernhollow.Journeys.Fixture;

// The player's currencies, experience, level and stock, which client and server book apart and must agree on.
public sealed partial class Play
{
    /// <summary>False for a journey that parts the books on purpose, for example by losing an answer.</summary>
    public bool BooksMustAgree { get; set; } = true;

    public long Coins => User.Money.GetValueOrDefault(CurrencyIds.Money);

    public long Premium => User.Money.GetValueOrDefault(CurrencyIds.Premium);

    public long Stock(int productId) => User.Products.GetValueOrDefault(productId)?.Amount ?? 0;

    private static IEnumerable<string> Entries(User user) =>
    [
        $"level {user.Level}",
        $"experience {user.Experience}",
        .. user.Money.Where(held => held.Value != 0).Select(held => $"currency {held.Key}: {held.Value}"),
        .. user.Products.Where(held => held.Value.Amount != 0).Select(held => $"product {held.Key}: {held.Value.Amount}"),
    ];

    /// <summary>Fails unless client and server agree; quitting does this by itself.</summary>
    public void CompareBooks()
    {
        if (!BooksMustAgree || !GameManager.HasInstance || !GameManager.Instance.Loaded)
        {
            return;
        }

        var (client, server) = (Entries(User), Server.WithPlayer(User.Id, player => Entries(player.User)));
        if (!client.ToHashSet().SetEquals(server))
        {
            throw new XunitException($"The books differ.\nClient: {string.Join(", ", client.Except(server))}"
                + $"\nServer: {string.Join(", ", server.Except(client))}");
        }
    }
}
