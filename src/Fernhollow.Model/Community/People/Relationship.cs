using Fernhollow.Model.Core;

namespace Fernhollow.Model.Community.People;

/// <summary>How two players stand to each other. The user is the one who asked or blocked, the partner the other.</summary>
public sealed class Relationship
{
    public const string Pending = "pending", Friend = "friend", Blocked = "blocked", Declined = "declined";

    /// <summary>The names of the two notifications.</summary>
    public const string NewRequest = "new_friendrequest", AcceptedRequest = "accepted_friendrequest";

    public string PartnerId { get; init; } = "";
    public string UserId { get; init; } = "";
    public DateTime Created { get; init; }
    public UserData UserData { get; init; } = new();
    public UserData PartnerData { get; init; } = new();
    public string State { get; init; } = "";

    /// <summary>Whether that side may still collect the other's rainbow coins today.</summary>
    public bool UserCanCollect { get; set; } = true;

    /// <inheritdoc cref="UserCanCollect"/>
    public bool PartnerCanCollect { get; set; } = true;

    /// <summary>When the friend last collected from the player who was sent this record.</summary>
    public DateTime? LastVisited { get; set; }

    public UserData DataOf(string playerId) => UserId == playerId ? UserData : PartnerData;

    public bool CanCollect(string playerId) => PartnerId == playerId ? PartnerCanCollect : UserCanCollect;

    public void MarkCollected(string playerId) =>
        (UserCanCollect, PartnerCanCollect) = PartnerId == playerId ? (UserCanCollect, false) : (false, PartnerCanCollect);

    /// <summary>A new day has begun, with new coins on both sides.</summary>
    public void ResetCanCollect() => UserCanCollect = PartnerCanCollect = true;
}

/// <summary>The lists into which a player's relationships fall.</summary>
public enum RelationshipType { All, Friend, Blocked, PendingReceived, PendingSend, Declined }
