/*
 * Picks whichever of a relationship's two user ids is not the signed-in player's and pairs it with
 * that user's data, so callers need not know who started the relationship.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Model.Community.People;

namespace Fernhollow.Game.Community.People.Friends;

/// <summary>The other side of a relationship, as the player sees it.</summary>
public static class RelationshipPartner
{
    extension(Relationship relationship)
    {
        public Person Partner => new(relationship.GetPartnerUserId(), relationship.DataOf(relationship.GetPartnerUserId()));

        public string GetPartnerUserId() =>
            relationship.UserId == GameManager.User.Id ? relationship.PartnerId : relationship.UserId;
    }
}
