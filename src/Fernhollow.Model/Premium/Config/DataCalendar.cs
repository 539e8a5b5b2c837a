namespace Fernhollow.Model.Premium.Config;

/// <summary>A season of the offer calendar.</summary>
public sealed class DataCalendar
{
    public int Id { get; init; }
    public DateTime Start { get; init; }
    public DateTime End { get; init; }
}

/// <summary>One door of an offer calendar.</summary>
public sealed class DataCalendarDays
{
    public int Id { get; init; }
    public DateTime Date { get; init; }
    public int CalendarId { get; init; }
    public string OfferId { get; init; } = "";
    public string PackageTier { get; init; } = "";
    public int FreeAmount { get; init; }
    public int Limit { get; init; }

    /// <summary>The price in premium currency, where a door is not sold through the store.</summary>
    public int WebGLPrice { get; init; }
}
