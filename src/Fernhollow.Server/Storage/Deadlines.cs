namespace Fernhollow.Server.Storage;

/// <summary>Something that falls due: its kind, which names its rule, what it is about, and when.</summary>
public sealed record Deadline(string Kind, string Subject, DateTime Due);

/// <summary>What falls due with time. Each is settled once, by its rule in <see cref="Routes"/>, before the next call.</summary>
public sealed class Deadlines(Session session)
{
    private static readonly TimeSpan s_soon = TimeSpan.FromDays(30);

    internal const string Schema = """
        CREATE TABLE deadlines (kind TEXT NOT NULL, subject TEXT NOT NULL, due INTEGER NOT NULL, PRIMARY KEY (kind, subject));
        CREATE INDEX deadlines_by_time ON deadlines (due);
        """;

    /// <summary>Sets or moves the subject's one deadline of this kind.</summary>
    public void Set(string kind, string subject, DateTime due) =>
        session.Database.Execute("REPLACE INTO deadlines VALUES ($1, $2, $3)", kind, subject, due.Ticks);

    public void Cancel(string kind, string subject) =>
        session.Database.Execute("DELETE FROM deadlines WHERE kind = $1 AND subject = $2", kind, subject);

    /// <summary>Follows a clock that was set back. What is due soon keeps to the calendar, which stays as it is.</summary>
    internal void MoveBack(TimeSpan by) => session.Database.Execute(
        "UPDATE deadlines SET due = due - $2 WHERE due > $1", (session.Now + s_soon).Ticks, by.Ticks);

    /// <summary>Removes and returns the earliest deadline, if it has come.</summary>
    internal Deadline? TakeDue()
    {
        var due = session.Database.Query(
            "SELECT kind, subject, due FROM deadlines WHERE due <= $1 ORDER BY due LIMIT 1",
            row => new Deadline(row.GetString(0), row.GetString(1), new DateTime(row.GetInt64(2), DateTimeKind.Utc)), session.Now.Ticks);
        due.ForEach(deadline => Cancel(deadline.Kind, deadline.Subject));
        return due.FirstOrDefault();
    }
}
