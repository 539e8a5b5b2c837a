using System.Globalization;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Game.Core.Config;

/// <summary>The server's answer to the configuration call, fresh or from the cache.</summary>
internal sealed record ConfigAnswer(ConfigStamp Stamp, JObject Config)
{
    private const DateTimeStyles AsUtc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;

    /// <exception cref="JsonException">The text is not such an answer.</exception>
    public static ConfigAnswer Parse(string json)
    {
        var answer = Wire.Read<JObject>(json);
        return new ConfigAnswer(ReadStamp(answer), answer["config"] as JObject ?? throw new JsonException("CONFIG NULL"));
    }

    /// <exception cref="JsonException">The answer has no version or no date.</exception>
    public static ConfigStamp ReadStamp(JObject answer) => new(
        int.TryParse($"{answer["version"]}", CultureInfo.InvariantCulture, out var version)
            ? version
            : throw new JsonException("VERSION NULL"),
        DateTime.TryParse($"{answer["lastUpdated"]}", CultureInfo.InvariantCulture, AsUtc, out var time)
            ? time
            : throw new JsonException("TIME NULL"));
}
