namespace Fernhollow.Server.Hosting;

/// <summary>What answers one method and path. It runs outside any transaction, and opens those that it needs.</summary>
public sealed record Route(Func<GameServer, Incoming, Reply> Answer)
{
    /// <summary>Enough for a form or a query.</summary>
    public const int SmallBody = 16 << 10;

    /// <summary>Enough for minutes of field actions, or for all of a player's save blobs.</summary>
    public const int SignedBody = 128 << 10;

    /// <summary>The largest body, packed or unpacked.</summary>
    public int MostBytes { get; init; } = SmallBody;

    /// <summary>Whether it makes accounts or hashes passwords, which one sender may do only so often.</summary>
    public bool IsRationed { get; init; }

    /// <summary>Whether it takes far longer than any call of the game, which then must not wait for it.</summary>
    public bool IsSlow { get; init; }
}
