using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Fernhollow.Foundation.Statistics.Records;

/// <summary>What every statistics record begins with. Members travel under their names in camel case, unless they name a key.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy), ItemNullValueHandling = NullValueHandling.Ignore)]
public abstract class BaseRequestData
{
    public string? PlayerId { get; set; }

    /// <summary>Milliseconds since 1970.</summary>
    public long Timestamp { get; set; } = Time.Clock.GetUtcNow().ToUnixTimeMilliseconds();

    public string? BatchType { get; set; }

    public string? ClientVersion { get; set; } = Application.Version;

    public int UserLevel { get; set; }

    /// <summary>The caller's flag, which is kept in the queue file and never sent.</summary>
    [JsonIgnore]
    public bool IsForced { get; set; }
}

/// <summary>Something that the player did, and what it cost.</summary>
public sealed class LogRequestData : BaseRequestData
{
    public string? Action { get; set; }

    [JsonProperty("currency")]
    public int CurrencyId { get; set; }

    public string? Item { get; set; }

    [JsonProperty("money")]
    public int CurrencyValue { get; set; }

    public string? Target { get; set; }

    public int Value { get; set; }
}

/// <summary>A level that the player reached.</summary>
public sealed class LogLevelRequestData : BaseRequestData
{
    public int Value { get; set; }
}

/// <summary>A purchase for real money.</summary>
public sealed class LogPaymentRequestData : BaseRequestData
{
    public int Coins { get; set; }

    public string? Currency { get; set; }

    public string? Identifier { get; set; }

    public string? Store { get; set; }

    public string? Type { get; set; }
}

/// <summary>A number by which players can be grouped.</summary>
public sealed class LogCustomRequestData : BaseRequestData
{
    public string? Key { get; set; }

    public int Value { get; set; }
}

/// <summary>A stage of an achievement.</summary>
public sealed class LogAchievementRequestData : BaseRequestData
{
    public int Level { get; set; }

    public string? Name { get; set; }
}

/// <summary>A step of a tutorial.</summary>
public sealed class LogTutorialRequestData : BaseRequestData
{
    public int TutorialNumber { get; set; }

    public string? TutorialName { get; set; }

    public int TutorialStep { get; set; }

    public int UserSoftCurrency { get; set; }

    public int UserHardCurrency { get; set; }
}

/// <summary>The player's balances by currency id.</summary>
public sealed class LogCurrencyUpdateRequestData : BaseRequestData
{
    public Dictionary<int, int>? Currency { get; set; }
}

/// <summary>A change of the player's role.</summary>
public sealed class EditPlayerRoleRequestData : BaseRequestData
{
    public int Role { get; set; }
}

/// <summary>The device's language.</summary>
public sealed class LogLanguageRequestData : BaseRequestData
{
    public string? Language { get; set; }
}

/// <summary>The device that the game runs on.</summary>
public sealed class LogDeviceRequestData : BaseRequestData
{
    public string? Model { get; set; }

    public string? OperatingSystem { get; set; }

    public string? Platform { get; set; }

    public string? Type { get; set; }
}

/// <summary>The device's region, as a three-letter code.</summary>
public sealed class LogRegionRequestData : BaseRequestData
{
    public string? Region { get; set; }
}

/// <summary>Who sends a batch; it opens every upload.</summary>
public sealed class LogPlayerRequestData : BaseRequestData
{
    [JsonProperty("ref")]
    public string? Referer { get; set; }

    public int Role { get; set; }

    public string? SupportKey { get; set; }
}

/// <summary>The present session in milliseconds since 1970; it closes every upload.</summary>
public sealed class LogSessionRequestData : BaseRequestData
{
    public long Start { get; set; }

    public long End { get; set; }
}
