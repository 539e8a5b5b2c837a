using Newtonsoft.Json.Linq;

namespace Fernhollow.Model.Core;

/// <summary>Buys a new player name.</summary>
public sealed record UserNameData(string UserName);

/// <summary>Stores the player's settings.</summary>
public sealed record SettingsData(Settings Settings);

/// <summary>Stores all save blobs of the player.</summary>
public sealed record BlobData(Dictionary<string, JObject> Blobs);

/// <summary>Takes one of the bank's exchange offers.</summary>
public sealed record CurrencyExchangeRequestData(int OfferId);

/// <summary>Puts on an avatar.</summary>
public sealed record EditAvatarRequestData(int AvatarId);

/// <summary>The avatar that the player now wears.</summary>
public sealed record GetAndEditAvatarResponseData(int AvatarId);

/// <summary>Claims a custom reward of the configuration.</summary>
public sealed record RewardRequestData(int RewardId);

/// <summary>What a developer grants their own player.</summary>
public sealed record CheatRequestData(int Experience, Dictionary<int, int> Currencies, Dictionary<int, int> Products);
