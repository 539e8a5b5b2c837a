/*
 * Turns the game clock, coins and unlocks into a report on each level. Moves, idling and absences
 * are noted as they happen, and NoteProgress compares the game with what it saw last, then closes
 * each level passed. Time played is clock time less the absences noted, so an absence that is not
 * noted counts as play. A move has to be noted before NoteProgress runs, because spending is
 * booked to the deed noted last.
 */
using Fernhollow.Game.Core.Player;

namespace Fernhollow.Journeys.Playthrough;

/// <summary>Keeps a playthrough's times, and writes a line for each level: how long it took and how it felt.</summary>
internal sealed class Diary(Play game, Action<string> write)
{
    private const int RememberedMoves = 20;

    private readonly DateTimeOffset _start = game.Clock.GetUtcNow();
    private readonly Queue<string> _latest = [];
    private readonly SortedDictionary<string, int> _deeds = [];
    private readonly Dictionary<string, long> _expenses = [];
    private readonly HashSet<string> _opened = [];
    private readonly List<string> _news = [];
    /// <summary>
    /// _idle and _longestLull start afresh with each level. _lull runs on across levels until the
    /// next move, and _lastNews and _longestWait span the whole playthrough.
    /// </summary>
    private TimeSpan _away, _idle, _lull, _longestLull, _lastNews, _longestWait;
    /// <summary>
    /// _coins is the balance at the last NoteProgress. It begins at zero, so the first call counts
    /// the opening balance as earned.
    /// </summary>
    private long _coins, _earned, _spent;
    private int _level = 1;
    private string _deed = "";

    /// <summary>The time at the screen until each level was reached.</summary>
    public Dictionary<int, TimeSpan> TimeToLevel { get; } = [];

    /// <summary>The longest stretch at the screen with nothing to do, on the way to each level.</summary>
    public Dictionary<int, TimeSpan> LullBeforeLevel { get; } = [];

    /// <summary>The longest play without a new feature, plant or land, up to each level.</summary>
    public Dictionary<int, TimeSpan> WaitForNewsUpToLevel { get; } = [];

    /// <summary>The share of all coins earned that had been spent when each level was reached.</summary>
    public Dictionary<int, double> ShareSpentAtLevel { get; } = [];

    public TimeSpan Played => Elapsed - _away;

    /// <summary>
    /// Level 1 has no entry in TimeToLevel, so its time counts from zero.
    /// </summary>
    public TimeSpan AtThisLevel => Played - TimeToLevel.GetValueOrDefault(_level);

    public string LatestMoves => string.Join('\n', _latest);

    private TimeSpan Elapsed => game.Clock.GetUtcNow() - _start;

    public void NoteAbsence(TimeSpan length) => _away += length;

    public void NoteIdling(TimeSpan length)
    {
        (_idle, _lull) = (_idle + length, _lull + length);
        _longestLull = _lull > _longestLull ? _lull : _longestLull;
    }

    public void Note(Move move)
    {
        (_lull, _deed) = (TimeSpan.Zero, move.Deed.Split(' ')[0]);
        // Counts go by the full deed, but expenses by its first word: "garden 3" is counted as
        // such and its price booked under "garden".
        _deeds[move.Deed] = _deeds.GetValueOrDefault(move.Deed) + 1;
        _latest.Enqueue($"{Played:h\\:mm\\:ss} {move.Deed} {move.Detail}");
        if (_latest.Count > RememberedMoves)
        {
            _latest.Dequeue();
        }
    }

    public void NoteProgress()
    {
        // Just the net change since the last call is seen: from 100 to 70 coins adds 30 to spent
        // and nothing to earned, even if 20 came in between.
        var change = game.Coins - _coins;
        (_coins, _earned, _spent) = (game.Coins, _earned + Math.Max(change, 0), _spent + Math.Max(-change, 0));
        if (change < 0)
        {
            _expenses[_deed] = _expenses.GetValueOrDefault(_deed) - change;
        }

        NoteNews();
        while (_level < game.User.Level)
        {
            CloseLevel();
        }
    }

    private void NoteNews()
    {
        // Measured before the search for news, so that the wait which this news ends is still
        // counted.
        _longestWait = Played - _lastNews > _longestWait ? Played - _lastNews : _longestWait;
        var open = Enum.GetValues<FeatureType>().Where(feature => FeatureManager.IsUnlocked(feature)).Select(feature => $"{feature}")
            .Concat(game.User.Products.Where(plant => plant.Value.Level > 0).Select(plant => $"plant {plant.Key}"))
            .Concat(game.User.UnlockedBiomes.Select(biome => $"land {biome}"));
        // Add returns true just the first time a name is seen, so it filters out old news and
        // remembers the new in one step.
        foreach (var news in open.Where(_opened.Add))
        {
            _news.Add(news);
            _lastNews = Played;
        }
    }

    private void CloseLevel()
    {
        // Has to come before the level is raised, since AtThisLevel looks up the start of the
        // current level. Two levels gained at one moment leave no time between them, hence the
        // guard against dividing by zero.
        var idleShare = AtThisLevel > TimeSpan.Zero ? _idle / AtThisLevel : 0;
        _level++;
        (TimeToLevel[_level], LullBeforeLevel[_level]) = (Played, _longestLull);
        // Expenses are never cleared, so the share covers the whole playthrough: 300 spent with
        // 100 in hand gives 0.75. The floor of 1.0 avoids dividing by zero and makes the division
        // fractional.
        var allSpent = _expenses.Values.Sum();
        (WaitForNewsUpToLevel[_level], ShareSpentAtLevel[_level]) = (_longestWait, allSpent / Math.Max(allSpent + _coins, 1.0));
        write($"Level {_level,2}: played {(int)Played.TotalHours}:{Played:mm\\:ss} of {Elapsed:d\\.hh\\:mm}, idle {idleShare,4:P0}, "
            + $"longest lull {_longestLull:m\\:ss}, coins {_coins} (+{_earned} -{_spent}), gems {game.Premium}");
        write($"          {string.Join(", ", _deeds.Select(deed => $"{deed.Value} {deed.Key}"))}");
        write($"          new: {string.Join(", ", _news)}; longest wait for something new so far {_longestWait:h\\:mm}");
        write($"          {ShareSpentAtLevel[_level]:P0} of {allSpent + _coins} spent so far: "
            + string.Join(", ", _expenses.OrderByDescending(use => use.Value).Select(use => $"{use.Value} {use.Key}")));
        (_idle, _longestLull, _earned, _spent) = (default, default, 0, 0);
        _deeds.Clear();
        _news.Clear();
    }
}
