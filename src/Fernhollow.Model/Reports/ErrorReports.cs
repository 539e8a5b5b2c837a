namespace Fernhollow.Model.Reports;

/// <summary>What game and server agree on about error reports.</summary>
public static class ErrorReports
{
    public const string Path = "reports";
    public const string GameId = "fern";
}
