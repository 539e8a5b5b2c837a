/*
 * Ties the friends upgrade to its icon and its booking, which raises both the user's upgrade and
 * the relationship module's limit by the same amount; leaving one out would let them drift apart.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Community.People.Friends;

/// <summary>Books the slots for friends that the shop sells.</summary>
internal sealed class FriendSlotGoods : IOwner
{
    public void Claim(Owners owners) => owners.Upgrade(
        AccountUpgrades.FriendsUpgrade,
        () => Art.Get("MainElementsAtlas/Icon_Mehr_Freunde"),
        amount =>
        {
            GameManager.User.Upgrade(AccountUpgrades.FriendsUpgrade, amount);
            SubModule_Relationship.Instance.IncreaseMaxFriends(amount);
        });
}
