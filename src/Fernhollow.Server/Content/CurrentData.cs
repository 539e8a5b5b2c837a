namespace Fernhollow.Server.Content;

/// <summary>The data that a running server works with, whose calendar of events is drawn up anew when the time has left it.</summary>
/// <param name="source">It may still be loading; whoever needs the data waits for it.</param>
internal sealed class CurrentData(Task<GameData> source, TimeProvider clock)
{
    private readonly Lock _turn = new();
    private Task<GameData> _source = source;
    private GameData? _dated;
    private DateTime _monday;

    /// <summary>Stands for this build with this data; a player who was last opened under another needs repair.</summary>
    public string Edition { get; private set; } = NewEdition();

    public GameData Get()
    {
        lock (_turn)
        {
            var now = clock.GetUtcNow().UtcDateTime;
            var monday = EventCalendar.MondayOf(now);
            if (_dated is not null && (monday < _monday || monday >= _monday + EventCalendar.Life))
            {
                _dated = null;
                Edition = NewEdition();
            }

            if (_dated is null)
            {
                _dated = _source.GetAwaiter().GetResult().On(now);
                _monday = monday;
            }

            return _dated;
        }
    }

    /// <summary>Replaces the data, which gives the players a new configuration.</summary>
    public void Publish(GameData data)
    {
        lock (_turn)
        {
            _source = Task.FromResult(data);
            _dated = null;
            Edition = NewEdition();
        }
    }

    private static string NewEdition() => Guid.NewGuid().ToString();
}
