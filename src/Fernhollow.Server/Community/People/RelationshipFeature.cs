/*
 * Maps the client's relationship calls to the rules in Relationships and builds the list that the
 * client shows. Calls that name another player resolve the id through Named first, then leave the
 * checks on blocks, slots and earlier requests to the method they call. Listing also changes
 * state, since it pays out held visit earnings.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Community.People;

/// <summary>Friend requests, friendships and blocks.</summary>
internal sealed class RelationshipFeature : ServerFeature
{
    public override History History => new("relationships", Relationships.Schema + FriendVisits.Schema, Relationships.RefusalsSchema);

    /// <summary>
    /// WasJustDeclined compares these times with the clock. Left alone, a refusal would bar a new
    /// request for about four days instead of one after the clock went back by three.
    /// </summary>
    public override void OnClockSetBack(Session session, TimeSpan by) => StoredDates.MoveBack(session, "declined_requests", "time", by);

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Relationship.RelationshipsGet, List);
        routes.Map(ApiCalls_Relationship.RelationshipsAdd, (player, request) => player.AskFriendship(Named(player, request)));
        routes.Map(ApiCalls_Relationship.RelationshipsRemove, (player, request) => player.PartFrom(Named(player, request)));
        routes.Map(ApiCalls_Relationship.RelationshipsBlock, (player, request) => player.Block(Named(player, request)));
        routes.Map(ApiCalls_Relationship.RelationshipsUnblock, (player, request) => player.Unblock(Named(player, request)));
        routes.Map(ApiCalls_Relationship.RelationshipsConfirm, Confirm);
    }

    /// <summary>
    /// Contact would not do here: it refuses anybody behind a block, so nobody could be unblocked.
    /// </summary>
    private static Player Named(Player player, Request_Relationship request) => player.Session.Players.Known(request.UserId);

    /// <summary>
    /// Paying empties what was held, so a second call reports null earnings unless more was set
    /// aside in between.
    /// </summary>
    private static Response_Relationships List(Player player) => new(
        player.Ties.ConvertAll(tie => Describe(player, tie)),
        player.FriendSlots,
        player.UsedFriendSlots,
        player.CanVisitAll,
        player.PayVisitEarnings());

    /// <summary>
    /// The row's direction is kept: UserId is whoever asked or blocked, even when the viewer is the
    /// partner. LastVisited is null if the other has never collected at the viewer's.
    /// </summary>
    private static Relationship Describe(Player viewer, Tie tie)
    {
        var players = viewer.Session.Players;
        var sender = players.Known(tie.Sender);
        var partner = players.Known(tie.Partner);
        return new Relationship
        {
            UserId = sender.Id,
            PartnerId = partner.Id,
            State = tie.State,
            Created = tie.Created,
            UserData = sender.PublicFace,
            PartnerData = partner.PublicFace,
            UserCanCollect = sender.CanCollectAt(partner),
            PartnerCanCollect = partner.CanCollectAt(sender),
            LastVisited = players.Known(tie.Other(viewer)).LastCollectedAt(viewer),
        };
    }

    private static void Confirm(Player player, Request_RelationshipsConfirm request)
    {
        // Without this check, any unknown state would count as declining below.
        Refuse.Unless(request.State is Request_RelationshipsConfirm.Accept or Request_RelationshipsConfirm.Decline, Errors.InvalidRequest);
        player.AnswerFriendship(Named(player, request), request.State == Request_RelationshipsConfirm.Accept);
    }
}
