namespace Fernhollow.Game.Services.Reminders;

/// <summary>A feature's reasons to call an absent player back. A class of this kind is found by itself.</summary>
public interface IReminder
{
    /// <summary>What would fall due if the player left now. Kinds that the player has switched off are dropped afterwards.</summary>
    IEnumerable<Reminder> Plan();
}

/// <summary>A reminder, and the seconds from now until it is due.</summary>
/// <param name="Subject">The translated name of a contest or fair, which follows the title.</param>
public sealed record Reminder(NotificationTypes Kind, double Seconds, string? Subject = null, bool IsDayBefore = false)
{
    /// <summary>What is due sooner than this is not worth a reminder.</summary>
    public const int ShortestWait = 300;

    private const int Day = 24 * 60 * 60;

    /// <summary>One reminder, unless there is nothing to wait for or the wait is short.</summary>
    public static IEnumerable<Reminder> After(NotificationTypes kind, double? seconds, int shortest = ShortestWait) =>
        seconds is { } wait && wait > shortest ? [new(kind, wait)] : [];

    /// <summary>The reminders of something that is still to begin: at its start and, if there is time, a day before.</summary>
    public static IEnumerable<Reminder> OfStart(NotificationTypes kind, double seconds, string name) =>
        seconds > Day ? [new(kind, seconds, name), new(kind, seconds - Day, name, IsDayBefore: true)]
        : seconds >= 0 ? [new(kind, seconds, name)]
        : [];
}
