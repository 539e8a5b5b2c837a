using Newtonsoft.Json;

namespace Fernhollow.Foundation.Reporting;

/// <summary>One caught error; two are equal when they tell of the same fault, whenever they happened.</summary>
public sealed record ExceptionMessage(string Type, string Message, string StackTrace, LogType LogType)
{
    public string Timestamp { get; init; } = "";
    public bool IsCritical { get; init; } = true;

    // The capture leaves the rest empty; a callback may fill it in before passing the message on.
    public string? GameName { get; set; }
    public string? Filter { get; set; }
    public string? OS { get; set; }
    public string? AdditionalLogParams { get; set; }
    public string? Screenshot { get; set; }
    public float Version { get; set; }
    public int VersionCode { get; set; }
    public int UserId { get; set; }
    public int DeviceId { get; set; }
    public int DeviceName { get; set; }

    private (string, string, float, int, string?) Identity => (Message, StackTrace, Version, VersionCode, AdditionalLogParams);

    public string ToJsonString() => JsonConvert.SerializeObject(this);

    public bool Equals(ExceptionMessage? other) => Identity == other?.Identity;

    public override int GetHashCode() => Identity.GetHashCode();
}
