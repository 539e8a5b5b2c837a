using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.CrossPromotion;

/// <summary>Who asks the cross-promotion server.</summary>
public sealed record CrosspromotionGameData(int GameId, string UserId, int CurrencySystem, string Lang, string OS, string Store)
{
    /// <summary>What ties the installation of another game to this player.</summary>
    [SuppressMessage("Security", "CA5350", Justification = "The protocol fixes the digest.")]
    public string HashOf(int targetGameId, string secret) =>
        Convert.ToHexStringLower(SHA1.HashData(Encoding.ASCII.GetBytes($"{UserId}{GameId}{targetGameId}{secret}")));
}

/// <summary>A promoted game, as the server and the page describe it.</summary>
public sealed record App
{
    [JsonProperty("id")] public int Id { get; init; }
    [JsonProperty("crosspromotion_active")] public bool IsActive { get; init; }
    [JsonProperty("crosspromotion_reward")] public int Reward { get; init; }
    [JsonProperty("crosspromotion_currency")] public string? Currency { get; init; }
    [JsonProperty("crosspromotion_pinned")] public bool IsPinned { get; init; }
    [JsonProperty("description_engine")] public string? Description { get; init; }
    [JsonProperty("header")] public string? Header { get; init; }
    [JsonProperty("text")] public string? Text { get; init; }
    [JsonProperty("link_url")] public string? LinkUrl { get; init; }
    [JsonProperty("identifier")] public string Identifier { get; init; } = "";
    [JsonProperty("is_installed")] public int IsInstalled { get; set; }
    [JsonProperty("is_new")] public bool IsNew { get; set; }
    [JsonProperty("seenCount")] public int SeenCount { get; set; }
    [JsonProperty("images")] public AppImage[] Images { get; init; } = [];
}

/// <summary>The address of a promoted game's picture.</summary>
public sealed record AppImage([property: JsonProperty("link_img")] string Link);

/// <summary>A list of promoted games.</summary>
public sealed record Apps(List<App> Data);

/// <summary>The address of the cross-promotion API.</summary>
public sealed record APIEndpoint([property: JsonProperty("endpoint")] string Endpoint);

/// <summary>An installation that began on the page. The server sets its status once it has registered it.</summary>
public sealed record CrossPromotionInstallation(int GameId, string Lang, string PackageName, int TargetGameId, string UserId, string Hash)
{
    public bool Status { get; init; }
    public int TriesToRegister { get; set; }
    public string? StatusCode { get; init; }
}

/// <summary>A list of installations.</summary>
public sealed record CrossPromotionInstallations(List<CrossPromotionInstallation>? Data);

/// <summary>What the page can ask of the module.</summary>
public enum CrossPromotionAction { Close, GetInstalledApps, InstallApp, InstallRegistered, LaunchApp, Log, NavigateToURL, PageChanged }

/// <summary>The parts of the page.</summary>
public enum CrossPromotionPage { Crosspromo, Games, Mobilenews, Socialmedia }

/// <summary>One message of the page. Its address is URL-escaped, and its list of games Base64.</summary>
public sealed record WebViewMessage([property: JsonProperty("action")] string? Action)
{
    [JsonProperty("message")] public string? Message { get; init; }
    [JsonProperty("url")] public string? Url { get; init; }
    [JsonProperty("log")] public string? Log { get; init; }
    [JsonProperty("targetGameId")] public int TargetGameId { get; init; }
    [JsonProperty("page")] public string? Page { get; init; }
    [JsonProperty("packageName")] public string PackageName { get; init; } = "";
    [JsonProperty("promotedPackages")] public string PromotedPackages { get; init; } = "";
}
