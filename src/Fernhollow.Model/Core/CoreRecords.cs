using Newtonsoft.Json;

namespace Fernhollow.Model.Core;

/// <summary>The credentials of a player who has just been created.</summary>
public sealed record NewUserData(string Id, string Passphrase, string? SupportKey);

/// <summary>Gives goods from the storage, or from a drop inventory, to a donation target.</summary>
public sealed record DonateRequestData(int Target, long Amount, int ProductId, int? DropType);

/// <summary>Pays to complete a donation level at once.</summary>
public sealed record DonateInstantRequestData(int Target, int Level);

/// <summary>The progress of the donation targets that a call changed.</summary>
public sealed record DonateResponseData(Dictionary<int, Donation> Donations);

/// <summary>The code with which another device can take over the account.</summary>
public sealed record GetTransferCodeResponse([property: JsonProperty("transferCode")] string TransferCode)
{
    /// <summary>How long a code can be used.</summary>
    public static readonly TimeSpan Lifetime = TimeSpan.FromHours(24);
}

/// <summary>Asks for the account that a transfer code was issued for.</summary>
public sealed record TransferAccountRequestData(string TransferCode, string Username);

/// <summary>The credentials of a transferred account.</summary>
public sealed record TransferAccountResponseData(
    [property: JsonProperty("passphrase")] string? Passphrase,
    [property: JsonProperty("userId")] string? UserId);

/// <summary>Claims the reward of a substitute video, which <paramref name="CustomData"/> names.</summary>
public sealed record AdMobCheatRequestData(int RewardAmount, string? RewardItem, string? Signature, int Timestamp, string CustomData);

/// <summary>Looks for players by a part of their name.</summary>
public sealed record UserSearch(string Search, string? Type);

/// <summary>The players that a search found.</summary>
public sealed record FoundUser(List<SearchedUser> Users);

/// <summary>Another player, as a search or a look-up shows them.</summary>
public sealed record SearchedUser(string Id, UserData UserData);

/// <summary>Asks for another player's public record, or with a property for one of their save blobs.</summary>
public sealed record UserBlobData(string UserId, string? Property = null);

/// <summary>Reports a chat message.</summary>
public sealed record ReportContentRequestData(string ContentType, string ContentId, string? Lang);

/// <summary>The page to show after a report.</summary>
public sealed record ReportContentResponseData(string? Link);
