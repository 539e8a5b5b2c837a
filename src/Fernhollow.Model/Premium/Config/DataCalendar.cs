namespace Fernhollow.Model.Premium.Config;

/// <summary>A season of the offer calendar.</summary>
public sealed class DataCalendar
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public DateTime Start { get; init; }
    public DateTime End { get; init; }
    public string Image { get; init; } = "";
}

/// <summary>What lies behind one door of an offer calendar, and how often it may be taken.</summary>
public abstract class DataCalendarDoor
{
    public int Id { get; init; }
    public string OfferId { get; init; } = "";
    public string PackageTier { get; init; } = "";
    public int FreeAmount { get; init; }
    public int Limit { get; init; }

    /// <summary>The price in premium currency, where a door is not sold through the store.</summary>
    public int WebGLPrice { get; init; }
}

/// <summary>The door of one date in a configured calendar.</summary>
public sealed class DataCalendarDays : DataCalendarDoor
{
    public DateTime Date { get; init; }
    public int CalendarId { get; init; }
    public string? WebGLOfferId { get; init; }
    public int? WebGLFreeAmount { get; init; }
    public int? WebGLLimit { get; init; }
}

/// <summary>The door of a weekday, on dates that no configured calendar covers.</summary>
public sealed class DataCalendarWeekday : DataCalendarDoor
{
    public DayOfWeek Weekday { get; init; }
}
