using Fernhollow.Model.Core;

namespace Fernhollow.Model.Community.People;

/// <summary>The calls about friendships and blocks.</summary>
public static class ApiCalls_Relationship
{
    private const string Signed = nameof(Request_Relationship.UserId);

    public static readonly Call<None, Response_Relationships> RelationshipsGet = new("api/relationship/get");
    public static readonly Call<Request_Relationship, None> RelationshipsAdd = new("api/relationship/user/add", Signed);
    public static readonly Call<Request_Relationship, None> RelationshipsRemove = new("api/relationship/user/remove", Signed);
    public static readonly Call<Request_Relationship, None> RelationshipsBlock = new("api/relationship/user/block", Signed);
    public static readonly Call<Request_Relationship, None> RelationshipsUnblock = new("api/relationship/user/unblock", Signed);
    public static readonly Call<Request_RelationshipsConfirm, None> RelationshipsConfirm = new("api/relationship/user/confirm", Signed);
}

/// <summary>Names the other player.</summary>
public record Request_Relationship(string UserId);

/// <summary>Answers the other player's request.</summary>
public sealed record Request_RelationshipsConfirm(string UserId, string State) : Request_Relationship(UserId)
{
    public const string Accept = "accept", Decline = "decline";
}

/// <summary>All of a player's relationships.</summary>
/// <param name="Count">The slots in use: friends, and the player's own open requests.</param>
/// <param name="EarnedCurrencies">What friends' visits have earned since the last answer; the client credits it.</param>
public sealed record Response_Relationships(
    List<Relationship> Relationships, int MaxRelationships, int Count, bool VisitAllReady, Dictionary<int, int>? EarnedCurrencies);
