/*
 * Holds the fields of one report as text that can be set only while the record is created. Each
 * has a non-null default, so a field left out stays an empty string, or "12345" for the code.
 */
namespace Fernhollow.Foundation.Reporting;

/// <summary>The JSON body of one error report.</summary>
public record GraylogForm
{
    public string Game { get; init; } = "";
    public string Message { get; init; } = "";
    public string FullMessage { get; init; } = "";
    public string Code { get; init; } = "12345";
    public string Signature { get; init; } = "";
    public string DeviceId { get; init; } = "";
    public string DeviceType { get; init; } = "";
    public string DeviceModel { get; init; } = "";
    public string OperatingSystem { get; init; } = "";
    public string AppVersion { get; init; } = "";
    public string EngineVersion { get; init; } = "";
    public string PlayerID { get; init; } = "";
    public string PlayerString { get; init; } = "";
}
