using Fernhollow.Foundation.Reporting;
using Newtonsoft.Json;

namespace Fernhollow.Game.Core.Reporting;

/// <summary>An error report with the game's own three fields after the standard ones.</summary>
public sealed record FernGraylogForm : GraylogForm
{
    public FernGraylogForm(GraylogForm standard) : base(standard)
    {
    }

    [JsonProperty("fern_user_id", Order = 1)]
    public required string UserId { get; init; }

    [JsonProperty("fern_log_type", Order = 2)]
    public string LogType => "frontend";

    [JsonProperty("Fern_Environment", Order = 3)]
    public required string Environment { get; init; }
}
