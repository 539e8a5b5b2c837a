namespace Fernhollow.Journeys.Playthrough;

/// <summary>Keeps a playthrough's times, and writes a line for each level: how long it took and how it felt.</summary>
internal sealed class Diary(Play game, Action<string> write)
{
    private const int RememberedMoves = 20;

    private readonly DateTimeOffset _start = game.Clock.GetUtcNow();
    private readonly Queue<string> _latest = [];
    private readonly SortedDictionary<string, int> _deeds = [];
    private TimeSpan _away, _idle, _lull, _longestLull;
    private long _coins, _earned, _spent;
    private int _level = 1;

    /// <summary>The time at the screen until each level was reached.</summary>
    public Dictionary<int, TimeSpan> TimeToLevel { get; } = [];

    /// <summary>The longest stretch at the screen with nothing to do, on the way to each level.</summary>
    public Dictionary<int, TimeSpan> LullBeforeLevel { get; } = [];

    public TimeSpan Played => Elapsed - _away;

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
        _lull = TimeSpan.Zero;
        _deeds[move.Deed] = _deeds.GetValueOrDefault(move.Deed) + 1;
        _latest.Enqueue($"{Played:h\\:mm\\:ss} {move.Deed} {move.Detail}");
        if (_latest.Count > RememberedMoves)
        {
            _latest.Dequeue();
        }
    }

    public void NoteProgress()
    {
        var change = game.Coins - _coins;
        (_coins, _earned, _spent) = (game.Coins, _earned + Math.Max(change, 0), _spent + Math.Max(-change, 0));
        while (_level < game.User.Level)
        {
            CloseLevel();
        }
    }

    private void CloseLevel()
    {
        var idleShare = AtThisLevel > TimeSpan.Zero ? _idle / AtThisLevel : 0;
        _level++;
        (TimeToLevel[_level], LullBeforeLevel[_level]) = (Played, _longestLull);
        write($"Level {_level,2}: played {Played:h\\:mm\\:ss} of {Elapsed:d\\.hh\\:mm}, idle {idleShare,4:P0}, "
            + $"longest lull {_longestLull:m\\:ss}, coins {_coins} (+{_earned} -{_spent}), gems {game.Premium}");
        write($"          {string.Join(", ", _deeds.Select(deed => $"{deed.Value} {deed.Key}"))}");
        (_idle, _longestLull, _earned, _spent) = (default, default, 0, 0);
        _deeds.Clear();
    }
}
