namespace Fernhollow.Server.Hosting;

/// <summary>Slows down guessing at a secret: after a few misses, each further one bars its account for twice as long.</summary>
/// <remarks>It counts in memory, because a refusal undoes whatever its request wrote to the store.</remarks>
internal sealed class GuessLimiter
{
    private const int FreeMisses = 5;

    private static readonly TimeSpan FirstBar = TimeSpan.FromSeconds(30), LongestBar = TimeSpan.FromMinutes(15);

    private readonly Dictionary<string, (int Misses, DateTime BarredUntil)> _accounts = [];

    public bool IsBarred(string account, DateTime now) => now < _accounts.GetValueOrDefault(account).BarredUntil;

    /// <summary>Counts a guess at an account that exists, and returns whether it was right.</summary>
    public bool Count(string account, DateTime now, bool isRight)
    {
        if (isRight)
        {
            _accounts.Remove(account);
            return true;
        }

        var misses = _accounts.GetValueOrDefault(account).Misses + 1;
        var seconds = misses < FreeMisses ? 0 : Math.Min(FirstBar.TotalSeconds * Math.Pow(2, misses - FreeMisses), LongestBar.TotalSeconds);
        _accounts[account] = (misses, now.AddSeconds(seconds));
        return false;
    }
}
