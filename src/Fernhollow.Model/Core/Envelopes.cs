using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Model.Core;

/// <summary>The members that every signed request starts with.</summary>
public sealed record GeneralInformation(
    string Id, string Passphrase, string Signature, DateTime ClientDepartureTime, int RequestId, string? Loca, bool IsWebGL = false)
{
    private static readonly JsonMergeSettings Merging = new() { MergeArrayHandling = MergeArrayHandling.Union };

    /// <summary>The text of a request: these members, then the payload's.</summary>
    public string ToBody(JObject? payload)
    {
        var body = Wire.ToObject(this);
        body.Merge(payload, Merging);
        return body.ToString(Formatting.None);
    }
}

/// <summary>The members that every answer holds beside its own.</summary>
public sealed record BaseResponse(bool Success, bool Maintenance, DateTime ServerTime, DateTime UtcTime);

/// <summary>The body of a refused call; its error is a translation key.</summary>
public sealed record ErrorResponse(string? Error);
