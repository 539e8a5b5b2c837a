namespace Fernhollow.Game.Core.Backend;

/// <summary>A handler that waits for a number of whole seconds.</summary>
public sealed class TimeCheck(Action action, int timeToWait, bool repeat)
{
    public Action Action => action;
    public int TimeToWait { get; } = timeToWait;
    public int ActualTimeToWait { get; internal set; } = timeToWait;
    public bool Repeat => repeat;

    internal bool IsRemoved { get; set; }
}

/// <summary>The countdowns of the one-second timer.</summary>
public sealed class TimeChecks
{
    private readonly List<TimeCheck> _checks = [];

    public IReadOnlyList<TimeCheck> All => _checks;

    public void Add(Action action, int seconds, bool repeat) => _checks.Add(new TimeCheck(action, seconds, repeat));

    public void Remove(Func<TimeCheck, bool> applies) => _checks.RemoveAll(check => check.IsRemoved = applies(check));

    /// <summary>Counts every check down, newest first. One that is due fires once, however much time has passed.</summary>
    public void Advance(int seconds)
    {
        // Handlers add and remove checks: those that they add are first counted next time.
        foreach (var check in _checks.ToArray().Reverse().Where(check => !check.IsRemoved))
        {
            check.ActualTimeToWait -= seconds;
            if (check.ActualTimeToWait > 0)
            {
                continue;
            }

            Log.Guard(check.Action, static action => action());
            check.ActualTimeToWait = check.TimeToWait;
            if (!check.Repeat)
            {
                _checks.Remove(check);
            }
        }
    }
}
