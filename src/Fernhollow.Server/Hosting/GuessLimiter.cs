namespace Fernhollow.Server.Hosting;

/// <summary>Slows down guessing at a secret: after a few misses, each further one bars the guesser for twice as long.</summary>
/// <remarks>
/// It bars the guesser and not the secret's owner, whom anybody could then lock out. It counts in memory, because a refusal undoes
/// whatever its request wrote to the store; use it inside a transaction.
/// </remarks>
internal sealed class GuessLimiter
{
    private const int FreeMisses = 5;

    private static readonly TimeSpan FirstBar = TimeSpan.FromSeconds(30), LongestBar = TimeSpan.FromMinutes(15);
    private static readonly TimeSpan Memory = TimeSpan.FromDays(1);

    private readonly Dictionary<string, (int Misses, DateTime BarredUntil)> _guessers = [];

    public bool IsBarred(string guesser, DateTime now) => now < _guessers.GetValueOrDefault(guesser).BarredUntil;

    /// <summary>Counts a guess, and returns whether it was right.</summary>
    public bool Count(string guesser, DateTime now, bool isRight)
    {
        _guessers.RemoveWhere((_, tally) => tally.BarredUntil + Memory < now);
        if (isRight)
        {
            _guessers.Remove(guesser);
            return true;
        }

        var misses = _guessers.GetValueOrDefault(guesser).Misses + 1;
        var seconds = misses < FreeMisses ? 0 : Math.Min(FirstBar.TotalSeconds * Math.Pow(2, misses - FreeMisses), LongestBar.TotalSeconds);
        _guessers[guesser] = (misses, now.AddSeconds(seconds));
        return false;
    }
}
