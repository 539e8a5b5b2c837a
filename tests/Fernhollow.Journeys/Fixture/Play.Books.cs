using Xunit.Sdk;

namespace Fernhollow.Journeys.Fixture;

// What client and server book apart and must agree on.
public sealed partial class Play
{
    private static readonly List<IBooks> s_books = Discovery.All<IBooks>();

    /// <summary>False for a journey that parts the books on purpose, for example by losing an answer.</summary>
    public bool BooksMustAgree { get; set; } = true;

    public long Coins => User.Money.GetValueOrDefault(CurrencyIds.Money);

    public long Premium => User.Money.GetValueOrDefault(CurrencyIds.Premium);

    public long Stock(int productId) => User.Products.GetValueOrDefault(productId)?.Amount ?? 0;

    /// <summary>What the client has booked.</summary>
    public HashSet<string> ClientBook => [.. s_books.SelectMany(books => books.OnClient(this))];

    /// <summary>Fails unless client and server agree; quitting does this by itself.</summary>
    public void CompareBooks()
    {
        if (BooksMustAgree && Difference() is { Length: > 0 } difference)
        {
            throw new XunitException($"The books differ.\n{difference}");
        }
    }

    /// <summary>What only one of the two sides has booked; empty while they agree.</summary>
    public string Difference()
    {
        if (!GameManager.HasInstance || !GameManager.Instance.Loaded)
        {
            return "";
        }

        var client = ClientBook;
        var server = Server.WithPlayer(User.Id, player => s_books.SelectMany(books => books.OnServer(player)).ToHashSet());
        return client.SetEquals(server) ? ""
            : $"Client: {string.Join(", ", client.Except(server))}\nServer: {string.Join(", ", server.Except(client))}";
    }
}
