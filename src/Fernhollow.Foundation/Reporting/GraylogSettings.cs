namespace Fernhollow.Foundation.Reporting;

/// <summary>Who reports errors; the device's facts are filled in unless given.</summary>
public sealed class GraylogSettings
{
    public string GameId { get; init; } = "";
    public string Secret { get; init; } = "";
    public string GameVersion { get; init; } = Application.Version;
    public string EngineVersion { get; init; } = Application.Version;
    public string DeviceId { get; init; } = Application.DeviceId;
    public string DeviceType { get; init; } = Application.DeviceType;
    public string DeviceModel { get; init; } = Application.DeviceModel;
    public string OperatingSystem { get; init; } = Application.OperatingSystem;
    public long PlayerId { get; init; }
    public string PlayerStringer { get; init; } = "Default";

    /// <summary>Handles each message at once, without waiting for the one before to be released.</summary>
    public bool LogDisplayedMessages { get; init; }
}
